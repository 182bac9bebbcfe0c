#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "base/location.h"
#include "velmosdk/config_services.h"
#include "velmosdk/meeting_service.h"

// The client's services. These rules apply to every service, plug-in and delegate in velmosdk/:
//
// - Calls and callbacks happen on the main thread, unless a comment says otherwise. A service reports the outcome of a
//   call only after that call has returned.
// - Service methods have default implementations, so a provider overrides only those that it supports. The defaults
//   return false, 0, an empty value or null, or -1 where 0 means success.
// - Delegates are not owned. A delegate may be removed and destroyed from its own callback, and is not called
//   afterwards. Adding one twice, or removing one that was never added, has no effect.
// - The Get...Service() functions return null if the client lacks the service. Callers treat that as a failed call.

namespace velmosdk {

// Provides timers. Unlike most services, it is fully functional in the Linux implementation.
class IPlatformService {
 public:
  virtual ~IPlatformService() = default;

  // Runs `task` after `delay_ms`, and repeats at that interval if `repeat` is true. Returns a unique, non-zero id. The
  // task may cancel or restart its own timer and destroy its owner; it stays alive until it returns.
  virtual uint64_t StartTimer(std::function<void()> task, int64_t delay_ms, bool repeat,
                              const base::Location& location);

  // Prevents the task from running, even if it is already due. Unknown ids are ignored.
  virtual void CancelTimer(uint64_t timer_id);
};

// Reports analytics events. An event is named by either one string or three.
class ITimeLineService {
 public:
  virtual ~ITimeLineService() = default;
  virtual void LogEvent(const std::string& first, const std::string& second, const std::string& third);
  virtual void LogEvent(const std::string& name);
  virtual void LogEventWithProperty(const std::string& first, const std::string& second, const std::string& third,
                                    const std::string& key, const std::string& value);
  virtual void LogEventWithProperties(const std::string& first, const std::string& second, const std::string& third,
                                      const std::map<std::string, std::string>& properties);
  virtual void LogEventImmediately(const std::string& name, const std::map<std::string, std::string>& properties);
  virtual void LogEventImmediatelyWithRetry(const std::string& name,
                                            const std::map<std::string, std::string>& properties, int retry_count);
};

class IAnalyticsService {
 public:
  virtual ~IAnalyticsService() = default;

  // Sets the id of the meeting being joined, as a decimal string.
  virtual void SetMeetingId(const std::string& meeting_id);
};

class IToolService {
 public:
  virtual ~IToolService() = default;
  virtual void LogEvent(const std::string& name, const std::map<std::string, std::string>& properties);
  using CustomErrorCallback =
      std::function<void(std::string error_name, std::string session_id, std::string extra_message, std::string stack)>;

  // Sets a callback that is called on the main thread. An empty function removes it.
  virtual void SetCustomErrorCallback(CustomErrorCallback callback);

  virtual bool IsLeakMonitorOn() const;
  virtual void SetDialogFlag(bool flag);
};

class ISignatureService {
 public:
  virtual ~ISignatureService() = default;

  // GetToken("W9", 1) returns the user's token. It is a secret; never log it.
  virtual std::string GetToken(const std::string& kind, int flag);
};

class IDeviceService {
 public:
  virtual ~IDeviceService() = default;
  virtual int GetSpeakerVolume(const char* device_id);  // Null means the system's default speaker.
  virtual bool IsPendantSupportedInImmersiveMode() const;
};

struct NetworkProxySettings {
  bool save = false, enable = false;
  int32_t type = 0, mode = 0, scope = 0;
  std::string server;
  uint16_t port = 0;
  std::string username, password;
  bool auto_detect = true;
};
class INetworkProxyService {
 public:
  virtual ~INetworkProxyService() = default;

  // `kind` is 0, 1 or 2. `detect` applies only to kind 0.
  virtual void GetSettings(int32_t kind, bool detect, NetworkProxySettings& settings);
};

// One download. The number beside each method is its position in the client's own interface, for adapter authors; the
// library does not use 8 to 10.
class IDownloadTask {
 public:
  // A task that failed or was cancelled is also kEnded.
  enum State : int32_t { kWaiting = 0, kUnderWay = 1, kEnded = 2 };

  virtual ~IDownloadTask() = default;
  virtual void SetUrl(const std::string& url);                                // 0
  virtual void SetSavePath(const std::string& path);                          // 1
  virtual void SetTimeout(int64_t timeout_ms);                                // 2
  virtual void SetRetryCount(int32_t count);                                  // 3
  virtual void AddHeader(const std::string& name, const std::string& value);  // 4
  virtual void SetRange(uint64_t begin, uint64_t end);                        // 5
  virtual void SetMd5(const std::string& md5);                                // 6

  // Position 7. A `result` of 0 means success. The callback is not called after a cancellation.
  virtual void SetFinishCallback(std::function<void(int32_t result)> callback);

  virtual int32_t GetState() const;  // 11. Returns a State.
};

// Downloads files. The numbers are the methods' positions in the client's interface; the library does not use 0 and 4.
class IDownloadService {
 public:
  virtual ~IDownloadService() = default;
  virtual IDownloadTask* CreateTask();                         // 1. Returns null on failure.
  virtual void DestroyTask(IDownloadTask* task);               // 2. Invalidates `task`.
  virtual bool Cancel(IDownloadTask* task, bool remove_file);  // 3
  virtual bool Start(IDownloadTask* task, int32_t priority);   // 5. Callers pass priority 0.
};

}  // namespace velmosdk

// Each of these may return null.
namespace velmosdk::utils::service {
IAbilityConfigService* GetAbilityConfigService();
IAnalyticsService* GetAnalyticsService();
IConfigureService* GetConfigureService();
IDeviceService* GetDeviceService();
IDownloadService* GetDownloadService();
IDynamicResService* GetDynamicResService();
IMeetingService* GetMeetingService();
INetworkProxyService* GetNetworkProxyService();
IPlatformService* GetPlatformService();
IRealtimeConfigureService* GetRealtimeConfigureService();
ISignatureService* GetSignatureService();
ITimeLineService* GetTimeLineService();
IToolService* GetToolService();
}  // namespace velmosdk::utils::service

// ---- Global namespace ----

struct NetworkDetectTaskInfo {
  std::string target_address;
  bool is_report = false;
  std::string os_name;
  std::string network_type = "unknown";
};
class INetworkDetectService {
 public:
  virtual ~INetworkDetectService() = default;

  // Copies `task`. Callers pass 0 for `flag`.
  virtual void AddTask(const NetworkDetectTaskInfo* task, int flag);

  // Probes the targets that were added.
  virtual void Start();
};

// Sets `*service` to null if the client lacks the service.
void QueryNetworkDetectService(INetworkDetectService** service);
