/*
 * Decides how the home page looks: its version 4 switches, size mode, default window sizes,
 * contacts tab and practice center. Values come from server switches, account queries, stored
 * settings and one HomeState per process. The update functions write the settings or that state,
 * and the getters read them later, so a getter can return an older value than the server would
 * give now. Size mode and contacts tab have a fallback for a read that comes before the first
 * update.
 */
#include "module_api/utils/home/home_page.h"

#include <mutex>
#include <optional>

#include "framework/models/application.h"
#include "framework/models/member_list.h"
#include "module_api/utils/account/company_contacts.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/identity/account_facts.h"
#include "module_api/utils/identity/local_account.h"

namespace velmo_common::utils {
namespace {

using velmo::Main::HomeUISizeMode;
using velmo::Main::kHomeUISizeModeNarrow;
using velmo::Main::kHomeUISizeModeWide;

constexpr char kGroup[] = "pre-meeting";
constexpr unsigned kTabStyle = 1;

constexpr double kMinWidth = 720;
constexpr double kMinHeight = 480;
// Lies between the two default widths, 520 and 960, so each default falls on its own side of it.
constexpr double kBoundaryWidth = 832;
constexpr double kWideWidth = 960;
constexpr double kNarrowWidth = 520;
constexpr double kDefaultHeight = 640;

constexpr SettingItem<int> kVersion4Mode{"main.home_page_version_4.switch_mode", 3};
constexpr SettingItem<bool> kVersion4Organization{"main.home_page_version_4.org_account", false};
constexpr SettingItem<bool> kVersion4PersonalContacts{"main.home_page_version_4.personal_contacts", false};
// Tells whether `kContactsTab` holds an answer from the server. Its default, false, could not be
// told from a stored false otherwise.
constexpr SettingItem<bool> kContactsTabStored{"main.home_page.contacts_enable.inited", false};
constexpr SettingItem<bool> kContactsTab{"main.home_page.contacts_enable", false};
constexpr SettingItem<bool> kCanSwitchNarrowMode{"main_page.can_switch_narrow_mode", false};

struct HomeState {
  // Empty until UpdateHomeUISizeMode() runs for the first time.
  std::optional<unsigned> size_mode;
  bool practice_center_enabled = true;
  std::once_flag version4_logged;
};
HomeState& State() { return ProcessSingleton<HomeState>::Get(); }

void LogStoredVersion4Switches() {
  const int mode = kVersion4Mode.Get();
  const bool organization = kVersion4Organization.GetThroughIntRead();
  const bool personal_contacts = kVersion4PersonalContacts.GetThroughIntRead();
  VELMO_LOG(Trace) << "[home_tab], stored switch_mode = " << mode << ", org_account = " << organization
                   << ", personal_contacts = " << personal_contacts;
}

bool ServerShowsContactsTab() { return company_contacts::IsContactsTabVisible("company_contacts_home_tab_switch"); }

}  // namespace

void UpdateHomePageUIVersion4Switch(bool is_immediately) {
  const int mode = GetUIControlConfigInt(kGroup, "home_page_version_4_switch_mode", 0);
  const bool organization = account::IsOrganizationAccount();
  const bool personal_contacts = GetUIControlConfigBool("company_contacts", "enable_personal_contacts", false);
  VELMO_LOG(Trace) << "[home_tab], switch_mode = " << mode << ", org_account = " << organization
                   << ", personal_contacts = " << personal_contacts << ", is_immediately = " << is_immediately;
  // A mode of 0, also the default for a missing switch, leaves the stored mode alone. With 2
  // stored, an answer of 0 keeps 2 and an answer of 1 replaces it. The two booleans below are
  // likewise only ever raised to true here, never set back to false.
  if (mode != 0) kVersion4Mode.Set(mode);
  if (organization) kVersion4Organization.Set(true);
  if (personal_contacts) kVersion4PersonalContacts.Set(true);

  // Comes after the writes, so the log shows their effect. Only the first immediate call in the
  // process logs the stored values.
  if (is_immediately) std::call_once(State().version4_logged, LogStoredVersion4Switches);
}

unsigned int GetMainUIStyle() {
  VELMO_LOG(Trace) << "[home_tab], home page switch:mainUIStyle with tab style";
  return kTabStyle;
}

bool CanUpdateHomePageWhileDisplaying() {
  // Updating is allowed unless the server sends a boolean false.
  const bool can_update = GetUIControlConfigBool(kGroup, "home_page_update_while_displaying", true);
  VELMO_LOG(Trace) << "can_update_home_page = " << can_update;
  return can_update;
}

void UpdateHomeUISizeMode() {
  // The account type supplies only the default; an integer from the server wins. The result is
  // kept, so after a change of account the old mode stays until this function runs again.
  const int def = IsAccountPersonal() ? kHomeUISizeModeNarrow : kHomeUISizeModeWide;
  State().size_mode = GetUIControlConfigInt(kGroup, "home_ui_size_mode", def);
  VELMO_LOG(Trace) << "[home_tab], updated home_ui_size_mode = " << *State().size_mode;
}

unsigned int GetHomeUISizeMode() {
  // A read before the first update fills the value itself, so the dereferences below always find
  // one.
  if (!State().size_mode) {
    VELMO_LOG(Warning) << "[home_tab], s_home_ui_size_mode is not init";
    UpdateHomeUISizeMode();
  }
  VELMO_LOG(Trace) << "[home_tab], home_ui_size_mode = " << *State().size_mode;
  return *State().size_mode;
}

bool GetHomeViewInfo(Variant& out) { return CallModel(models::application::kGetHomeViewInfo, Variant::Null(), &out); }

double home_page::GetMinWidth() { return kMinWidth; }
double home_page::GetMinHeight() { return kMinHeight; }
double home_page::GetBoundaryWidth() { return kBoundaryWidth; }
double home_page::GetDefaultWidth(HomeUISizeMode mode) {
  // Any mode other than wide gets the narrow width.
  return mode == kHomeUISizeModeWide ? kWideWidth : kNarrowWidth;
}
double home_page::GetDefaultHeight(HomeUISizeMode) { return kDefaultHeight; }
bool home_page::IsSwitchNarrowModeEnable() { return kCanSwitchNarrowMode.GetThroughIntRead(); }

void UpdateCompanyContactsTabSwitch(bool refresh) {
  if (refresh) {
    // The value is written before the flag that declares it valid. In the opposite order, a read
    // between the two writes could take the default false for the server's answer.
    kContactsTab.SetThroughFunction4(ServerShowsContactsTab());
    kContactsTabStored.SetThroughFunction4(true);
  }
  // Called only to log the value that now applies.
  IsCompanyContactsTabSwitch();
}

bool IsCompanyContactsTabSwitch() {
  // Until the first refresh, each call asks for the server's switch. After it the stored value
  // applies, even if the server has changed its mind, until the next refresh.
  const bool visible = IsCompanyContactsEnableInited() ? kContactsTab.Get() : ServerShowsContactsTab();
  VELMO_LOG(Trace) << "[home_tab], home page switch:company_contacts_home_tab_switch = " << visible;
  return visible;
}

bool IsCompanyContactsEnableInited() { return kContactsTabStored.Get(); }

bool IsInMeetingCompanyContactsShowing() {
  return ReadModelAnswer<bool>(models::member_list::kIsCompanyContactsShown, false,
                               VariantMap{{"from_scheme", pages::kMemberList}});
}

void EnablePracticeCenter(bool enable) {
  State().practice_center_enabled = enable;
  VELMO_LOG(Trace) << "is practice_center enabled: " << enable;
}

// The account is asked on each call, but only while the flag is on.
bool IsPracticeCenterEnabled() { return State().practice_center_enabled && IsAccountPersonal(); }

unsigned int GetMeetingCodeType(const Variant& meeting_item) {
  // Only the lowest bit counts: 3 gives 1 and 2 gives 0. With the practice center disabled the
  // result is 0 for every item. The account type plays no part here, unlike in
  // IsPracticeCenterEnabled().
  return State().practice_center_enabled ? meeting_item.GetUint32("meeting_code_type") & 1 : 0;
}

bool IsSyncSystemCalendarVisible() {
  VELMO_LOG(Trace) << "visible=0";
  return false;
}

bool IsSyncCalendarVisible() { return IsSyncSystemCalendarVisible(); }

}  // namespace velmo_common::utils
