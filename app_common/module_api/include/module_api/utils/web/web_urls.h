#pragma once

#include <string>

// Addresses of the service's web pages and server endpoints. Each has a default, until the server's configuration or
// the client sets another. A setter that can't use what it is given keeps what it had; the log tells why. Main looper.
//
// Where a setter stands alone, derived_urls.h answers the address that is built on it.
namespace velmo_common::utils::web {

// ---- Any address ----

bool IsUrlValid(const std::string& url);          // a complete http or https address
bool IsUrlValidInternal(const std::string& url);  // the same
// The address on the host that the client has chosen; itself when none is, or when it isn't http or https.
std::string ReviseWebUrl(const std::string& url);

// ---- Hosts ----

// The host that the client has chosen; while it is set, most addresses move there. Empty: none.
void SetWebHost(const std::string& host);
// The host that the server has configured.
void SetHost(const std::string& host);
std::string GetSHost();
const std::string& GetWebHost();  // the client's, else the server's; lives until the client shuts down

// ---- The account ----

std::string GetUserPersonalInfomationUrl();
void SetPersonalInformationUrl(const std::string& url);
std::string GetDeleteAccountUrl();
void SetDeleteAccountUrl(const std::string& url);
std::string GetCorpInformationManagementUrl();
void SetCorpInformationManagementUrl(const std::string& url);
std::string GetPrivateResetPasswordUrl();
void SetPrivateResetPasswordUrl(const std::string& url);
std::string GetAuthUrl();
void SetAuthBotUrl(const std::string& url);
std::string GetOAuthUrl();
std::string GetSsoDomain();  // a domain alone
void SetSsoDomain(const std::string& domain);
std::string GetSsoDomainPath();
void SetSsoDomainPath(const std::string& path);
std::string GetSSOBuyingGuideUrl();
void SetSsoBuyingGuideUrl(const std::string& url);
void SetUserCenterMiddleLoginUrl(const std::string& url);
void SetRegisterPath(const std::string& path);
void SetResetPasswordPath(const std::string& path);

// ---- Buying, and what members get ----

std::string GetVipCenterUrl();
std::string GetVipBuyUrl();
void SetVipBuyUrl(const std::string& url);
std::string GetPremiumPlanBuyUrl();
void SetPremiumPlanBuyUrl(const std::string& url);
std::string GetMeetingCorpBuyUrl();
void SetMeetingCorpBuyUrl(const std::string& url);
std::string GetCommercialBuyUrl();
void SetCommercialBuyUrl(const std::string& url);
std::string GetUserCenterMyGiftCardUrl();
void SetUserCenterMyGiftCardUrl(const std::string& url);
std::string GetPracticeCenterUrl();
void SetPracticeCenterUrl(const std::string& url);
std::string GetPracticeCenterCardListUrl();
void SetPracticeCenterCardListUrl(const std::string& url);
std::string GetTestFlightActivityUrl();
void SetTestFlightActivityUrl(const std::string& url);
void SetPremiumProductBuyUrl(const std::string& url);
void SetExchangeCenterUrl(const std::string& url);
void SetShareToOtherUrl(const std::string& url);  // nothing reads it

// ---- Meetings ----

std::string GetInmeetingMeetingInfoUrl();
void SetInmeetingMeetingInfoUrl(const std::string& url);
std::string GetMeetingInformPageUrl();
void SetMeetingInformUrl(const std::string& url);
std::string GetCustomLayoutUrl();
void SetCustomLayoutUrl(const std::string& url);
std::string GetCustomLayoutEditUrl();
void SetCustomEditLayoutUrl(const std::string& url);
std::string GetTogetherLayoutUrl();
void SetTogetherLayoutUrl(const std::string& url);
std::string GetTogetherLayoutEditUrl();
void SetTogetherLayoutEditUrl(const std::string& url);
std::string GetVirtualBackgroundMaterialLibraryUrl();
void SetVirtualBackgroundMaterialLibraryUrl(const std::string& url);
std::string GetVideoHdLearnMoreUrl();
std::string GetScheduleOpenAppListUrl();
std::string GetScheduleOpenAppMarketUrl();
std::string GetWebViewModalUrl();
std::string GetIpcUrl();

// ---- Webinars and enrolment ----

std::string GetScheduleRedirectUrl();
void SetScheduleRedirectUrl(const std::string& url);
std::string GetWebinarEditorUrl();
void SetWebinarEditorUrl(const std::string& url);
std::string GetWebinarQaUrl();
void SetWebinarQaUrl(const std::string& url);
std::string GetWebinarSensitiveWordEditUrl();
void SetWebinarSensitiveWordEditUrl(const std::string& url);
std::string GetWebinarTrailVideoUrl();
void SetWebinarTrailVideoUrl(const std::string& url);
std::string GetPostMeetingSummaryUrl();
void SetPostMeetingSummaryUrl(const std::string& url);
void SetSchedulePageUrl(const std::string& url);
std::string GetMeetingSimpleInfoUrl();
std::string GetEnrollQuestionInfoUrl();
std::string GetMaxEnrollCountLimitUrl();
std::string GetMeetingPayConfigUrl();
std::string SetMeetingPayConfigUrl();  // asks too: where the pay configuration is sent

// ---- Recordings ----

std::string GetCloudRecordSettingUrl();
void SetCloudRecordSettingUrl(const std::string& url);
std::string GetCloudRecordStorageUrl();
void SetCloudRecordStorageUrl(const std::string& url);
std::string GetUserCenterSharedRecordInfoUrl();
void SetUserCenterSharedRecordInfoUrl(const std::string& url);
std::string GetUserCenterSharedRecordReplaySettingUrl();
void SetUserCenterRecordStorageUrl(const std::string& url);

// ---- Meeting rooms and casting ----

std::string GetMeetingRoomUrl();
void SetMeetingRoomUrl(const std::string& url);
std::string GetMeetingRoomManageUrl();
void SetMeetingRoomManageUrl(const std::string& url);
std::string GetTrailRoomVideoUrl();
void SetTrailRoomVideoUrl(const std::string& url);
std::string GetRoomoraIntroduceUrl();
void SetRoomoraIntroduceUrl(const std::string& url);
std::string GetRoomoraIntroduceVideoUrl();
void SetRoomoraIntroduceVideoUrl(const std::string& url);
std::string GetRoomoraInviteInMeetingUrl();
void SetRoomoraInviteInMeetingUrl(const std::string& url);
std::string GetInstallRoomoraUrl();
void SetInstallRoomoraUrl(const std::string& url);
std::string GetCertifiedDeviceUrl();
void SetCertifiedDeviceUrl(const std::string& url);
std::string GetCastoraDownloadUrl();
void SetCastoraDownloadUrl(const std::string& url);

// ---- Messages, help and policies ----

std::string GetMessageCenterUrl();
std::string GetMessageCenterSettingUrl();
std::string GetMessageCenterPortalUrl();
void SetMessageCenterPortalUrl(const std::string& url);
std::string GetContactUsUrl();
void SetContactUsUrl(const std::string& url);
std::string GetOnlineServiceUrl();
void SetOnlineServiceUrl(const std::string& url);
std::string GetEmbedPrivacySettingUrl();
void SetEmbedPrivacySettingUrl(const std::string& url);
std::string GetTeamlyDataTransferPermissionUrl();
std::string GetPrivacyChildrenUrl();
void SetPrivatePolicyUrl(const std::string& url);
void SetSoftwareServiceUrl(const std::string& url);
void SetSoftServicePath(const std::string& path);  // nothing reads it

}  // namespace velmo_common::utils::web
