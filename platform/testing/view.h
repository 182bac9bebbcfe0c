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

struct View final : framework::IView {          // a view model on the screen
  std::shared_ptr<framework::ViewModel> model;  // reset() lets it go
  std::vector<std::pair<int, Variant>> writes;  // every write of a property, in order
  Variant stateless;                            // what InitStatelessData has filled
  std::map<int, Variant> stateful;              // by id, from SetStatefulData

  const Variant& operator[](int property) const;  // what it shows now; null when unset
  void Act(int action, const Variant& arguments = Variant::Null());
  void SetCustomParam(Variant value);
  void Detach();
  void Attach(const Variant& view_params = Variant::Null());  // again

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

// As the client's UI does it: the create interceptors choose the view model, it gets its type and, unless it has one, a
// context, and the view is created and attached. The view stays where it is until CloseViews.
View& ShowView(std::shared_ptr<framework::ViewModel> model, const Variant& view_params, int type,
               framework::module::IModuleRuntime* from);
// The last one first; what is attached is detached before its view model goes. What alerts hold goes too.
void CloseViews();

// Variant::Null() stands for "none" and arrives as a null pointer.
inline const Variant* OrNone(const Variant& value) { return value.IsNull() ? nullptr : &value; }

}  // namespace platform_test
