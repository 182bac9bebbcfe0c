#pragma once

#include <cstdint>
#include <optional>
#include <string>

// The fields that identify a user in a meeting.

namespace velmosdk {

struct UserIdParam {
  std::string app_uid, app_id;
  int32_t instance_id = 0, user_type = 0, device_type = 0;
  std::string unique_id;
  int64_t av_user_id = 0;
};

class UserIdManager {
 public:
  static UserIdManager* SharedInstance();  // Never returns null.
  std::string GetSelfId() const;           // Returns the local user's id in the meeting.
};

}  // namespace velmosdk

namespace velmosdkdef {
struct CommonUserId {
  std::string app_uid, app_id;
  std::optional<int32_t> instance_id, user_type, device_type;
  std::optional<std::string> unique_id;
};
}  // namespace velmosdkdef
