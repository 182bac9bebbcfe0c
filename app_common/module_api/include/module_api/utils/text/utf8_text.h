#pragma once

#include <string>

#include "module_api/export.h"

// Measures and truncates UTF-8 strings without splitting a character. Limits and positions are in bytes.

// Returns the number of characters before the first NUL.
VELMO_EXPORT unsigned int GetUtf8Length(const std::string& text);

// Returns the approximate display width, counting an ASCII character as 1 and a Chinese character as 2.
VELMO_EXPORT unsigned int GetChineseStringCount(const std::string& text);

// Returns the first character boundary at or after `limit`, or the size of `text` if that is smaller.
VELMO_EXPORT unsigned int GetStringCutPosition(const std::string& text, unsigned int limit);

// Returns GetStringCutPosition(text, 2 * n).
VELMO_EXPORT unsigned int GetStringCharCount(const std::string& text, unsigned int n);

// Truncates `text` at GetStringCutPosition(text, limit) and appends `ellipsis`, which may be null. Returns `text`
// unchanged if there is nothing to remove.
VELMO_EXPORT std::string EllipsizeString(const std::string& text, unsigned int limit, const char* ellipsis);

// Like EllipsizeString(), but keeps the start and the end and puts `ellipsis` between them.
VELMO_EXPORT std::string EllipsizeStringMiddle(const std::string& text, unsigned int limit, const char* ellipsis);
