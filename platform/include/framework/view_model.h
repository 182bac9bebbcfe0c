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

namespace framework {
// What shows a view model. Both calls come at once, inside the setter.
class IView {
 public:
  virtual ~IView() = default;
  virtual void OnPropValue(int id, const Variant& value) = 0;    // null: the property is unset
  virtual void OnStatefulData(int id, const Variant& data) = 0;  // and again each time the view attaches
};

// Whoever creates a view model gives it its type and context, then calls OnViewCreated, OnViewAttached, HandleAction
// for each user action and OnViewDetached; a view may attach again. Copies and moves take the properties along, nothing
// else.
//
// An action without arguments hands in null, and so does a view without parameters. These are a map: "view_params",
// with which the page was pushed, and for the view of an extension "extension_ptr". Hosts of extensions hand theirs on:
// "router_params" (with "from_scheme", the page from which the host was opened), "visible_list" (an array of extension
// ids) and "extra_data".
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
  // Either may be null. An item of a tool box gets its "contributes_id" here.
  virtual void OnCustomParamChanged(const Variant* old_value, const Variant* new_value);
  virtual void InitStatelessData(Variant& data);  // asked once, before the first attach

  // For whoever creates and shows the view model; the library never calls them.
  void SetTypeAndContext(int type, std::shared_ptr<const Context> context);  // before OnViewCreated
  void SetView(std::weak_ptr<IView> view);  // gets the properties that are there already, then every change
  void SetHidden(bool hidden);

  int type() const;
  std::shared_ptr<const Context> context() const;
  int64_t view_context() const;  // the context's view_ref; 0 without a context
  int view_context_type() const;

  // Reaches the view at once, so two writes in one call are two changes for the view. A null value, also written as
  // nullptr, reaches it too and leaves the property unset.
  void SetPropValue(int id, Variant value);
  template <class T>  // std::shared_ptr<Variant>: keeps this very object
  void SetPropValue(int id, std::shared_ptr<T> value) {
    SetSharedPropValue(id, std::move(value));
  }
  // The view answers before this returns, or never; `answer` may be empty.
  void SetPropValueForResult(int id, Variant value, std::function<void(const Variant& answer)> answer);
  const Variant* GetPropValue(int id) const;  // null when unset; valid until the property changes
  // Takes the value out, without a word to the view; to be changed and set again. Empty when unset.
  std::shared_ptr<Variant> PickPropValue(int id);

  // Guard against double clicks: true when the action was recorded less than `threshold_ms` ago. Arguments don't count.
  bool IsHitActionThreshold(int action, const Variant* arguments, uint64_t threshold_ms) const;
  void RecordLastAction4Threshold(int action);

  // Bookkeeping of subscriptions made elsewhere. What is still recorded when the view model is destroyed is
  // unsubscribed then, if the model is still registered.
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

enum class RouterAnimationType : int {};   // only value 1 is used
enum class RouterAnimationStyle : int {};  // only value 1 is used

class UIViewModel : public ViewModel {
 public:
  class AlertBuilder;
  enum AlertButton : int { kNegative = 0, kNeutral = 1, kPositive = 2, kClose = 5 };
  // `data` may be null; {"checkbox_state": bool} when the alert has a check box.
  using InteractiveFunc = std::function<void(int64_t alert_id, int button, Variant* data)>;

  bool visible() const;  // attached, and not hidden; kept by ViewModel, whose OnViewDetached is also called directly

  // From the application's resource provider; empty without one.
  std::string GetLocalizedString(int32_t id) const;
  StringFormatter FormatString(int32_t id) const;

  // Answer the toast's id. Callers pass kind 0, 0 or 1 for `flag`, and two empty texts.
  int64_t ShowToast(int kind, const std::string& text, uint32_t duration_ms, int flag, const std::string& extra1,
                    const std::string& extra2);
  int64_t ShowToastAndDisposeExist(int kind, const std::string& text, uint32_t duration_ms, int flag,
                                   const std::string& extra1,
                                   const std::string& extra2);  // takes down a toast that is up
  void ShowLoading(const std::string& text);                    // one indicator; a second call changes its text
  void DisposeLoading(const Variant* unused = nullptr);         // harmless when none is up

  // Alert ids start at 1 and are never used twice: callers keep 0 or -1 for "none" and dispose ids more than once.
  // Disposing never calls the interactive function. Destroying the view model disposes its alerts.
  void ShowAlert(int64_t alert_id);
  void DisposeAlert(int64_t alert_id);
  void DisposeAlertAll();
  void UpdateAlert(int64_t alert_id,
                   const Variant* changes);  // of an alert that is up; {"positive": the button's text}

  // `navigation` is "navgitaion_none" for a page without one. Action flag 5 closes a navigation.
  void Navigate(const std::string& page, const std::string& navigation, int action_flag, const Variant* parameters,
                RouterAnimationType type, RouterAnimationStyle style);
  void NavigateNavigation(const std::string& navigation, int action_flag);
};

// Collects an alert's settings. Of two calls of one setter the last holds; nothing set means off, 0 or empty, but for
// SetAutoDismiss. A button with an empty text isn't there. Colours are "RRGGBB" or a theme token.
class UIViewModel::AlertBuilder {
 public:
  explicit AlertBuilder(UIViewModel* view_model);  // null: Create answers 0, Show shows nothing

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
  // Of "in_using_meeting_info": meeting_code_title, meeting_code, subject_title, subject. Without a custom view:
  // xml_content (an array of {text, color, fontsize}) or disable_ios_back_inmeeting_alert.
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
  AlertBuilder& SetCloseBtnClickNegative(bool on);  // the close button reports 0 in place of 5
  AlertBuilder& SetCloseBtnClickClose(bool on);     // the close button closes the alert even with auto-dismiss off
  AlertBuilder& SetAutoDismiss(bool on);            // default on: any button closes the alert; off: DisposeAlert does
  AlertBuilder& SetAutoClose(bool on);              // only kept: a button press follows SetAutoDismiss alone
  // Called at every press, after the alert was closed if the press closes it. The view model is kept alive meanwhile.
  AlertBuilder& SetInteractiveFunc(InteractiveFunc function);

  int64_t Create();  // the id of an alert that isn't shown yet
  void Show();       // shows it, after Create if that hasn't been called

 private:
  AlertBuilder& Set(const char* setter, Variant value);
  UIViewModel* view_model_;
  Variant settings_{base::variant::VariantType::kMap};  // by setter
  InteractiveFunc function_;
  int64_t alert_id_ = 0;  // 0 before Create
};

// Base of nearly every view model of the client.
class StatefulViewModel : public UIViewModel {
 public:
  void SetStatefulData(int id, const Variant& data);  // state that the view gets again when it attaches anew
};
}  // namespace framework
