#pragma once

#include <cstdint>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The folders of local recordings, and their conversion (transcoding) into playable files.
namespace velmo_common::utils::record {

// ---- Folders and file names ----

// Returns the default folder, which may not exist yet.
VELMO_EXPORT std::string GetDefaultRecordPath();

// Returns the default folder of the international edition, or an empty string if the user has no documents folder.
VELMO_EXPORT std::string GetPiloraMeetingDefaultRecordPath();

// Returns whether a file can be created in the folder `path`.
VELMO_EXPORT bool CheckFilePathAvailable(std::string path);

// Also returns true if the folder does not exist.
VELMO_EXPORT bool IsDirEmpty(const std::string& path);

// Removes the characters that Windows forbids in file names. If only dots and spaces are left, as in "..", `name`
// becomes empty.
VELMO_EXPORT void RemoveInvalidChars(std::string& name);

// These set and return whether the user has chosen a folder. This cannot be undone. Main thread only.
VELMO_EXPORT void MarkUserSelectedLocalRecordPath();
VELMO_EXPORT bool GetUserSelectedLocalRecordPath();

// Returns the name of a kind of device, such as "Windows", or "Unknown".
VELMO_EXPORT std::string GetRecordInstanceName(int instance_kind);

// ---- Transcoding ----

// Gets the full paths of the running program and of the transcoding library.
VELMO_EXPORT void GetTranscodeExecuteFilePath(std::string& executable, std::string& library);

// Returns the path of the converted file, without an extension.
VELMO_EXPORT std::string GetTransocdeOutputFileName(const std::string& input_path);

// Shows the alert for a failed conversion and returns its id. `error` is {result: int64, error_title, message,
// video_full_path: string}. If files of the recording are missing, the alert offers to open their folder instead, and
// `positive_text` and `callback` are not used. `callback` is not called after the view model is destroyed. Main thread
// only.
VELMO_EXPORT int64_t DoAlertTranscodeError(framework::UIViewModel* view_model, const Variant* error,
                                           const std::string& positive_text,
                                           framework::UIViewModel::InteractiveFunc&& callback);

}  // namespace velmo_common::utils::record
