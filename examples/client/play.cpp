/*
 * Plays a join from typing the code to the last alert, with the real view models running against
 * fake modules. After the two user actions, a loop alternates between telling what is new,
 * attaching the in-meeting page once it is open, pressing the positive button of an open alert and
 * letting the client run a little. The texts and modules are set up before the home page is shown,
 * so that its questions find answers.
 */
#include "play.h"

#include <algorithm>
#include <memory>

#include "framework/resource_provider.h"
#include "home_page.h"
#include "in_meeting_page.h"
#include "module_api/framework/compiled_resource.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/pages.h"
#include "modules.h"
#include "narrator.h"
#include "resources.h"
#include "velmosdk/environment.h"

using base::variant::VariantMap;
using platform_test::Alert;
using platform_test::Client;

namespace {

constexpr int64_t kGlanceMs = 50;
constexpr int kQuietGlances = 20;  // nothing new for so long: the story is over

void LoadTexts(Client& client) {
  namespace settings = velmosdk::utils::settings;
  constexpr char kLanguage[] = "en-us";
  client.Answer(settings::default_settings, settings::DefaultSettings{kLanguage});
  framework::CompiledResource::Init({kLanguage, "", kResourceMd5}, kResourceFolder);
  framework::Resource::InitInstance();
  framework::SetAppResourceProvider(framework::Resource::GetInstance());
}

bool IsInMeetingPageOpen(const Client& client) {
  const auto pages = client.Pages(framework::PageStack::kWindow);
  return std::find(pages.begin(), pages.end(), velmo_common::utils::pages::kInMeeting) != pages.end();
}

}  // namespace

void PlayJoin(Client& client, const Road& road, std::ostream& out) {
  LoadTexts(client);
  Modules modules(client, road);
  Narrator narrator(client, modules, out);

  auto& home = client.Show(std::make_shared<HomePage>());
  narrator.Watch(home, {{HomePage::kCode, "the code"}, {HomePage::kCanJoin, "that it can be joined"}});
  narrator.TellWhatIsNew();

  narrator.SayUser("types 123456789");
  home.Act(HomePage::kTypeCode, "123456789");
  narrator.TellWhatIsNew();
  narrator.SayUser("presses \"Join\"");
  home.Act(HomePage::kJoin);

  bool in_meeting_page_shown = false;
  // A glance with news resets the count, so the loop ends after 19 silent glances in a row. At 50
  // ms each, that leaves ample room for the 300 ms delays of the modules and the page, which take
  // about six.
  for (int quiet = 0; quiet < kQuietGlances; ++quiet) {
    if (narrator.TellWhatIsNew()) quiet = 0;
    if (!in_meeting_page_shown && IsInMeetingPageOpen(client)) {
      in_meeting_page_shown = true;
      // Assumes that the latest push is the one that opened this page. InMeetingPage finds the
      // meeting under "view_params", "data", "meeting_item", hence the extra wrapping.
      const auto parameters = client.Last("Navigator::Push")["parameters"];
      auto& page = client.Show(std::make_shared<InMeetingPage>(road.end), VariantMap{{"view_params", parameters}});
      narrator.Watch(page, {{InMeetingPage::kSubject, "the subject"}, {InMeetingPage::kState, "how it goes"}});
    }
    for (const Alert& alert : client.alerts) {
      if (!alert.shown || alert.closed) continue;
      narrator.SayUser("presses \"" + alert.settings.GetString("SetPositiveText") + "\"");
      alert.Press(framework::UIViewModel::kPositive);
      // One alert is answered per glance. Leaving at once also means that client.alerts is not
      // walked any further after a press that may have changed it.
      break;
    }
    client.Run(kGlanceMs);
  }
  platform_test::CloseViews();  // while the modules still answer them
}
