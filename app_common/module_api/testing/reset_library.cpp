// Part of velmo::module_testing. Resets the library's process-wide state whenever a platform_test::Client is destroyed,
// so that it does not leak from one test into the next.
#include <regex>

#include "module_api/framework/resource.h"
#include "module_api/ptracker/ptracker_api.h"
#include "module_api/utils/chat/chat_utils.h"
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
    velmo::ChatUtils::SetLinkUrlRegex(link_pattern);
  }

  // The default. The library is linked before this file, so its own static variables already exist.
  const std::regex link_pattern = velmo::ChatUtils::GetLinkUrlRegex();
};

// The client's destructor resets every table.
[[maybe_unused]] const LibraryState& registered = platform_test::Table<LibraryState>();

}  // namespace
