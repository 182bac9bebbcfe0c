#pragma once

#include <string>

#include "module_api/export.h"

// Counting and cutting UTF-8 texts, never inside a character. Sizes, limits and positions are bytes.

VELMO_EXPORT unsigned int GetUtf8Length(const std::string& text);  // characters, up to the first NUL
// Half-width places: a letter takes 1, a Chinese character 2.
VELMO_EXPORT unsigned int GetChineseStringCount(const std::string& text);

// The first end of a character at or behind `limit`, at most the text's size.
VELMO_EXPORT unsigned int GetStringCutPosition(const std::string& text, unsigned int limit);
VELMO_EXPORT unsigned int GetStringCharCount(const std::string& text, unsigned int n);  // the same for 2 * n

// The text itself when it has no more than `limit`; else its start, or its start and its end, with the ellipsis, which
// may be null.
VELMO_EXPORT std::string EllipsizeString(const std::string& text, unsigned int limit, const char* ellipsis);
VELMO_EXPORT std::string EllipsizeStringMiddle(const std::string& text, unsigned int limit, const char* ellipsis);
