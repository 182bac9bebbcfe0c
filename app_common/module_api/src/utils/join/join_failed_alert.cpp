/*
 * Shows the alert that a server describes in JSON when joining a meeting fails. The JSON is
 * validated first, then the parts needed after the alert is on screen are gathered in a Tips
 * value, which the button callback owns as a copy. Showing the alert and pressing a button are
 * both reported from that value, with extra events for the error that offers an upgrade. The
 * caller learns the outcome through its callback: at once if the JSON is invalid, otherwise when a
 * button is pressed.
 */
#include "module_api/utils/join/join_failed_alert.h"

#include <map>
#include <utility>

#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/web/url_parameters.h"

namespace velmo_common::utils::join {
namespace {

using framework::UIViewModel;
using Properties = std::map<std::string, std::string>;

constexpr int64_t kLimitReached = 9098;  // The error code whose alert offers an upgrade.
// Reported when the alert is closed, as the JSON's buttons supply ids just for positive and
// negative.
constexpr int64_t kCloseAction = 4;
constexpr int kAlertType = 1, kAlertPriority = 75004;
constexpr char kTitleColor[] = "F8F8F8", kContentColor[] = "939699";

// A button that the JSON does not mention keeps an empty text and the action id 0.
struct Button {
  std::string text;
  int64_t action_id = 0;
};

// The alert data that the button callback also needs.
struct Tips {
  int64_t error_code = 0;
  Button positive, negative;
  std::string url;
  Variant report_param, creator;
};

// Returns an error message, or an empty string if the JSON describes a valid alert.
std::string Validate(const char* json, unsigned int length, const Variant& tips) {
  if (!json || length == 0) return "json data error";
  if (tips.IsNull()) return "json data parse failed!";
  const bool has_content = tips.Has("content_list"), has_buttons = tips.Has("button_list");
  const bool has_error_code = tips.Has("error_code");
  // The message shows 1 for each field that is present and 0 for each that is missing, so the log
  // tells which one to look for.
  if (!has_content || !has_buttons || !has_error_code) {
    return "json data error! content is_contain=" + std::to_string(has_content) +
           "button list is_contain=" + std::to_string(has_buttons) +
           "error code is_contain=" + std::to_string(has_error_code);
  }
  // Requiring at least one line is what allows ShowCommonJoinFailedAlert to read `lines[0]`
  // without a check.
  return tips["content_list"].AsArray().empty() ? "content data error!" : "";
}

// Text and font size come from the JSON, but the color is the same for each line.
VariantArray MakeLines(const Variant& content_list) {
  VariantArray lines;
  for (const Variant& line : content_list.AsArray()) {
    lines.push_back(VariantMap{
        {"text", line.GetString("text")}, {"color", kContentColor}, {"fontsize", line.GetInt32("font_size")}});
  }
  return lines;
}

std::string MakeUrl(const Variant& url_info) {
  std::string url = url_info.GetString("url");
  // An empty URL stays empty, so the caller can tell that there is no page to open.
  if (!url.empty() && url_info.GetBoolean("url_need_param")) web::AddCommonParam(url);
  return url;
}

// Returns an empty map unless both ids are present, because a uid is only meaningful with its app id.
Variant GetCreator(const Variant* meeting_item) {
  if (!meeting_item || !meeting_item->Has("creator_uid") || !meeting_item->Has("creator_appid")) return VariantMap();
  return VariantMap{{"creator_uid", meeting_item->GetString("creator_uid")},
                    {"creator_appid", meeting_item->GetString("creator_appid")}};
}

Tips ReadTips(const Variant& json, const Variant* meeting_item) {
  Tips tips;
  tips.error_code = json.GetInteger("error_code");
  for (const Variant& button : json["button_list"].AsArray()) {
    // If there are several buttons of one kind, the last one wins.
    Button& kept = button.GetBoolean("is_positive") ? tips.positive : tips.negative;
    kept = {button.GetString("text"), button.GetInteger("action_id")};
  }
  tips.url = MakeUrl(json["url_info"]);
  tips.report_param = json["report_param"];
  tips.creator = GetCreator(meeting_item);
  return tips;
}

// Adds the server's properties, overwriting any of the same name.
void ParseJoinReportParam(const Variant& report_param, Properties& properties) {
  for (const auto& [name, value] : report_param.AsMap()) {
    // Values of other types, such as numbers or nested maps, are skipped and not converted.
    if (value.IsString()) properties[name] = value.AsStr();
  }
}

// The order sets the precedence: the server's properties come last and replace even "error_code"
// if they contain it.
void Report(const std::string& event, const Tips& tips, Properties properties) {
  properties["error_code"] = std::to_string(tips.error_code);
  ParseJoinReportParam(tips.report_param, properties);
  analytics::LogEventWithProperties(event, std::move(properties));
}

void ReportShown(const Tips& tips) {
  // Despite its name, the sum is a bitwise OR: ids 1 and 2 give 3, but 1 and 1 give 1. A missing
  // button adds nothing, as its id is 0.
  Report("join_meeting_failed_common_tips_explore", tips,
         {{"action_id_sum", std::to_string(tips.positive.action_id | tips.negative.action_id)},
          {"join_from", std::to_string(GetJoinFrom())}});
  if (tips.error_code != kLimitReached) return;
  analytics::LogEventWithProperties("e#meeting_limit_buy_pop#all#exposure", GetJoinAlertReportParam(&tips.creator));
}

// Any button value other than negative and close is treated as positive.
int64_t GetActionId(const Tips& tips, int button) {
  if (button == UIViewModel::kNegative) return tips.negative.action_id;
  if (button != UIViewModel::kClose) return tips.positive.action_id;
  VELMO_LOG(Trace) << "click close";
  return kCloseAction;
}

// The general event is sent for each press. The second one, for the reached limit, carries the
// account and creator properties and the same action id under another name.
void ReportPressed(const Tips& tips, int button) {
  const std::string action_id = std::to_string(GetActionId(tips, button));
  Report("join_meeting_failed_common_tips_action_click", tips, {{"action_id", action_id}});
  if (tips.error_code != kLimitReached) return;
  Properties properties = GetJoinAlertReportParam(&tips.creator);
  properties["action_button"] = action_id;
  analytics::LogEventWithProperties("e#meeting_limit_buy_pop#pc#click", std::move(properties));
}

}  // namespace

// An invalid description makes the callback run before this method returns, with `shown` false and
// button 0. Otherwise it runs on a press, with the button and the URL, and opening that URL is
// left to the caller.
void ShowCommonJoinFailedAlert(const char* json, unsigned int length, const Variant* meeting_item,
                               UIViewModel* view_model,
                               std::function<void(bool shown, int button, std::string url, bool)>&& callback,
                               Variant options) {
  // Replacing an empty callback here lets the calls below go without a check, since calling an
  // empty std::function throws.
  if (!callback) callback = [](auto&&...) {};
  const Variant data = Variant::FromJsonStr(json, length);
  const std::string error = Validate(json, length, data);
  if (!error.empty()) {
    VELMO_LOG(Error) << error;
    return callback(/*shown=*/false, /*button=*/0, /*url=*/"", /*unused=*/false);
  }
  const Tips tips = ReadTips(data, meeting_item);
  VELMO_LOG(Trace) << "join failed common tips, error_code=" << tips.error_code << ", positive(" << tips.positive.text
                   << "," << tips.positive.action_id << "), negative(" << tips.negative.text << ","
                   << tips.negative.action_id << ").";

  const VariantArray lines = MakeLines(data["content_list"]);
  // The presence of the option decides, not its value. A plain alert shows just the first line as
  // its content, while otherwise the content is empty and all lines go into the custom view data.
  const bool is_plain = options.Has("is_windows_popup");
  const AlertTexts texts{data.GetString("title"), is_plain ? lines[0].GetString("text") : "", tips.positive.text,
                         tips.negative.text};
  // The press is reported before the callback runs. The lambda owns `tips` and the callback, as
  // both would otherwise end with this call.
  auto alert = MakeAlert(view_model, texts, [tips, callback = std::move(callback)](int button) {
    ReportPressed(tips, button);
    callback(/*shown=*/true, button, tips.url, /*unused=*/false);
  });
  alert.SetType(kAlertType).SetPriority(kAlertPriority).SetTopMost(true).SetAlertButtonSameToQZ(true);
  alert.SetTitleColor(kTitleColor).SetContentColor(kContentColor);
  if (!is_plain) alert.SetCustomViewData(VariantMap{{"xml_content", lines}});
  // Without any other button, the close button is the only way out.
  const bool has_button = !texts.positive.empty() || !texts.negative.empty();
  // The option takes effect only if it is given and a button has text. In the other cases the
  // alert's own default for the close button remains.
  if (has_button && options.Has("show_close_button")) {
    alert.SetShowCloseBtn(options.GetBoolean("show_close_button", true));
  }
  ReportShown(tips);
  alert.Show();
}

}  // namespace velmo_common::utils::join
