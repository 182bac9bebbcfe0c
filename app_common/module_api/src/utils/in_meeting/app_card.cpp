/*
 * Turns the JSON text nested in a shared app card into a cleaned Variant.
 */
#include "utils/in_meeting/app_card.h"

#include "utils/in_meeting/received_paths.h"

namespace velmo_common::utils::app_card {

Variant ParseAppInfo(const base::json::JsonValue& card) {
  Variant app = Variant::FromJsonStr(card["app_info"].AsString());
  for (const char* key : {"image", "icon", "night_icon", "url"}) {
    // A key that is absent or not a string is skipped, so the loop adds no fields.
    if (app.Get(key).IsString()) app.Set(key, SafeUrl(app.GetString(key)));
  }
  for (const char* key : {"power_flag", "open_debug"}) app.Remove(key);
  return app;
}

}  // namespace velmo_common::utils::app_card
