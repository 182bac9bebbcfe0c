/*
 * Tests the store of configurable web addresses, which is filled by the server's web_url_info
 * configuration and by setters, and read by getters. InitWebUrlConfig subscribes to the
 * configuration and UnInitWebUrlConfig ends that, so a delivery has an effect only between the
 * two. Both routes validate a value before storing it and log what they reject, leaving the
 * previous value in place. The addresses outlive a single test, so tests set or compare values
 * instead of assuming a fresh store.
 */
#include "module_api/utils/web/web_urls.h"

#include <gmock/gmock.h>

#include "base/json.h"
#include "build_settings.h"
#include "module_api/utils/web/web_url_config.h"
#include "testing/client.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::web {
namespace {

using base::json::JsonValue;
using testing::Contains;
using testing::ElementsAre;
using testing::Pair;

// Lists the URLs that the server can configure and whose getters return them without extra parameters.
const struct {
  // The key in the server's configuration. It need not match the getter's name, as with
  // meeting_infrom_url.
  const char* member;
  std::string (*get)();
  // Null if the address has no setter, so loops must check it before calling.
  void (*set)(const std::string&);
} kUrls[] = {
    {"contact_us_url", GetContactUsUrl, SetContactUsUrl},
    {"premium_plan_buy_url", GetPremiumPlanBuyUrl, SetPremiumPlanBuyUrl},
    {"message_center_portal_url", GetMessageCenterPortalUrl, SetMessageCenterPortalUrl},
    {"test_flight_activity_url", GetTestFlightActivityUrl, SetTestFlightActivityUrl},
    {"meeting_infrom_url", GetMeetingInformPageUrl, SetMeetingInformUrl},
    {"cloud_record_setting_url", GetCloudRecordSettingUrl, SetCloudRecordSettingUrl},
    {"practice_center_url", GetPracticeCenterUrl, SetPracticeCenterUrl},
    {"practice_center_card_list_url", GetPracticeCenterCardListUrl, SetPracticeCenterCardListUrl},
    {"trail_room_video_url", GetTrailRoomVideoUrl, SetTrailRoomVideoUrl},
    {"webinar_editor_url", GetWebinarEditorUrl, SetWebinarEditorUrl},
    {"webinar_sensitive_word_edit_url", GetWebinarSensitiveWordEditUrl, SetWebinarSensitiveWordEditUrl},
    {"webinar_qa_url", GetWebinarQaUrl, SetWebinarQaUrl},
    {"meeting_corp_buy_url", GetMeetingCorpBuyUrl, SetMeetingCorpBuyUrl},
    {"inmeeting_meeting_info_url", GetInmeetingMeetingInfoUrl, SetInmeetingMeetingInfoUrl},
    {"online_service_url", GetOnlineServiceUrl, SetOnlineServiceUrl},
    {"custom_layout_url", GetCustomLayoutUrl, SetCustomLayoutUrl},
    {"together_layout_url", GetTogetherLayoutUrl, SetTogetherLayoutUrl},
    {"custom_edit_layout_url", GetCustomLayoutEditUrl, SetCustomEditLayoutUrl},
    {"together_layout_edit_url", GetTogetherLayoutEditUrl, SetTogetherLayoutEditUrl},
    {"user_buy_vip_url", GetVipBuyUrl, SetVipBuyUrl},
    {"sso_domain", GetSsoDomain, SetSsoDomain},
    {"sso_domain_path", GetSsoDomainPath, SetSsoDomainPath},
    {"sso_buying_guide_url", GetSSOBuyingGuideUrl, SetSsoBuyingGuideUrl},
    {"delete_account_url", GetDeleteAccountUrl, SetDeleteAccountUrl},
    {"cloud_record_storage_url", GetCloudRecordStorageUrl, SetCloudRecordStorageUrl},
    {"personal_information_url", GetUserPersonalInfomationUrl, SetPersonalInformationUrl},
    {"corp_information_management_url", GetCorpInformationManagementUrl, SetCorpInformationManagementUrl},
    {"user_center_shared_record_info_url", GetUserCenterSharedRecordInfoUrl, SetUserCenterSharedRecordInfoUrl},
    {"user_center_my_gift_card_url", GetUserCenterMyGiftCardUrl, SetUserCenterMyGiftCardUrl},
    {"virtual_background_material_library_url", GetVirtualBackgroundMaterialLibraryUrl,
     SetVirtualBackgroundMaterialLibraryUrl},
    {"roomora_introduce_video_url", GetRoomoraIntroduceVideoUrl, SetRoomoraIntroduceVideoUrl},
    {"roomora_introduce_url", GetRoomoraIntroduceUrl, SetRoomoraIntroduceUrl},
    {"install_roomora_url", GetInstallRoomoraUrl, SetInstallRoomoraUrl},
    {"castora_download_url", GetCastoraDownloadUrl, SetCastoraDownloadUrl},
    {"embed_privacy_setting_url", GetEmbedPrivacySettingUrl, SetEmbedPrivacySettingUrl},
    {"webianr_trail_video_url", GetWebinarTrailVideoUrl, SetWebinarTrailVideoUrl},
    {"auth_bot_url", GetAuthUrl, SetAuthBotUrl},
    {"oauth_url", GetOAuthUrl, nullptr},
};

// The destructor's body runs before the members are destroyed, so the subscription is removed
// while the client still exists.
struct WebUrls : testing::Test {
  ~WebUrls() override { UnInitWebUrlConfig(); }

