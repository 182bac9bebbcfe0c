/*
 * Collects the roles accepted as webinar panelists when the type flags are 1, and checks that none
 * of the nine roles passes when the flags are 2.
 */
#include "module_api/utils/meeting/meeting_preview.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(MeetingPreview, RecognizesPanelistRolesOnlyInWebinars) {
  platform_test::Client client;
  std::string panelists;
  for (int role = 0; role < 9; ++role) {
    if (IsWebinarPanelist(VariantMap{{"meeting_type_flags", int64_t{1}}, {"role_type", role}})) {
      panelists += std::to_string(role);
    }
    EXPECT_FALSE(IsWebinarPanelist(VariantMap{{"meeting_type_flags", int64_t{2}}, {"role_type", role}}));
  }
  // Roles 0, 3, 7 and 8 are rejected even in a webinar.
  EXPECT_EQ(panelists, "12456");
}

}  // namespace
}  // namespace velmo_common::utils
