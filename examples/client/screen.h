#pragma once

#include <memory>
#include <string>
#include <vector>

#include "testing/client.h"
#include "transcript.h"

// Stands in for the client's UI. It attaches views when a page opens, and detaches them when the page closes.
// Detached view models stay alive until the screen is destroyed.
class Screen {
 public:
  // Loads the localized texts and shows the home page.
  Screen(platform_test::Client& client, Transcript& transcript);
  ~Screen();

  // Attaches and detaches views to match the open pages, and flushes the transcript.
  void Update();

  bool IsOpen(const std::string& page) const;

  // Adds the member list, the video grid, the time bar, the chat and the side bar to the in-meeting page.
  void ShowMeetingPanels();

  // Sends a user action to the visible view model of type ViewModel, if there is one.
  template <class ViewModel>
  void Act(int action, const framework::Variant& arguments = framework::Variant::Null()) {
    for (const PageView& shown : views_) {
      if (dynamic_cast<ViewModel*>(shown.view->model.get())) return shown.view->Act(action, arguments);
    }
  }

 private:
  struct PageView {
    std::string page;
    platform_test::View* view;
  };

  void Show(const std::string& page, std::shared_ptr<framework::ViewModel> model, Transcript::Renderer renderer,
            const framework::Variant& view_params = framework::Variant::Null());
  bool NeedsView(const std::string& page) const;
  void DetachClosedPages();
  void CreateExtensionView(framework::Variant item);

  platform_test::Client& client_;
  Transcript& transcript_;
  std::vector<PageView> views_;
};
