/*
 * Turns what the client has recorded into lines of text. Each record, be it view writes, calls,
 * alerts or events, has a counter of how much has been told, and TellWhatIsNew moves the counters
 * forward so that nothing is told twice. Calls drive the rest: an alert or analytics call makes
 * Tell fetch the next entry from the matching list.
 */
#include "narrator.h"

#include <iomanip>
#include <ostream>

#include "testing/model_names.h"

using base::variant::Variant;

Narrator::Narrator(platform_test::Client& client, const Modules& modules, std::ostream& out)
    : client_(client), modules_(modules), out_(out) {}

// Keeps only the address of the view, which must therefore outlive the narrator's use of it.
// Writes made before this call are told too, because the count starts at zero.
void Narrator::Watch(const platform_test::View& view, std::map<int, std::string> properties) {
  views_.push_back({&view, std::move(properties)});
}

void Narrator::SayUser(const std::string& what) {
  out_ << "\n";
  Say("USER", what);
}

void Narrator::Say(const std::string& who, const std::string& what) {
  out_ << std::left << std::setw(10) << who << what << std::endl;
  ++told_lines_;
}

bool Narrator::TellWhatIsNew() {
  const size_t told = told_lines_;
  for (Watched& watched : views_) {
    const auto& writes = watched.view->writes;
    // Writes to properties without a name are passed over for good, and add no line.
    for (; watched.told_writes < writes.size(); ++watched.told_writes) {
      const auto& [property, value] = writes[watched.told_writes];
      auto name = watched.properties.find(property);
      if (name != watched.properties.end()) Say("view", "shows " + name->second + ": " + value.ToString());
    }
  }
  while (told_calls_ < client_.calls.size()) Tell(told_calls_++);
  // Compares lines and not records, so calls that Tell has no branch for do not count as news.
  return told_lines_ != told;
}

void Narrator::Tell(size_t call) {
  const auto& [operation, arguments] = client_.calls[call];
  if (operation == "Model::Call") {
    const std::string name = platform_test::FunctionName(arguments["model"].AsInt32(), arguments["function"].AsInt32());
    const Variant& parameter = arguments["parameter"];
    const std::string answer = modules_.AnswerTo(call);
    Say("asks",
        name + (parameter.Empty() ? "" : " " + parameter.ToString()) + (answer.empty() ? "" : "  ->  " + answer));
  } else if (operation == "AlertBuilder::Create") {
    // Pairs the calls with the alerts by order: the third Create call takes client_.alerts[2].
    // This holds only while Tell sees each call once and in sequence.
    TellAlert(client_.alerts[told_alerts_++]);
  } else if (operation == "Navigator::Push") {
    Say("opens", arguments.GetString("page") + " with " + arguments["parameters"].ToJson().ToStyledString());
  } else if (operation == "Navigator::PopOther") {
    Say("closes", arguments.GetString("page"));
  } else if (operation == "UIViewModel::ShowToast") {
    Say("toast", arguments.GetString("text"));
  } else if (operation == "UIViewModel::ShowLoading") {
    Say("view", "shows that it is loading");
  } else if (operation == "UIViewModel::DisposeLoading") {
    Say("view", "is no longer loading");
  } else if (operation.rfind("analytics::", 0) == 0) {
    TellEvent(client_.events[told_events_++]);
  } else if (operation == "system::Open") {
    Say("browser", arguments.GetString("address"));
  }
}

// A title "Full", content "Try later" and positive button "OK" become "Full | Try later  [OK]";
// empty parts are left out.
void Narrator::TellAlert(const platform_test::Alert& alert) {
  std::string text = alert.settings.GetString("SetTitle");
  const std::string content = alert.settings.GetString("SetContent");
  if (!content.empty()) text += " | " + content;
  for (const char* button : {"SetPositiveText", "SetNegativeText"}) {
    const std::string caption = alert.settings.GetString(button);
    if (!caption.empty()) text += "  [" + caption + "]";
  }
  Say("alert", text);
}

void Narrator::TellEvent(const platform_test::Event& event) {
  std::string text = event.name;
  for (const auto& [key, value] : event.properties) text += "  " + key + ": " + value;
  Say("event", text);
}
