#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "base/location.h"
#include "velmosdk/config_services.h"
#include "velmosdk/meeting_service.h"

// What holds for every service, plug-in and delegate of the client's platform library:
//
// - Calls are made, and callbacks arrive, on the main looper, unless a comment names another thread. What a service
// reports
//   as the outcome of a call arrives after that call has returned.
// - The operations have bodies of their own, so whoever provides a service overrides only what it serves. Such a body
//   answers false, 0, an empty value or null; where 0 means success it answers -1.
// - Delegates are not owned. Each may be removed, and destroyed, inside one of its own callbacks; nothing reaches it
//   afterwards. Removing one that was never added is harmless; adding one twice lists it once.
// - The accessors at the end answer null when the client has no such service; the call then counts as failed.

namespace velmosdk {

class IPlatformService {  // the platform provides one that works, on its one clock
 public:
  virtual ~IPlatformService() = default;
  // Runs the task after delay_ms, and again after every further delay_ms when repeat is set. The answer is never 0 and
  // never given twice. The task may stop or restart its own timer and destroy its owner; it is kept until it returns.
  virtual uint64_t StartTimer(std::function<void()> task, int64_t delay_ms, bool repeat,
                              const base::Location& location);
  virtual void CancelTimer(uint64_t timer_id);  // the task no longer runs, even when it was due; any id is harmless
};

class ITimeLineService {  // sends events; an event is named by three texts or by one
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
  virtual void SetMeetingId(const std::string& meeting_id);  // decimal text of the meeting being joined
};

class IToolService {
 public:
  virtual ~IToolService() = default;
  virtual void LogEvent(const std::string& name, const std::map<std::string, std::string>& properties);
  using CustomErrorCallback =
      std::function<void(std::string error_name, std::string session_id, std::string extra_message, std::string stack)>;
  virtual void SetCustomErrorCallback(CustomErrorCallback callback);  // kept, called on the main looper; empty: none
  virtual bool IsLeakMonitorOn() const;
  virtual void SetDialogFlag(bool flag);
};

class ISignatureService {
 public:
  virtual ~ISignatureService() = default;
  virtual std::string GetToken(const std::string& kind,
                               int flag);  // ("W9", 1): the user's token; a secret, never log it
};

class IDeviceService {
 public:
  virtual ~IDeviceService() = default;
  virtual int GetSpeakerVolume(const char* device_id);  // null: the system's default speaker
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
  virtual void GetSettings(int32_t kind, bool detect,
                           NetworkProxySettings& settings);  // kind 0, 1 or 2; detect counts for 0
};

class IDownloadTask {  // numbered in the order of the interface; 8 to 10 are not used
 public:
  enum State : int32_t { kWaiting = 0, kUnderWay = 1, kEnded = 2 };  // kEnded: also after a failure or a cancel

  virtual ~IDownloadTask() = default;
  virtual void SetUrl(const std::string& url);                                // 0
  virtual void SetSavePath(const std::string& path);                          // 1
  virtual void SetTimeout(int64_t timeout_ms);                                // 2
  virtual void SetRetryCount(int32_t count);                                  // 3
  virtual void AddHeader(const std::string& name, const std::string& value);  // 4
  virtual void SetRange(uint64_t begin, uint64_t end);                        // 5
  virtual void SetMd5(const std::string& md5);                                // 6
  virtual void SetFinishCallback(
      std::function<void(int32_t result)> callback);  // 7; 0 success; not called after a cancel
  virtual int32_t GetState() const;                   // 11; a State
};
class IDownloadService {  // numbered in the same way; 0 and 4 are not used; an HTTP client library stands behind it
 public:
  virtual ~IDownloadService() = default;
  virtual IDownloadTask* CreateTask();                         // 1; null: refused
  virtual void DestroyTask(IDownloadTask* task);               // 2; the pointer is dead afterwards
  virtual bool Cancel(IDownloadTask* task, bool remove_file);  // 3
  virtual bool Start(IDownloadTask* task, int32_t priority);   // 5; priority is 0
};

}  // namespace velmosdk

namespace velmosdk::utils::service {  // each may answer null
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

// ---- Without a namespace ----

struct NetworkDetectTaskInfo {
  std::string target_address;
  bool is_report = false;
  std::string os_name;
  std::string network_type = "unknown";
};
class INetworkDetectService {
 public:
  virtual ~INetworkDetectService() = default;
  virtual void AddTask(const NetworkDetectTaskInfo* task, int flag);  // copies the record; flag is 0
  virtual void Start();                                               // probes what was added
};

void QueryConfigureService(
    velmosdk::IConfigureService** service);  // the one of GetConfigureService; null when there is none
void QueryNetworkDetectService(INetworkDetectService** service);  // null when there is none
