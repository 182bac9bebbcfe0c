// Part of velmo::module_testing. Resets the library's process-wide state whenever a platform_test::Client is destroyed,
// so that it does not leak from one test into the next.
#include "module_api/framework/resource.h"
#include "module_api/ptracker/ptracker_api.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/web/web_url_config.h"
#include "testing/process_wide.h"

namespace {

struct LibraryState {
  void Reset() {
    ptracker::UninitInterceptor();
    velmo_common::utils::web::UnInitWebUrlConfig();
    framework::Resource::UninitInstance();
    velmo_common::utils::ResetProcessSingletonsForTesting();
  }
};

// The client's destructor resets every table.
[[maybe_unused]] const LibraryState& registered = platform_test::Table<LibraryState>();

}  // namespace
