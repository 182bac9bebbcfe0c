/*
 * Checks hashing, encryption, the two text encodings and the random numbers. Known values pin down
 * the exact output where it is fixed, and round trips over all 256 byte values cover the rest.
 * Decryption and Base64 decoding report bad input by returning an empty string.
 */
#include "util/crypto.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#include <set>

#include "base/scope_singleton.h"

namespace util::crypto {
namespace {

const std::string kKey(16, 'k'), kLongKey(32, 'k');

std::string AllBytes() {
  std::string bytes;
  // The counter is an int because a char could never reach 256, and the loop would not end.
  for (int byte = 0; byte < 256; ++byte) bytes += static_cast<char>(byte);
  return bytes;
}

TEST(Md5, ReturnsLowerCaseHex) {
  EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
}

// A singleton may save a preference at exit, and the names of the preference stores contain a digest.
TEST(Md5DeathTest, WorksWhileSingletonsAreDestroyedAtExit) {
  // This style starts the program anew for the child process, so OpenSSL is still unused there,
  // whatever tests ran before.
  testing::GTEST_FLAG(death_test_style) = "threadsafe";
  auto run_and_exit = [] {
    base::RegisterScopeSingleton(nullptr, [] { std::cerr << Md5(""); });
    Md5("");  // OpenSSL is first used after the singleton was created, so its exit handler would run earlier
    std::exit(0);
  };
  EXPECT_EXIT(run_and_exit(), testing::ExitedWithCode(0), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST(Aes, RoundTripsWithAFreshNonce) {
  for (const std::string& key : {kKey, kLongKey}) {
    std::string cipher = EncryptAes(AllBytes(), key);
    // The cipher is 28 bytes longer than the text, with either key length.
    EXPECT_EQ(cipher.size(), 12 + 256 + 16u);
    EXPECT_EQ(DecryptAes(cipher, key), AllBytes());
    EXPECT_NE(EncryptAes(AllBytes(), key), cipher);
  }
}

TEST(Aes, ReturnsEmptyForCorruptDataOrWrongKey) {
  std::string cipher = EncryptAes("secret", kKey);
  // Flips one bit in each byte in turn and also cuts the cipher at each shorter length, so damage
  // at any position is covered.
  for (size_t i = 0; i < cipher.size(); ++i) {
    std::string damaged = cipher;
    damaged[i] ^= 1;
    EXPECT_EQ(DecryptAes(damaged, kKey), "") << i;
    EXPECT_EQ(DecryptAes(cipher.substr(0, i), kKey), "") << i;
  }
  EXPECT_EQ(DecryptAes(cipher, std::string(16, 'x')), "");
  EXPECT_EQ(DecryptAes(cipher, kLongKey), "");
  EXPECT_EQ(DecryptAes(cipher, "short"), "");
  EXPECT_EQ(EncryptAes("secret", ""), "");
}

TEST(Base64, RoundTripsAndRejectsInvalidInput) {
  for (size_t length : {0, 1, 2, 3, 256}) {
    // Takes the last `length` bytes, so that short inputs have high values: length 2 gives 0xFE
    // 0xFF.
    std::string bytes = AllBytes().substr(256 - length);
    EXPECT_EQ(Decode64(Encode64(bytes)), bytes);
  }
  EXPECT_EQ(Encode64("\xFB\xFF!"), "+/8h");
  // These have missing, surplus or misplaced padding, white space, characters of the URL-safe
  // alphabet, or a leftover character.
  for (const char* text : {"YQ", "YQ=", "Y===", "====", "YQ==YQ==", "Y Q=", "YWJj\n", "YW-_", "YWJjZ"}) {
    EXPECT_EQ(Decode64(text), "") << text;
  }
}

TEST(UrlEncoding, EscapesAllButUnreservedCharacters) {
  EXPECT_EQ(RawUrlEncode("aZ09-_.~ +&=/%é"), "aZ09-_.~%20%2B%26%3D%2F%25%C3%A9");
  EXPECT_EQ(UrlDecode(RawUrlEncode(AllBytes())), AllBytes());
  // A plus sign is not turned into a space, and a percent sign without two hex digits after it
  // stays as it is.
  EXPECT_EQ(UrlDecode("a+b%2fc%%zz%4"), "a+b/c%%zz%4");
  EXPECT_EQ(UrlDecode(""), "");
}

TEST(Random, CoversExactlyTheInclusiveRange) {
  std::set<int> seen;
  for (int i = 0; i < 1000; ++i) seen.insert(GenerateRandomInt(-1, 1));
  EXPECT_EQ(seen, (std::set{-1, 0, 1}));
  EXPECT_EQ(GenerateRandomIndex(1), 0);
  // A count of 0 also gives 0, so callers have to check for an empty container themselves.
  EXPECT_EQ(GenerateRandomIndex(0), 0);
}

}  // namespace
}  // namespace util::crypto
