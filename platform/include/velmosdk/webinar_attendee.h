#pragma once

#include <cstdint>
#include <string>

namespace velmosdk {

struct Range {
  Range(uint32_t start, uint32_t size);
  uint32_t start, size;
  uint32_t endInclusive() const;  // last index inside; start when size is 0
  uint32_t endExclusive() const;  // first index behind
  std::string ToString() const;   // for the log
};

enum FetchWebinarAttendeeType : int32_t {};  // nobody reads it

class IWebinarUserIdentity {  // texts are never null
 public:
  virtual ~IWebinarUserIdentity() = default;
  virtual const char* GetAppUid() const = 0;
  virtual const char* GetAppId() const = 0;
  virtual int32_t GetInstanceId() const = 0;
  virtual int32_t GetUserType() const = 0;
  virtual int32_t GetDeviceType() const = 0;
  virtual const char* GetUserId() const = 0;
  virtual const char* GetUniqueId() const = 0;
};

class IWebinarAttendee {  // texts are never null
 public:
  virtual ~IWebinarAttendee() = default;
  virtual const IWebinarUserIdentity& GetUserIdentity() const = 0;
  virtual const char* GetNickname() const = 0;
  virtual bool IsAudioOn() const = 0;
  virtual bool IsVideoOn() const = 0;
  virtual bool HasAudioInDevice() const = 0;
  virtual bool HasVideoInDevice() const = 0;
  virtual bool IsRaiseHand() const = 0;
  virtual bool IsAllowSpeak() const = 0;
  virtual uint64_t GetAvUserId() const = 0;
  virtual const char* GetAvatarToken() const = 0;
  virtual int32_t GetAvatarType() const = 0;
  virtual int32_t GetUserDistrict() const = 0;
  virtual uint64_t GetRaiseHandTimestamp() const = 0;
  virtual bool IsForbidChat() const = 0;
};

// The attendees of a webinar, kept in one window that is loaded and moves on demand.
class IWebinarAttendeeProvider {
 public:
  class Callback {
   public:
    virtual ~Callback() = default;
    virtual void OnLoadedAttendeeCountChanged(uint32_t count) = 0;
    virtual void OnTotalAttendeeCountChanged(uint32_t count) = 0;
    virtual void OnLoadedAttendeeRangeUpdate(const Range& range, FetchWebinarAttendeeType type) = 0;
    virtual void OnAttendeeCountPerPageChanged(uint32_t count) = 0;
    virtual void OnAttendeeLoadMoreFinished() = 0;
  };

  virtual ~IWebinarAttendeeProvider() = default;
  virtual const char* GetProviderName() const = 0;  // for the log; may be null
  virtual uint32_t GetLoadedAttendeeCount() const = 0;
  virtual uint32_t GetTotalAttendeeCount() const = 0;
  virtual IWebinarAttendee* GetAttendeeByIndex(int32_t index) = 0;  // null when none; valid during the call only
  virtual bool IsAvailable() const = 0;                             // whether the counts can be asked
  virtual Range GetFetchRange() const = 0;                          // size 0: nothing fetched yet
  virtual void SetActive(bool active) = 0;
  virtual void UpdateMainRange(const Range& range) = 0;  // from now on this window is kept loaded
  virtual void LoadMore() = 0;
  virtual void Reload() = 0;
  virtual void SetCallback(Callback* callback) = 0;  // one at a time; null: no more callbacks
};

}  // namespace velmosdk
