/*
 * Opens a sidebar app for collaboration, and asks the user to give up a current collaboration
 * before another app opens. Opening can start from an app id or from an app record. The id is
 * first stored as the app being prepared; then a closed app is opened in the presenter's big view,
 * or an open one is moved there, and the result is reported to the collaboration model. The check
 * for a current collaboration is a separate entry point that answers through a callback, either at
 * once or after an alert.
 */
#include "module_api/utils/in_meeting/collaboration/open_for_collaboration.h"

#include <utility>

#include "framework/models/collaboration.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_tabs.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/collaboration/collaboration.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/sidebar/sidebar_app_actions.h"
#include "module_api/utils/sidebar/sidebar_app_info.h"
#include "module_api/utils/sidebar/sidebar_apps.h"
#include "utils/foundation/p2p_call.h"

namespace velmo_common::utils::collaboration {
namespace {

namespace calls = models::collaboration;
using namespace velmo::SidebarApp;

constexpr Position kCollaborationPosition = kPositionPresenterBigView;
constexpr int kEndTitle = 0x7DD76257_id, kEndPositive = 0xD82818EC_id, kEndNegative = 0xE9BD96FC_id;
constexpr int kNotInCustomLayout = 0xEFA7D9A8_id;

// `extension_id` is kept for a failed attempt too, because the final report includes it.
struct Outcome {
  bool opened;
  std::string extension_id;
};

Outcome MoveOpenedApp(const std::string& id, const std::string& url, Position position) {
  const std::string extension_id = sidebar::GetOpenedSidebarAppStringInfoByAppId(id, "extension_id");
  // The app is already in place, so its URL is not loaded again and nothing moves.
  if (position == kCollaborationPosition) return {true, extension_id};
  sidebar::OpenNewURL(id, url);
  return {sidebar::MoveApp(extension_id, kCollaborationPosition, /*show_tip=*/false, kMoveReasonDefault,
                           /*extra_info=*/nullptr),
          extension_id};
}

Outcome OpenClosedApp(const Variant& app_info) {
  Variant record = VariantMap{};
  sidebar::ConvertOpenAppInfoFromOriginalNetworkData(app_info, record);
  record.Set("target_position", kCollaborationPosition);
  // The id comes from the converted record, so it can be read only after the conversion.
  const std::string extension_id = record.GetString("extension_id");
  Variant extra = VariantMap{{"web_scene_tag", "collaboration_scene"}};
  const bool opened =
      sidebar::OpenAppWithAppInfo(record, /*meeting_info=*/nullptr, /*outside=*/false, /*scene_tag=*/"", &extra);
  // Nothing is going to open, so this takes back the id that OpenAppForCollaborationWithAppInfo()
  // stored.
  if (!opened) UpdateOpenAppIdWhenCollaborationPrepare("");
  return {opened, extension_id};
}

// Returns the ids of the running collaboration's app and starter, which are empty if there is none.
std::pair<std::string, std::string> IdentifyCollaboration() {
  const Variant collaboration = AskModelMap(calls::kGetCollaboration);
  return {collaboration.GetString("open_app_id"), collaboration.GetString("unique_id")};
}

}  // namespace

void CheckCollaborationOpenNewApp(const Variant* app_info, framework::UIViewModel* view_model,
                                  std::function<void(bool, const Variant*)>&& callback) {
  // Direct answers and the alert's answer all pass through `finish`. It holds `app_info` as a
  // plain pointer, so the caller must keep the record alive until the callback has run, which may
  // be after this function returns.
  const auto finish = [app_info, callback = std::move(callback)](bool may_open) {
    if (callback) callback(may_open, app_info);
  };
  if (!IsJoinedInCollaboration()) return finish(/*may_open=*/true);
  // Without a view model the alert cannot be shown. The user cannot agree, so the app may not
  // open.
  if (!view_model) return finish(/*may_open=*/false);

  VELMO_LOG(Trace) << "[collaboration]: show openApp collaboration alert";
  const AlertTexts texts{FormatString(kEndTitle).Arg("collaboration_mode", GetCurrentCollaborationTitle()).Str(), "",
                         GetLocalizedString(kEndPositive), GetLocalizedString(kEndNegative)};
  // `named` records which collaboration was current when the alert was built. The handler also
  // keeps `view_model` as a plain pointer.
  MakeAlert(view_model, texts, [app_info, view_model, finish, named = IdentifyCollaboration()](int button) {
    const bool confirmed = button == framework::UIViewModel::kPositive;
    // Consent covers only the collaboration that the alert was about. If A was running then but B
    // has replaced it when the user confirms, the check starts over and asks about B. If the user
    // is no longer in any collaboration, the new check answers true at once.
    if (confirmed && named != IdentifyCollaboration()) {
      return CheckCollaborationOpenNewApp(app_info, view_model, [finish](bool may_open, auto) { finish(may_open); });
    }
    if (confirmed) {
      // The starter ends the collaboration, while another participant only leaves it. The result
      // is not checked, so `finish` reports the user's choice even if the request fails.
      CallModelP2P(IsSelfStarterInCollaboration() ? calls::kEndCollaboration : calls::kLeaveCollaboration,
                   /*target=*/0);
    } else {
      VELMO_LOG(Trace) << "[collaboration]: end alert cancel action";
    }
    finish(confirmed);
  }).Show();
}

bool OpenAppForCollaborationWithAppInfo(const Variant& app_info) {
  const std::string id = app_info.GetString("open_app_id");
  VELMO_LOG(Trace) << "[open app module] open app for collaboration with app info, open_app_id = " << id;
  if (id.empty()) {
    VELMO_LOG(Error) << "[open app module] open app for collaboration with app info failed! open_app_id empty!";
    return false;
  }
  // This check comes before the id is stored, so a refusal leaves the app being prepared
  // unchanged.
  if (inmeeting::IsCustomLayoutMeeting()) {
    CallModel(models::meeting_mode::kShowText, VariantMap{{"content", GetLocalizedString(kNotInCustomLayout)}});
    return false;
  }

  // Must come before the opening: OpenClosedApp() clears the id on failure, and storing it
  // afterwards would undo that.
  UpdateOpenAppIdWhenCollaborationPrepare(id);
  // Read before anything moves, because it selects the path below and is also what the position
  // report carries. An app that was closed is therefore reported with kPositionNone, not with its
  // new place.
  const Position position = sidebar::GetOpenedSidebarAppPositionByAppId(id);
  const auto [opened, extension_id] =
      position == kPositionNone ? OpenClosedApp(app_info) : MoveOpenedApp(id, app_info.GetString("url"), position);
  if (opened && !CallModel(models::sidebar_tabs::kSkipsPositionReport)) {
    CallModel(models::sidebar_tabs::kReportAppPosition,
              VariantMap{{"extension_id", extension_id}, {"position", position}, {"open_app_id", id}});
  }
  // Sent after a failure as well, with "result" set to false.
  CallModel(calls::kReportOpenResult,
            VariantMap{{"result", opened}, {"open_app_id", id}, {"extension_id", extension_id}});
  return opened;
}

bool OpenAppForCollaboration(const std::string& open_app_id) {
  VELMO_LOG(Trace) << "[open app module] open app for collaboration, open_app_id = " << open_app_id;
  if (open_app_id.empty()) {
    VELMO_LOG(Error) << "[open app module] open app for collaboration failed, open_app_id empty";
    return false;
  }
  Variant app_info;
  if (!CallModel(models::sidebar_apps::kGetAppByOpenAppId, open_app_id, &app_info)) {
    VELMO_LOG(Error) << "[open app module] open app for collaboration failed, get app info failed! open_app_id = "
                     << open_app_id;
    return false;
  }
  // From here on, both entry points share the same checks and reports.
  return OpenAppForCollaborationWithAppInfo(app_info);
}

}  // namespace velmo_common::utils::collaboration
