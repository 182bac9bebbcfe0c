#pragma once

#include <memory>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "framework/value.h"

namespace framework::module {

// Opens and closes the pages of one stack, synchronously.
//
// Except for PushWithClosingOthers(), the Push...() functions return a future for the page's result. Pop() completes
// it; if the page is closed in another way, it stays pending. The caller may discard it. An empty `parent_page` means
// the top page. If the parameter "bringtotop" is true and the page is already open, it is moved to the top instead of
// being opened again. Closing a page that is not open does nothing.
class Navigator {
 public:
  // If `context` is null, the navigator opens and closes nothing.
  static Navigator Of(std::shared_ptr<const Context> context, PageStack stack);

  // Never returns null.
  static std::shared_ptr<const Context> application_context();

  // Asks the router for a page, as described by `parameters` ("router_scheme", "router_param" and others). Callers pass
  // 0 for `kind`.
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

  // Closes the top page.
  void Pop(Variant result);

  // Closes every instance of `page`, wherever it is in the stack.
  void PopOther(const std::string& page);

  void PopOtherWithInstanceId(const std::string& page, const std::string& instance_id);
  void PopAll();

  // Closes the pages above `page`. Does nothing if it is not in the stack.
  void PopUntil(const std::string& page);

 private:
  Navigator(std::shared_ptr<const Context> context, PageStack stack);
  std::shared_ptr<const Context> context_;
  PageStack stack_;
};

}  // namespace framework::module
