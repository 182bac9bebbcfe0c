#pragma once

#include <string>

#include "module_api/export.h"

// The URLs of the meeting service's web pages and server endpoints. Each has a default, and most can be replaced by the
// server's configuration (see web_url_config.h) or a setter. Setters log and ignore invalid values. Main thread only.
//
// If a setter has no getter here, look in derived_urls.h for the URL that is built from its value.
namespace velmo_common::utils::web {

// ---- Any URL ----

// Both return whether `url` is a complete http or https URL.
VELMO_EXPORT bool IsUrlValid(const std::string& url);
VELMO_EXPORT bool IsUrlValidInternal(const std::string& url);

// Replaces the scheme of `url` with https, and its host with the one given to SetWebHost(). Returns `url` unchanged if
// no such host is set or it is not an http or https URL.
VELMO_EXPORT std::string ReviseWebUrl(const std::string& url);

// ---- Hosts ----

// Sets a host name that overrides the configured one in most URLs. It is not validated. Pass an empty string to remove
// the override.
VELMO_EXPORT void SetWebHost(const std::string& host);

// These set and get the configured host name, which normally comes from the server. Only URLs that are built from a
// path use it, such as GetRegisterUrl(). To change the host of most URLs, call SetWebHost().
VELMO_EXPORT void SetHost(const std::string& host);
VELMO_EXPORT std::string GetSHost();

// Returns the host given to SetWebHost() if there is one, and otherwise the configured host. The reference stays valid
// until the process ends.
VELMO_EXPORT const std::string& GetWebHost();

// ---- Account ----

VELMO_EXPORT std::string GetUserPersonalInfomationUrl();
VELMO_EXPORT void SetPersonalInformationUrl(const std::string& url);
VELMO_EXPORT std::string GetDeleteAccountUrl();
VELMO_EXPORT void SetDeleteAccountUrl(const std::string& url);
VELMO_EXPORT std::string GetCorpInformationManagementUrl();
VELMO_EXPORT void SetCorpInformationManagementUrl(const std::string& url);
VELMO_EXPORT std::string GetPrivateResetPasswordUrl();
VELMO_EXPORT void SetPrivateResetPasswordUrl(const std::string& url);
VELMO_EXPORT std::string GetAuthUrl();
VELMO_EXPORT void SetAuthBotUrl(const std::string& url);
VELMO_EXPORT std::string GetOAuthUrl();

// These are not URLs. The domain is a suffix, such as ".sso.example.com". The domain path is a host name and a path,
// such as "sso.example.com/sso-auth/inner".
VELMO_EXPORT std::string GetSsoDomain();
VELMO_EXPORT void SetSsoDomain(const std::string& domain);
VELMO_EXPORT std::string GetSsoDomainPath();
VELMO_EXPORT void SetSsoDomainPath(const std::string& path);

VELMO_EXPORT std::string GetSSOBuyingGuideUrl();
VELMO_EXPORT void SetSsoBuyingGuideUrl(const std::string& url);
VELMO_EXPORT void SetUserCenterMiddleLoginUrl(const std::string& url);
VELMO_EXPORT void SetRegisterPath(const std::string& path);
VELMO_EXPORT void SetResetPasswordPath(const std::string& path);

// ---- Purchases and member benefits ----

VELMO_EXPORT std::string GetVipCenterUrl();
VELMO_EXPORT std::string GetVipBuyUrl();
VELMO_EXPORT void SetVipBuyUrl(const std::string& url);
VELMO_EXPORT std::string GetPremiumPlanBuyUrl();
VELMO_EXPORT void SetPremiumPlanBuyUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingCorpBuyUrl();
VELMO_EXPORT void SetMeetingCorpBuyUrl(const std::string& url);
VELMO_EXPORT std::string GetCommercialBuyUrl();
VELMO_EXPORT void SetCommercialBuyUrl(const std::string& url);
VELMO_EXPORT std::string GetUserCenterMyGiftCardUrl();
VELMO_EXPORT void SetUserCenterMyGiftCardUrl(const std::string& url);
VELMO_EXPORT std::string GetPracticeCenterUrl();
VELMO_EXPORT void SetPracticeCenterUrl(const std::string& url);
VELMO_EXPORT std::string GetPracticeCenterCardListUrl();
VELMO_EXPORT void SetPracticeCenterCardListUrl(const std::string& url);
VELMO_EXPORT std::string GetTestFlightActivityUrl();
VELMO_EXPORT void SetTestFlightActivityUrl(const std::string& url);
VELMO_EXPORT void SetPremiumProductBuyUrl(const std::string& url);
VELMO_EXPORT void SetExchangeCenterUrl(const std::string& url);

// The value is stored but currently unused.
VELMO_EXPORT void SetShareToOtherUrl(const std::string& url);

// ---- Meetings ----

VELMO_EXPORT std::string GetInmeetingMeetingInfoUrl();
VELMO_EXPORT void SetInmeetingMeetingInfoUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingInformPageUrl();
VELMO_EXPORT void SetMeetingInformUrl(const std::string& url);
VELMO_EXPORT std::string GetCustomLayoutUrl();
VELMO_EXPORT void SetCustomLayoutUrl(const std::string& url);
VELMO_EXPORT std::string GetCustomLayoutEditUrl();
VELMO_EXPORT void SetCustomEditLayoutUrl(const std::string& url);
VELMO_EXPORT std::string GetTogetherLayoutUrl();
VELMO_EXPORT void SetTogetherLayoutUrl(const std::string& url);
VELMO_EXPORT std::string GetTogetherLayoutEditUrl();
VELMO_EXPORT void SetTogetherLayoutEditUrl(const std::string& url);
VELMO_EXPORT std::string GetVirtualBackgroundMaterialLibraryUrl();
VELMO_EXPORT void SetVirtualBackgroundMaterialLibraryUrl(const std::string& url);
VELMO_EXPORT std::string GetVideoHdLearnMoreUrl();
VELMO_EXPORT std::string GetScheduleOpenAppListUrl();
VELMO_EXPORT std::string GetScheduleOpenAppMarketUrl();
VELMO_EXPORT std::string GetWebViewModalUrl();
VELMO_EXPORT std::string GetIpcUrl();

// ---- Webinars and enrollment ----

VELMO_EXPORT std::string GetScheduleRedirectUrl();
VELMO_EXPORT void SetScheduleRedirectUrl(const std::string& url);
VELMO_EXPORT std::string GetWebinarEditorUrl();
VELMO_EXPORT void SetWebinarEditorUrl(const std::string& url);
VELMO_EXPORT std::string GetWebinarQaUrl();
VELMO_EXPORT void SetWebinarQaUrl(const std::string& url);
VELMO_EXPORT std::string GetWebinarSensitiveWordEditUrl();
VELMO_EXPORT void SetWebinarSensitiveWordEditUrl(const std::string& url);
VELMO_EXPORT std::string GetWebinarTrailVideoUrl();
VELMO_EXPORT void SetWebinarTrailVideoUrl(const std::string& url);
VELMO_EXPORT std::string GetPostMeetingSummaryUrl();
VELMO_EXPORT void SetPostMeetingSummaryUrl(const std::string& url);
VELMO_EXPORT void SetSchedulePageUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingSimpleInfoUrl();
VELMO_EXPORT std::string GetEnrollQuestionInfoUrl();
VELMO_EXPORT std::string GetMaxEnrollCountLimitUrl();
VELMO_EXPORT std::string GetMeetingPayConfigUrl();

// Despite its name, this is a getter. Returns the endpoint that sets a meeting's pay configuration.
VELMO_EXPORT std::string SetMeetingPayConfigUrl();

// ---- Recordings ----

VELMO_EXPORT std::string GetCloudRecordSettingUrl();
VELMO_EXPORT void SetCloudRecordSettingUrl(const std::string& url);
VELMO_EXPORT std::string GetCloudRecordStorageUrl();
VELMO_EXPORT void SetCloudRecordStorageUrl(const std::string& url);
VELMO_EXPORT std::string GetUserCenterSharedRecordInfoUrl();
VELMO_EXPORT void SetUserCenterSharedRecordInfoUrl(const std::string& url);
VELMO_EXPORT std::string GetUserCenterSharedRecordReplaySettingUrl();
VELMO_EXPORT void SetUserCenterRecordStorageUrl(const std::string& url);

// ---- Meeting rooms and casting ----

VELMO_EXPORT std::string GetMeetingRoomUrl();
VELMO_EXPORT void SetMeetingRoomUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingRoomManageUrl();
VELMO_EXPORT void SetMeetingRoomManageUrl(const std::string& url);
VELMO_EXPORT std::string GetTrailRoomVideoUrl();
VELMO_EXPORT void SetTrailRoomVideoUrl(const std::string& url);
VELMO_EXPORT std::string GetRoomoraIntroduceUrl();
VELMO_EXPORT void SetRoomoraIntroduceUrl(const std::string& url);
VELMO_EXPORT std::string GetRoomoraIntroduceVideoUrl();
VELMO_EXPORT void SetRoomoraIntroduceVideoUrl(const std::string& url);
VELMO_EXPORT std::string GetRoomoraInviteInMeetingUrl();
VELMO_EXPORT void SetRoomoraInviteInMeetingUrl(const std::string& url);
VELMO_EXPORT std::string GetInstallRoomoraUrl();
VELMO_EXPORT void SetInstallRoomoraUrl(const std::string& url);
VELMO_EXPORT std::string GetCertifiedDeviceUrl();
VELMO_EXPORT void SetCertifiedDeviceUrl(const std::string& url);
VELMO_EXPORT std::string GetCastoraDownloadUrl();
VELMO_EXPORT void SetCastoraDownloadUrl(const std::string& url);

// ---- Messages, help and policies ----

VELMO_EXPORT std::string GetMessageCenterUrl();
VELMO_EXPORT std::string GetMessageCenterSettingUrl();
VELMO_EXPORT std::string GetMessageCenterPortalUrl();
VELMO_EXPORT void SetMessageCenterPortalUrl(const std::string& url);
VELMO_EXPORT std::string GetContactUsUrl();
VELMO_EXPORT void SetContactUsUrl(const std::string& url);
VELMO_EXPORT std::string GetOnlineServiceUrl();
VELMO_EXPORT void SetOnlineServiceUrl(const std::string& url);
VELMO_EXPORT std::string GetEmbedPrivacySettingUrl();
VELMO_EXPORT void SetEmbedPrivacySettingUrl(const std::string& url);
VELMO_EXPORT std::string GetTeamlyDataTransferPermissionUrl();
VELMO_EXPORT std::string GetPrivacyChildrenUrl();
VELMO_EXPORT void SetPrivatePolicyUrl(const std::string& url);
VELMO_EXPORT void SetSoftwareServiceUrl(const std::string& url);

// The value is stored but currently unused.
VELMO_EXPORT void SetSoftServicePath(const std::string& path);

}  // namespace velmo_common::utils::web
