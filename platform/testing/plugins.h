#pragma once

#include "velmosdk/plugins.h"

namespace platform_test {

// These replace the client's plug-in of one type. Pass null to remove it. They do not take ownership.
void SetPlugin(velmosdk::plugin::AuthServicePlugin* own);
void SetPlugin(velmosdk::plugin::ProfileServicePlugin* own);
void SetPlugin(velmosdk::plugin::ChatServicePlugin* own);
void SetPlugin(velmosdk::plugin::CommonCoWorkConfigServicePlugin* own);
void SetPlugin(velmosdk::plugin::CommonRedDotServicePlugin* own);
void SetPlugin(velmosdk::plugin::MessagePushServicePlugin* own);
void SetPlugin(velmosdk::plugin::CommonOperationServicePlugin* own);
void SetPlugin(velmosdk::plugin::VirtualBackgroundServicePlugin* own);

}  // namespace platform_test
