#include "module_api/utils/system/plugin_services.h"

#include "utils/foundation/shared_scope_singleton.h"

namespace velmo_common::utils {
namespace {

using namespace velmosdk::plugin;
using velmo::service::QuestPluginService;

template <class Plugin>
Plugin* FindPlugin(const char* plugin_name, const char* interface_id) {
  Plugin* plugin = nullptr;
  QueryPluginInterface(plugin_name, interface_id, &plugin);
  return plugin;
}

}  // namespace

AuthServicePlugin* GetAuthService() { return FindPlugin<AuthServicePlugin>("kavrel_office_id", "plugin:auth"); }

CommonCoWorkConfigServicePlugin* GetCoWorkConfigService() {
  return FindPlugin<CommonCoWorkConfigServicePlugin>("kavrel_cowork_config", "plugin:cowork_config");
}

CommonRedDotServicePlugin* GetCommonRedDotService() {
  return FindPlugin<CommonRedDotServicePlugin>("kavrel_common_reddot", "plugin:common_reddot");
}

MessagePushServicePlugin* GetMessagePushService() {
  return FindPlugin<MessagePushServicePlugin>("kavrel_message_push", "plugin:message_push");
}

CommonOperationServicePlugin* GetOperationService() {
  return FindPlugin<CommonOperationServicePlugin>("kavrel_velmo_common_operation", "plugin:common_operation");
}

VirtualBackgroundServicePlugin* GetVirtualBackgroundService() {
  return FindPlugin<VirtualBackgroundServicePlugin>("kavrel_media_preprcess", "plugins:virtualbackground");
}

QuestPluginService* GetQuestService() { return GetSharedScopeSingleton<QuestPluginService>(); }

}  // namespace velmo_common::utils
