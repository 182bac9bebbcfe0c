#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/edition.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"

// Decides how the client's home page looks and what it shows. Main thread only.
namespace velmo_common::utils {

// ---- Layout ----

// Copies the server's switches of the version-4 layout into the user's settings. A switch that is off does not
// overwrite a stored value. The first call with `is_immediately` also logs the stored values.
VELMO_EXPORT void UpdateHomePageUIVersion4Switch(bool is_immediately);

// Always returns 1, the tab style.
VELMO_EXPORT unsigned int GetMainUIStyle();

VELMO_EXPORT bool CanUpdateHomePageWhileDisplaying();

// Reads the size mode from the server. The default is narrow for a personal account and wide otherwise.
VELMO_EXPORT void UpdateHomeUISizeMode();

// Returns the velmo::Main::HomeUISizeMode of the last update, updating first if there has been none.
VELMO_EXPORT unsigned int GetHomeUISizeMode();

// Fills `out` with the application's description of the home view. Returns false on failure.
VELMO_EXPORT bool GetHomeViewInfo(Variant& out);

namespace home_page {

// These return window sizes, in the units of the client's UI framework.
VELMO_EXPORT double GetMinWidth();
VELMO_EXPORT double GetMinHeight();
VELMO_EXPORT double GetBoundaryWidth();
VELMO_EXPORT double GetDefaultWidth(velmo::Main::HomeUISizeMode mode);
VELMO_EXPORT double GetDefaultHeight(velmo::Main::HomeUISizeMode mode);

VELMO_EXPORT bool IsSwitchNarrowModeEnable();

}  // namespace home_page

// ---- Company contacts ----

// If `refresh` is true, stores whether the server currently shows the contacts tab.
VELMO_EXPORT void UpdateCompanyContactsTabSwitch(bool refresh);

// Returns the stored visibility of the contacts tab, or the server's current one if none has been stored.
VELMO_EXPORT bool IsCompanyContactsTabSwitch();

// Returns whether the visibility has been stored.
VELMO_EXPORT bool IsCompanyContactsEnableInited();

VELMO_EXPORT bool IsInMeetingCompanyContactsShowing();

// ---- Practice center ----

// The practice center starts enabled, but is only available to personal accounts.
VELMO_EXPORT void EnablePracticeCenter(bool enable);
VELMO_EXPORT bool IsPracticeCenterEnabled();

// Returns the lowest bit of the item's "meeting_code_type", or 0 after EnablePracticeCenter(false).
VELMO_EXPORT unsigned int GetMeetingCodeType(const Variant& meeting_item);

// ---- Calendars. These always return false. ----

VELMO_EXPORT bool IsSyncSystemCalendarVisible();
VELMO_EXPORT bool IsSyncCalendarVisible();

}  // namespace velmo_common::utils
