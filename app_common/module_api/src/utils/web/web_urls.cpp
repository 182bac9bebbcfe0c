/*
 * Gives callers named getters and setters for web URLs, nearly all of them a single GetUrl or
 * SetUrl call with a fixed WebUrl key, so values, defaults and validity rules stay in the store
 * and no state is kept here. Two hosts shape the results: the configured one and the client's
 * chosen one, which SetWebHost writes and which takes precedence when it is not empty.
 * ReviseWebUrl applies the chosen host to a URL that the caller passes in. The store belongs to
 * the main thread, so functions that reach it must run there too.
 */
#include "module_api/utils/web/web_urls.h"

#include <algorithm>

#include "base/net.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/stringhelp.h"
#include "utils/web/web_url_store.h"

namespace velmo_common::utils::web {
namespace {

std::string MoveToHost(const std::string& url, const std::string& host) {
  for (const std::string scheme : {"https://", "http://"}) {
    if (!util::stringhelp::StartsWith(url, scheme)) continue;
    // find_first_of returns npos for a URL that ends with its host. Capping it at the size makes
    // substr(end) return an empty string, where npos would make it throw.
    const size_t end = std::min(url.find_first_of("/?#", scheme.size()), url.size());
    return end == scheme.size() ? url : "https://" + host + url.substr(end);
  }
  // Relative paths, other schemes and the empty string end up here unchanged.
  return url;
}

}  // namespace

bool IsUrlValid(const std::string& url) { return IsUrlValidInternal(url); }

// A string that can't be parsed gives an empty result, which the && tests before the dereference,
// so it counts as invalid.
bool IsUrlValidInternal(const std::string& url) {
  const auto parsed = base::net::URL::From(url);
  return parsed && parsed->IsWebAddress();
}

std::string ReviseWebUrl(const std::string& url) {
  if (ChosenHost().empty()) return url;
  const std::string revised = MoveToHost(url, ChosenHost());
  // The query is left out of the log line because it can carry tokens or user data. The returned
  // URL keeps it.
  VELMO_LOG(Trace) << "url revised: " << WithoutQuery(revised);
  return revised;
}

// Assigns through the reference from ChosenHost() instead of calling SetUrl, so an empty string is
// accepted and turns the override off: GetWebHost falls back to the configured host and
// ReviseWebUrl returns its input.
void SetWebHost(const std::string& host) {
  VELMO_LOG(Trace) << "web host:" << host;
  ChosenHost() = host;
}

// Goes through SetUrl, so an invalid host is logged and the previous one stays. It doesn't affect
// a chosen host, which still wins in GetWebHost.
void SetHost(const std::string& host) { SetUrl(WebUrl::kHost, host); }
// Ignores the chosen host. Use GetWebHost for the host that is in effect.
std::string GetSHost() { return ConfiguredHost(); }
// Both branches are lvalues, so the reference points into the store and not to a temporary. The
// choice is made at the time of the call: a reference taken while no host was chosen keeps
// pointing to the configured host after SetWebHost("h"), so call this again instead of keeping the
// result.
const std::string& GetWebHost() { return ChosenHost().empty() ? ConfiguredHost() : ChosenHost(); }

// The getters return copies. A string kept by a caller doesn't follow a later change of the URL or
// of the chosen host.
std::string GetUserPersonalInfomationUrl() { return GetUrl(WebUrl::kPersonalInformation); }
// The setters return nothing, so a caller can't tell that SetUrl rejected a value. The getter then
// goes on returning the previous one.
void SetPersonalInformationUrl(const std::string& url) { SetUrl(WebUrl::kPersonalInformation, url); }
std::string GetDeleteAccountUrl() { return GetUrl(WebUrl::kDeleteAccount); }
void SetDeleteAccountUrl(const std::string& url) { SetUrl(WebUrl::kDeleteAccount, url); }
std::string GetCorpInformationManagementUrl() { return GetUrl(WebUrl::kCorpInformationManagement); }
void SetCorpInformationManagementUrl(const std::string& url) { SetUrl(WebUrl::kCorpInformationManagement, url); }
std::string GetPrivateResetPasswordUrl() { return GetUrl(WebUrl::kPrivateResetPassword); }
void SetPrivateResetPasswordUrl(const std::string& url) { SetUrl(WebUrl::kPrivateResetPassword, url); }
// Reads kAuthBot, the key that SetAuthBotUrl writes. kOAuth is a separate entry.
std::string GetAuthUrl() { return GetUrl(WebUrl::kAuthBot); }
void SetAuthBotUrl(const std::string& url) { SetUrl(WebUrl::kAuthBot, url); }
std::string GetOAuthUrl() { return GetUrl(WebUrl::kOAuth); }
// Domain and path are separate entries, and SetUrl checks each by itself. If a new domain is
// accepted and its path is rejected, the new domain stands beside the old path.
std::string GetSsoDomain() { return GetUrl(WebUrl::kSsoDomain); }
void SetSsoDomain(const std::string& domain) { SetUrl(WebUrl::kSsoDomain, domain); }
std::string GetSsoDomainPath() { return GetUrl(WebUrl::kSsoDomainPath); }
void SetSsoDomainPath(const std::string& path) { SetUrl(WebUrl::kSsoDomainPath, path); }
std::string GetSSOBuyingGuideUrl() { return GetUrl(WebUrl::kSsoBuyingGuide); }
void SetSsoBuyingGuideUrl(const std::string& url) { SetUrl(WebUrl::kSsoBuyingGuide, url); }
// This key and the two path keys below have setters but no getter beside them. A change shows up
// in code that reads the key through GetUrl.
void SetUserCenterMiddleLoginUrl(const std::string& url) { SetUrl(WebUrl::kUserCenterMiddleLogin, url); }
void SetRegisterPath(const std::string& path) { SetUrl(WebUrl::kRegisterPath, path); }
void SetResetPasswordPath(const std::string& path) { SetUrl(WebUrl::kResetPasswordPath, path); }

std::string GetVipCenterUrl() { return GetUrl(WebUrl::kVipCenter); }
std::string GetVipBuyUrl() { return GetUrl(WebUrl::kVipBuy); }
void SetVipBuyUrl(const std::string& url) { SetUrl(WebUrl::kVipBuy, url); }
std::string GetPremiumPlanBuyUrl() { return GetUrl(WebUrl::kPremiumPlanBuy); }
void SetPremiumPlanBuyUrl(const std::string& url) { SetUrl(WebUrl::kPremiumPlanBuy, url); }
std::string GetMeetingCorpBuyUrl() { return GetUrl(WebUrl::kMeetingCorpBuy); }
void SetMeetingCorpBuyUrl(const std::string& url) { SetUrl(WebUrl::kMeetingCorpBuy, url); }
std::string GetCommercialBuyUrl() { return GetUrl(WebUrl::kCommercialBuy); }
void SetCommercialBuyUrl(const std::string& url) { SetUrl(WebUrl::kCommercialBuy, url); }
std::string GetUserCenterMyGiftCardUrl() { return GetUrl(WebUrl::kUserCenterMyGiftCard); }
void SetUserCenterMyGiftCardUrl(const std::string& url) { SetUrl(WebUrl::kUserCenterMyGiftCard, url); }
std::string GetPracticeCenterUrl() { return GetUrl(WebUrl::kPracticeCenter); }
void SetPracticeCenterUrl(const std::string& url) { SetUrl(WebUrl::kPracticeCenter, url); }
std::string GetPracticeCenterCardListUrl() { return GetUrl(WebUrl::kPracticeCenterCardList); }
void SetPracticeCenterCardListUrl(const std::string& url) { SetUrl(WebUrl::kPracticeCenterCardList, url); }
std::string GetTestFlightActivityUrl() { return GetUrl(WebUrl::kTestFlightActivity); }
void SetTestFlightActivityUrl(const std::string& url) { SetUrl(WebUrl::kTestFlightActivity, url); }
// No plain getter stands beside this key. MakeRenewalUrl gets the product page from
// GetPremiumProductBuyUrl, which takes flags for renewal and an overdue plan.
void SetPremiumProductBuyUrl(const std::string& url) { SetUrl(WebUrl::kPremiumProductBuy, url); }
void SetExchangeCenterUrl(const std::string& url) { SetUrl(WebUrl::kExchangeCenter, url); }
void SetShareToOtherUrl(const std::string& url) { SetUrl(WebUrl::kShareToOther, url); }

std::string GetInmeetingMeetingInfoUrl() { return GetUrl(WebUrl::kInmeetingMeetingInfo); }
void SetInmeetingMeetingInfoUrl(const std::string& url) { SetUrl(WebUrl::kInmeetingMeetingInfo, url); }
// Pairs with SetMeetingInformUrl although the names differ: both use kMeetingInform.
std::string GetMeetingInformPageUrl() { return GetUrl(WebUrl::kMeetingInform); }
void SetMeetingInformUrl(const std::string& url) { SetUrl(WebUrl::kMeetingInform, url); }
std::string GetCustomLayoutUrl() { return GetUrl(WebUrl::kCustomLayout); }
void SetCustomLayoutUrl(const std::string& url) { SetUrl(WebUrl::kCustomLayout, url); }
std::string GetCustomLayoutEditUrl() { return GetUrl(WebUrl::kCustomLayoutEdit); }
// Writes kCustomLayoutEdit, which GetCustomLayoutEditUrl reads. The word order differs from the
// getter's, and kCustomLayout is another entry.
void SetCustomEditLayoutUrl(const std::string& url) { SetUrl(WebUrl::kCustomLayoutEdit, url); }
std::string GetTogetherLayoutUrl() { return GetUrl(WebUrl::kTogetherLayout); }
void SetTogetherLayoutUrl(const std::string& url) { SetUrl(WebUrl::kTogetherLayout, url); }
std::string GetTogetherLayoutEditUrl() { return GetUrl(WebUrl::kTogetherLayoutEdit); }
void SetTogetherLayoutEditUrl(const std::string& url) { SetUrl(WebUrl::kTogetherLayoutEdit, url); }
std::string GetVirtualBackgroundMaterialLibraryUrl() { return GetUrl(WebUrl::kVirtualBackgroundMaterialLibrary); }
void SetVirtualBackgroundMaterialLibraryUrl(const std::string& url) {
  SetUrl(WebUrl::kVirtualBackgroundMaterialLibrary, url);
}
// From here to GetIpcUrl the keys have no setter of their own in this group, so their values are
// the store's defaults unless they are set through the store itself.
std::string GetVideoHdLearnMoreUrl() { return GetUrl(WebUrl::kVideoHdLearnMore); }
std::string GetScheduleOpenAppListUrl() { return GetUrl(WebUrl::kScheduleOpenAppList); }
std::string GetScheduleOpenAppMarketUrl() { return GetUrl(WebUrl::kScheduleOpenAppMarket); }
std::string GetWebViewModalUrl() { return GetUrl(WebUrl::kWebViewModal); }
std::string GetIpcUrl() { return GetUrl(WebUrl::kIpc); }

std::string GetScheduleRedirectUrl() { return GetUrl(WebUrl::kScheduleRedirect); }
void SetScheduleRedirectUrl(const std::string& url) { SetUrl(WebUrl::kScheduleRedirect, url); }
std::string GetWebinarEditorUrl() { return GetUrl(WebUrl::kWebinarEditor); }
void SetWebinarEditorUrl(const std::string& url) { SetUrl(WebUrl::kWebinarEditor, url); }
std::string GetWebinarQaUrl() { return GetUrl(WebUrl::kWebinarQa); }
void SetWebinarQaUrl(const std::string& url) { SetUrl(WebUrl::kWebinarQa, url); }
std::string GetWebinarSensitiveWordEditUrl() { return GetUrl(WebUrl::kWebinarSensitiveWordEdit); }
void SetWebinarSensitiveWordEditUrl(const std::string& url) { SetUrl(WebUrl::kWebinarSensitiveWordEdit, url); }
std::string GetWebinarTrailVideoUrl() { return GetUrl(WebUrl::kWebinarTrailVideo); }
void SetWebinarTrailVideoUrl(const std::string& url) { SetUrl(WebUrl::kWebinarTrailVideo, url); }
std::string GetPostMeetingSummaryUrl() { return GetUrl(WebUrl::kPostMeetingSummary); }
void SetPostMeetingSummaryUrl(const std::string& url) { SetUrl(WebUrl::kPostMeetingSummary, url); }
// kSchedulePage is not the entry behind GetScheduleRedirectUrl, so setting one leaves the other as
// it was.
void SetSchedulePageUrl(const std::string& url) { SetUrl(WebUrl::kSchedulePage, url); }
std::string GetMeetingSimpleInfoUrl() { return GetUrl(WebUrl::kMeetingSimpleInfo); }
std::string GetEnrollQuestionInfoUrl() { return GetUrl(WebUrl::kEnrollQuestionInfo); }
std::string GetMaxEnrollCountLimitUrl() { return GetUrl(WebUrl::kMaxEnrollCountLimit); }
std::string GetMeetingPayConfigUrl() { return GetUrl(WebUrl::kMeetingPayConfig); }
// Despite its name this is a getter: it returns the URL stored under kSetMeetingPayConfig and
// changes nothing. GetMeetingPayConfigUrl reads a different key.
std::string SetMeetingPayConfigUrl() { return GetUrl(WebUrl::kSetMeetingPayConfig); }

std::string GetCloudRecordSettingUrl() { return GetUrl(WebUrl::kCloudRecordSetting); }
void SetCloudRecordSettingUrl(const std::string& url) { SetUrl(WebUrl::kCloudRecordSetting, url); }
std::string GetCloudRecordStorageUrl() { return GetUrl(WebUrl::kCloudRecordStorage); }
void SetCloudRecordStorageUrl(const std::string& url) { SetUrl(WebUrl::kCloudRecordStorage, url); }
std::string GetUserCenterSharedRecordInfoUrl() { return GetUrl(WebUrl::kUserCenterSharedRecordInfo); }
void SetUserCenterSharedRecordInfoUrl(const std::string& url) { SetUrl(WebUrl::kUserCenterSharedRecordInfo, url); }
std::string GetUserCenterSharedRecordReplaySettingUrl() { return GetUrl(WebUrl::kUserCenterSharedRecordReplaySetting); }
// Not the counterpart of GetCloudRecordStorageUrl, which reads kCloudRecordStorage.
void SetUserCenterRecordStorageUrl(const std::string& url) { SetUrl(WebUrl::kUserCenterRecordStorage, url); }

std::string GetMeetingRoomUrl() { return GetUrl(WebUrl::kMeetingRoom); }
void SetMeetingRoomUrl(const std::string& url) { SetUrl(WebUrl::kMeetingRoom, url); }
std::string GetMeetingRoomManageUrl() { return GetUrl(WebUrl::kMeetingRoomManage); }
void SetMeetingRoomManageUrl(const std::string& url) { SetUrl(WebUrl::kMeetingRoomManage, url); }
std::string GetTrailRoomVideoUrl() { return GetUrl(WebUrl::kTrailRoomVideo); }
void SetTrailRoomVideoUrl(const std::string& url) { SetUrl(WebUrl::kTrailRoomVideo, url); }
std::string GetRoomoraIntroduceUrl() { return GetUrl(WebUrl::kRoomoraIntroduce); }
void SetRoomoraIntroduceUrl(const std::string& url) { SetUrl(WebUrl::kRoomoraIntroduce, url); }
std::string GetRoomoraIntroduceVideoUrl() { return GetUrl(WebUrl::kRoomoraIntroduceVideo); }
void SetRoomoraIntroduceVideoUrl(const std::string& url) { SetUrl(WebUrl::kRoomoraIntroduceVideo, url); }
std::string GetRoomoraInviteInMeetingUrl() { return GetUrl(WebUrl::kRoomoraInviteInMeeting); }
void SetRoomoraInviteInMeetingUrl(const std::string& url) { SetUrl(WebUrl::kRoomoraInviteInMeeting, url); }
std::string GetInstallRoomoraUrl() { return GetUrl(WebUrl::kInstallRoomora); }
void SetInstallRoomoraUrl(const std::string& url) { SetUrl(WebUrl::kInstallRoomora, url); }
std::string GetCertifiedDeviceUrl() { return GetUrl(WebUrl::kCertifiedDevice); }
void SetCertifiedDeviceUrl(const std::string& url) { SetUrl(WebUrl::kCertifiedDevice, url); }
std::string GetCastoraDownloadUrl() { return GetUrl(WebUrl::kCastoraDownload); }
void SetCastoraDownloadUrl(const std::string& url) { SetUrl(WebUrl::kCastoraDownload, url); }

// The message center, its settings and its portal are three entries. SetMessageCenterPortalUrl
// changes the portal alone.
std::string GetMessageCenterUrl() { return GetUrl(WebUrl::kMessageCenter); }
std::string GetMessageCenterSettingUrl() { return GetUrl(WebUrl::kMessageCenterSetting); }
std::string GetMessageCenterPortalUrl() { return GetUrl(WebUrl::kMessageCenterPortal); }
void SetMessageCenterPortalUrl(const std::string& url) { SetUrl(WebUrl::kMessageCenterPortal, url); }
std::string GetContactUsUrl() { return GetUrl(WebUrl::kContactUs); }
void SetContactUsUrl(const std::string& url) { SetUrl(WebUrl::kContactUs, url); }
std::string GetOnlineServiceUrl() { return GetUrl(WebUrl::kOnlineService); }
void SetOnlineServiceUrl(const std::string& url) { SetUrl(WebUrl::kOnlineService, url); }
std::string GetEmbedPrivacySettingUrl() { return GetUrl(WebUrl::kEmbedPrivacySetting); }
void SetEmbedPrivacySettingUrl(const std::string& url) { SetUrl(WebUrl::kEmbedPrivacySetting, url); }
std::string GetTeamlyDataTransferPermissionUrl() { return GetUrl(WebUrl::kTeamlyDataTransferPermission); }
std::string GetPrivacyChildrenUrl() { return GetUrl(WebUrl::kPrivacyChildren); }
void SetPrivatePolicyUrl(const std::string& url) { SetUrl(WebUrl::kPrivatePolicy, url); }
// Easy to confuse with SetSoftServicePath below: kSoftwareService and kSoftServicePath are
// separate entries, and setting one doesn't update the other.
void SetSoftwareServiceUrl(const std::string& url) { SetUrl(WebUrl::kSoftwareService, url); }
void SetSoftServicePath(const std::string& path) { SetUrl(WebUrl::kSoftServicePath, path); }

}  // namespace velmo_common::utils::web
