#pragma once

#include <string>

// Counting and cutting UTF-8 texts, never inside a character. Sizes, limits and positions are bytes.

unsigned int GetUtf8Length(const std::string& text);  // characters, up to the first NUL
// Half-width places: a letter takes 1, a Chinese character 2.
unsigned int GetChineseStringCount(const std::string& text);

// The first end of a character at or behind `limit`, at most the text's size.
unsigned int GetStringCutPosition(const std::string& text, unsigned int limit);
unsigned int GetStringCharCount(const std::string& text, unsigned int n);  // the same for 2 * n

// The text itself when it has no more than `limit`; else its start, or its start and its end, with the ellipsis, which
// may be null.
std::string EllipsizeString(const std::string& text, unsigned int limit, const char* ellipsis);
std::string EllipsizeStringMiddle(const std::string& text, unsigned int limit, const char* ellipsis);
