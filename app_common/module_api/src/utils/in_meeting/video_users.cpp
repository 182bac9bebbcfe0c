/*
 * Gives access to the user lists and layout values of the meeting's video area by asking models
 * and server switches. The list getters return pointers that they take from the model's answer,
 * without copying the lists. A getter can return null, which the counts built on these lists treat
 * as zero.
 */
#include "module_api/utils/in_meeting/video_users.h"

#include <cstdint>
#include <string>

#include "framework/models/hide_switches.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/members.h"
#include "framework/models/video_users.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace video = models::in_meeting_video;
using velmo::InMeetingWindow::LayoutUserListRuleType;

constexpr int kHideSelfSwitch = 1;
constexpr double kDefaultRoundingMargin = 0.2;

const Variant* AskPointer(video::Call function, const char* key, const Variant& parameter = Variant::Null()) {
  // The answer carries an untyped address, so the cast relies on `key` naming an entry that points
  // to a Variant. Nothing here copies or frees what it points to.
  return static_cast<const Variant*>(AskModelMap(function, parameter).Get(key).AsPtr());
}

const Variant* AskList(video::Call function) { return AskPointer(function, "user_info_list"); }
unsigned int CountOf(const Variant* list) { return list ? static_cast<unsigned int>(list->Size()) : 0; }

double GetUIControlConfigDouble(const std::string& group, const std::string& id, double def) {
  const Variant value = GetUIControlConfigValue(group, id);
  // A value that is not held as a double gives the default.
  return value.IsDouble() ? value.AsDouble() : def;
}

}  // namespace

const Variant* GetUserListPtrInMeeting() { return AskList(video::kGetUsers); }
const Variant* GetVisibleUserListPtrInMeeting() { return AskList(video::kGetVisibleUsers); }
const Variant* GetFirstPageUserListPtrInMeeting() { return AskList(video::kGetFirstPageUsers); }
const Variant* GetNeedHideUserListPtrInMeeting() { return AskList(video::kGetUsersToHide); }
const Variant* GetRawUserListPtrInMeeting() { return AskList(video::kGetRawUsers); }

const Variant* GetHighestPriorityUserPtrInMeeting(Variant* parameter) {
  // A null `parameter` is sent as a null Variant instead of being dereferenced.
  return AskPointer(video::kGetHighestPriorityUser, "user_index", parameter ? *parameter : Variant::Null());
}

unsigned int GetUserListCountInMeeting() { return CountOf(GetUserListPtrInMeeting()); }
unsigned int GetNeedHideUserCountInMeeting() { return CountOf(GetNeedHideUserListPtrInMeeting()); }
unsigned int GetVideoUserCount() { return ReadModelAnswer<uint32_t>(models::video_users::kGetVideoUserCount); }
bool IsUserVisibleInMeeting(const Variant& user) { return CallModel(video::kIsUserVisible, user); }

bool GetHideSelfSwitchVisible() {
  return CallModel(models::hide_switches::kIsHideSwitchVisible, VariantMap{{"hide_switch_type", kHideSelfSwitch}});
}

LayoutUserListRuleType GetLayoutUserListRuleType() {
  // The server can choose the rule by number; without a configured value, the default rule
  // applies.
  return static_cast<LayoutUserListRuleType>(
      GetUIControlConfigInt("inmeeting", "layout_user_list_rule", velmo::InMeetingWindow::kUserListRuleDefault));
}

unsigned int GetFirstPageSize(const Variant& grid) {
  // The margin lifts a grid that is almost large enough past the next whole number: 2.9 rows
  // become 3.1, while 2.5 rows become 2.7 and stay below 3.
  const double margin = GetUIControlConfigDouble("inmeeting", "layout_page_size_round_number", kDefaultRoundingMargin);
  // Unlike a cast, AsUint32() is defined for negative and huge values.
  const auto count = [&](const char* key) { return Variant(grid.GetDouble(key) + margin).AsUint32(); };
  return count("rows") * count("columns");
}

void GetWebSharingUserInfo(Variant& user) {
  if (!user.IsMap()) {
    VELMO_LOG(Error) << "params is not map";
    return;
  }
  const Variant sharer = ReadModelMap(models::members::kGetSharer);
  // Without a web share, `user` stays as it was, so values from an earlier call remain in it.
  if (!sharer.GetBoolean("up_web_share_on")) return;
  for (const char* key : {"user_id", "app_id", "app_uid", "unique_id"}) user.Set(key, sharer.GetString(key));
  user.Set("instance_id", sharer.GetInteger("instance_id"));
}

}  // namespace velmo_common::utils::inmeeting
