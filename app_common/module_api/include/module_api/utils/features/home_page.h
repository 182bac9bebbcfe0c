#pragma once

// Which home page the client has, and what it shows.
namespace velmo_common::utils {

// Always true.
bool IsQZHomePage();
bool IsHomePageUIVersion4();
bool IsNewMessageCenterEnable();

// Always false.
bool IsSyncToOtherCalendarVisible();

}  // namespace velmo_common::utils
