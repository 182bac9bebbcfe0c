#pragma once

#include <cstddef>
#include <string>

namespace util::crypto {

std::string Md5(const std::string& bytes);  // 32 lower-case hexadecimal digits, everywhere
std::string Md5(const void* bytes, size_t length);
std::string EncodeHex(const void* bytes, size_t length);  // lower case

// Key of 16 or 32 characters. AES-GCM: a random nonce of 12 bytes, the cipher text, a tag of 16 bytes. Damaged input, a
// wrong key or a key of another length gives "".
std::string EncryptAes(const std::string& plain, const std::string& key);
std::string DecryptAes(const std::string& cipher, const std::string& key);

std::string Encode64(const std::string& bytes);  // Base64, padded, one line
std::string Decode64(const std::string& text);   // invalid text gives ""

std::string RawUrlEncode(const std::string& text);  // all but letters, digits and -_.~ as %XX
std::string UrlDecode(const std::string& text);     // %XX only; "+" stays, a broken %X stays

int GenerateRandomInt(int low, int high);  // both ends included; from a secure source, also under test
int GenerateRandomIndex(int count);        // 0 to count - 1; 0 also for an empty range

}  // namespace util::crypto
