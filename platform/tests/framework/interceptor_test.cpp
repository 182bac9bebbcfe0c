/*
 * Checks the hooks that observe view models: actions, attaching, detaching, creation, release and
 * dialogs. Tests register interceptors with the module interceptor service, then drive a view
 * model through the view that client.Show returns, and compare the recorded calls. Several tests
 * remove an interceptor or release a view model in the middle of a call, where the caller has to
 * keep what it still uses alive.
 */
#include "framework/interceptor.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "testing/client.h"

namespace framework::module {
namespace {

using testing::ElementsAre;
using testing::ExitedWithCode;

// Registration lasts as long as the object: the service gets a plain pointer, so the destructor
// has to withdraw it.
struct ActionRecorder : IViewModelActionInterceptor {
  explicit ActionRecorder(std::vector<std::string>& seen) : seen(seen) {
    GetModuleInterceptorService()->AddActionInterceptor(this);
  }
  ~ActionRecorder() override { GetModuleInterceptorService()->RemoveActionInterceptor(this); }
  void BeforeAction(IModuleRuntime*, int action, int type) override { Record("action", action, type); }
  void AfterAction(IModuleRuntime*, int action, int type) override { Record("action done", action, type); }
  void BeforeAttach(IModuleRuntime*, int type) override { Record("attach", 0, type); }
  void AfterAttach(IModuleRuntime*, int type) override { Record("attach done", 0, type); }
  void BeforeDetach(IModuleRuntime*, int type) override { Record("detach", 0, type); }
  void AfterDetach(IModuleRuntime*, int type) override { Record("detach done", 0, type); }
  void Record(const std::string& what, int action, int type) {
    seen.push_back(what + " " + std::to_string(action) + " " + std::to_string(type));
    // Cleared before it is called, so that hooks triggered from inside it do not run it again.
    if (auto now = std::exchange(act, nullptr)) now();
  }
  std::vector<std::string>& seen;
  std::function<void()> act;  // runs once, inside the next call
};

TEST(Interceptors, RunBeforeAndAfterEveryCall) {
  platform_test::Client client;
  std::vector<std::string> seen;
  struct TestViewModel : UIViewModel {
    explicit TestViewModel(std::vector<std::string>& seen) : seen(seen) {}
    void HandleAction(int, const Variant*) override { seen.push_back("own"); }
    std::vector<std::string>& seen;
  };
  ActionRecorder recorder(seen);
  // The 7 is the view model's type, which the hooks receive as the last number of each record.
  auto& view = client.Show(std::make_shared<TestViewModel>(seen), Variant::Null(), 7);
  view.Act(3);
  view.Detach();
  // A second detach calls no hooks, so the expected list has one detach pair.
  view.Detach();
  EXPECT_THAT(seen, ElementsAre("attach 0 7", "attach done 0 7", "action 3 7", "own", "action done 3 7", "detach 0 7",
                                "detach done 0 7"));
}

TEST(Interceptors, MayBeRemovedDuringACall) {
  platform_test::Client client;
  std::vector<std::string> seen, others;
  // Shown before the recorders exist, so they see no attach calls.
  auto& view = client.Show(std::make_shared<UIViewModel>());
  ActionRecorder first(seen);
  auto second = std::make_unique<ActionRecorder>(others);
  // `first` destroys `second` from its BeforeAction, before `second` has had its turn. The round
  // already in progress must skip it, so `others` stays empty.
  first.act = [&] { second.reset(); };
  view.Act(3);
  EXPECT_THAT(seen, ElementsAre("action 3 0", "action done 3 0"));
  EXPECT_TRUE(others.empty());
}

// A view model may release the last reference to itself while it handles an action.
TEST(Interceptors, ViewModelStaysAliveDuringItsAction) {
  platform_test::Client client;
  struct Leaving : UIViewModel {
    void HandleAction(int, const Variant*) override {
      // The view holds the last reference, because the test drops its own before acting. Changing
      // `text` and setting a property afterwards needs an object that is still alive.
      view->model.reset();
      text += " and after";
      SetPropValue(1, text);
    }
    platform_test::View* view = nullptr;
    std::string text = "alive before";
  };
  auto model = std::make_shared<Leaving>();
  std::weak_ptr<Leaving> weak = model;
  auto& view = client.Show(model);
  model->view = &view;
  model.reset();
  view.Act(1);
  EXPECT_EQ(view[1], "alive before and after");
  EXPECT_TRUE(weak.expired());
}

// Stays registered for the rest of the process, so it only replaces view models of type 7.
struct Replacing : IViewModelCreateInterceptor, IViewModelReleaseListener, IUIDialogInterceptor {
  // A null result lets the original view model through; for type 7, `other` takes its place.
  std::shared_ptr<ViewModel> OnCreate(IModuleRuntime*, int type) override { return type == 7 ? other : nullptr; }
  std::shared_ptr<ViewModel> OnCreated(IModuleRuntime*, std::shared_ptr<ViewModel> view_model) override {
    if (view_model->type() == 7) created = view_model;
    return view_model;
  }
  void OnReleased(ViewModel* view_model) override { released = view_model; }
  void OnDialogOpened(int64_t id) override { dialogs += "+" + std::to_string(id); }
  void OnDialogClosed(int64_t id) override { dialogs += "-" + std::to_string(id); }
  std::shared_ptr<ViewModel> other;
  // Weak, so that observing the view model does not postpone the release that the test waits for.
  std::weak_ptr<ViewModel> created;
  ViewModel* released = nullptr;
  std::string dialogs;
};

TEST(Interceptors, ObserveViewModelAndDialogLifetimes) {
  platform_test::Client client;
  auto replacing = std::make_shared<Replacing>();
  GetModuleInterceptorService()->AddCreateInterceptor(replacing);
  GetModuleInterceptorService()->AddReleaseListener(replacing);
  GetModuleInterceptorService()->AddDialogInterceptor(replacing.get());
  auto other = std::make_shared<UIViewModel>();
  replacing->other = other;
  auto& view = client.Show(std::make_shared<UIViewModel>(), Variant::Null(), 7);
  EXPECT_EQ(view.model, other);
  EXPECT_EQ(replacing->created.lock(), other);

  // Takes id 1 but is not shown, so it reports neither opening nor closing. The alert shown next
  // gets id 2 and gives "+2", then "-2" when its view model is destroyed.
  UIViewModel::AlertBuilder(other.get()).Create();
  UIViewModel::AlertBuilder(other.get()).Show();
  // Kept for comparison only; the object is gone when the pointer is used.
  auto* address = other.get();
  // The view and the interceptor give up their references first, so the reset below releases the
  // last one.
  view.model = replacing->other = nullptr;
  other.reset();
  EXPECT_EQ(replacing->released, address);
  EXPECT_EQ(replacing->dialogs, "+2-2");
}

TEST(InterceptorsDeathTest, AreNotCalledAfterMainReturns) {
  struct Exits : IViewModelReleaseListener {
    void OnReleased(ViewModel*) override { _exit(1); }
  };
  auto end = [] {
    // Being static, it is destroyed while std::exit runs. A listener called at that point would
    // end the process with code 1, so code 0 shows that it was not called.
    static UIViewModel late;
    GetModuleInterceptorService()->AddReleaseListener(std::make_shared<Exits>());
    std::exit(0);
  };
  EXPECT_EXIT(end(), ExitedWithCode(0), "");
}

}  // namespace
}  // namespace framework::module
