/*
 * Keeps a view model's properties and stateful data by id and forwards changes to its view, if
 * that still exists. Both kinds of data are stored first, so they can be set before there is a
 * view: SetView() replays the properties, and OnViewAttached() replays the stateful data.
 * SetView() must therefore come before OnViewAttached(). Subscriptions to models are recorded here
 * so that the destructor can end them. Toasts, loading indicators and navigation keep no state in
 * the view model and go straight to OUTSIDE.
 */
#include "framework/view_model.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "framework/alerts.h"
#include "framework/app_module.h"
#include "framework/interceptors.h"
#include "framework/trouble.h"
#include "testing/outside.h"
#include "testing/process_wide.h"
#include "util/time.h"

namespace framework {
namespace {

using Properties = std::map<int, std::shared_ptr<Variant>>;

// Copies each variant, not just the pointers. Otherwise both view models would share their values,
// and a change made through one pointer would show up in the other.
Properties Copied(const Properties& properties) {
  Properties copy;
  for (const auto& [id, value] : properties) copy[id] = std::make_shared<Variant>(*value);
  return copy;
}

// Reports a property write from a task on any other looper, because views may only be used on the main thread.
void CheckThread(int property, int view_model_type) {
  using base::threading::LooperThread;
  if (LooperThread::CurrentLooper() == LooperThread::MainLooper()) return;
  // This only reports. SetSharedPropValue() carries on with the write afterwards.
  ReportMultiThread("SetPropValue",
                    {{"property", std::to_string(property)}, {"view_model_type", std::to_string(view_model_type)}});
}

// Ignores null models. Duplicates are kept, so a pair recorded twice is listed twice, but one
// Clear() removes both entries.
template <class M>
void Record(std::vector<std::pair<M*, int64_t>>& records, M* model, int64_t subscriber) {
  if (model) records.emplace_back(model, subscriber);
}

template <class M>
void Clear(std::vector<std::pair<M*, int64_t>>& records, M* model, int64_t subscriber) {
  records.erase(std::remove(records.begin(), records.end(), std::make_pair(model, subscriber)), records.end());
}

struct Toasts {
  int64_t last_id = 0;
};

// Increments before returning, so a fresh table gives 1 first and 0 is never the id of a new
// toast.
int64_t NextToast() { return ++platform_test::Table<Toasts>().last_id; }

}  // namespace

struct ViewModel::State {
  int type = 0;
  std::shared_ptr<const Context> context;
  // Weak, so the view model does not keep its view alive. Each use locks it and skips the call if
  // the view is gone.
  std::weak_ptr<IView> view;
  bool attached = false, hidden = false;

  // SetSharedPropValue() never stores a null pointer, so the code here dereferences entries
  // without a check.
  Properties properties;
  std::map<int, Variant> stateful_data;
  std::map<int, uint64_t> action_times;  // by action, in tick milliseconds

  std::vector<std::pair<Model*, int64_t>> subscriptions;  // may contain pointers to destroyed models
  std::vector<std::pair<PriorityModel*, int64_t>> priority_subscriptions;

