#pragma once

#include <memory>

#include "module_api/export.h"
#include "velmosdk/plugins.h"

// Accessors for the services of the platform's plug-ins.

namespace velmo::service {

class VELMO_EXPORT QuestPluginService : public std::enable_shared_from_this<QuestPluginService> {};

}  // namespace velmo::service

namespace velmo_common::utils {

// These return null if the plug-in is not loaded. The platform owns the services. Main thread only.
VELMO_EXPORT velmosdk::plugin::AuthServicePlugin* GetAuthService();
VELMO_EXPORT velmosdk::plugin::CommonCoWorkConfigServicePlugin* GetCoWorkConfigService();
VELMO_EXPORT velmosdk::plugin::CommonRedDotServicePlugin* GetCommonRedDotService();
VELMO_EXPORT velmosdk::plugin::MessagePushServicePlugin* GetMessagePushService();
VELMO_EXPORT velmosdk::plugin::CommonOperationServicePlugin* GetOperationService();
VELMO_EXPORT velmosdk::plugin::VirtualBackgroundServicePlugin* GetVirtualBackgroundService();

// Never returns null. The service is created on first use and released at shutdown.
VELMO_EXPORT velmo::service::QuestPluginService* GetQuestService();

}  // namespace velmo_common::utils
