/*
 * Picks folders and file names for local recordings and shows the alerts for a failed transcode.
 * The path helpers keep no state, apart from one setting that notes that the user chose a folder.
 * Alerts start in DoAlertTranscodeError, which sends an error with the result kResourcesMissing to
 * an alert that opens the recording's folder, and other errors to an alert that runs the caller's
 * callback. Both kinds get their texts from MakeTranscodeAlert and appear through CreateAndShow,
 * so a callback has to be attached between those two steps.
 */
#include "module_api/utils/recording/local_recording.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/foundation/while_alive.h"
#include "util/convert.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "util/system.h"
#include "utils/foundation/common_texts.h"
#include "utils/system/executable_path.h"
#include "velmosdk/environment.h"
#include "windows/shell.h"

namespace velmo_common::utils::record {
namespace {

using framework::UIViewModel;
using util::convert::ConvertSensitiveMask;
using util::file::MakeFilePath;
namespace environment = velmosdk::utils::environment;

constexpr SettingItem<bool> kUserSelectedFolder{"local.record.user.select.file.mark.key", false};

// SHGetFolderPathW is not told the buffer size and may write up to MAX_PATH (260) characters, so
// the buffer must not get smaller.
constexpr size_t kPathBufferSize = 261;

// The kinds have gaps (5 and 7 to 11), so this list is searched by value and must not be indexed.
constexpr std::pair<int, const char*> kInstanceNames[] = {
    {1, "Windows"}, {2, "Mac"}, {3, "Android"}, {4, "iPhone"}, {6, "iPad"}, {12, "Apple Vision Pro"},
};

constexpr int kOpenFolder = 0x814440D3_id;
constexpr int kAlertType = 1;
constexpr int64_t kResourcesMissing = -9995;

// The test `c > 0` keeps the bytes of multi-byte UTF-8 characters, which are negative where char
// is signed. It also lets a NUL through, which RemoveInvalidChars handles itself.
bool IsForbiddenInFileName(char c) {
  const bool is_control = c > 0 && c < ' ';
  return is_control || std::string_view(R"(:*?/\"<>|)").find(c) != std::string_view::npos;
}

UIViewModel::AlertBuilder MakeTranscodeAlert(UIViewModel* view_model, const Variant& error,
                                             const std::string& positive_text) {
  auto alert = MakeAlert(view_model, {error.GetString("error_title"), error.GetString("message"), positive_text,
                                      GetLocalizedString(common_texts::kCancel)});
  alert.SetTopMost(false).SetFrozenMode(false).SetType(kAlertType);
  return alert;
}

int64_t CreateAndShow(UIViewModel::AlertBuilder& alert) {
  const int64_t id = alert.Create();
  alert.Show();
  return id;
}

// The callback keeps its own path, because the button is pressed after `error` may be gone. It
// does not touch the view model, so it needs no WhileAlive.
int64_t ShowTranscodeErrorAlert(UIViewModel* view_model, const Variant& error) {
  analytics::LogEvent("event_resourcesmiss_explore");
  auto alert = MakeTranscodeAlert(view_model, error, view_model->GetLocalizedString(kOpenFolder));
  alert.SetInteractiveFunc([path = error.GetString("video_full_path")](int64_t, int button, Variant*) {
    if (button == UIViewModel::kPositive) util::system::OpenDirectory(util::file::GetParentDir(path), path);
  });
  return CreateAndShow(alert);
}

}  // namespace

// ---- Folders and file names ----

std::string GetDefaultRecordPath() {
  return MakeFilePath(util::file::GetParentDir(environment::GetGlobalDirectory()), "MeetingRecords");
}

// The call's result is not examined: if it writes nothing, the zeroed buffer reads as an empty
// string. The empty test then returns "" instead of a bare relative folder name.
std::string GetPiloraMeetingDefaultRecordPath() {
  char16_t buffer[kPathBufferSize] = {};
  windows::SHGetFolderPathW(windows::CSIDL_PERSONAL, buffer);
  const std::string documents = util::stringhelp::UnicodeToUtf8(buffer);
  return documents.empty() ? "" : MakeFilePath(documents, "PiloraMeeting");
}

// Tests the folder by trying a file name in it. An empty path is refused before the file system is
// asked. Both log lines mask the path, since it can contain a user name.
bool CheckFilePathAvailable(std::string path) {
  const std::string probe = MakeFilePath(path, "velmo_record_write_permission_tmp");
  VELMO_LOG(Trace) << "check create temp file:" << ConvertSensitiveMask(probe);
  if (!path.empty() && util::file::CanCreateFile(probe)) return true;
  VELMO_LOG(Warning) << "user select path:" << ConvertSensitiveMask(path) << "not available";
  return false;
}

// The first entry settles the answer and ends the enumeration. If the callback never runs, the
// result is true.
bool IsDirEmpty(const std::string& path) {
  bool is_empty = true;
  util::file::EnumDir(path, [&is_empty](const std::string&, bool, bool& go_on) {
    is_empty = false;
    go_on = false;
  });
  return is_empty;
}

// Removal has to come first, because a name like "..?" turns into ".." only then. For example,
// "a/b: c" becomes "ab c", while "../" ends up empty. Callers must be ready for an empty name.
void RemoveInvalidChars(std::string& name) {
  name.erase(std::remove_if(name.begin(), name.end(), IsForbiddenInFileName), name.end());
  // The file system ends a name at a NUL, and Windows drops trailing dots and spaces. Either could disguise "..".
  const size_t first_other = name.find_first_not_of(". ");
  // The npos test guards the index after it, and it also covers a name that is already empty.
  if (first_other == std::string::npos || name[first_other] == '\0') name.clear();
}

void MarkUserSelectedLocalRecordPath() { kUserSelectedFolder.SetThroughFunction4(true); }
bool GetUserSelectedLocalRecordPath() { return kUserSelectedFolder.Get(); }

std::string GetRecordInstanceName(int instance_kind) {
  for (const auto& [kind, name] : kInstanceNames) {
    if (kind == instance_kind) return name;
  }
  return "Unknown";
}

// ---- Transcoding ----

void GetTranscodeExecuteFilePath(std::string& executable, std::string& library) {
  executable = util::stringhelp::UnicodeToUtf8(GetExecutablePath());
  library = MakeFilePath(environment::GetInstallDir(), "transcode.dll");
}

// Only the name part is rewritten, so a folder that contains the same prefix stays as it is.
// "double_click_to_convert_01" becomes "meeting_01".
std::string GetTransocdeOutputFileName(const std::string& input_path) {
  std::string folder, name, extension;
  util::file::ParseFullPath(input_path, folder, name, extension);
  return MakeFilePath(folder, util::stringhelp::ReplaceAll(name, "double_click_to_convert_", "meeting_"));
}

// Returns 0 without a view model, otherwise the alert's id. A null error is read as the null
// variant. For kResourcesMissing, `positive_text` and `callback` go unused, since that alert
// brings its own.
int64_t DoAlertTranscodeError(UIViewModel* view_model, const Variant* error, const std::string& positive_text,
                              UIViewModel::InteractiveFunc&& callback) {
  if (!view_model) return 0;
  const Variant& record = error ? *error : Variant::Null();
  if (record.GetInteger("result") == kResourcesMissing) return ShowTranscodeErrorAlert(view_model, record);
  auto alert = MakeTranscodeAlert(view_model, record, positive_text);
  if (callback) alert.SetInteractiveFunc(WhileAlive(view_model, std::move(callback)));
  return CreateAndShow(alert.SetIndependentWindow(false));
}

}  // namespace velmo_common::utils::record
