/*
 * Keeps the open alerts in one table shared by all view models, tells the dialog interceptors when
 * an alert opens or closes, and mirrors its state into the recorded test stage. An AlertBuilder
 * gathers settings keyed by setter name, Create() turns them into an open entry with a fresh id,
 * and Show() marks that entry shown. Presses return through a function stored on the stage, which
 * may close the alert before it calls the owner's callback. An alert must be shown before presses
 * or updates have an effect.
 */
#include "framework/alerts.h"

#include <map>
#include <utility>
#include <vector>

#include "framework/interceptors.h"
#include "framework/view_model.h"
#include "testing/outside.h"
#include "testing/process_wide.h"

namespace framework {
namespace {

using InteractiveFunc = UIViewModel::InteractiveFunc;

// An alert's state. It outlives the closing of the alert, because a button press may arrive late.
struct Alert {
  int64_t id = 0;
  const ViewModel* owner = nullptr;           // only compared, never dereferenced
  std::weak_ptr<const ViewModel> view_model;  // the owner; empty if no shared_ptr owns it
  Variant settings;
  InteractiveFunc function;
  // Set once by Show() and not cleared on closing, so a press that arrives after the close still
  // passes the check in Press().
  bool was_shown = false;
};

// Erasing an entry from the table need not destroy the alert, since the press function on the
// stage shares ownership of it.
struct Alerts {
  std::map<int64_t, std::shared_ptr<Alert>> open;  // created and not yet closed, by id
  int64_t last_id = 0;
};

Alerts& All() { return platform_test::Table<Alerts>(); }

// Returns a shared pointer rather than a reference, so that the caller can still read the alert
// after erasing its table entry, as Close() does.
std::shared_ptr<Alert> Find(int64_t id) {
  auto found = All().open.find(id);
  return found == All().open.end() ? nullptr : found->second;
}

void UpdateRecordedAlert(int64_t id, const std::function<void(platform_test::Alert&)>& change) {
  platform_test::Record([&](platform_test::Stage& stage) {
    for (auto& alert : stage.alerts) {
      if (alert.id == id) change(alert);
    }
  });
}

// The entry is erased before the interceptors run, so a nested Close() of the same id returns
// early and the closing is reported once. An alert that was never shown closes without a report,
// which keeps each OnDialogClosed paired with an earlier OnDialogOpened.
void Close(int64_t id) {
  auto alert = Find(id);
  if (!alert) return;
  All().open.erase(id);
  UpdateRecordedAlert(id, [](auto& it) { it.closed = true; });
  if (!alert->was_shown) return;
  module::ForEachInterceptor(&module::Interceptors::dialog, [id](auto* it) { it->OnDialogClosed(id); });
}

void Show(int64_t id) {
  auto alert = Find(id);
  // The exchange tests and sets the flag in one step, before the interceptors run, so a repeated
  // or nested Show() of this id does nothing.
  if (!alert || std::exchange(alert->was_shown, true)) return;
  UpdateRecordedAlert(id, [](auto& it) { it.shown = true; });
  module::ForEachInterceptor(&module::Interceptors::dialog, [id](auto* it) { it->OnDialogOpened(id); });
}

// Works on the alert it is given instead of looking up the id, so the callback still runs for an
// alert that has already left the table.
void Press(const std::shared_ptr<Alert>& alert, int button, Variant* data) {
  if (!alert->was_shown) return;
  // Holds the owner until the callback has returned. The lock may yield null, and the press goes
  // ahead all the same.
  auto kept_alive = alert->view_model.lock();
  const Variant& settings = alert->settings;
  bool is_close = button == UIViewModel::kClose;
  // With SetAutoDismiss unset, any button closes the alert. With it set to false, only kClose can,
  // and only if SetCloseBtnClickClose is true.
  bool closes =
      settings.GetBoolean("SetAutoDismiss", true) || (is_close && settings.GetBoolean("SetCloseBtnClickClose"));
  // Closing comes first, so the callback finds its alert gone from the table, and an UpdateAlert()
  // for that id from inside it has no effect.
  if (closes) Close(alert->id);
  if (!alert->function) return;
  // The button is renamed only after the closing decision, so a kClose press reported as kNegative
  // still follows the rules for kClose.
  if (is_close && settings.GetBoolean("SetCloseBtnClickNegative")) button = UIViewModel::kNegative;
  // Declared outside the branch because `data` may point to it until the callback returns. Data
  // supplied by the caller takes precedence over the check box setting.
  Variant check_box;
  if (!data && !settings.GetString("SetCheckBoxText").empty()) {
    check_box.Set("checkbox_state", settings.GetBoolean("SetCheckBoxChecked"));
    data = &check_box;
  }
  alert->function(alert->id, button, data);
}

int64_t Create(UIViewModel* owner, const Variant& settings, const InteractiveFunc& function) {
  // Ids are incremented before use, so the first alert gets 1 and 0 stays free to mean "no alert"
  // in AlertBuilder.
  auto alert = std::make_shared<Alert>(Alert{++All().last_id, owner, owner->weak_from_this(), settings, function});
  All().open[alert->id] = alert;
  platform_test::Record([&](platform_test::Stage& stage) {
    auto press = [alert](int button, Variant* data) { Press(alert, button, data); };
    stage.alerts.push_back({alert->id, false, false, settings, press});
  });
  return alert->id;
}

}  // namespace

void DisposeAlertsOf(const ViewModel* view_model) {
  // The ids are collected first because Close() erases from the map being walked and calls
  // interceptors that may close further alerts. An id closed in the meantime is skipped by
  // Close().
  std::vector<int64_t> ids;
  for (const auto& [id, alert] : All().open) {
    if (alert->owner == view_model) ids.push_back(id);
  }
  for (int64_t id : ids) Close(id);
}

void UIViewModel::ShowAlert(int64_t alert_id) { OUTSIDE(UIViewModel::ShowAlert, Show(alert_id), alert_id); }

void UIViewModel::DisposeAlert(int64_t alert_id) { OUTSIDE(UIViewModel::DisposeAlert, Close(alert_id), alert_id); }

void UIViewModel::DisposeAlertAll() { OUTSIDE(UIViewModel::DisposeAlertAll, DisposeAlertsOf(this)); }

void UIViewModel::UpdateAlert(int64_t alert_id, const Variant* changes) {
  auto update = [&] {
    auto alert = Find(alert_id);
    // Only the "positive" key is applied. For example, {"positive": "OK"} stores "OK" under
    // SetPositiveText, while changes without that key leave the alert as it was.
    if (!alert || !alert->was_shown || !changes || !changes->Has("positive")) return;
    alert->settings.Set("SetPositiveText", changes->Get("positive"));
    UpdateRecordedAlert(alert_id, [&](auto& it) { it.settings = alert->settings; });
  };
  OUTSIDE(UIViewModel::UpdateAlert, update(), alert_id, changes);
}

using AlertBuilder = UIViewModel::AlertBuilder;

AlertBuilder::AlertBuilder(UIViewModel* view_model) : view_model_(view_model) {}

AlertBuilder& AlertBuilder::Set(const char* setter, Variant value) {
  settings_.Set(setter, std::move(value));
  return *this;
}

// In each setter __func__ is the bare method name, here "SetTitle", and becomes the settings key.
// Renaming a setter therefore changes its key, and Press() and UpdateAlert() spell several of
// these keys out as literals.
AlertBuilder& AlertBuilder::SetTitle(const std::string& text) { return Set(__func__, text); }
AlertBuilder& AlertBuilder::SetTitleColor(const std::string& color) { return Set(__func__, color); }
AlertBuilder& AlertBuilder::SetTitleBold(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetTitleFontSize(int size) { return Set(__func__, size); }
AlertBuilder& AlertBuilder::SetContent(const std::string& text) { return Set(__func__, text); }
AlertBuilder& AlertBuilder::SetContentColor(const std::string& color) { return Set(__func__, color); }
AlertBuilder& AlertBuilder::SetContentFontSize(int size) { return Set(__func__, size); }
AlertBuilder& AlertBuilder::SetContentLineSpace(int space) { return Set(__func__, space); }
AlertBuilder& AlertBuilder::setAlignment(int alignment) { return Set(__func__, alignment); }
AlertBuilder& AlertBuilder::SetPositiveText(const std::string& text) { return Set(__func__, text); }
AlertBuilder& AlertBuilder::SetPositiveColor(const std::string& color) { return Set(__func__, color); }
AlertBuilder& AlertBuilder::SetNeutralText(const std::string& text) { return Set(__func__, text); }
AlertBuilder& AlertBuilder::SetNeutralColor(const std::string& color) { return Set(__func__, color); }
AlertBuilder& AlertBuilder::SetNegativeText(const std::string& text) { return Set(__func__, text); }
AlertBuilder& AlertBuilder::SetButtonFontSize(int size) { return Set(__func__, size); }
AlertBuilder& AlertBuilder::SetRightButtonStyleWidthType(int type) { return Set(__func__, type); }
AlertBuilder& AlertBuilder::SetAlertButtonSameToQZ(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetCheckBoxText(const std::string& text) { return Set(__func__, text); }
AlertBuilder& AlertBuilder::SetCheckBoxChecked(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetCustomView(const std::string& name) { return Set(__func__, name); }
AlertBuilder& AlertBuilder::SetCustomViewData(Variant data) { return Set(__func__, std::move(data)); }
AlertBuilder& AlertBuilder::SetType(int type) { return Set(__func__, type); }
AlertBuilder& AlertBuilder::SetPriority(int priority) { return Set(__func__, priority); }
AlertBuilder& AlertBuilder::SetTopMost(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetModal(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetGlobalModal(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetGlobalModalScheme(const std::string& page) { return Set(__func__, page); }
AlertBuilder& AlertBuilder::SetFrozenMode(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetIndependentWindow(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetShowCloseBtn(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetCloseBtnClickNegative(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetCloseBtnClickClose(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetAutoDismiss(bool on) { return Set(__func__, on); }
AlertBuilder& AlertBuilder::SetAutoClose(bool on) { return Set(__func__, on); }

AlertBuilder& AlertBuilder::SetInteractiveFunc(InteractiveFunc function) {
  function_ = std::move(function);
  return *this;
}

int64_t AlertBuilder::Create() {
  if (!view_model_) return 0;
  // The namespace qualifier is required, because a plain Create would find this member function
  // instead of the free one.
  alert_id_ = OUTSIDE(AlertBuilder::Create, framework::Create(view_model_, settings_, function_));
  return alert_id_;
}

void AlertBuilder::Show() {
  if (!view_model_) return;
  // Creates the alert on the first call only. Later calls reuse the stored id, which the free
  // Show() ignores once the alert has been shown.
  if (alert_id_ == 0) Create();
  view_model_->ShowAlert(alert_id_);
}

}  // namespace framework
