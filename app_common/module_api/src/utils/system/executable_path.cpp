#include "utils/system/executable_path.h"

#include <cstdint>

#include "windows/shell.h"

namespace velmo_common::utils {

std::u16string GetExecutablePath() {
  constexpr uint32_t kUsualLength = 260;
  std::u16string path(kUsualLength, u'\0');
  uint32_t length = 0;
  // A result that fills the buffer means that the path was truncated.
  while ((length = windows::GetModuleFileNameW(path.data(), static_cast<uint32_t>(path.size()))) >= path.size()) {
    path.resize(path.size() * 2);
  }
  path.resize(length);
  return path;
}

}  // namespace velmo_common::utils
