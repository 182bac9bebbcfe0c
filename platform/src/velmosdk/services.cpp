/*
 * Gives the SDK's service classes bodies that consist of one call to OUTSIDE, with the function, a
 * result expression and the arguments. Void methods pass an empty expression and the others a
 * plain value such as false, 0 or an empty string, so the methods here keep no state between
 * calls. A caller first gets a service from one of the accessors at the end, which pass the object
 * that Own holds for the interface type, and then calls its methods. The Fields overloads turn
 * parameter structs into maps by member name.
 */
#include "velmosdk/services.h"

#include "testing/outside.h"
#include "testing/process_wide.h"

using base::variant::Variant;
using base::variant::VariantMap;
using platform_test::Own;

// IPlatformService is implemented in platform_service.cpp. IDownloadService and its accessor are in downloads.cpp.

static Variant Fields(const NetworkDetectTaskInfo& task) {
  // Argument-dependent lookup searches the namespace of the argument's type, so an overload of
  // Fields belongs in the namespace of the struct it takes. That is why this one stands outside
  // velmosdk and the next one inside.
  return VariantMap{{"target_address", task.target_address},
                    {"is_report", task.is_report},
                    {"os_name", task.os_name},
                    {"network_type", task.network_type}};
}

namespace velmosdk {

// The keys repeat the member names, so renaming a member means changing its key too if the two are
// to stay in step. A member without an entry is missing from the map.
static Variant Fields(const NetworkProxySettings& settings) {
  return VariantMap{{"save", settings.save},         {"enable", settings.enable},
                    {"type", settings.type},         {"mode", settings.mode},
                    {"scope", settings.scope},       {"server", settings.server},
                    {"port", settings.port},         {"username", settings.username},
                    {"password", settings.password}, {"auto_detect", settings.auto_detect}};
}

// LogEvent has two overloads, so its bare address would be ambiguous. The cast to ByThree picks
// this one.
void ITimeLineService::LogEvent(const std::string& first, const std::string& second, const std::string& third) {
  using ByThree = void (ITimeLineService::*)(const std::string&, const std::string&, const std::string&);
  OUTSIDE_OVERLOADED(static_cast<ByThree>(&ITimeLineService::LogEvent), "ITimeLineService::LogEvent", void(), first,
                     second, third);
}
// Passes the same text name as the overload with three strings, so only the function address and
// the arguments tell the two apart.
void ITimeLineService::LogEvent(const std::string& name) {
  using ByName = void (ITimeLineService::*)(const std::string&);
  OUTSIDE_OVERLOADED(static_cast<ByName>(&ITimeLineService::LogEvent), "ITimeLineService::LogEvent", void(), name);
}
// The one property travels as two separate strings, not as a map with one entry as
// LogEventWithProperties would take it.
void ITimeLineService::LogEventWithProperty(const std::string& first, const std::string& second,
                                            const std::string& third, const std::string& key,
                                            const std::string& value) {
  OUTSIDE(ITimeLineService::LogEventWithProperty, void(), first, second, third, key, value);
}
void ITimeLineService::LogEventWithProperties(const std::string& first, const std::string& second,
                                              const std::string& third,
                                              const std::map<std::string, std::string>& properties) {
  OUTSIDE(ITimeLineService::LogEventWithProperties, void(), first, second, third, properties);
}
void ITimeLineService::LogEventImmediately(const std::string& name,
                                           const std::map<std::string, std::string>& properties) {
  OUTSIDE(ITimeLineService::LogEventImmediately, void(), name, properties);
}
// The retry count is only passed on; this body makes no attempt of its own and so repeats none.
void ITimeLineService::LogEventImmediatelyWithRetry(const std::string& name,
                                                    const std::map<std::string, std::string>& properties,
                                                    int retry_count) {
  OUTSIDE(ITimeLineService::LogEventImmediatelyWithRetry, void(), name, properties, retry_count);
}

void IAnalyticsService::SetMeetingId(const std::string& meeting_id) {
  OUTSIDE(IAnalyticsService::SetMeetingId, void(), meeting_id);
}

// Plain OUTSIDE is enough here, because the name needs no cast to choose between overloads as it
// does in ITimeLineService.
void IToolService::LogEvent(const std::string& name, const std::map<std::string, std::string>& properties) {
  OUTSIDE(IToolService::LogEvent, void(), name, properties);
}
// The callback is not kept in this object, so no other method here can call it.
void IToolService::SetCustomErrorCallback(CustomErrorCallback callback) {
  OUTSIDE(IToolService::SetCustomErrorCallback, void(), callback);
}
bool IToolService::IsLeakMonitorOn() const { return OUTSIDE(IToolService::IsLeakMonitorOn, false); }
void IToolService::SetDialogFlag(bool flag) { OUTSIDE(IToolService::SetDialogFlag, void(), flag); }

// The result expression is an empty string whatever the kind and flag are, so callers must cope
// with an empty token.
std::string ISignatureService::GetToken(const std::string& kind, int flag) {
  return OUTSIDE(ISignatureService::GetToken, "", kind, flag);
}

// The result expression is 0 for each device id, and this body does not read the string behind the
// pointer.
int IDeviceService::GetSpeakerVolume(const char* device_id) {
  return OUTSIDE(IDeviceService::GetSpeakerVolume, 0, device_id);
}
bool IDeviceService::IsPendantSupportedInImmersiveMode() const {
  return OUTSIDE(IDeviceService::IsPendantSupportedInImmersiveMode, false);
}

// The result expression does not write to `settings`, so the caller should fill in usable defaults
// before the call.
void INetworkProxyService::GetSettings(int32_t kind, bool detect, NetworkProxySettings& settings) {
  OUTSIDE(INetworkProxyService::GetSettings, void(), kind, detect, settings);
}

}  // namespace velmosdk

