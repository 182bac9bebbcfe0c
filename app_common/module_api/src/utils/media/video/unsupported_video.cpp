/*
 * Turns the reason that a model gives for an unusable video feature into localized prompt texts.
 * Both prompt functions look the reason up in one table: the alert gets a tip, a link text and,
 * for some reasons, a URL, while the description is one text with the feature's type filled in.
 * They return false if no reason is given or there is nowhere to write.
 */
#include "module_api/utils/media/video/unsupported_video.h"

#include <string>

#include "build_settings.h"
#include "module_api/utils/foundation/localized_text.h"
#include "utils/media/video/unsupported_video_help.h"

namespace velmo_common::utils::video {
namespace {

constexpr char kSupportPath[] = "/support-question-detail/131/index.html";
constexpr int kGenericDescription = 0xBFEADFFE_id;

struct Reason {
  const char* name;
  int hover_tip;
  int link_text;
  bool has_support_page;
  int description;
};

constexpr Reason kReasons[] = {
    {kSystemVersionUnsupported, 0x89633C96_id, 0x2BFEC428_id, false, 0x36478790_id},
    {"DriverUnsupported", 0xA88AFB53_id, 0x2254A002_id, true, 0x88857DD5_id},
    {"HardwareUnsupported", 0xBFD0E84B_id, 0x19124A35_id, true, kGenericDescription},
};

const Reason* FindReason(const Variant& info) {
  for (const Reason& reason : kReasons) {
    if (info.GetString(kUnsupportedReasonKey) == reason.name) return &reason;
  }
  return nullptr;
}

}  // namespace

std::string GetUnsupportedDeviceHelpUrl() {
  return std::string("https://") + build_settings::kSupportHost + kSupportPath;
}

bool GetVideoUnsupportAlertInfo(const Variant* info, Variant* result) {
  if (!info || !info->Has(kUnsupportedReasonKey) || !result) return false;
  const Reason* reason = FindReason(*info);
  // An unknown reason still returns true, but leaves `result` untouched.
  if (!reason) return true;
  result->Set("hover_tips", GetLocalizedString(reason->hover_tip));
  result->Set("link_btn_text", GetLocalizedString(reason->link_text));
  if (reason->has_support_page) result->Set("link_url", GetUnsupportedDeviceHelpUrl());
  return true;
}

bool GetVideoUnsupportDesc(const Variant* info, Variant* result) {
  if (!info || !info->Has(kUnsupportedReasonKey) || !result) return false;
  // Unlike the alert, an unknown reason gets a text here, the generic description.
  const Reason* reason = FindReason(*info);
  *result =
      FormatString(reason ? reason->description : kGenericDescription).Arg("function", info->GetString("type")).Str();
  return true;
}

}  // namespace velmo_common::utils::video
