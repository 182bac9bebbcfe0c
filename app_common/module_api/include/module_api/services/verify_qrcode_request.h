#pragma once

#include <cstdint>
#include <string>

#include "base/json.h"
#include "module_api/export.h"
#include "velmosdk/cgi.h"

namespace velmo {

// The server's verdict on a scanned QR code. Check `biz_code` first: if it is not 0, the check failed, and the trust
// type and open type are only defaults.
struct VerifyQrcodeInfo {
  static constexpr int32_t kDefaultTrustType = 2;
  static constexpr int32_t kDefaultOpenType = 1;

  std::string qrcode;
  int64_t biz_code = 0;  // -1 if the check failed without a code from the server.
  std::string msg;

  // The server defines the values of both types.
  int32_t trust_type = kDefaultTrustType;
  int32_t open_type = kDefaultOpenType;

  std::string redirect;

  // The texts of the warning to show. They are set only for trust type 1.
  std::string warning_title;
  std::string warning_msg;
  std::string warning_confirm;
  std::string warning_cancel;
};

struct VerifyQrcodeResult : velmosdk::plugin::Result {
  VerifyQrcodeInfo info;
};

// Asks the server to check the domain of a QR code. Most callers should use QrcodeService instead.
//
// The callback of Run() always receives a VerifyQrcodeResult.
class VELMO_EXPORT VerifyQrcodeRequest : public velmosdk::plugin::VelmoSignalRequest {
 public:
  VerifyQrcodeRequest* InitData(const std::string& qrcode, bool with_token);

 protected:
  void HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                         const base::json::JsonValue& root) override;

 private:
  // Returns false if the reply has no "data" object, or if its trust type is not an integer.
  bool ParseData(VerifyQrcodeResult& record, const base::json::JsonValue& root);

  std::string qrcode_;
};

}  // namespace velmo