// Passes the task on as a pointer. This body neither copies nor frees it, so ownership does not
// change here.
void INetworkDetectService::AddTask(const NetworkDetectTaskInfo* task, int flag) {
  OUTSIDE(INetworkDetectService::AddTask, void(), task, flag);
}
// Shares no state with AddTask in this code, so nothing here enforces an order between the two.
void INetworkDetectService::Start() { OUTSIDE(INetworkDetectService::Start, void()); }

namespace velmosdk::utils::service {

// Own finds the object by its type, which is why each accessor names its own interface. The object
// is shared between callers, so they must not delete the pointer.
IAbilityConfigService* GetAbilityConfigService() {
  return OUTSIDE(service::GetAbilityConfigService, Own<IAbilityConfigService>());
}
IAnalyticsService* GetAnalyticsService() { return OUTSIDE(service::GetAnalyticsService, Own<IAnalyticsService>()); }
IConfigureService* GetConfigureService() { return OUTSIDE(service::GetConfigureService, Own<IConfigureService>()); }
IDeviceService* GetDeviceService() { return OUTSIDE(service::GetDeviceService, Own<IDeviceService>()); }
IDynamicResService* GetDynamicResService() { return OUTSIDE(service::GetDynamicResService, Own<IDynamicResService>()); }
IMeetingService* GetMeetingService() { return OUTSIDE(service::GetMeetingService, Own<IMeetingService>()); }
INetworkProxyService* GetNetworkProxyService() {
  return OUTSIDE(service::GetNetworkProxyService, Own<INetworkProxyService>());
}
// The timer methods of this service do real work on the scheduler, unlike the methods above, whose
// result expressions are constants.
IPlatformService* GetPlatformService() { return OUTSIDE(service::GetPlatformService, Own<IPlatformService>()); }
IRealtimeConfigureService* GetRealtimeConfigureService() {
  return OUTSIDE(service::GetRealtimeConfigureService, Own<IRealtimeConfigureService>());
}
ISignatureService* GetSignatureService() { return OUTSIDE(service::GetSignatureService, Own<ISignatureService>()); }
ITimeLineService* GetTimeLineService() { return OUTSIDE(service::GetTimeLineService, Own<ITimeLineService>()); }
IToolService* GetToolService() { return OUTSIDE(service::GetToolService, Own<IToolService>()); }

}  // namespace velmosdk::utils::service

// Hands the service out through a parameter where the accessors above return it. The assignment is
// part of the result expression, and the cast to void fits it to a function that returns nothing.
// `service` is dereferenced without a test, so it must not be null.
void QueryNetworkDetectService(INetworkDetectService** service) {
  OUTSIDE(QueryNetworkDetectService, void(*service = Own<INetworkDetectService>()), service);
}
