#pragma once

#include <string>

// Hashing, encryption, encodings and random numbers.

namespace util::crypto {

// Returns 32 lower-case hexadecimal digits.
std::string Md5(const std::string& bytes);

// AES-GCM with a key of 16 or 32 bytes. The encrypted form is a random 12-byte nonce, the ciphertext and a 16-byte tag.
// These return "" if the key has another length; DecryptAes() also if the key is wrong or the input is damaged.
std::string EncryptAes(const std::string& plain, const std::string& key);
std::string DecryptAes(const std::string& cipher, const std::string& key);

// Returns padded Base64 without line breaks.
std::string Encode64(const std::string& bytes);

// Returns "" if `text` is not valid Base64.
std::string Decode64(const std::string& text);

// Percent-encodes everything except letters, digits and "-_.~".
std::string RawUrlEncode(const std::string& text);

// Decodes %XX sequences. Leaves "+" and malformed sequences unchanged.
std::string UrlDecode(const std::string& text);

// Returns a number from `low` to `high` inclusive. Uses a secure source, even in tests.
int GenerateRandomInt(int low, int high);

// Returns a number from 0 to `count` - 1, or 0 if that range is empty.
int GenerateRandomIndex(int count);

}  // namespace util::crypto
