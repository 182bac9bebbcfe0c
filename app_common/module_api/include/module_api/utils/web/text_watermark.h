#pragma once

#include <string>

#include "module_api/export.h"

// The content of a text watermark travels encrypted and signed, with a key that all who write or read it share.
namespace velmo_common::utils::watermark {

// At start-up, before any other thread is at work: 32 characters. There is no default.
VELMO_EXPORT void SetTextWaterMarkKey(const std::string& key);

// Replaces the plain text by its encrypted form and hands out the signature. An empty text stays as it is. Without a
// usable key both are empty, so that no plain text goes out.
VELMO_EXPORT void EncryptTextWaterMarkContent(std::string& content, std::string& signature);
// The plain text; empty when the signature doesn't fit or the key is another.
VELMO_EXPORT std::string DecryptTextWaterMarkContent(const std::string& content, const std::string& signature);

}  // namespace velmo_common::utils::watermark
