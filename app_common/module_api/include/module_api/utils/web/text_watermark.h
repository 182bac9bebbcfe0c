#pragma once

#include <string>

#include "module_api/export.h"

// Encrypts and signs the content of text watermarks, with a key that all senders and receivers share.
namespace velmo_common::utils::watermark {

// Sets the 32-character key. There is no default. Call it at start-up, before other threads use these functions.
VELMO_EXPORT void SetTextWaterMarkKey(const std::string& key);

// Encrypts `content` in place and sets `signature`. Does nothing if `content` is empty. If there is no valid key,
// clears both so that the plain text is never sent.
VELMO_EXPORT void EncryptTextWaterMarkContent(std::string& content, std::string& signature);

// Returns the plain text, or an empty string if the signature does not match or the key is wrong.
VELMO_EXPORT std::string DecryptTextWaterMarkContent(const std::string& content, const std::string& signature);

}  // namespace velmo_common::utils::watermark
