#pragma once

#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "base/variant.h"
#include "framework/module.h"
#include "framework/view_model.h"

namespace platform_test {
using base::variant::Variant;

// A test double for the view of a view model. Create one with Client::Show().
struct View final : framework::IView {
  std::shared_ptr<framework::ViewModel> model;  // Reset it to release the view model.
  std::vector<std::pair<int, Variant>> writes;  // Every property write, in order.
  Variant stateless;                            // Filled by InitStatelessData().
  std::map<int, Variant> stateful;              // From SetStatefulData(), by id.

  View() = default;
  View(const View&) = delete;
  View& operator=(const View&) = delete;

  // Returns the current value of a property, or null if it is unset.
  const Variant& operator[](int property) const;

  // Performs a user action, running the action interceptors.
  void Act(int action, const Variant& arguments = Variant::Null());

  void SetCustomParam(Variant value);
  void Detach();

  // Attaches the view again after Detach().
  void Attach(const Variant& view_params = Variant::Null());

 private:
  friend View& ShowView(std::shared_ptr<framework::ViewModel> model, const Variant& view_params, int type,
                        framework::module::IModuleRuntime* from);
  void OnPropValue(int id, const Variant& value) override;
  void OnStatefulData(int id, const Variant& data) override;

  std::map<int, Variant> shown_;
  Variant custom_param_;
  framework::module::IModuleRuntime* from_ = nullptr;
  bool attached_ = false;
};

// Shows a view model as the client's UI does: runs the create interceptors, sets the type and, if it has none, a
// context, and then creates and attaches the view. The reference is valid until CloseViews().
View& ShowView(std::shared_ptr<framework::ViewModel> model, const Variant& view_params, int type,
               framework::module::IModuleRuntime* from);

// Detaches all views and releases their view models, newest first. Also releases the callbacks of all alerts.
void CloseViews();

// Converts a null Variant to a null pointer.
inline const Variant* OrNone(const Variant& value) { return value.IsNull() ? nullptr : &value; }

}  // namespace platform_test
