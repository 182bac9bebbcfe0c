#pragma once

#include "module_api/viewmodel/in_meeting/inmeeting_time_info_view_model.h"

// Shows how long the user has been in the meeting. The base class follows the clock and formats the time.
class TimeBar : public velmo::InmeetingTimeInfoViewModel {
 protected:
  int GetMenuPopupAlign() override { return 0; }
  bool NeedReportTimeInfo() override { return false; }
};
