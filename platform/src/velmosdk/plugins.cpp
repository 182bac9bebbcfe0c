/*
 * Looks up plug-in objects by a pair of plug-in name and interface id. The type of the caller's
 * output pointer selects, by overload, the one pair that is accepted, and a match yields the
 * pointer in that type's Installed slot. The slot starts with an object from Own, and the
 * SetPlugin overloads at the end replace it. The plug-in methods compute nothing themselves: they
 * hand OUTSIDE a neutral result such as null, zero or false.
 */
#include "velmosdk/plugins.h"

#include <string_view>

#include "base/log.h"
#include "testing/outside.h"
#include "testing/plugins.h"
#include "testing/process_wide.h"
#include "testing/stage.h"
#include "util/stringhelp.h"

namespace velmosdk::plugin {
namespace {

// Covers both a pair of strings that does not match and a slot that holds null.
constexpr auto kNotFound = static_cast<SDKError>(-1);
constexpr int kErrorLevel = 1;

// Holds views, not copies. The KeyOf overloads fill it from string literals, which last as long as
// the program.
struct PluginKey {
  std::string_view plugin_name, interface_id;
};
// The unnamed parameter serves only to select the overload, and its value is not read. Find does
// not compile for a plug-in type that lacks an overload here.
PluginKey KeyOf(AuthServicePlugin**) { return {"kavrel_office_id", "plugin:auth"}; }
// Shares its plug-in name with AuthServicePlugin, so only the interface id tells the two apart.
PluginKey KeyOf(ProfileServicePlugin**) { return {"kavrel_office_id", "plugin:profile"}; }
PluginKey KeyOf(ChatServicePlugin**) { return {"kavrel_chat", "plugin:chat"}; }
PluginKey KeyOf(CommonCoWorkConfigServicePlugin**) { return {"kavrel_cowork_config", "plugin:cowork_config"}; }
PluginKey KeyOf(CommonRedDotServicePlugin**) { return {"kavrel_common_reddot", "plugin:common_reddot"}; }
PluginKey KeyOf(MessagePushServicePlugin**) { return {"kavrel_message_push", "plugin:message_push"}; }
PluginKey KeyOf(CommonOperationServicePlugin**) { return {"kavrel_velmo_common_operation", "plugin:common_operation"}; }
// This id starts with "plugins:", unlike the others. Find compares whole strings, so asking for
// "plugin:virtualbackground" gives kNotFound.
PluginKey KeyOf(VirtualBackgroundServicePlugin**) { return {"kavrel_media_preprcess", "plugins:virtualbackground"}; }

// Each instantiation is a type of its own and therefore gets a separate slot from Table.
template <class Plugin>
struct Installed {
  Plugin* plugin = platform_test::Own<Plugin>();
};

// Clears the output first, so that the final test of *plugin also covers a mismatch. For example,
// "kavrel_chat" with "plugin:chat" succeeds for a ChatServicePlugin**, while the same strings give
// kNotFound for an AuthServicePlugin**.
template <class Plugin>
SDKError Find(std::string_view plugin_name, std::string_view interface_id, Plugin** plugin) {
  *plugin = nullptr;
  // The interface ids in KeyOf begin with "plugin" and the plug-in names do not, so this prefix in
  // the first argument points to swapped arguments. The branch only logs; the comparison below
  // still runs and fails.
  if (util::stringhelp::StartsWith(plugin_name, "plugin")) {
    base::log::PrintLog("velmosdk", __FILE__, __LINE__, __func__, kErrorLevel,
                        "plug-in name and interface id are swapped: " + std::string(plugin_name));
  }
  const PluginKey key = KeyOf(plugin);
  if (plugin_name == key.plugin_name && interface_id == key.interface_id) {
    *plugin = platform_test::Table<Installed<Plugin>>().plugin;
  }
  return *plugin ? kSDKResultSuccess : kNotFound;
}

}  // namespace

// Both strings turn into string_views for Find, so neither may be null, and `plugin` must point to
// a writable pointer.
template <class Plugin>
SDKError QueryPluginInterface(const char* plugin_name, const char* interface_id, Plugin** plugin) {
  // The address names this one instantiation, while the text name is the same for each plug-in
  // type.
  return OUTSIDE_OVERLOADED(&QueryPluginInterface<Plugin>, "plugin::QueryPluginInterface",
                            Find(plugin_name, interface_id, plugin), plugin_name, interface_id, plugin);
}
// The template's body is in this source file, so other files can link only to the types
// instantiated here. A new plug-in type needs a KeyOf overload, a line here and, to be
// replaceable, a SetPlugin overload.
template SDKError QueryPluginInterface(const char*, const char*, AuthServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, ProfileServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, ChatServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, CommonCoWorkConfigServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, CommonRedDotServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, MessagePushServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, CommonOperationServicePlugin**);
template SDKError QueryPluginInterface(const char*, const char*, VirtualBackgroundServicePlugin**);

const ProfileInfo* ProfileServicePlugin::GetProfile() const {
  return OUTSIDE(ProfileServicePlugin::GetProfile, nullptr);
}
int64_t ProfileServicePlugin::GetAvatarLookAt() const { return OUTSIDE(ProfileServicePlugin::GetAvatarLookAt, 0); }

// Spells the struct out as a map from member name to value. A member added to ChatFileInfo appears
// in the map only once it has an entry here.
static base::variant::Variant Fields(const ChatFileInfo& info) {
  return base::variant::VariantMap{{"file_id", info.file_id},     {"full_path", info.full_path},
                                   {"size", info.size},           {"extension", info.extension},
                                   {"save_time", info.save_time}, {"meeting_id", info.meeting_id}};
}

// The result expression is empty, so this body does not call the delegate; it only passes it on.
void IChatFileController::SaveFileInfo(ChatFileInfo info, IChatFileSaveFileInfoDelegate* delegate) {
  OUTSIDE(IChatFileController::SaveFileInfo, void(), info, delegate);
}
void IChatFileController::QueryFilePath(const std::string& file) {
  OUTSIDE(IChatFileController::QueryFilePath, void(), file);
}
void IChatFileController::QueryFileLength(const std::string& file) {
  OUTSIDE(IChatFileController::QueryFileLength, void(), file);
}
void IChatFileController::DeleteFileInfo(const std::string& file_id, IDeleteFileInfoDelegate* delegate) {
  OUTSIDE(IChatFileController::DeleteFileInfo, void(), file_id, delegate);
}

// The result expression is null, not an object from Own as in the service accessors, so callers
// must be ready for a chat plug-in without a file controller.
IChatFileController* ChatServicePlugin::GetFileController() {
  return OUTSIDE(ChatServicePlugin::GetFileController, nullptr);
}
IChatRecordController* ChatServicePlugin::GetRecordController() {
  return OUTSIDE(ChatServicePlugin::GetRecordController, nullptr);
}
int32_t ChatServicePlugin::GetIMState() const { return OUTSIDE(ChatServicePlugin::GetIMState, 0); }
bool ChatServicePlugin::IsIMAvailable() const { return OUTSIDE(ChatServicePlugin::IsIMAvailable, false); }

}  // namespace velmosdk::plugin

