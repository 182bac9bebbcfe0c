/*
 * Encrypts watermark text and checks that it comes back only with the same key, content and
 * signature. The key is state shared by later calls, so each test sets it before encrypting.
 * Encryption replaces the content in place and fills in the signature, and a failed decryption
 * gives an empty string.
 */
#include "module_api/utils/web/text_watermark.h"

#include <gtest/gtest.h>

#include "testing/client.h"
#include "util/crypto.h"

namespace velmo_common::utils::watermark {
namespace {

TEST(TextWatermark, DecryptsOnlyWithTheRightKeyAndSignature) {
  platform_test::Client client;
  SetTextWaterMarkKey("0123456789abcdef0123456789ABCDEF");
  std::string content = "Ann 12:30", signature;
  EncryptTextWaterMarkContent(content, signature);
  EXPECT_EQ(util::crypto::Decode64(content).find("Ann"), std::string::npos);
  EXPECT_EQ(DecryptTextWaterMarkContent(content, signature), "Ann 12:30");

  EXPECT_EQ(DecryptTextWaterMarkContent(content, std::string(signature.rbegin(), signature.rend())), "");
  // Picks a first character that surely differs from the present one.
  const std::string damaged = (content[0] == 'x' ? "y" : "x") + content.substr(1);
  EXPECT_EQ(DecryptTextWaterMarkContent(damaged, signature), "");
  EXPECT_EQ(DecryptTextWaterMarkContent("YQ==", signature), "");
  EXPECT_EQ(DecryptTextWaterMarkContent(content, ""), "");
  // Content encrypted under the earlier key becomes unreadable once the key is replaced.
  SetTextWaterMarkKey("another 89abcdef0123456789ABCDEF");
  EXPECT_EQ(DecryptTextWaterMarkContent(content, signature), "");

  std::string none;
  EncryptTextWaterMarkContent(none, signature);
  EXPECT_FALSE(signature.empty());  // Empty content leaves the signature unchanged.
}

TEST(TextWatermark, ClearsTheContentIfTheKeyIsInvalid) {
  platform_test::Client client;
  for (const std::string key : {"", "short"}) {
    SetTextWaterMarkKey(key);
    // The old signature must go too, or it would seem to belong to the emptied content.
    std::string content = "Ann", signature = "old";
    EncryptTextWaterMarkContent(content, signature);
    EXPECT_EQ(content + signature, "");
  }
}

}  // namespace
}  // namespace velmo_common::utils::watermark
