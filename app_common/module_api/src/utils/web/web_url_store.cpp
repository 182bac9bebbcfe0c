/*
 * Keeps the client's web addresses in one process-wide table and answers lookups from it. An entry
 * begins with a built-in default, which the server's configuration or a module can replace through
 * SetUrl(). That function tests the value against the entry's rule and keeps the old text if it is
 * refused. GetUrl() returns the text, with the client's host put in if the entry asks for it. The
 * general configuration must be applied host first, because paths are checked against the host;
 * the other areas are applied separately.
 */
#include "utils/web/web_url_store.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "build_settings.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/web/url_parameters.h"
#include "module_api/utils/web/web_urls.h"
#include "util/stringhelp.h"

namespace velmo_common::utils::web {
namespace {

using base::json::JsonValue;

// Says which host GetUrl() returns.
enum HostMode {
  // The host is replaced on each read and not in the table, so a change of the client's host also
  // reaches addresses stored earlier.
  kClientHost,  // The client's host replaces the stored one, if it is set.
  kAsStored,
};

// Says which values SetUrl() accepts.
enum Rule {
  // Must pass IsUrlValid(), as must the next two; a refused value is logged as an error.
  kUrl,
  kRevisedUrl,  // A URL, stored with the client's host at the time of the call.
  kQuietUrl,    // A URL. An invalid value is logged as a warning, not an error.
  kPath,        // A path on the configured host.
  kText,        // Any non-empty string.
};

// The table fills these fields by position, so a new field belongs at the end, with a default. An
// entry that names only its address, such as kVipCenter, gets the client's host, the kUrl rule and
// no configuration key. The pointers are kept as they are and must refer to strings that outlive
// the table, such as literals.
struct Entry {
  WebUrl url;
  std::string text;         // Initially the default.
  const char* member = "";  // The key in the server's configuration, or empty if it has none.
  HostMode host_mode = kClientHost;
  Rule rule = kUrl;
  const char* refused = "url is invalid: url =";  // Log prefix for an invalid value.
  const char* accepted = "";
  UrlArea area = UrlArea::kWeb;
};

// Leaves the host mode and rule at their defaults, kClientHost and kUrl. The area keeps the entry
// out of the general configuration pass, which handles only kWeb.
Entry InArea(UrlArea area, WebUrl url, std::string def, const char* member, const char* accepted = "url:") {
  Entry entry{url, std::move(def), member};
  entry.accepted = accepted;
  entry.area = area;
  return entry;
}

// Put in front of log lines for an entry, so one for kCorpInvite starts with "[cc],
// corp_invite_url: ".
const char* LogTag(UrlArea area) {
  switch (area) {
    case UrlArea::kAccount:
      return "[login-module] ";
    case UrlArea::kContacts:
      return "[cc], ";
    default:
      return "";
  }
}

// `member` is looked up in the configuration's "path" object, not at its top level. The path is
// stored without a host, so kAsStored keeps GetUrl() from treating it as a full address.
Entry Path(WebUrl url, const char* path, const char* member) {
  return {url, path, member, kAsStored, kPath, "path is Invalid", "path:"};
}

// Returns the entries in the order in which the server's configuration is applied.
std::vector<Entry> MakeEntries() {
  using namespace build_settings;
  using U = WebUrl;
  const std::string https = "https://";
  // Fixes the built-in host into the defaults. A configured host does not rewrite them; only the
  // entry's own value or, with kClientHost, the replacement on reading changes what callers see.
  const std::string web = https + kWebHost;
  // Has no scheme, because the entries built from it are a domain suffix and a domain with a path:
  // "sso.example.com" gives ".sso.example.com" and "sso.example.com/sso-auth/inner". Both use
  // kText, as neither is a full URL.
  const std::string sso = kSsoHost;
  // Shared by three entries that differ only in their query: none, "bind_phone=1" and "select=1".
  const std::string register_corp = web + "/v2/organization/register/authed/pc";
  return {
      {U::kHost, kWebHost, "host", kAsStored, kText, "host is empty"},
      Path(U::kSoftServicePath, "/declare.html", "soft_service_path"),
      Path(U::kRegisterPath, "/regist.html", "register_path"),
      Path(U::kCaptchaPath, "", "captcha_path"),
      Path(U::kResetPasswordPath, "/reset-password-by-phone.html", "reset_password_path"),

      {U::kPrivatePolicy, https + kPrivacyHost + "/policy", "private_policy_url", kAsStored},
      {U::kSoftwareService, https + kLegalHost + "/software-service", "software_service_url", kAsStored},
      {U::kContactUs, https + kSupportHost + "/feedback", "contact_us_url"},
      {U::kPremiumPlanBuy, web + "/buy.html", "premium_plan_buy_url"},
      {U::kPremiumProductBuy, web + "/v2/buy/products", "premium_product_buy_url"},
      {U::kExchangeCenter, web + "/v2/optask-center/exchange-center", "exchange_center_url"},
      {U::kMessageCenterPortal, web + "/v2/opmsg-center/list", "message_center_portal_url", kClientHost, kUrl,
       "url is Invalid"},
      {U::kTestFlightActivity, web + "/v2/operation-activity/test-flight", "test_flight_activity_url", kClientHost,
       kUrl, "url is Invalid"},
      {U::kMeetingInform, web + "/v2/informant", "meeting_infrom_url", kClientHost, kUrl, "url is Invalid"},
      {U::kCloudRecordSetting, web + "/v2/cloud-record/settings", "cloud_record_setting_url", kClientHost, kUrl,
       "url is Invalid"},
      {U::kPracticeCenter, web + "/v2/optask-center", "practice_center_url"},
      {U::kPracticeCenterCardList, web + "/optask-center/#/pc/welfare-list", "practice_center_card_list_url"},
      {U::kTrailRoomVideo, web + "/operation-activity/junior-pc-video", "trail_room_video_url"},
      {U::kWebinarEditor, web + "/user-center/webinar/update/", "webinar_editor_url"},
      {U::kWebinarSensitiveWordEdit, web + "/v2/chatting-guard", "webinar_sensitive_word_edit_url"},
      {U::kWebinarQa, web + "/v2/webinar-qa/desktop", "webinar_qa_url"},
      {U::kMeetingCorpBuy, web + "/buy.html", "meeting_corp_buy_url"},
      {U::kInmeetingMeetingInfo, web + "/v2/webinar-intro", "inmeeting_meeting_info_url"},
      {U::kOnlineService,
       https + kCloudHost + "/online-service?from=velmo_windows" +
           "&noTopNav=true&noFooter=true&noFloatBar=true&source=MA&noLogInPop=true",
       "online_service_url", kAsStored},
      {U::kCustomLayout, web + "/user-center/meeting-control/layout", "custom_layout_url", kAsStored},
      {U::kTogetherLayout, web + "/user-center/together-mode-center", "together_layout_url", kClientHost, kUrl,
       "together layout url is invalid: url =", "together layout url: "},
      {U::kCustomLayoutEdit, web + "/v2/custom-layout", "custom_edit_layout_url", kClientHost, kUrl,
       "custom layout edit url is invalid: url =", "custom edit layout url: "},
      {U::kTogetherLayoutEdit, web + "/v2/together-mode", "together_layout_edit_url", kClientHost, kUrl,
       "together layout edit url is invalid: url =", "together layout edit url: "},
      {U::kVipBuy, web + "/v2/buy/dialog/vip", "user_buy_vip_url"},
      {U::kSsoDomain, "." + sso, "sso_domain", kClientHost, kText, "sso_domain is empty"},
      {U::kSsoDomainPath, sso + "/sso-auth/inner", "sso_domain_path", kAsStored, kText, "sso_domain_path is empty"},
      {U::kSsoBuyingGuide, web + "/buy.html", "sso_buying_guide_url", kAsStored, kText, "invalid sso_buying_guide_url"},
      {U::kDeleteAccount, web + "/v2/cancellation-account", "delete_account_url"},
      {U::kCloudRecordStorage, web + "/user-center/meeting-record", "cloud_record_storage_url"},
      {U::kPersonalInformation, web + "/user-center/personal-information", "personal_information_url", kClientHost,
       kRevisedUrl},
      {U::kCorpInformationManagement, web + "/user-center/corp-info-manage", "corp_information_management_url"},
      {U::kUserCenterSharedRecordInfo, web + "/v2/cloud-record/share", "user_center_shared_record_info_url"},
      {U::kUserCenterMyGiftCard, web + "/v2/optask-center/my-cards", "user_center_my_gift_card_url", kClientHost, kUrl,
       "url is invalid: url = "},
      {U::kUserCenterRecordStorage, web + "/teamly/cloud-record/screen-record-list", "user_center_record_storage_url"},
      {U::kVirtualBackgroundMaterialLibrary, web + "/virtual-img-background.html",
       "virtual_background_material_library_url"},
      {U::kSchedulePage, web + "/v2/webinar-schedule", "webinar_schedule_page_url"},
      {U::kRoomoraIntroduceVideo, web + "/wireless-screen-video.html", "roomora_introduce_video_url", kAsStored},
      {U::kRoomoraIntroduce, web + "/cloud-roomora.html", "roomora_introduce_url", kAsStored},
      {U::kInstallRoomora, web + "/support/topic/1931/index.html", "install_roomora_url", kAsStored},
      {U::kCastoraDownload, https + kDownloadHost + "/castora/setup.exe", "castora_download_url", kAsStored, kUrl,
       "castora download url is invalid: url ="},
      {U::kEmbedPrivacySetting, web + "/v2/privacy-setting", "embed_privacy_setting_url", kClientHost, kQuietUrl},
      {U::kWebinarTrailVideo, web + "/v2/webinar-guidance-video", "webianr_trail_video_url", kAsStored, kUrl,
       "webinar trail video url is invalid: url ="},
      {U::kAuthBot, web, "auth_bot_url", kAsStored, kUrl, "auth bot url is invalid: url ="},
      {U::kOAuth, web, "oauth_url", kAsStored, kUrl, "oauth url is invalid: url =", "oauth url::"},

      // Set by the client's modules.
      {U::kCertifiedDevice, web + "/roomora-device/index.html", "", kAsStored, kRevisedUrl},
      {U::kCommercialBuy, web + "/v2/buy/roomora/roomora-scan-buy", "", kAsStored, kRevisedUrl},
      {U::kMeetingRoom, web + "/v2/meeting-room/desktop", "", kAsStored},
      {U::kMeetingRoomManage, web + "/user-center/room-list-info", "", kClientHost, kQuietUrl},
      {U::kPostMeetingSummary, web + "/v2/webinar-summary/desktop"},
      {U::kPrivateResetPassword, web + "/open-platform/change-password", "", kAsStored},
      {U::kRoomoraInviteInMeeting, web + "/v2/roomora-invite", "", kAsStored},
      {U::kScheduleRedirect, web + "/user-center/webinar/schedule"},
      {U::kShareToOther, web + "/operation-activity/invite-activity", "", kAsStored, kUrl, "url is Invalid"},
      {U::kUserCenterMiddleLogin, web + "/v2/login/middle", "", kAsStored, kRevisedUrl},
      {U::kWholeCaption, web + "/v2/captions", "", kClientHost, kUrl, "url is Invalid", "whole_caption_url: "},

      // Never set.
      {U::kEnrollQuestionInfo, web + "/velmo-tapi/enroll/v1/getMyAnswers"},
      {U::kIpc, web + "/transit-page.html?id=6", "", kAsStored},
      {U::kMaxEnrollCountLimit, web + "/velmo-tapi/enroll/v1/getMaxEnrollCountLimit"},
      {U::kMeetingPayConfig, web + "/velmo-tapi/enroll/noAuth/v1/getPayConfig"},
      {U::kSetMeetingPayConfig, web + "/velmo-tapi/enroll/v1/setPayConfig"},
      {U::kMeetingSimpleInfo, web + "/velmo-tapi/velmo/manage_service_not_auth/comm/v1/query_meeting_simple_info"},
      {U::kMessageCenter, web + "/opmsg-center/pc", "", kAsStored},
      {U::kMessageCenterSetting, web + "/opmsg-center/settings", "", kAsStored},
      {U::kPrivacyChildren, https + kPrivacyHost + "/mb/policy/kids-privacypolicy", "", kAsStored},
      {U::kProfileAvatarClipper, web + "/v2/avatar-clipper"},
      {U::kScheduleOpenAppList, web + "/v2/pre-meeting/add-app"},
      {U::kScheduleOpenAppMarket, web + "/v2/pre-meeting/app-market"},
      {U::kTeamlyDataTransferPermission, web + "/v2/teamdesk/data-authorization"},
      {U::kToolboxChildPath, "/v2/velmo_toolbox/v1/query_tools_child_app_info", "", kAsStored},
      {U::kUserCenterSharedRecordReplaySetting, web + "/v2/cloud-record/playback"},
      {U::kVideoHdLearnMore, web},
      {U::kVipCenter, web + "/v2/buy/vipcenter"},
      {U::kWebDocUserInfoPath, "/v2/user-logic/doc/get-info-by-code", "", kAsStored},
      {U::kWebViewModal, web + "/v2/webview/modal"},
      {U::kAuthQrCode, web + "/v2/qrcode/auth?"},
      {U::kMultiQrCode, web + "/v2/qrcode-login?"},
      {U::kSmsCodeHelp, web + "/code-explain-page/"},
      {U::kCorpActive, web + "/v2/account/invite-confirm/pc"},
      {U::kDissolveOrganization, web + "/user-center/disband-crop"},

      // Set when a module passes the configuration to the SetWebUrls() of an area.
      InArea(UrlArea::kLogin, U::kCorpRegisterCreateSelect, "", "meeting_corp_register_create_select_url_pc"),
      InArea(UrlArea::kAccount, U::kCorpCreate, register_corp, "meeting_corp_create_desktop_url"),
      InArea(UrlArea::kAccount, U::kCorpCertify, web + "/", "meeting_crop_certify_url"),
      InArea(UrlArea::kAccount, U::kCorpCreateWithBindPhone, register_corp + "?bind_phone=1",
             "meeting_corp_create_with_bind_phone_desktop_url"),
      InArea(UrlArea::kAccount, U::kCorpCreateWithSelect, register_corp + "?select=1",
             "meeting_corp_create_with_select_desktop_url"),
      InArea(UrlArea::kAccount, U::kCorpSupplementInfo, web + "/v2/organization/supplementary-info/pc",
             "meeting_crop_supplement_info_url_pc"),
      InArea(UrlArea::kContacts, U::kCorpManage, web + "/user-center/business-address-book", "corp_manage_url",
             "corp_manger_url: "),
      InArea(UrlArea::kContacts, U::kCorpManageInside, web + "/v2/organization-management", "corp_manage_inside_url",
             "corp_manger_inside_url: "),
      InArea(UrlArea::kContacts, U::kCorpInvite, web + "/v2/organization/invite-member", "corp_invite_url",
             "corp_invite_url: "),
      InArea(UrlArea::kContacts, U::kPersonalInvite, web + "/j/invite", "personal_invite_url",
             "s_personal_invite_url: "),
  };
}

// The table is built once, with the store, and gains or loses no entries afterwards. References
// from EntryOf() and ConfiguredHost() depend on this, since growing the vector would move its
// elements.
struct Store {
  std::vector<Entry> entries = MakeEntries();
  // Empty until someone assigns it through ChosenHost().
  std::string chosen_host;
};

Store& TheStore() { return ProcessSingleton<Store>::Get(); }

// Needs an entry in MakeEntries() for each WebUrl value that is looked up, since the search result
// is dereferenced without a comparison with end(). If a value were listed twice, only the first
// entry would ever be read or set.
Entry& EntryOf(WebUrl url) {
  auto& entries = TheStore().entries;
  return *std::find_if(entries.begin(), entries.end(), [url](const Entry& entry) { return entry.url == url; });
}

bool Accepts(Rule rule, const std::string& value) {
  switch (rule) {
    case kText:
      return !value.empty();
    // Without a leading slash, the path would extend the host name.
    case kPath:
      return util::stringhelp::StartsWith(value, "/") && IsUrlValid("https://" + ConfiguredHost() + value);
    // Covers kUrl, kRevisedUrl and kQuietUrl, which differ only in how SetUrl() logs and stores
    // the value.
    default:
      return IsUrlValid(value);
  }
}

// Takes one entry's value out of a JSON object and passes it to SetUrl(). A member that is missing
// or not a string leaves the current text alone, so a partial configuration changes only what it
// names.
void SetMember(const Entry& entry, const JsonValue& configuration) {
  const JsonValue value = configuration[entry.member];
  if (value.IsString()) {
    // The text is still subject to the entry's rule, so being a string is not enough to be stored.
    SetUrl(entry.url, value.AsString());
  } else if (entry.rule == kQuietUrl) {
    VELMO_LOG(Notice) << entry.member << " is invalid";
  } else {
    VELMO_LOG(Warning) << LogTag(entry.area) << entry.member << " is invalid";
  }
}

void SetConfiguredHost(const JsonValue& host) {
  // Without a usable host, the previous one stays and the paths that follow are checked against
  // it.
  if (!host.IsString()) {
    VELMO_LOG(Warning) << "host is not in config" << host.ToStyledString();
    return;
  }
  VELMO_LOG(Trace) << "host:" << host.AsString();
  // The rule for the host is kText, so only an empty string is refused here; whether it forms a
  // valid address shows when a path is checked with it.
  SetUrl(WebUrl::kHost, host.AsString());
}

}  // namespace

// Returns a copy, which does not follow later changes; callers that need the current address have
// to ask again.
std::string GetUrl(WebUrl url) {
  const Entry& entry = EntryOf(url);
  return entry.host_mode == kClientHost ? ReviseWebUrl(entry.text) : entry.text;
}

// The single way into the table for both the configuration and the modules, so the rules hold for
// both. It returns nothing: a refused value shows only in the log, and the earlier text stays in
// use.
void SetUrl(WebUrl url, const std::string& value) {
  Entry& entry = EntryOf(url);
  if (Accepts(entry.rule, value)) {
    // Logs the value as it arrived, without its query and before any change of host.
    if (entry.rule != kQuietUrl) VELMO_LOG(Trace) << LogTag(entry.area) << entry.accepted << WithoutQuery(value);
    // For an entry that is also kAsStored, such as kCommercialBuy, this fixes the host for good: a
    // later change of the client's host has no effect until the next SetUrl().
    // kPersonalInformation is kClientHost as well, so its host is replaced again on reading.
    entry.text = entry.rule == kRevisedUrl ? ReviseWebUrl(value) : value;
  } else if (entry.rule == kQuietUrl) {
    VELMO_LOG(Warning) << "url not valid: " << WithoutQuery(value);
  } else if (entry.rule == kPath && value.empty()) {
    VELMO_LOG(Error) << "path is empty";
  } else {
    VELMO_LOG(Error) << LogTag(entry.area) << entry.refused << WithoutQuery(value);
  }
}

// Refers to the text in the table, so a reference that is kept shows the new host after the next
// accepted change.
const std::string& ConfiguredHost() { return EntryOf(WebUrl::kHost).text; }
// Callers write through this reference directly, so no rule is applied to the value and nothing is
// logged.
std::string& ChosenHost() { return TheStore().chosen_host; }

void SetConfiguredUrls(const JsonValue& configuration) {
  // Must come first, because the paths in the same configuration are meant for its host and
  // Accepts() tests them with it.
  SetConfiguredHost(configuration["host"]);
  const JsonValue paths = configuration["path"];
  // Reported once here, and the path entries are then skipped, instead of a warning for each of
  // them.
  if (!paths.IsObject()) VELMO_LOG(Warning) << "path is invalid";
  // SetMember() changes the text of entries in this same vector during the loop. That works
  // because it only assigns to them and never adds or removes one.
  for (const Entry& entry : TheStore().entries) {
    // Leaves out the entries of other areas, those that have no key in the configuration, and the
    // host, which has been applied above.
    if (entry.area != UrlArea::kWeb || !*entry.member || entry.url == WebUrl::kHost) continue;
    if (entry.rule != kPath) {
      SetMember(entry, configuration);
    } else if (paths.IsObject()) {
      SetMember(entry, paths);
    }
  }
}

// Applies the entries that InArea() made for one area. They have a key and no path rule, so the
// cases of the general pass are not needed. `area` must therefore not be kWeb, whose entries
// include some without a key and some nested under "path".
void SetConfiguredUrls(UrlArea area, const JsonValue& configuration) {
  for (const Entry& entry : TheStore().entries) {
    if (entry.area == area) SetMember(entry, configuration);
  }
}

}  // namespace velmo_common::utils::web
