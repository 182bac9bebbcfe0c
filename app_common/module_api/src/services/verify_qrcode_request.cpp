#include "module_api/services/verify_qrcode_request.h"

#include "module_api/utils/foundation/log.h"
#include "services/request_helpers.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using base::json::JsonValue;
using velmosdk::utils::safety::ToSafeString;

constexpr char kPath[] = "/v2/common/scan/check-domain";
constexpr int32_t kTrustTypeWithWarning = 1;
constexpr int64_t kCheckFailed = -1;

}  // namespace

VerifyQrcodeRequest* VerifyQrcodeRequest::InitData(const std::string& qrcode, bool with_token) {
  qrcode_ = qrcode;
  const std::string full_url = velmosdk::utils::cgi::MakeCgiCommonUrlPath(kPath);
  VELMO_LOG(Trace) << "verify qrcode : qrcode=" << ToSafeString(qrcode) << ", url=" << full_url;
  PreparePost(this, full_url)->WithToken(with_token)->WithSign(true)->AddParams("qrcode", qrcode);
  return this;
}

void VerifyQrcodeRequest::HandleBizResponse(bool success, const velmosdk::plugin::Result& result,
                                            const JsonValue& root) {
  VELMO_LOG(Trace) << "verify qrcode : qrcode=" << ToSafeString(qrcode_) << ", suc=" << success
                   << ", status_code=" << result.status_code << ", biz_code=" << result.biz_code
                   << ", msg=" << result.message;
  VerifyQrcodeResult record{result, {}};
  record.info.qrcode = qrcode_;
  record.info.biz_code = result.biz_code;
  record.info.msg = result.message;

  // Without an error code, callers would take the default types for the server's verdict.
  const bool checked = success && ParseData(record, root);
  if (!checked && result.biz_code == 0) record.info.biz_code = kCheckFailed;

  if (callback_) {
    callback_(&record);
  } else {
    VELMO_LOG(Error) << "verify qrcode callback has not set";
  }
}

bool VerifyQrcodeRequest::ParseData(VerifyQrcodeResult& record, const JsonValue& root) {
  const JsonValue data = root["data"];
  if (!data.IsObject()) {
    VELMO_LOG(Warning) << "verify qrcode data is not a object!";
    return false;
  }
  if (data.Contain("trust_type") && !data["trust_type"].IsInteger()) {
    VELMO_LOG(Warning) << "verify qrcode trust_type is not an integer";
    return false;
  }

  VerifyQrcodeInfo& info = record.info;
  ReadField(data, "trust_type", info.trust_type);
  ReadField(data, "open_type", info.open_type);
  ReadField(data, "redirect", info.redirect);
  if (info.trust_type == kTrustTypeWithWarning) {
    ReadField(data, "warning_title", info.warning_title);
    ReadField(data, "warning_msg", info.warning_msg);
    ReadField(data, "warning_confirm", info.warning_confirm);
    ReadField(data, "warning_cancel", info.warning_cancel);
  }
  return true;
}

}  // namespace velmo
