// Linked into every test program, so that the library's process-long state does not leak from one test into the next.
#include "module_api/utils/foundation/process_singleton.h"
#include "testing/process_wide.h"

namespace {

// The destructor of platform_test::Client resets every table.
struct ProcessSingletons {
  void Reset() { velmo_common::utils::ResetProcessSingletonsForTesting(); }
};

[[maybe_unused]] const ProcessSingletons& registered = platform_test::Table<ProcessSingletons>();

}  // namespace
