#include "util/crypto.h"

#include <curl/curl.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <random>

namespace util::crypto {
namespace {

constexpr size_t kNonceSize = 12, kTagSize = 16;

// Keeps OpenSSL usable during process exit, when singletons may still need a digest. The option only takes effect
// before OpenSSL's first use, which may be inside libcurl, so it is set when this library loads.
[[maybe_unused]] const int kOpenSslInitialized = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* Bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// Returns a context that is ready to encrypt or decrypt. Returns null on failure, or if the key is not 16 or 32 bytes
// long.
CipherContext StartAes(const std::string& key, const std::string& nonce, bool encrypt) {
  CipherContext context(nullptr, EVP_CIPHER_CTX_free);
  const EVP_CIPHER* cipher = key.size() == 16 ? EVP_aes_128_gcm() : key.size() == 32 ? EVP_aes_256_gcm() : nullptr;
  if (!cipher) return context;
  context.reset(EVP_CIPHER_CTX_new());
  if (!EVP_CipherInit_ex2(context.get(), cipher, Bytes(key), Bytes(nonce), encrypt, nullptr)) context.reset();
  return context;
}

// Copies and frees a string that curl allocated. Returns an empty string for null.
std::string Take(char* text, size_t length) {
  std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
  return text ? std::string(text, length) : "";
}

}  // namespace

std::string Md5(const std::string& bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  unsigned char digest[EVP_MAX_MD_SIZE];
  size_t size = 0;
  EVP_Q_digest(nullptr, "MD5", nullptr, bytes.data(), bytes.size(), digest, &size);
  std::string text;
  for (size_t i = 0; i < size; ++i) text += {kDigits[digest[i] >> 4], kDigits[digest[i] & 0xF]};
  return text;
}

std::string EncryptAes(const std::string& plain, const std::string& key) {
  std::string nonce(kNonceSize, '\0'), cipher(plain.size(), '\0'), tag(kTagSize, '\0');
  int length = 0;
  if (RAND_bytes(Bytes(nonce), kNonceSize) != 1) return "";
  CipherContext context = StartAes(key, nonce, true);
  if (!context || !EVP_CipherUpdate(context.get(), Bytes(cipher), &length, Bytes(plain), plain.size()) ||
      !EVP_CipherFinal_ex(context.get(), nullptr, &length) ||
      !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data())) {
    return "";
  }
  return nonce + cipher + tag;
}

std::string DecryptAes(const std::string& cipher, const std::string& key) {
  if (cipher.size() < kNonceSize + kTagSize) return "";
  std::string plain(cipher.size() - kNonceSize - kTagSize, '\0'), tag = cipher.substr(cipher.size() - kTagSize);
  int length = 0;
  CipherContext context = StartAes(key, cipher.substr(0, kNonceSize), false);
  if (!context || !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()) ||
      !EVP_CipherUpdate(context.get(), Bytes(plain), &length, Bytes(cipher) + kNonceSize, plain.size()) ||
      EVP_CipherFinal_ex(context.get(), nullptr, &length) != 1) {  // authentication failed, so discard the plaintext
    return "";
  }
  return plain;
}

std::string Encode64(const std::string& bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '\0');  // OpenSSL's trailing NUL lands on the string's terminator
  EVP_EncodeBlock(Bytes(text), Bytes(bytes), bytes.size());
  return text;
}

std::string Decode64(const std::string& text) {
  std::string bytes(text.size() / 4 * 3, '\0');
  if (EVP_DecodeBlock(Bytes(bytes), Bytes(text), text.size()) < 0) return "";
  size_t padding = text.size() - (text.find_last_not_of('=') + 1);
  bytes.resize(bytes.size() - std::min(padding, bytes.size()));
  // OpenSSL accepts whitespace and misplaced padding, so validate by encoding again.
  return Encode64(bytes) == text ? bytes : "";
}

std::string RawUrlEncode(const std::string& text) {
  char* encoded = curl_easy_escape(nullptr, text.data(), text.size());
  return Take(encoded, encoded ? std::strlen(encoded) : 0);
}

std::string UrlDecode(const std::string& text) {
  int length = 0;
  char* decoded = curl_easy_unescape(nullptr, text.data(), text.size(), &length);
  return Take(decoded, length);
}

int GenerateRandomInt(int low, int high) {
  if (high <= low) return low;
  std::random_device source;  // the system's secure random source
  return std::uniform_int_distribution(low, high)(source);
}

int GenerateRandomIndex(int count) { return GenerateRandomInt(0, count - 1); }

}  // namespace util::crypto
