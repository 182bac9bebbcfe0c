#pragma once

#include <string>

// Addresses that are built from those of web_urls.h. Main looper.
namespace velmo_common::utils::web {

// ---- Into the system's browser, logged in ----

// The address of the login page `url`, which leads on to the page `redirect_url` with a ticket of the user. Both must
// lie on the service's hosts, the login page under https; else, or without a ticket, the answer is the page's plain
// address.
//
//   Generate2ExternalBrowserUrlByToken(GetUserCenterMiddleLoginUrl(), util::crypto::RawUrlEncode(page))
std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url);
std::string Generate2ExternalBrowserUrlByTokenType(const std::string& url, const std::string& redirect_url,
                                                   const std::string& ticket_type);  // "W9" ...
std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url,
                                               const std::string& ticket);  // one that the caller has; may be empty
std::string GetUserCenterMiddleLoginUrl();

// ---- The account ----

std::string GetRegisterUrl();
std::string GetResetPasswordUrl();
std::string GetResetPasswordByEmailUrl();
std::string GetProfileAvatarClipperURL(std::string url);  // for the picture at `url`
std::string GetPrivateTeamlyQrUrl();                      // where the messaging app logs in by QR code

// ---- Buying ----

std::string GetPremiumProductBuyUrl(bool renew, bool overdue);
std::string GetExchangeCenterUrl();
std::string GetOrderListUrl();
std::string GetOrderDetailUrl(const std::string& tid);

// ---- Webinars, activities and recordings ----

std::string GetSchedulePageUrl();
std::string GetWebinarQueryGuestUrl();
std::string GetActivitySpaceUrl(const std::string& host_id, const std::string& from);  // without a host: of all
std::string GetUserCenterRecordStorageUrl();

// ---- Policies ----

std::string GetPrivatePolicyUrl();
std::string GetSoftWareServiceUrl();
std::string GetPrivacyPersonalInfoCollectionUrl();
std::string GetJapaneseOverseasPrivatePolicyUrl();
std::string GetJapaneseOverseasSoftWareServiceUrl();

// ---- Others ----

std::string GetOfficalWebSiteUrl();
std::string GetRoomoraCastCodeToQrCodeUrl();
std::string GetToolboxChildUrl();
std::string GetWebDocUserInfoUrl();

}  // namespace velmo_common::utils::web
