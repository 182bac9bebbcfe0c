#pragma once

#include <cstdint>
#include <string>

// Paged access to the attendees of a webinar.

namespace velmosdk {

struct Range {
  Range(uint32_t start, uint32_t size);
  uint32_t start, size;
  uint32_t endInclusive() const;  // The last index, or `start` if the range is empty.
  uint32_t endExclusive() const;  // One past the last index.
  std::string ToString() const;   // For logging.
};

enum FetchWebinarAttendeeType : int32_t {};  // Unused by the library.

// The returned strings are never null.
class IWebinarUserIdentity {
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

// The returned strings are never null.
class IWebinarAttendee {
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

// Provides the attendees of a webinar. Only one range of them is loaded at a time; UpdateMainRange() selects it.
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

  // Returns a name for logging, or null.
  virtual const char* GetProviderName() const = 0;

  virtual uint32_t GetLoadedAttendeeCount() const = 0;
  virtual uint32_t GetTotalAttendeeCount() const = 0;

  // Returns null if there is no such attendee. Use the pointer immediately; do not store it.
  virtual IWebinarAttendee* GetAttendeeByIndex(int32_t index) = 0;

  // Returns whether the counts can be queried.
  virtual bool IsAvailable() const = 0;

  // Returns an empty range if nothing has been fetched yet.
  virtual Range GetFetchRange() const = 0;

  virtual void SetActive(bool active) = 0;

  // Sets the range to keep loaded.
  virtual void UpdateMainRange(const Range& range) = 0;

  virtual void LoadMore() = 0;
  virtual void Reload() = 0;

  // Replaces the callback. Pass null to remove it.
  virtual void SetCallback(Callback* callback) = 0;
};

}  // namespace velmosdk
