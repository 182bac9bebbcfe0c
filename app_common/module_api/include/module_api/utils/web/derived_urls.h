#pragma once

#include <string>

#include "module_api/export.h"

// URLs that are built from the hosts, paths and URLs in web_urls.h. Main thread only.
namespace velmo_common::utils::web {

// ---- Opening a page in the system browser with the user logged in ----

// Returns the login page `url` with parameters that log the user in with a ticket and then redirect to `redirect_url`,
// which must be URL-encoded:
//
//   Generate2ExternalBrowserUrlByToken(GetUserCenterMiddleLoginUrl(), util::crypto::RawUrlEncode(page))
//
// Both URLs must pass MayGetTicket(), and `url` must use https. If they do not, or no ticket is available, returns the
// decoded `redirect_url`.
VELMO_EXPORT std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url);

// Like the function above, but requests a ticket of the given type, such as "W9".
VELMO_EXPORT std::string Generate2ExternalBrowserUrlByTokenType(const std::string& url, const std::string& redirect_url,
                                                                const std::string& ticket_type);

// Like the functions above, but uses the caller's ticket. If `ticket` is empty, returns the decoded `redirect_url`.
VELMO_EXPORT std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url,
                                                            const std::string& ticket);

VELMO_EXPORT std::string GetUserCenterMiddleLoginUrl();

// ---- Account ----

VELMO_EXPORT std::string GetRegisterUrl();
VELMO_EXPORT std::string GetResetPasswordUrl();
VELMO_EXPORT std::string GetResetPasswordByEmailUrl();

// Returns the URL of the page that crops the image at `url`.
VELMO_EXPORT std::string GetProfileAvatarClipperURL(std::string url);

// Returns the URL for logging in with a QR code from Teamly.
VELMO_EXPORT std::string GetPrivateTeamlyQrUrl();

// ---- Purchases ----

VELMO_EXPORT std::string GetPremiumProductBuyUrl(bool renew, bool overdue);
VELMO_EXPORT std::string GetExchangeCenterUrl();
VELMO_EXPORT std::string GetOrderListUrl();
VELMO_EXPORT std::string GetOrderDetailUrl(const std::string& tid);

// ---- Webinars, activities and recordings ----

VELMO_EXPORT std::string GetSchedulePageUrl();
VELMO_EXPORT std::string GetWebinarQueryGuestUrl();

// If `host_id` is empty, the page shows the activities of all hosts.
VELMO_EXPORT std::string GetActivitySpaceUrl(const std::string& host_id, const std::string& from);

VELMO_EXPORT std::string GetUserCenterRecordStorageUrl();

// ---- Policies ----

VELMO_EXPORT std::string GetPrivatePolicyUrl();
VELMO_EXPORT std::string GetSoftWareServiceUrl();
VELMO_EXPORT std::string GetPrivacyPersonalInfoCollectionUrl();
VELMO_EXPORT std::string GetJapaneseOverseasPrivatePolicyUrl();
VELMO_EXPORT std::string GetJapaneseOverseasSoftWareServiceUrl();

// ---- Other pages ----

VELMO_EXPORT std::string GetOfficalWebSiteUrl();
VELMO_EXPORT std::string GetRoomoraCastCodeToQrCodeUrl();
VELMO_EXPORT std::string GetToolboxChildUrl();
VELMO_EXPORT std::string GetWebDocUserInfoUrl();

}  // namespace velmo_common::utils::web

namespace velmo_common::utils::activity {

// Returns the full URL of the activity page at `path`.
VELMO_EXPORT std::string GetActivityEditUrl(const std::string& path);

}  // namespace velmo_common::utils::activity
