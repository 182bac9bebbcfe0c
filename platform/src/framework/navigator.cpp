/*
 * Simulates page navigation with one vector of pages per stack. Each Navigator method goes through
 * Call(), which notes the call with its stack and context and then passes Answered() the change to
 * make to the pages. Opening a page returns the future of that page's promise, and Pop() is the
 * one operation that sets the promise; the other closing operations destroy pages without setting
 * a result. Operations that take a name compare it with the stored page names, which need not be
 * unique.
 */
#include "framework/navigator.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "testing/outside.h"
#include "testing/pages.h"
#include "testing/process_wide.h"

namespace framework::module {
namespace {

using base::threading::Future;
using platform_test::outside::Answered;
using platform_test::outside::Note;
using platform_test::outside::Noted;

struct Page {
  std::string name, instance_id;
  base::threading::Promise<Variant> result;
};
using Pages = std::vector<Page>;  // the top page is last

struct Stacks {
  std::map<PageStack, Pages> pages;
};

// The default stack is an alias of the window stack, so both values reach the same pages. A stack
// that is used for the first time starts empty.
Pages& PagesOf(PageStack stack) {
  if (stack == PageStack::kDefault) stack = PageStack::kWindow;
  return platform_test::Table<Stacks>().pages[stack];
}

// Searches from the top, so if several pages share the name, the one opened or raised last wins.
// Returns rend() if there is none.
Pages::reverse_iterator FindTopmost(Pages& pages, const std::string& name) {
  return std::find_if(pages.rbegin(), pages.rend(), [&](const Page& page) { return page.name == name; });
}

// Pushes a new page, unless "bringtotop" is set and a page with this name is already open. In that
// case the existing page is raised and keeps its own instance id and promise, so the caller gets
// the future of that earlier page.
Future<Variant> Open(Pages& pages, const std::string& name, const std::string& instance_id, const Variant& parameters) {
  auto open = parameters.GetBoolean("bringtotop") ? FindTopmost(pages, name) : pages.rend();
  if (open == pages.rend()) {
    pages.push_back({name, instance_id, {}});
  } else {
    // base() points one past the element found, so base() - 1 is the page itself. With A, B, C and
    // B found, the rotation covers B, C and gives A, C, B; the other pages keep their order.
    std::rotate(open.base() - 1, open.base(), pages.end());
  }
  return pages.back().result.GetFuture();
}

// Closes the pages from `first` on. Removes them from the stack before destroying them, because that also destroys
// their result callbacks, whose captures may re-enter the navigator.
void CloseFrom(Pages& pages, Pages::iterator first) {
  // Moving the elements out does not change the vector's size, so `first` stays valid for the
  // erase below.
  Pages closed(std::make_move_iterator(first), std::make_move_iterator(pages.end()));
  pages.erase(first, pages.end());
}

void CloseAll(Pages& pages) { CloseFrom(pages, pages.begin()); }

// Closes every matching page, not just the topmost. The partition moves the pages to keep to the
// front in their old order and returns the first one to close: closing A in A, B, A, C gives B, C,
// then both A pages.
template <class Matches>
void CloseIf(Pages& pages, Matches matches) {
  CloseFrom(pages, std::stable_partition(pages.begin(), pages.end(), std::not_fn(matches)));
}

// Keeps the topmost page with this name and closes what lies above it. base() is the position just
// above that page, so with A, B, C, D and the name B, the pages C and D are closed. An unknown
// name closes nothing.
void CloseAbove(Pages& pages, const std::string& name) {
  auto found = FindTopmost(pages, name);
  if (found != pages.rend()) CloseFrom(pages, found.base());
}

void CloseTop(Pages& pages, const Variant& result) {
  if (pages.empty()) return;
  // Takes the page off the stack before setting its result, because a callback on the future may
  // re-enter the navigator and must see the stack without this page.
  Page top = std::move(pages.back());
  pages.pop_back();
  top.result.SetValue(BASE_HERE, result);
}

Future<Variant> OpenAlone(Pages& pages, const std::string& name, const Variant& parameters) {
  CloseAll(pages);
  return Open(pages, name, "", parameters);
}

// Notes the call even if the context is null, but then leaves the pages alone and returns a
// default Result. When Result is void, the cast discards what `change` returns, which lets
// PushWithClosingOthers() use an expression that yields a future.
template <class Operation, class Change, class... A>
auto Call(const std::shared_ptr<const Context>& context, PageStack stack, Operation operation, const char* name,
          const std::string& names, Change change, const A&... arguments) {
  using Result = typename platform_test::outside::Shape<Operation>::Result;
  // The labels must be in the same order as the values. Pop() passes "result", which gives "stack,
  // context, result".
  Note(name, "stack, context, " + names, {Noted(stack), Noted(context), Noted(arguments)...});
  return Answered(
      operation, [&] { return context ? Result(change(PagesOf(stack))) : Result(); }, arguments...);
}

// Like OUTSIDE, but also records the stack and the context. `change` is an expression that modifies `pages`, the pages
// of that stack.
#define ON_PAGES(operation, change, ...) ON_PAGES_OVERLOADED(&operation, #operation, change __VA_OPT__(, ) __VA_ARGS__)
// Takes the member pointer and the name separately, because the address of an overloaded method is
// ambiguous without a target type. Uses context_ and stack_ of the calling object, so it works
// only inside Navigator's methods.
#define ON_PAGES_OVERLOADED(pointer, name, change, ...) \
  Call(context_, stack_, pointer, name, #__VA_ARGS__, [&](Pages& pages) { return change; } __VA_OPT__(, ) __VA_ARGS__)

}  // namespace

Navigator::Navigator(std::shared_ptr<const Context> context, PageStack stack)
    : context_(std::move(context)), stack_(stack) {}

Navigator Navigator::Of(std::shared_ptr<const Context> context, PageStack stack) {
  return Navigator(std::move(context), stack);
}

std::shared_ptr<const Context> Navigator::application_context() {
  struct Application {
    const std::shared_ptr<const Context> context = std::make_shared<Context>();
  };
  return platform_test::Own<Application>()->context;
}

void Navigator::Navigate(int kind, const char* page, const Variant* parameters) {
  OUTSIDE(Navigator::Navigate, void(), kind, page, parameters);
}

Future<Variant> Navigator::Push(const std::string& page, Variant parameters) {
  // The declared type selects the overload with one string.
  Future<Variant> (Navigator::*push)(const std::string&, Variant) = &Navigator::Push;
  return ON_PAGES_OVERLOADED(push, "Navigator::Push", Open(pages, page, "", parameters), page, parameters);
}

Future<Variant> Navigator::Push(const std::string& page, const std::string& parent_page, Variant parameters) {
  Future<Variant> (Navigator::*push)(const std::string&, const std::string&, Variant) = &Navigator::Push;
  return ON_PAGES_OVERLOADED(push, "Navigator::Push", Open(pages, page, "", parameters), page, parent_page, parameters);
}

Future<Variant> Navigator::PushWithInstanceId(const std::string& page, const std::string& instance_id,
                                              Variant parameters) {
  return ON_PAGES(Navigator::PushWithInstanceId, Open(pages, page, instance_id, parameters), page, instance_id,
                  parameters);
}

// `parent_page` is only recorded. The page goes on top of the stack exactly as with Push().
Future<Variant> Navigator::PushModal(const std::string& page, const std::string& parent_page, Variant parameters) {
  return ON_PAGES(Navigator::PushModal, Open(pages, page, "", parameters), page, parent_page, parameters);
}

Future<Variant> Navigator::PushModalWithInstanceId(const std::string& page, const std::string& parent_page,
                                                   const std::string& instance_id, Variant parameters) {
  return ON_PAGES(Navigator::PushModalWithInstanceId, Open(pages, page, instance_id, parameters), page, parent_page,
                  instance_id, parameters);
}

void Navigator::PushWithClosingOthers(const std::string& page, Variant parameters) {
  ON_PAGES(Navigator::PushWithClosingOthers, OpenAlone(pages, page, parameters), page, parameters);
}

void Navigator::Pop(Variant result) { ON_PAGES(Navigator::Pop, CloseTop(pages, result), result); }

void Navigator::PopOther(const std::string& page) {
  auto matches = [&](const Page& it) { return it.name == page; };
  ON_PAGES(Navigator::PopOther, CloseIf(pages, matches), page);
}

void Navigator::PopOtherWithInstanceId(const std::string& page, const std::string& instance_id) {
  auto matches = [&](const Page& it) { return it.name == page && it.instance_id == instance_id; };
  ON_PAGES(Navigator::PopOtherWithInstanceId, CloseIf(pages, matches), page, instance_id);
}

void Navigator::PopAll() { ON_PAGES(Navigator::PopAll, CloseAll(pages)); }

void Navigator::PopUntil(const std::string& page) { ON_PAGES(Navigator::PopUntil, CloseAbove(pages, page), page); }

}  // namespace framework::module

namespace platform_test {

// Lists the names from the bottom page to the top one. Reads the stack directly, so nothing is
// noted as a navigator call.
std::vector<std::string> OpenPages(framework::PageStack stack) {
  std::vector<std::string> names;
  for (const auto& page : framework::module::PagesOf(stack)) names.push_back(page.name);
  return names;
}

}  // namespace platform_test
