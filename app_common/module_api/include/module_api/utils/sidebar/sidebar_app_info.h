#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/sidebar/sidebar_apps.h"

// Reads the records of side-bar apps, whether they are open or not. The keys of a record are listed in
// framework/models/sidebar_apps.h. Main thread only.
namespace velmo_common::utils::sidebar {

// ---- Whole records ----

// These write the app's record, or its cached record, into `info`, which must already be a map, not null. They return
// false if it isn't, the id is empty or the app is unknown.
VELMO_EXPORT bool GetOpenAppInfoByOpenAppId(const std::string& open_app_id, Variant& info, bool outside);
VELMO_EXPORT bool GetWebAppCacheInfoByOpenAppId(const std::string& open_app_id, Variant& info);

VELMO_EXPORT bool IsExistOpenAppInfo(const std::string& open_app_id, bool outside);

// Converts the server's description of an app to an app record. Returns false if the model cannot convert it.
VELMO_EXPORT bool ConvertOpenAppInfoFromOriginalNetworkData(const Variant& network_data, Variant& open_app_info);

// Adds to `share` the fields that are needed to share the app. `share` must already be a map, not null. Fields that the
// record lacks are null. Returns false only if `share` is not a map or the id is empty.
VELMO_EXPORT bool GetShareInfoByOpenAppId(const std::string& open_app_id, Variant& share);

// Appends an entry to `apps` for each third-party app that the tool bar offers. Returns false if the call fails.
VELMO_EXPORT bool GetToolbarThirdpartySidebarApps(Variant& apps);

// ---- Single fields. Unless noted, an unknown app or missing field yields null, an empty string or false. ----

VELMO_EXPORT Variant GetSidebarAppInfoValueByAppIdAndKey(const std::string& open_app_id, const std::string& key);
VELMO_EXPORT std::string GetAppNameByAppId(const std::string& open_app_id);
VELMO_EXPORT std::string GetOpenAppCorpIdByAppId(const std::string& open_app_id);
VELMO_EXPORT std::string GetSidebarAppOpenIdByExtensionId(const std::string& extension_id);
VELMO_EXPORT bool IsResidentAppByExtensionId(const std::string& extension_id);

// Returns true unless the record says otherwise.
VELMO_EXPORT bool IsLocalAppInfoByExtensionId(const std::string& extension_id);

// `open_app_id` only determines whether the app was opened outside a meeting.
VELMO_EXPORT bool IsWebAppDebugEnabled(const std::string& extension_id, const std::string& open_app_id);

// ---- Supported positions ----

// Despite its name, takes an extension id. An app that lists no positions supports its own "position", or else
// kPositionPopout. Returns false and leaves `support_position` unchanged if the app is unknown.
VELMO_EXPORT bool GetOpenedAppSupportPositionByOpenAppId(const std::string& extension_id,
                                                         unsigned int& support_position);

// Returns whether the app explicitly lists `position`.
VELMO_EXPORT bool IsSupportPositionByExtensionId(const std::string& extension_id, velmo::SidebarApp::Position position);

// ---- Access rights ----

// A set of access rights, one per bit. The client defines their meaning.
enum WebPowerFlagType : uint64_t {};

// Returns no rights if the app is unknown, or if its "power_flag" is not a number that fits into 64 bits.
VELMO_EXPORT WebPowerFlagType GetAppPowerFlagByAppId(const std::string& open_app_id);

// Returns whether the app holds every right in `flags`. Two values of `flags` are special: with all 64 bits set the
// result is always true, and with 0 it is always false.
VELMO_EXPORT bool CheckAppPowerFlagByAppId(const std::string& open_app_id, WebPowerFlagType flags);

}  // namespace velmo_common::utils::sidebar
