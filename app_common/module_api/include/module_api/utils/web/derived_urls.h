#pragma once

#include <string>

#include "module_api/export.h"

// Addresses that are built from those of web_urls.h. Main looper.
namespace velmo_common::utils::web {

// ---- Into the system's browser, logged in ----

// The address of the login page `url`, which leads on to the page `redirect_url` with a ticket of the user. Both must
// lie on the service's hosts, the login page under https; else, or without a ticket, the answer is the page's plain
// address.
//
//   Generate2ExternalBrowserUrlByToken(GetUserCenterMiddleLoginUrl(), util::crypto::RawUrlEncode(page))
VELMO_EXPORT std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url);
VELMO_EXPORT std::string Generate2ExternalBrowserUrlByTokenType(const std::string& url, const std::string& redirect_url,
                                                                const std::string& ticket_type);  // "W9" ...
VELMO_EXPORT std::string Generate2ExternalBrowserUrlByToken(
    const std::string& url, const std::string& redirect_url,
    const std::string& ticket);  // one that the caller has; may be empty
VELMO_EXPORT std::string GetUserCenterMiddleLoginUrl();

// ---- The account ----

VELMO_EXPORT std::string GetRegisterUrl();
VELMO_EXPORT std::string GetResetPasswordUrl();
VELMO_EXPORT std::string GetResetPasswordByEmailUrl();
VELMO_EXPORT std::string GetProfileAvatarClipperURL(std::string url);  // for the picture at `url`
VELMO_EXPORT std::string GetPrivateTeamlyQrUrl();                      // where the messaging app logs in by QR code

// ---- Buying ----

VELMO_EXPORT std::string GetPremiumProductBuyUrl(bool renew, bool overdue);
VELMO_EXPORT std::string GetExchangeCenterUrl();
VELMO_EXPORT std::string GetOrderListUrl();
VELMO_EXPORT std::string GetOrderDetailUrl(const std::string& tid);

// ---- Webinars, activities and recordings ----

VELMO_EXPORT std::string GetSchedulePageUrl();
VELMO_EXPORT std::string GetWebinarQueryGuestUrl();
VELMO_EXPORT std::string GetActivitySpaceUrl(const std::string& host_id,
                                             const std::string& from);  // without a host: of all
VELMO_EXPORT std::string GetUserCenterRecordStorageUrl();

// ---- Policies ----

VELMO_EXPORT std::string GetPrivatePolicyUrl();
VELMO_EXPORT std::string GetSoftWareServiceUrl();
VELMO_EXPORT std::string GetPrivacyPersonalInfoCollectionUrl();
VELMO_EXPORT std::string GetJapaneseOverseasPrivatePolicyUrl();
VELMO_EXPORT std::string GetJapaneseOverseasSoftWareServiceUrl();

// ---- Others ----

VELMO_EXPORT std::string GetOfficalWebSiteUrl();
VELMO_EXPORT std::string GetRoomoraCastCodeToQrCodeUrl();
VELMO_EXPORT std::string GetToolboxChildUrl();
VELMO_EXPORT std::string GetWebDocUserInfoUrl();

}  // namespace velmo_common::utils::web

namespace velmo_common::utils::activity {

// Returns the full URL of the activity page at `path`.
VELMO_EXPORT std::string GetActivityEditUrl(const std::string& path);

}  // namespace velmo_common::utils::activity
