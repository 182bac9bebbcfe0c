/*
 * Encrypts watermark text and packs the cipher together with its MD5 checksum, and reverses this
 * after comparing the checksum. The process-wide key must be set first, and both directions need
 * the same one.
 */
#include "module_api/utils/web/text_watermark.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "util/crypto.h"

namespace velmo_common::utils::watermark {
namespace {

struct Watermark {
  std::string key;
};

std::string& Key() { return ProcessSingleton<Watermark>::Get().key; }

}  // namespace

void SetTextWaterMarkKey(const std::string& key) { Key() = key; }

void EncryptTextWaterMarkContent(std::string& content, std::string& signature) {
  // Leaves `signature` as it was too.
  if (content.empty()) {
    VELMO_LOG(Trace) << "encrypt_water-> watermark content empty";
    return;
  }
  const std::string cipher = util::crypto::EncryptAes(content, Key());
  if (cipher.empty()) {
    VELMO_LOG(Error) << "encrypt_water-> no usable watermark key";
    // Both are emptied so that the caller cannot go on to use the plain text as if it were
    // encrypted.
    content.clear();
    signature.clear();
    return;
  }
  signature = util::crypto::Md5(cipher);
  content = util::crypto::Encode64(cipher + signature);
}

std::string DecryptTextWaterMarkContent(const std::string& content, const std::string& signature) {
  if (content.empty() || signature.empty()) {
    VELMO_LOG(Trace) << "encrypt_water-> watermark decode param error";
    return "";
  }
  std::string cipher = util::crypto::Decode64(content);
  // Cuts the appended checksum off: with a signature of 32 characters, 80 decoded bytes leave 48
  // of cipher.
  if (cipher.size() >= signature.size()) cipher.resize(cipher.size() - signature.size());
  if (util::crypto::Md5(cipher) != signature) {
    VELMO_LOG(Trace) << "encrypt_water-> watermark sign check faild";
    return "";
  }
  return util::crypto::DecryptAes(cipher, Key());
}

}  // namespace velmo_common::utils::watermark
