#pragma once

#include "velmosdk/types.h"

// How a message channel wants to be opened. Any thread.
namespace velmo_common::utils {

bool IsDirectedOpenWebApp(velmosdk::MsgChannelOpenConfigDirectedType type);
bool NeedToShowNotification(velmosdk::MsgChannelOpenConfigNotifyType type);

}  // namespace velmo_common::utils
