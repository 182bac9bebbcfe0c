#pragma once

#include "module_api/export.h"
#include "velmosdk/types.h"

// Interprets the options that say how a message channel is opened. Thread-safe.
namespace velmo_common::utils {

VELMO_EXPORT bool IsDirectedOpenWebApp(velmosdk::MsgChannelOpenConfigDirectedType type);
VELMO_EXPORT bool NeedToShowNotification(velmosdk::MsgChannelOpenConfigNotifyType type);

}  // namespace velmo_common::utils
