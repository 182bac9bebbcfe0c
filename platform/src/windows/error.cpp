/*
 * Keeps one last-error code per thread, so a failure on one thread does not overwrite the code of
 * another.
 */
#include "windows/error.h"

#include "windows/last_error.h"

namespace windows {
namespace {

thread_local uint32_t last_error = ERROR_SUCCESS;

}  // namespace

uint32_t GetLastError() { return last_error; }

void SetLastError(uint32_t error) { last_error = error; }

}  // namespace windows