namespace platform_test {
using namespace velmosdk::plugin;

// Overwrites the slot that Find reads for this type; the parameter type picks the slot. The former
// pointer is neither deleted nor returned, so a caller who wants to restore it must query it
// beforehand.
void SetPlugin(AuthServicePlugin* own) { Table<Installed<AuthServicePlugin>>().plugin = own; }
void SetPlugin(ProfileServicePlugin* own) { Table<Installed<ProfileServicePlugin>>().plugin = own; }
void SetPlugin(ChatServicePlugin* own) { Table<Installed<ChatServicePlugin>>().plugin = own; }
void SetPlugin(CommonCoWorkConfigServicePlugin* own) {
  Table<Installed<CommonCoWorkConfigServicePlugin>>().plugin = own;
}
void SetPlugin(CommonRedDotServicePlugin* own) { Table<Installed<CommonRedDotServicePlugin>>().plugin = own; }
void SetPlugin(MessagePushServicePlugin* own) { Table<Installed<MessagePushServicePlugin>>().plugin = own; }
void SetPlugin(CommonOperationServicePlugin* own) { Table<Installed<CommonOperationServicePlugin>>().plugin = own; }
void SetPlugin(VirtualBackgroundServicePlugin* own) { Table<Installed<VirtualBackgroundServicePlugin>>().plugin = own; }

}  // namespace platform_test
