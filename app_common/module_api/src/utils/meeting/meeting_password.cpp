#include "module_api/utils/meeting/meeting_password.h"

#include "util/crypto.h"

namespace velmo_common::utils {

std::string GenerateMeetingPassword() {
  std::string password;
  for (int left = util::crypto::GenerateRandomInt(4, 6); left > 0; --left) {
    password += std::to_string(util::crypto::GenerateRandomIndex(10));
  }
  return password;
}

}  // namespace velmo_common::utils
