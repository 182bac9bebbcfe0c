/*
 * Verifies that the library's process-wide state lasts no longer than the test client under which
 * it was set. Each test changes something while one client is alive, lets that client go out of
 * scope, and then looks for leftovers, either through a second client or through the reference
 * count of a captured pointer. The inner braces are essential, since they end the first client
 * before the final check.
 */
#include <gtest/gtest.h>

#include <memory>
#include <regex>
#include <string>

#include "framework/models/media_devices.h"
#include "module_api/framework/resource.h"
#include "module_api/ptracker/ptracker_api.h"
#include "module_api/utils/account/account.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/in_meeting/device_access.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/meeting_texts.h"
#include "module_api/utils/system/startup.h"
#include "module_api/utils/system/version.h"
#include "module_api/utils/web/overseas.h"
#include "module_api/utils/web/text_watermark.h"
#include "module_api/utils/web/web_url_config.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"
#include "util/deviceinfo.h"

namespace velmo_common::utils {
namespace {

using platform_test::Client;
using velmo::ChatUtils;

// A piece of the library's process-wide state.
struct State {
  const char* name;
  void (*change)(Client&);
  bool (*is_changed)(Client&);
};

const State kStates[] = {
    {"agreement session", [](Client&) { overseas::SetAgreementSession("session"); },
     [](Client&) { return !overseas::GetAgreementSession().empty(); }},
    {"watermark key", [](Client&) { watermark::SetTextWaterMarkKey(std::string(32, 'k')); },
     [](Client&) {
       // The content tells whether a key is set: it has to come back empty without one.
       std::string content = "Ann", signature;
       watermark::EncryptTextWaterMarkContent(content, signature);
       return !content.empty();
     }},
    {"resources", [](Client&) { framework::Resource::InitInstance(); },
     [](Client&) { return framework::StringProvider::GetInstance() != nullptr; }},
    {"font sizes", [](Client&) { SetMeetingListFontSize(20, 18); },
     [](Client&) { return GetMeetingListDefaultSubjectFontSize() == 20; }},
    {"link pattern", [](Client&) { ChatUtils::SetLinkUrlRegex(std::regex("go")); },
     [](Client&) { return !std::regex_search("https://example.com", ChatUtils::GetLinkUrlRegex()); }},
    {"cached tab switch", [](Client& client) { client.SetSwitch("inmeeting", "inmeeting_tab_switch", true); },
     [](Client&) { return inmeeting::GetInmeetingTabUISwitch(); }},
    {"cached version", [](Client& client) { client.Answer(util::deviceinfo::GetFileVersion, "1.2.3.4"); },
     [](Client&) { return meeting_info::GetProductVersion() == "1.2.3.4"; }},
    {"cached feedback page", [](Client&) { web::SetWebHost("other.example"); },
     [](Client&) {
       std::string url;
       return account::GetGrumbloUrl(url) && url.find("other.example") != std::string::npos;
     }},
};

TEST(ResetLibrary, StateEndsWithTheClient) {
  for (const State& state : kStates) {
    {
      Client client;
      state.change(client);
      EXPECT_TRUE(state.is_changed(client)) << state.name;
    }
    Client next;
    EXPECT_FALSE(state.is_changed(next)) << state.name;
  }
}

TEST(ResetLibrary, StartUpCallsWorkAgainForTheNextClient) {
  // The second round is the real test: an initialization flag left over from the first would make
  // the interceptor log "already initialized".
  for (int round = 0; round < 2; ++round) {
    Client client;
    ptracker::InitInterceptor();
    for (const auto& line : client.log) EXPECT_EQ(line.text.find("already initialized"), std::string::npos);

    web::InitWebUrlConfig();
    client.SetConfiguration("web_url_info", R"({"contact_us_url": "https://example.com"})", 2);
    EXPECT_EQ(web::GetContactUsUrl(), "https://example.com") << round;
  }
}

TEST(ResetLibrary, ReleasesTheCallbackOfAnUnansweredPermissionPrompt) {
  const auto captured = std::make_shared<int>();
  {
    Client client;
    // Camera state 0 leaves the permission prompt open, so the library has to hold on to the
    // callback.
    client.Answer(models::media_devices::kGetCameraAccess, VariantMap{{"camera_state", 0}});
    inmeeting::AccessCamera([captured] {}, nullptr, "test");
    // One reference belongs to the test and one to the stored callback. Without this check, the
    // final count of 1 would also be reached if the callback had never been kept.
    ASSERT_EQ(captured.use_count(), 2);
  }
  EXPECT_EQ(captured.use_count(), 1);
}

TEST(ResetLibrary, ReleasesTheLogSink) {
  const auto captured = std::make_shared<int>();
  {
    Client client;
    InitLog(
        client.folder.c_str(), [captured](std::string, int, const char*) {}, nullptr);
    // The temporary function is gone by now, so the second reference is the copy held by the log.
    ASSERT_EQ(captured.use_count(), 2);
  }
  EXPECT_EQ(captured.use_count(), 1);
}

}  // namespace
}  // namespace velmo_common::utils
