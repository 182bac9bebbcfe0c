#pragma once

#include <memory>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "framework/value.h"

namespace framework::module {
// The pages of one stack. Pages are opened and closed before a call returns. A push answers the future of the page's
// result, completed by Pop; it may be dropped. Closing a page that isn't open is harmless. An empty parent page stands
// for the top one. With the parameter "bringtotop" true a page that is open comes to the top, and no second one is
// opened.
class Navigator {
 public:
  // With a null context nothing is opened or closed.
  static Navigator Of(std::shared_ptr<const Context> context, PageStack stack);
  static std::shared_ptr<const Context> application_context();  // never null
  // The router: reaches a page by its parameters ("router_scheme", "router_param" ...). Callers pass kind 0.
  static void Navigate(int kind, const char* page, const Variant* parameters);

  base::threading::Future<Variant> Push(const std::string& page, Variant parameters);
  base::threading::Future<Variant> Push(const std::string& page, const std::string& parent_page, Variant parameters);
  base::threading::Future<Variant> PushWithInstanceId(const std::string& page, const std::string& instance_id,
                                                      Variant parameters);
  base::threading::Future<Variant> PushModal(const std::string& page, const std::string& parent_page,
                                             Variant parameters);
  base::threading::Future<Variant> PushModalWithInstanceId(const std::string& page, const std::string& parent_page,
                                                           const std::string& instance_id, Variant parameters);
  void PushWithClosingOthers(const std::string& page, Variant parameters);

  void Pop(Variant result);                // the top page
  void PopOther(const std::string& page);  // every instance of the page, wherever it lies
  void PopOtherWithInstanceId(const std::string& page, const std::string& instance_id);
  void PopAll();
  void PopUntil(const std::string& page);  // what lies above the page; nothing when it isn't in the stack

 private:
  Navigator(std::shared_ptr<const Context> context, PageStack stack);
  std::shared_ptr<const Context> context_;
  PageStack stack_;
};
}  // namespace framework::module
