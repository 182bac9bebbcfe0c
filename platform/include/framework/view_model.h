#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "framework/context.h"
#include "framework/model.h"
#include "framework/string_formatter.h"
#include "framework/value.h"

// View models hold the state and logic behind a view. They publish numbered properties to the view, receive numbered
// actions from it, and can show toasts and alerts.

namespace framework {

// Displays a view model. It is notified synchronously, from within the view model's setters.
class IView {
 public:
  virtual ~IView() = default;
  virtual void OnPropValue(int id, const Variant& value) = 0;    // A null value unsets the property.
  virtual void OnStatefulData(int id, const Variant& data) = 0;  // Called again whenever the view attaches.
};

// The base class of all view models. Its creator sets the type, context and view, and then calls OnViewCreated(),
// OnViewAttached(), HandleAction() for each user action, and OnViewDetached(). A view may attach again. Copying or
// moving a view model transfers only its properties.
//
// `arguments` and `view_params` are null if there are none. Otherwise `view_params` is a map. Its key "view_params"
// holds the parameters that the page was pushed with, and the view of an extension also gets "extension_ptr". Hosts
// forward these keys to their extensions: "router_params" (with "from_scheme", the page that opened the host),
// "visible_list" (an array of extension ids) and "extra_data".
class ViewModel : public std::enable_shared_from_this<ViewModel> {
 public:
  ViewModel();
  ViewModel(const ViewModel& other);
  ViewModel(ViewModel&& other);
  ViewModel& operator=(const ViewModel& other);
  ViewModel& operator=(ViewModel&& other);
  virtual ~ViewModel();
  virtual void OnViewCreated(const Variant* view_params);
  virtual void OnViewAttached(const Variant* view_params);
  virtual void OnViewDetached();
  virtual void HandleAction(int action, const Variant* arguments);

  // Either value may be null. A tool-box item receives its "contributes_id" here.
  virtual void OnCustomParamChanged(const Variant* old_value, const Variant* new_value);

  // Called once, before the first attach, to fill `data` with constant values for the view, such as texts.
  virtual void InitStatelessData(Variant& data);

  // For the code that creates and shows the view model; the library never calls these. SetTypeAndContext() must precede
  // OnViewCreated(). SetView() sends the view the existing properties, and then every change.
  void SetTypeAndContext(int type, std::shared_ptr<const Context> context);
  void SetView(std::weak_ptr<IView> view);
  void SetHidden(bool hidden);

  int type() const;
  std::shared_ptr<const Context> context() const;
  int64_t view_context() const;  // The context's view_ref, or 0 without a context.
  int view_context_type() const;

  // Sets a property and notifies the view immediately; writes are not coalesced. A null value, or nullptr, unsets the
  // property and also notifies the view.
  void SetPropValue(int id, Variant value);

  // Takes a std::shared_ptr<Variant> and stores that object instead of a copy.
  template <class T>
  void SetPropValue(int id, std::shared_ptr<T> value) {
    SetSharedPropValue(id, std::move(value));
  }

  // Sets a property and lets the view reply. `answer` is called during this call or not at all, and may be empty.
  void SetPropValueForResult(int id, Variant value, std::function<void(const Variant& answer)> answer);

  // Returns null if the property is unset. The pointer is valid until the property changes.
  const Variant* GetPropValue(int id) const;

  // Removes a property without notifying the view and returns its value, so that the caller can modify it and set it
  // again. Returns null if it is unset.
  std::shared_ptr<Variant> PickPropValue(int id);

  // A guard against double clicks. IsHitActionThreshold() returns true if `action` was recorded less than
  // `threshold_ms` ago. `arguments` is ignored.
  bool IsHitActionThreshold(int action, const Variant* arguments, uint64_t threshold_ms) const;
  void RecordLastAction4Threshold(int action);

  // These keep track of subscriptions that were made elsewhere. Those still recorded when the view model is destroyed
  // are unsubscribed, if their model is still registered.
  void RecordSubscribe(Model* model, int64_t subscriber);
  void RecordClearSubscribe(Model* model, int64_t subscriber);
  void RecordPrioritySubscribe(PriorityModel* model, int64_t subscriber);
  void RecordClearPrioritySubscribe(PriorityModel* model, int64_t subscriber);

 private:
  friend class UIViewModel;
  friend class StatefulViewModel;
  struct State;
  void SetSharedPropValue(int id, std::shared_ptr<Variant> value);
  std::unique_ptr<State> state_;
};

enum class RouterAnimationType : int {};   // Only the value 1 is used.
enum class RouterAnimationStyle : int {};  // Only the value 1 is used.

// A view model that can show toasts and alerts, and navigate.
class UIViewModel : public ViewModel {
 public:
  class AlertBuilder;
  enum AlertButton : int { kNegative = 0, kNeutral = 1, kPositive = 2, kClose = 5 };

  // Receives a button press. `data` may be null. If the alert has a check box, it is {"checkbox_state": bool}.
  using InteractiveFunc = std::function<void(int64_t alert_id, int button, Variant* data)>;

  // Returns whether the view is attached and not hidden.
  bool visible() const;

  // These use the application's resource provider. Without one, the string is empty.
  std::string GetLocalizedString(int32_t id) const;
  StringFormatter FormatString(int32_t id) const;