  // Walks the registered models and compares addresses, because a recorded pointer may dangle. It
  // is only dereferenced once it equals the address of a model that is registered now.
  void Unsubscribe() {
    if (subscriptions.empty() && priority_subscriptions.empty()) return;
    for (const auto& [id, registered] : module::AppModels().GetAll()) {
      for (auto [model, subscriber] : subscriptions) {
        if (registered.get() == model) model->Unsubscribe(subscriber);
      }
      for (auto [model, subscriber] : priority_subscriptions) {
        // The cast gives null for a model without priorities. That matches no entry, because
        // Record() drops null models.
        if (dynamic_cast<PriorityModel*>(registered.get()) == model) model->PriorityUnsubscribe(subscriber);
      }
    }
  }
};

ViewModel::ViewModel() : state_(std::make_unique<State>()) {}

// Copies only the properties. The new object starts with no type, context, view, stateful data or
// subscriptions, so its destructor will not end the subscriptions of `other`.
ViewModel::ViewModel(const ViewModel& other) : ViewModel() { state_->properties = Copied(other.state_->properties); }

ViewModel::ViewModel(ViewModel&& other) : ViewModel() { state_->properties.swap(other.state_->properties); }

// This object keeps its own view, context and subscriptions, and no OnPropValue() call is made.
// Self-assignment works because Copied() builds a complete new map before the old one is replaced.
ViewModel& ViewModel::operator=(const ViewModel& other) {
  state_->properties = Copied(other.state_->properties);
  return *this;
}

ViewModel& ViewModel::operator=(ViewModel&& other) {
  // exchange() empties the source before the old contents are assigned, so moving an object to
  // itself keeps its properties.
  state_->properties = std::exchange(other.state_->properties, {});
  return *this;
}

// Runs while state_ still exists, which Unsubscribe() needs. Destructors of derived classes have
// already finished by then, so interceptors must treat the pointer in OnReleased() as a plain
// ViewModel.
ViewModel::~ViewModel() {
  DisposeAlertsOf(this);
  state_->Unsubscribe();
  module::ForEachInterceptor(&module::Interceptors::release, [this](const auto& it) { it->OnReleased(this); });
}

void ViewModel::OnViewCreated(const Variant* view_params) {}

void ViewModel::OnViewAttached(const Variant* view_params) {
  state_->attached = true;
  auto view = state_->view.lock();
  if (!view) return;
  // Replays what was set while there was no view, in ascending order of id.
  for (const auto& [id, data] : state_->stateful_data) view->OnStatefulData(id, data);
}

void ViewModel::OnViewDetached() { state_->attached = false; }

void ViewModel::HandleAction(int action, const Variant* arguments) {}

void ViewModel::OnCustomParamChanged(const Variant* old_value, const Variant* new_value) {}

void ViewModel::InitStatelessData(Variant& data) {}

void ViewModel::SetTypeAndContext(int type, std::shared_ptr<const Context> context) {
  state_->type = type;
  state_->context = std::move(context);
}

void ViewModel::SetView(std::weak_ptr<IView> view) {
  state_->view = std::move(view);
  auto shown = state_->view.lock();
  if (!shown) return;
  for (const auto& [id, value] : state_->properties) shown->OnPropValue(id, *value);
}

void ViewModel::SetHidden(bool hidden) { state_->hidden = hidden; }

int ViewModel::type() const { return state_->type; }

std::shared_ptr<const Context> ViewModel::context() const { return state_->context; }

// 0 stands for a missing context here, as it does in view_context_type().
int64_t ViewModel::view_context() const { return state_->context ? state_->context->view_context.view_ref : 0; }

int ViewModel::view_context_type() const { return state_->context ? state_->context->view_context.type : 0; }

void ViewModel::SetPropValue(int id, Variant value) {
  SetSharedPropValue(id, std::make_shared<Variant>(std::move(value)));
}

// A null pointer and a null variant both mean removal: the property is erased, so GetPropValue()
// returns null afterwards. The view still receives the null variant, which is how it learns of the
// removal.
void ViewModel::SetSharedPropValue(int id, std::shared_ptr<Variant> value) {
  CheckThread(id, state_->type);
  if (!value) value = std::make_shared<Variant>();
  if (value->IsNull()) {
    state_->properties.erase(id);
  } else {
    // Copies the pointer instead of moving it, because the view is given the same value below.
    state_->properties[id] = value;
  }
  if (auto view = state_->view.lock()) view->OnPropValue(id, *value);
}

void ViewModel::SetPropValueForResult(int id, Variant value, std::function<void(const Variant& answer)> answer) {
  // Passes a copy, because `value` is needed again on the next line.
  SetPropValue(id, value);
  OUTSIDE(ViewModel::SetPropValueForResult, void(), id, value, answer);
}

// Returns null if the property is not set. Callers should not keep the pointer, because setting or
// picking the property may destroy the variant.
const Variant* ViewModel::GetPropValue(int id) const {
  auto found = state_->properties.find(id);
  return found == state_->properties.end() ? nullptr : found->second.get();
}

// Removes the property and hands its value to the caller, or returns null if it is not set. Unlike
// setting a null value, this does not notify the view.
std::shared_ptr<Variant> ViewModel::PickPropValue(int id) {
  auto picked = state_->properties.extract(id);
  return picked ? std::move(picked.mapped()) : nullptr;
}

// Tells whether `action` was last recorded less than `threshold_ms` ago. If it was recorded at
// tick 5000 with a threshold of 300, the result is true at tick 5299 and false at 5300. An action
// that was never recorded gives false. This does not record anything itself, so callers also need
// RecordLastAction4Threshold().
bool ViewModel::IsHitActionThreshold(int action, const Variant* arguments, uint64_t threshold_ms) const {
  auto last = state_->action_times.find(action);
  return last != state_->action_times.end() && util::time::GetTickTimestampMsec() - last->second < threshold_ms;
}

void ViewModel::RecordLastAction4Threshold(int action) {
  state_->action_times[action] = util::time::GetTickTimestampMsec();
}

void ViewModel::RecordSubscribe(Model* model, int64_t subscriber) { Record(state_->subscriptions, model, subscriber); }

void ViewModel::RecordClearSubscribe(Model* model, int64_t subscriber) {
  Clear(state_->subscriptions, model, subscriber);
}

void ViewModel::RecordPrioritySubscribe(PriorityModel* model, int64_t subscriber) {
  Record(state_->priority_subscriptions, model, subscriber);
}

void ViewModel::RecordClearPrioritySubscribe(PriorityModel* model, int64_t subscriber) {
  Clear(state_->priority_subscriptions, model, subscriber);
}

// The two flags are independent: hiding a detached view model has an effect as soon as it is
// attached. A new one is not visible until OnViewAttached().
bool UIViewModel::visible() const { return state_->attached && !state_->hidden; }

std::string UIViewModel::GetLocalizedString(int32_t id) const { return GetAppResourceProvider()->GetString(id); }

StringFormatter UIViewModel::FormatString(int32_t id) const { return StringFormatter(GetLocalizedString(id)); }

int64_t UIViewModel::ShowToast(int kind, const std::string& text, uint32_t duration_ms, int flag,
                               const std::string& extra1, const std::string& extra2) {
  return OUTSIDE(UIViewModel::ShowToast, NextToast(), kind, text, duration_ms, flag, extra1, extra2);
}

int64_t UIViewModel::ShowToastAndDisposeExist(int kind, const std::string& text, uint32_t duration_ms, int flag,
                                              const std::string& extra1, const std::string& extra2) {
  return OUTSIDE(UIViewModel::ShowToastAndDisposeExist, NextToast(), kind, text, duration_ms, flag, extra1, extra2);
}

void UIViewModel::ShowLoading(const std::string& text) { OUTSIDE(UIViewModel::ShowLoading, void(), text); }

void UIViewModel::DisposeLoading(const Variant* unused) { OUTSIDE(UIViewModel::DisposeLoading, void(), unused); }

void UIViewModel::Navigate(const std::string& page, const std::string& navigation, int action_flag,
                           const Variant* parameters, RouterAnimationType type, RouterAnimationStyle style) {
  OUTSIDE(UIViewModel::Navigate, void(), page, navigation, action_flag, parameters, type, style);
}

void UIViewModel::NavigateNavigation(const std::string& navigation, int action_flag) {
  OUTSIDE(UIViewModel::NavigateNavigation, void(), navigation, action_flag);
}

void StatefulViewModel::SetStatefulData(int id, const Variant& data) {
  // Stores the data before looking for the view, so that without a view it is kept for the replay
  // in OnViewAttached().
  auto keep = [&] {
    state_->stateful_data[id] = data;
    if (auto view = state_->view.lock()) view->OnStatefulData(id, data);
  };
  OUTSIDE(StatefulViewModel::SetStatefulData, keep(), id, data);
}

// The view is not told. The removal only keeps the data out of later replays.
void StatefulViewModel::RemoveStatefulData(int id) { state_->stateful_data.erase(id); }

}  // namespace framework
