/*
 * Plays the part of the client's UI for view models. ShowView() passes a model through the create
 * interceptors, gives it a type and context, and then connects, creates and attaches its view.
 * Actions, attaching and detaching are each wrapped in a before and an after hook. The open views
 * are kept in one shared table, which CloseViews() empties before it releases the alert callbacks.
 */
#include "testing/view.h"

#include "framework/interceptors.h"
#include "testing/process_wide.h"
#include "testing/stage.h"

namespace platform_test {
namespace {

using framework::ViewModel;
using framework::module::ForEachInterceptor;
using framework::module::IModuleRuntime;
using framework::module::Interceptors;
using Interceptor = framework::module::IViewModelActionInterceptor;

struct Views {
  std::vector<std::shared_ptr<View>> open;
  int64_t last_ref = 0;
};

Views& All() { return Table<Views>(); }

std::shared_ptr<const framework::Context> MakeContext() {
  auto context = std::make_shared<framework::Context>();
  context->view_context.view_ref = ++All().last_ref;
  return context;
}

std::shared_ptr<ViewModel> Create(std::shared_ptr<ViewModel> model, int type, IModuleRuntime* from) {
  // Each interceptor may replace the model, or supply one if the caller passed null. The last one
  // that returns a model wins.
  ForEachInterceptor(&Interceptors::create, [&](const auto& it) {
    if (auto other = it->OnCreate(from, type)) model = std::move(other);
  });
  if (!model) return nullptr;
  model->SetTypeAndContext(type, model->context() ? model->context() : MakeContext());
  ForEachInterceptor(&Interceptors::create, [&](const auto& it) {
    // Later interceptors see the replacement made by earlier ones. A model that is swapped in here
    // does not get its type and context from this function.
    if (auto other = it->OnCreated(from, model)) model = std::move(other);
  });
  return model;
}

template <class... A>
void NotifyInterceptors(void (Interceptor::*hook)(IModuleRuntime*, A...), IModuleRuntime* from, A... arguments) {
  ForEachInterceptor(&Interceptors::action, [&](Interceptor* it) { (it->*hook)(from, arguments...); });
}

void ReleaseAlertCallbacks() {
  // Destroyed outside the lock, because the captured objects may call back into the client.
  std::vector<std::function<void(int, Variant*)>> released;
  Record([&](Stage& stage) {
    // The exchange empties `on_press`, so a later Press() on the alert does nothing.
    for (auto& alert : stage.alerts) released.push_back(std::exchange(alert.on_press, nullptr));
  });
}

}  // namespace

const Variant& View::operator[](int property) const {
  auto found = shown_.find(property);
  return found == shown_.end() ? Variant::Null() : found->second;
}

void View::Act(int action, const Variant& arguments) {
  // The local copy keeps the view model alive if the action resets `model`. The type is read once,
  // so both hooks report the same one.
  auto acting = model;
  if (!acting) return;
  int type = acting->type();
  NotifyInterceptors(&Interceptor::BeforeAction, from_, action, type);
  acting->HandleAction(action, OrNone(arguments));
  NotifyInterceptors(&Interceptor::AfterAction, from_, action, type);
}

void View::Attach(const Variant& view_params) {
  auto attaching = model;
  if (!attaching) return;
  int type = attaching->type();
  // Set before the hooks run, so that a Detach() made while attaching takes effect.
  attached_ = true;
  NotifyInterceptors(&Interceptor::BeforeAttach, from_, type);
  attaching->OnViewAttached(OrNone(view_params));
  NotifyInterceptors(&Interceptor::AfterAttach, from_, type);
}

void View::Detach() {
  auto detaching = model;
  // Clears the flag before calling out, so a nested or repeated Detach() returns here and the
  // hooks run once per attachment.
  if (!detaching || !std::exchange(attached_, false)) return;
  int type = detaching->type();
  NotifyInterceptors(&Interceptor::BeforeDetach, from_, type);
  detaching->OnViewDetached();
  NotifyInterceptors(&Interceptor::AfterDetach, from_, type);
}

void View::SetCustomParam(Variant value) {
  Variant old = std::exchange(custom_param_, std::move(value));
  // A copy, because the handler may set the parameter again while it still uses the pointer to
  // this value.
  const Variant now = custom_param_;
  if (auto current = model) current->OnCustomParamChanged(OrNone(old), OrNone(now));
}

void View::OnPropValue(int id, const Variant& value) {
  // Writing 1 and then 2 to the same property leaves two entries in `writes`, but just the 2 in
  // `shown_`.
  writes.emplace_back(id, value);
  shown_[id] = value;
}

void View::OnStatefulData(int id, const Variant& data) { stateful[id] = data; }

View& ShowView(std::shared_ptr<ViewModel> model, const Variant& view_params, int type, IModuleRuntime* from) {
  auto view = std::make_shared<View>();
  // Stored before the model's code runs. If that code shows another view, the other one lands
  // behind this one and is closed first.
  All().open.push_back(view);
  view->from_ = from;
  view->model = Create(std::move(model), type, from);
  if (auto created = view->model) {
    // Connected before OnViewCreated(), so that the model already has its view when it is told of
    // the creation.
    created->SetView(view);
    created->OnViewCreated(OrNone(view_params));
    created->InitStatelessData(view->stateless);
    view->Attach(view_params);
  }
  return *view;
}

void CloseViews() {
  auto& open = All().open;
  // Checks the table anew in each round, so views opened while another one detaches are closed as
  // well.
  while (!open.empty()) {
    auto view = std::move(open.back());
    open.pop_back();
    view->Detach();
    view->model.reset();
  }
  ReleaseAlertCallbacks();
}

void Alert::Press(int button, Variant* data) const {
  auto press = on_press;  // Copied, because the callback may reset `on_press`.
  if (press) press(button, data);
}

}  // namespace platform_test