  // These return the toast's id. ShowToastAndDisposeExist() first dismisses a visible toast. Callers pass 0 for `kind`,
  // 0 or 1 for `flag`, and empty strings for the extras.
  int64_t ShowToast(int kind, const std::string& text, uint32_t duration_ms, int flag, const std::string& extra1,
                    const std::string& extra2);
  int64_t ShowToastAndDisposeExist(int kind, const std::string& text, uint32_t duration_ms, int flag,
                                   const std::string& extra1, const std::string& extra2);

  // There is only one loading indicator. A second call changes its text.
  void ShowLoading(const std::string& text);

  // Does nothing if no indicator is shown.
  void DisposeLoading(const Variant* unused = nullptr);

  // Alert ids start at 1 and are never reused, so callers may use 0 or -1 for "none" and may dispose an id twice.
  // Disposing an alert does not call its InteractiveFunc. Destroying the view model disposes its alerts.
  void ShowAlert(int64_t alert_id);
  void DisposeAlert(int64_t alert_id);
  void DisposeAlertAll();

  // Changes an open alert. `changes` is {"positive": the new button text}.
  void UpdateAlert(int64_t alert_id, const Variant* changes);

  // Opens `page` within the navigation named `navigation`, or outside any if that is "navgitaion_none" (sic). An
  // `action_flag` of 1 opens the page, and 5 closes the navigation.
  void Navigate(const std::string& page, const std::string& navigation, int action_flag, const Variant* parameters,
                RouterAnimationType type, RouterAnimationStyle style);

  // Like Navigate(), but without a page.
  void NavigateNavigation(const std::string& navigation, int action_flag);
};

// Configures and shows an alert. If a setter is called twice, the last value wins. Settings default to off, 0 or empty,
// except SetAutoDismiss(). A button without text is not shown. Colours are "RRGGBB" or a theme token.
class UIViewModel::AlertBuilder {
 public:
  // If `view_model` is null, Create() returns 0 and Show() does nothing.
  explicit AlertBuilder(UIViewModel* view_model);

  AlertBuilder& SetTitle(const std::string& text);
  AlertBuilder& SetTitleColor(const std::string& color);
  AlertBuilder& SetTitleBold(bool on);
  AlertBuilder& SetTitleFontSize(int size);
  AlertBuilder& SetContent(const std::string& text);
  AlertBuilder& SetContentColor(const std::string& color);
  AlertBuilder& SetContentFontSize(int size);
  AlertBuilder& SetContentLineSpace(int space);
  AlertBuilder& setAlignment(int alignment);
  AlertBuilder& SetPositiveText(const std::string& text);
  AlertBuilder& SetPositiveColor(const std::string& color);
  AlertBuilder& SetNeutralText(const std::string& text);
  AlertBuilder& SetNeutralColor(const std::string& color);
  AlertBuilder& SetNegativeText(const std::string& text);
  AlertBuilder& SetButtonFontSize(int size);
  AlertBuilder& SetRightButtonStyleWidthType(int type);
  AlertBuilder& SetAlertButtonSameToQZ(bool on);
  AlertBuilder& SetCheckBoxText(const std::string& text);
  AlertBuilder& SetCheckBoxChecked(bool on);
  AlertBuilder& SetCustomView(const std::string& name);

  // The custom view "in_using_meeting_info" reads meeting_code_title, meeting_code, subject_title and subject. Without
  // a custom view, the keys are xml_content (an array of {text, color, fontsize}) or disable_ios_back_inmeeting_alert.
  AlertBuilder& SetCustomViewData(Variant data);

  AlertBuilder& SetType(int type);
  AlertBuilder& SetPriority(int priority);
  AlertBuilder& SetTopMost(bool on);
  AlertBuilder& SetModal(bool on);
  AlertBuilder& SetGlobalModal(bool on);
  AlertBuilder& SetGlobalModalScheme(const std::string& page);
  AlertBuilder& SetFrozenMode(bool on);
  AlertBuilder& SetIndependentWindow(bool on);
  AlertBuilder& SetShowCloseBtn(bool on);

  // Makes the close button report kNegative instead of kClose.
  AlertBuilder& SetCloseBtnClickNegative(bool on);

  // Makes the close button close the alert even if auto-dismiss is off.
  AlertBuilder& SetCloseBtnClickClose(bool on);

  // If on, which is the default, any button closes the alert. If off, it stays open until DisposeAlert().
  AlertBuilder& SetAutoDismiss(bool on);

  // Only stored. Whether a button closes the alert does not depend on it.
  AlertBuilder& SetAutoClose(bool on);

  // Sets the callback for button presses. If a press closes the alert, that happens first. The view model is kept alive
  // during the callback, but a late press may arrive after it was destroyed.
  AlertBuilder& SetInteractiveFunc(InteractiveFunc function);

  // Creates the alert without showing it, and returns its id.
  int64_t Create();

  // Shows the alert, calling Create() first if necessary.
  void Show();

 private:
  AlertBuilder& Set(const char* setter, Variant value);
  UIViewModel* view_model_;
  Variant settings_{base::variant::VariantType::kMap};  // Keyed by setter name.
  InteractiveFunc function_;
  int64_t alert_id_ = 0;  // 0 until Create().
};

// The base class of nearly every view model in the client.
class StatefulViewModel : public UIViewModel {
 public:
  // Sends `data` to the view, now and whenever it attaches again.
  void SetStatefulData(int id, const Variant& data);

  // Forgets data, so that it is not sent when the view attaches again. Does not notify the view.
  void RemoveStatefulData(int id);
};

}  // namespace framework
