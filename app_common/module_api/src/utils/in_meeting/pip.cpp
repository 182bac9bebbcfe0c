#include "module_api/utils/in_meeting/pip.h"

#include <string>

#include "module_api/utils/foundation/localized_text.h"

namespace velmo_common::utils::pip {
namespace {

constexpr int kAskSwitchToSubject = 0xC0E68E36_id;  // names the other meeting by "subject"
constexpr int kAskSwitch = 0xB13DF52D_id;
constexpr int kSwitch = 0xED8CDB6A_id;
constexpr int kCancel = 0x3DA5FA84_id;

constexpr int kAlertType = 2;

}  // namespace

bool IsSupportPip() { return true; }
bool IsAllowSwitchAllMeeting() { return true; }

void BuildSwitchAlert(framework::UIViewModel::AlertBuilder* alert, const Variant* meeting) {
  const std::string subject = meeting ? meeting->GetString("subject") : "";
  alert->SetType(kAlertType)
      .SetContent(subject.empty() ? GetLocalizedString(kAskSwitch)
                                  : FormatString(kAskSwitchToSubject).Arg("subject", subject).Str())
      .SetPositiveText(GetLocalizedString(kSwitch))
      .SetNegativeText(GetLocalizedString(kCancel))
      .SetAutoDismiss(true)
      .SetCustomViewData(VariantMap{{"disable_ios_back_inmeeting_alert", true}});
}

}  // namespace velmo_common::utils::pip
