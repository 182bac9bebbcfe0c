/*
 * Turns what the client and its views recorded into labelled lines of text. Watch pairs a view
 * with a renderer, and Flush reads on from where the previous call stopped, so each write and each
 * call is handled once. A renderer that has nothing to show returns a line with empty text, which
 * is dropped before printing. Alerts and analytics events are kept in lists of their own, and
 * counters match them with the calls that announce them.
 */
#include "transcript.h"

#include <iomanip>
#include <map>
#include <ostream>

#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/recording.h"
#include "framework/models/video_streams.h"
#include "module_api/utils/media/video/video_stream_pull_helper.h"

using base::variant::Variant;

namespace {

// Pads the label, so "video" is followed by five spaces and "requests" by two. The expected lines
// in the tests depend on this width.
constexpr int kLabelWidth = 10;

// The type of `function` determines the model through ModelOf. Both numbers are compared, as the
// function number alone does not say which model was called.
template <class Function>
bool IsCallTo(const Variant& call, Function function) {
  return call.GetInt32("model") == ModelOf(function) && call.GetInt32("function") == function;
}

Line RenderPull(const Variant& request) {
  const std::map<int, std::string> sizes = {{kVideoStreamSizeBig, "big"},
                                            {kVideoStreamSizeMiddle, "middle"},
                                            {kVideoStreamSizeSmall, "small"},
                                            {kVideoStreamSizeReduced, "reduced"}};
  // The call to `at` throws for a size that is not in the map, so a new stream size needs an entry
  // above.
  return {request.GetBoolean("enable") ? "pulls" : "cancels",
          request.GetString("stream_id") + " (" + sizes.at(request.GetInt32("size_type")) + ")"};
}

Line RenderModelCall(const Variant& call) {
  if (IsCallTo(call, models::authorization::kAuthorizeAsUser)) return {"requests", "login"};
  if (IsCallTo(call, models::recording::kEndQuickRecord)) return {"requests", "end of the recording"};
  if (IsCallTo(call, models::in_meeting::kCheckNewJoin)) return {"requests", "permission to join"};
  if (IsCallTo(call, models::in_meeting::kLeaveMeeting)) return {"requests", "leaving the meeting"};
  if (IsCallTo(call, models::video_streams::kPullStream)) return RenderPull(call["parameter"]);
  // Reached by queries such as the check whether the user is in a meeting. The empty line keeps
  // them out of the transcript.
  return {};
}

Line RenderEvent(const platform_test::Event& event) {
  std::string text = event.name;
  // Appends each property as a pair, for example " exist_meeting_code=987654321".
  for (const auto& [key, value] : event.properties) text += " " + key + "=" + value;
  return {"reports", text};
}

}  // namespace

Line RenderAlert(const std::string& title, const std::string& content, const std::vector<std::string>& buttons) {
  // The title "Another meeting is still in this room" and the content "Grace can end it." are
  // joined by " | ", while a title without content stands alone.
  std::string text = content.empty() ? title : title + " | " + content;
  for (const std::string& button : buttons) {
    if (!button.empty()) text += " [" + button + "]";
  }
  return {"alert", text};
}

Transcript::Transcript(const platform_test::Client& client, std::ostream& out) : client_(client), out_(out) {}

// Keeps the address of the view, so the view must outlive every later Flush.
void Transcript::Watch(const platform_test::View& view, Renderer renderer) { views_.push_back({&view, renderer}); }

void Transcript::PrintStep(const std::string& text) { out_ << "\n> " << text << std::endl; }

void Transcript::Flush() {
  // The bindings are references into the stored entry, so advancing `next_write` and setting
  // `last_text` carry over to the next call.
  for (auto& [view, renderer, next_write, last_text] : views_) {
    while (next_write < view->writes.size()) {
      const auto& [property, value] = view->writes[next_write++];
      const Line line = renderer(property, value);
      // Only the text is compared, not the label. An empty line leaves `last_text` as it is, so a
      // write that shows nothing does not cause the previous line to be printed again.
      if (line.text.empty() || line.text == last_text) continue;
      last_text = line.text;
      Print(line);
    }
  }
  while (next_call_ < client_.calls.size()) Print(RenderCall(client_.calls[next_call_++]));
}

Line Transcript::RenderCall(const platform_test::Call& call) {
  const auto& [operation, arguments] = call;
  if (operation == "Model::Call") return RenderModelCall(arguments);
  if (operation == "Navigator::Push") return RenderOpen(arguments.GetString("page"));
  if (operation == "Navigator::PopOther") return RenderClose(arguments.GetString("page"));
  if (operation == "UIViewModel::ShowToast") return {"toast", arguments.GetString("text")};
  if (operation == "UIViewModel::ShowLoading") return {"shows", "the loading indicator"};
  if (operation == "system::Open") return {"browser", arguments.GetString("address")};
  // The call only signals that there is an event, and its name and properties are in the client's
  // list. The counter stays in step as long as each analytics call adds exactly one event.
  if (operation.rfind("analytics::", 0) == 0) return RenderEvent(client_.events[next_event_++]);
  if (operation == "AlertBuilder::Create") {
    // The first alert created is the first in the list, and so on. The counter must therefore
    // advance for every such call, whether or not the alert is shown.
    const Variant& alert = client_.alerts[next_alert_++].settings;
    return RenderAlert(alert.GetString("SetTitle"), alert.GetString("SetContent"),
                       {alert.GetString("SetPositiveText"), alert.GetString("SetNegativeText")});
  }
  return {};
}

Line Transcript::RenderOpen(const std::string& page) {
  // Remembered so that RenderClose can tell whether closing this page changes anything.
  open_pages_.insert(page);
  return {"opens", page};
}

// Closing a page that is not open has no effect, so it is not printed.
Line Transcript::RenderClose(const std::string& page) {
  return open_pages_.erase(page) ? Line{"closes", page} : Line{};
}

void Transcript::Print(const Line& line) {
  if (!line.text.empty()) out_ << "  " << std::left << std::setw(kLabelWidth) << line.label << line.text << std::endl;
}