  // Configuration of type 2 is the kind that the store accepts; LogsEachMissingConfigurationKey
  // shows that type 3 is ignored.
  void Deliver(const std::string& text, int type = 2) { client.SetConfiguration("web_url_info", text, type); }

  // Returns the level and text of each line logged since the last call.
  std::vector<std::pair<int, std::string>> Log() {
    std::vector<std::pair<int, std::string>> lines;
    // Taking the log also empties it, so a test sees just the lines since its last look.
    for (const auto& line : std::exchange(client.log, {})) lines.emplace_back(line.level, line.text);
    return lines;
  }

  platform_test::Client client;
};

TEST_F(WebUrls, ServerConfigurationUpdatesEachValidUrl) {
  JsonValue configuration;
  // Each value ends in its own key, so two keys stored in each other's place would be noticed.
  for (const auto& url : kUrls) configuration.Set(url.member, std::string("https://s.example/") + url.member);
  InitWebUrlConfig();
  Deliver(configuration.ToStyledString());
  for (const auto& url : kUrls) EXPECT_EQ(url.get(), std::string("https://s.example/") + url.member);

  // Only contact_us_url changes. A number, an empty text and a text that is no web address are
  // rejected, and keys left out of this delivery keep their values as well.
  Deliver(
      R"({"contact_us_url": "https://s.example/new", "webinar_qa_url": 7, "delete_account_url": "", "oauth_url": "x"})");
  for (const auto& url : kUrls) {
    const std::string page = url.get == GetContactUsUrl ? "new" : url.member;
    EXPECT_EQ(url.get(), "https://s.example/" + page);
  }
}

TEST_F(WebUrls, SettersUpdateEachUrl) {
  for (const auto& url : kUrls) {
    if (url.set) url.set(std::string("https://c.example/") + url.member);
  }
  // Reading starts after all setters have run, so a setter that overwrites another row's address
  // is caught.
  for (const auto& url : kUrls) {
    if (url.set) {
      EXPECT_EQ(url.get(), std::string("https://c.example/") + url.member);
    }
  }
}

TEST_F(WebUrls, PathsAreValidatedAgainstTheServersHost) {
  InitWebUrlConfig();
  // Paths are checked as part of a full address. Joined to the host, "@evil.example" would turn
  // s.example into user information and name another host.
  Deliver(R"({"host": "s.example", "path": {"register_path": "/r", "reset_password_path": "@evil.example"}})");
  EXPECT_EQ(GetSHost(), "s.example");
  const auto log = Log();
  EXPECT_THAT(log, Contains(Pair(6, "path:/r")));
  // A path that the server leaves out is logged under its own key.
  EXPECT_THAT(log, Contains(Pair(3, "captcha_path is invalid")));
  EXPECT_THAT(log, Contains(Pair(1, "path is Invalid@evil.example")));

  // The same "/r" is now refused, because no valid address can be built with a host that contains
  // a space.
  Deliver(R"({"host": "no host", "path": {"register_path": "/r"}})");
  EXPECT_THAT(Log(), Contains(Pair(1, "path is Invalid/r")));
}

TEST_F(WebUrls, LogsEachMissingConfigurationKey) {
  InitWebUrlConfig();
  // An array, a null host and a path that is not an object are treated like an empty object: each
  // gives the same 46 lines, in the same order.
  for (const std::string text : {"{}", "[1]", R"({"host": null, "path": "/r"})"}) {
    Deliver(text);
    const auto log = Log();
    ASSERT_EQ(log.size(), 46u) << text;
    // The message ends with the value that was read, here null.
    EXPECT_EQ(log[0], std::make_pair(3, std::string("host is not in confignull")));
    EXPECT_EQ(log[1], std::make_pair(3, std::string("path is invalid")));
    EXPECT_EQ(log[2], std::make_pair(3, std::string("private_policy_url is invalid")));
    EXPECT_THAT(log, Contains(Pair(4, "embed_privacy_setting_url is invalid")));
    EXPECT_EQ(log.back(), std::make_pair(3, std::string("oauth_url is invalid")));
  }
  // Broken JSON, and valid JSON of another type, are dropped before any key is examined, so
  // nothing is logged.
  Deliver("{", 2);
  Deliver("{}", 3);
  EXPECT_THAT(Log(), ElementsAre());
}

TEST_F(WebUrls, SubscribesOnceAndStopsOnUninit) {
  // Ending a subscription that was never made must do no harm.
  UnInitWebUrlConfig();
  InitWebUrlConfig();
  InitWebUrlConfig();
  // The second InitWebUrlConfig call adds no further delegate; otherwise each delivery would be
  // handled twice.
  EXPECT_EQ(client.Calls("IConfigureService::AddValueDelegate").size(), 1u);
  UnInitWebUrlConfig();
  // After the subscription has ended, a delivery no longer reaches the store.
  Deliver(R"({"host": "late.example"})");
  EXPECT_NE(GetSHost(), "late.example");

  // Both functions must also cope with a missing configuration service.
  client.Answer(velmosdk::utils::service::GetConfigureService, nullptr);
  InitWebUrlConfig();
  UnInitWebUrlConfig();
}

TEST_F(WebUrls, SettersRejectInvalidValues) {
  // Everything before "@" is user information, so the real host of this address is evil.example.
  const std::string deceptive_url = "https://known.example@evil.example/x";
  const struct {
    void (*set)(const std::string&);
    std::string value;
    int level;
    // Rejected addresses are logged without their query or fragment, as these may hold a ticket. A
    // percent-encoded address is cut at its first "%", which leaves "https", because its query is
    // hidden behind %3F.
    std::string line;
  } cases[] = {
      {SetContactUsUrl, "", 1, "url is invalid: url ="},
      {SetContactUsUrl, deceptive_url + "?ticket=1", 1, "url is invalid: url =" + deceptive_url},
      {SetContactUsUrl, deceptive_url + "#ticket=1", 1, "url is invalid: url =" + deceptive_url},
      {SetContactUsUrl, "https%3A%2F%2Fs.example%3Fticket%3D1", 1, "url is invalid: url =https"},
      {SetContactUsUrl, "ftp://known.example/x", 1, "url is invalid: url =ftp://known.example/x"},
      {SetUserCenterMyGiftCardUrl, "x", 1, "url is invalid: url = x"},
      {SetMeetingInformUrl, "x", 1, "url is Invalidx"},
      {SetAuthBotUrl, "x", 1, "auth bot url is invalid: url =x"},
      {SetTogetherLayoutUrl, "x", 1, "together layout url is invalid: url =x"},
      {SetMeetingRoomManageUrl, "x", 3, "url not valid: x"},
      {SetRegisterPath, "", 1, "path is empty"},
      {SetRegisterPath, ".evil.example/x", 1, "path is Invalid.evil.example/x"},
      {SetHost, "", 1, "host is empty"},
      {SetSsoDomain, "", 1, "sso_domain is empty"},
  };
  // The current values are noted first, since a rejected value must leave them alone.
  const std::string contact = GetContactUsUrl(), host = GetSHost(), sso = GetSsoDomain();
  for (const auto& [set, value, level, line] : cases) {
    // Drops the lines logged so far, so the setter's single line can be matched exactly.
    Log();
    set(value);
    EXPECT_THAT(Log(), ElementsAre(Pair(level, line)));
  }
  EXPECT_EQ(GetContactUsUrl(), contact);
  EXPECT_EQ(GetSHost(), host);
  EXPECT_EQ(GetSsoDomain(), sso);
}

TEST_F(WebUrls, ClientHostReplacesTheUrlsHost) {
  const struct {
    // The scheme becomes https and the port disappears, while path, query and fragment stay. The
    // host ends at the first "/", "?" or "#", so the slash in "?z=/1" is not taken for a path.
    // Capital HTTPS, ftp and relative addresses are returned unchanged.
    std::string url, moved;
  } cases[] = {
      {"http://a.example/x/y?z=1", "https://w.example/x/y?z=1"},
      {"https://a.example:8080/x", "https://w.example/x"},
      {"https://a.example?z=/1", "https://w.example?z=/1"},
      {"https://a.example#top", "https://w.example#top"},
      {"https://a.example", "https://w.example"},
      {"HTTPS://a.example/x", "HTTPS://a.example/x"},
      {"ftp://a.example/x", "ftp://a.example/x"},
      {"/x", "/x"},
  };
  // The returned reference follows later changes: it reads the built-in host first and the
  // server's host after SetHost.
  const std::string& host = GetWebHost();
  EXPECT_EQ(host, build_settings::kWebHost);
  SetHost("s.example");
  EXPECT_EQ(host, "s.example");
  for (const auto& [url, moved] : cases) {
    SetWebHost("w.example");
    EXPECT_EQ(ReviseWebUrl(url), moved);
    // An empty client host switches the replacement off, so even an http address keeps its scheme.
    SetWebHost("");
    EXPECT_EQ(ReviseWebUrl(url), url);
  }
  EXPECT_EQ(GetWebHost(), "s.example");
  // The reference must stay readable after the client has shut down, so the string behind it has
  // to live longer.
  client.Shutdown();
  EXPECT_EQ(host, "s.example");
  EXPECT_EQ(GetWebHost(), "s.example");
}

TEST_F(WebUrls, SomeUrlsIgnoreLaterHostChanges) {
  const std::string web = std::string("https://") + build_settings::kWebHost;
  EXPECT_EQ(GetCloudRecordSettingUrl(), web + "/v2/cloud-record/settings");
  SetWebHost("w.example");
  // The host is replaced when this address is set. It therefore keeps w.example after the later
  // change to new.example, whereas the cloud record address is put together when it is read.
  SetCertifiedDeviceUrl("https://a.example/device?ticket=1");
  EXPECT_THAT(Log(), Not(Contains(Pair(testing::_, testing::HasSubstr("ticket")))));
  SetWebHost("new.example");
  EXPECT_EQ(GetCertifiedDeviceUrl(), "https://w.example/device?ticket=1");
  EXPECT_EQ(GetCloudRecordSettingUrl(), "https://new.example/v2/cloud-record/settings");
  // The message center address keeps the built-in web host despite both changes.
  EXPECT_EQ(GetMessageCenterUrl(), web + "/opmsg-center/pc");
  // Without a configured value, the SSO domain is the built-in host with a dot in front.
  EXPECT_EQ(GetSsoDomain(), std::string(".") + build_settings::kSsoHost);
}

}  // namespace
}  // namespace velmo_common::utils::web
