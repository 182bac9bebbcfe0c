/*
 * Opens the select-members page as a modal in the container that fits the place where the
 * requesting app is open. The app id inside the parameters decides this, so a call without one
 * fails.
 */
#include "module_api/utils/sidebar/select_members_panel.h"

#include <string>
#include <utility>

#include "framework/navigator.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/sidebar/sidebar_apps.h"

namespace velmo_common::utils::member {
namespace {

const char* ContainerOf(const std::string& open_app_id) {
  switch (sidebar::GetOpenedSidebarAppPositionByAppId(open_app_id)) {
    case velmo::SidebarApp::kPositionPopout:
      return pages::kIndependentContainer;
    case velmo::SidebarApp::kPositionTabPopout:
      return pages::kIndependentMultiTabContainer;
    // Covers every other position, so an app that is not popped out gets the panel in the meeting.
    default:
      return pages::kInMeeting;
  }
}

}  // namespace

bool OpenSelectMembersPanel(std::shared_ptr<const framework::Context> context, Variant&& parameters) {
  const std::string open_app_id = parameters.GetString("open_app_id");
  if (open_app_id.empty()) {
    VELMO_LOG(Error) << "open select members panel failed! open_app_id empty.";
    return false;
  }
  auto navigator = framework::module::Navigator::Of(std::move(context), framework::PageStack::kWindow);
  navigator.PopOther(pages::kSelectMembers);
  // The parameters are given away here, so this must stay their last use; the container is chosen
  // from the string read earlier.
  navigator.PushModal(pages::kSelectMembers, ContainerOf(open_app_id), std::move(parameters));
  return true;
}

}  // namespace velmo_common::utils::member
