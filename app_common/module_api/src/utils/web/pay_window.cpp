/*
 * Fills the parameter map for web windows whose size the user cannot change, with a preset for the
 * pay window.
 */
#include "utils/web/pay_window.h"

#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"

namespace velmo_common::utils::web {
namespace {

constexpr int kTitle = 0xDD70591E_id;
constexpr int kWidth = 680;
constexpr int kHeight = 627;

}  // namespace

void AddFixedWindowParams(Variant& parameters, int width, int height) {
  // Overwrites earlier values under these keys, so a caller's own changes must come afterwards.
  parameters.Set("wnd_size_width", width);
  parameters.Set("wnd_size_height", height);
  parameters.Set("show_max_btn", false);
  parameters.Set("show_min_btn", false);
  parameters.Set("fix_size", true);
  parameters.Set("hide_toolbar", true);
}

void AddPayWindowParams(Variant& parameters) {
  // The title is formatted on each call with the current application name.
  parameters.Set("web_view_title", FormatString(kTitle).Arg("app_name", context::GetAppName()).Str());
  AddFixedWindowParams(parameters, kWidth, kHeight);
}

}  // namespace velmo_common::utils::web
