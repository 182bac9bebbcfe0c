/*
 * Checks how a message detail result from the SDK is turned into the map that a dialog reads.
 * Record() runs the conversion, and the tests compare the whole map or single keys of it.
 */
#include "module_api/utils/foundation/message_detail_dialog.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils::message_detail_dialog {
namespace {

using platform_test::Map;
Variant Record(const velmosdk::MessageDetailResult& message) {
  // Starts as a string to show that the conversion replaces old content instead of adding to it.
  Variant record = "something else";
  GenerateMessageDetailDialogResult(message, record);
  return record;
}

TEST(MessageDetailDialog, MapsConfirmAndCancelButtons) {
  // The buttons keep their order in the array, but the sure_ and cancel_ keys are filled by button
  // type: "confirm" comes second and still supplies sure_title.
  const Variant record =
      Record({-2000001, {2, "Title", "Content", {{true, 1, "cancel", "No", ""}, {false, 2, "confirm", "Yes", "/y"}}}});
  EXPECT_EQ(record, Map(R"({
      "error_code": -2000001, "is_empty": false, "type": 2, "is_toast": false, "title": "Title", "content": "Content",
      "buttons": [{"type": "cancel", "text": "No", "url": "", "action_type": 1, "url_need_param": true},
                  {"type": "confirm", "text": "Yes", "url": "/y", "action_type": 2, "url_need_param": false}],
      "is_single_button": false,
      "sure_title": "Yes", "sure_action_type": 2, "sure_action_url": "/y",
      "cancel_title": "No", "cancel_action_type": 1, "cancel_action_url": ""})"));
}

TEST(MessageDetailDialog, SingleButtonServesAsBothConfirmAndCancel) {
  // The type "odd" is neither confirm nor cancel, yet as the only button it fills both sets of
  // keys. Type 1 makes the record a toast, and a title without content counts as empty.
  const Variant one = Record({0, {1, "Title", "", {{false, 3, "odd", "OK", "/k"}}}});
  EXPECT_EQ(one["sure_title"], "OK");
  EXPECT_EQ(one["cancel_action_url"], "/k");
  EXPECT_EQ(one["is_single_button"], true);
  EXPECT_EQ(one["is_toast"], true);
  EXPECT_EQ(one["is_empty"], true);

  const Variant none = Record({0, {2, "Title", "Content", {}}});
  // Without buttons the array is present but empty, and the sure_ and cancel_ keys are left out
  // altogether.
  EXPECT_EQ(none["buttons"], Variant(VariantType::kArray));
  EXPECT_EQ(none["is_single_button"], true);
  EXPECT_FALSE(none.Has("sure_title") || none.Has("cancel_title"));
}

}  // namespace
}  // namespace velmo_common::utils::message_detail_dialog
