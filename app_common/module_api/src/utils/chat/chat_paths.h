#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// Building blocks for the paths of chat files. None of them creates a folder.
namespace velmo::chat {

constexpr char kImageFolderName[] = "image";

// Return the product's own IM folder, and the IM folder that is in use, which may be inside a custom folder.
std::string OwnImFolder();
std::string EffectiveImFolder();

// Returns the parent of all picture folders in the effective IM folder.
std::string ImageFolder();

// Returns whether `meeting_id` may be used as the name of a folder: it is not empty and contains only digits.
bool IsValidMeetingId(const std::string& meeting_id);

// Returns an empty string outside a meeting.
std::string CurrentMeetingId();

// Returns the main meeting's id while the user is in a breakout room, and otherwise `meeting_id`.
std::string MainMeetingIdOr(const std::string& meeting_id);

// Returns the part of `path` after its last folder named "IM", or the whole path if there is no such folder. Returns an
// empty string if that part contains the name of a device or a name of only dots and spaces, such as "..".
std::string PathBelowImFolder(const std::string& path);
bool ContainsImFolder(const std::string& path);

// Returns `path`, which was read from `message`, if it may be passed to a file function or to the view. Returns an
// empty string if another person sent the message and `path` is a URL, or a network or device path outside the IM
// folders.
std::string UsablePath(const Variant& message, const std::string& path);

}  // namespace velmo::chat
