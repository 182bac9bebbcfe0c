/*
 * Turns view model properties into labelled transcript lines. Each function compares the property
 * number with those of one view model, so it must be paired with that model: the numbers overlap,
 * and kNames is 1 in both MemberList and VideoGrid. No function here keeps state between calls, so
 * a line is built from the current value alone.
 */
#include "views.h"

#include <string>

#include "view_models/audio_alert_page.h"
#include "view_models/chat_panel.h"
#include "view_models/home_page.h"
#include "view_models/in_meeting_page.h"
#include "view_models/member_list.h"
#include "view_models/side_bar.h"
#include "view_models/time_bar.h"
#include "view_models/video_grid.h"

using framework::Variant;

namespace {

// The "item_type" of a link in a chat message.
constexpr int kLinkItem = 2;

std::string JoinNames(const Variant& names) {
  std::string text;
  // The comma is added only once there is text before it, so "Ann" and "Bob" give "Ann, Bob", and
  // an empty array gives "".
  for (const Variant& name : names.AsArray()) text += (text.empty() ? "" : ", ") + name.AsStr();
  return text;
}

}  // namespace

Line RenderHomePage(int property, const Variant& value) {
  if (property == HomePage::kCode) return {"home", "code " + value.AsStr()};
  if (property == HomePage::kCanJoin) return {"home", value.AsBoolean() ? "[Join] is enabled" : "[Join] is disabled"};
  return {};
}

Line RenderInMeetingPage(int property, const Variant& value) {
  if (property == InMeetingPage::kStatus) return {"meeting", value.AsStr()};
  return {};
}

Line RenderMemberList(int property, const Variant& value) {
  if (property == MemberList::kNames) return {"members", JoinNames(value)};
  if (property == MemberList::kMatches) return {"found", JoinNames(value)};
  return {};
}

Line RenderVideoGrid(int property, const Variant& value) {
  if (property == VideoGrid::kNames) return {"video", JoinNames(value)};
  return {};
}

Line RenderTimeBar(int property, const Variant& value) {
  if (property != TimeBar::kPropTimeInfo) return {};
  // While the time is marked as not visible, its text is ignored and the line stays empty.
  if (!value.GetBoolean("InmeetingTimeInfoTimeInfoFields_kBooleanVisibility")) return {};
  return {"time", value.GetString("InmeetingTimeInfoTimeInfoFields_kStringTimeInfo")};
}

Line RenderChatPanel(int property, const Variant& value) {
  if (property != ChatPanel::kNewMessage) return {};
  std::string text = value.GetString("msg_sender") + ": ";
  for (const Variant& item : value["msg_content"].AsArray()) {
    const std::string content = item.GetString("item_content");
    // Items are joined without a separator, so a text must bring its own spaces: "see " followed
    // by a link to "page" from Ann gives "Ann: see <link page>".
    text += item.GetInt32("item_type") == kLinkItem ? "<link " + content + ">" : content;
  }
  return {"chat", text};
}

Line RenderAudioAlert(int property, const Variant& value) {
  if (property != AudioAlertPage::kContent) return {};
  return RenderAlert(value.GetString("title"), value.GetString("content"),
                     {value.GetString("main_action_name"), value.GetString("sub_action_name")});
}

Line RenderSideBar(int property, const Variant& value) {
  // A current tab that is not a map has no extension id to show. It also fails the next check,
  // which gives an empty line.
  if (property == SideBar::kPropCurrentTab && value.IsMap()) {
    return {"side bar", "shows " + value.GetString("extension_id")};
  }
  if (property != SideBar::kPropChildren) return {};
  Variant titles;
  for (const Variant& tab : value.AsArray()) titles.Add(tab["propertites"]["title"]);
  return {"side bar", "offers " + JoinNames(titles)};
}

Line RenderSideBarTab(int property, const Variant& value) {
  if (property != NotesTab::kPropItemInfo) return {};
  return {"tab", value.GetString("SidebarTabBaseItemItemInfoFields_kStringItemInfoTitle")};
}
