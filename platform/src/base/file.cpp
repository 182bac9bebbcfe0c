/*
 * Reads a whole file into a string, which is left empty on failure.
 */
#include "base/file.h"

#include "util/file.h"

namespace base::file {

int ParseAppResFile(const std::string& path, int mode, std::string* bytes) {
  constexpr int kUnreadable = -1;
  uint64_t size = 0;
  bytes->clear();
  if (util::file::GetFileLength(path, size) != 0) return kUnreadable;
  bytes->resize(size);
  // A short read, such as 90 of 100 bytes, fails.
  if (util::file::ReadFileContent(path, 0, bytes->data(), size) == size) return 0;
  bytes->clear();
  return kUnreadable;
}

}  // namespace base::file
