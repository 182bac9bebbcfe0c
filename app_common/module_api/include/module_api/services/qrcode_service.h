#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "module_api/export.h"
#include "module_api/services/guarded.h"
#include "module_api/services/verify_qrcode_request.h"

namespace velmo {

class VELMO_EXPORT IQrcodeServiceDelegate {
 public:
  virtual void OnVerifyQrcodeResult(const VerifyQrcodeInfo& info, uint64_t request_id) = 0;
  virtual ~IQrcodeServiceDelegate() = default;
};

// Asks the server to check scanned QR codes before the client opens them.
//
// Thread-safe. Delegates run on whichever thread delivers the reply, under the service's lock: they may call the
// service, but must not wait for another thread that does.
class VELMO_EXPORT QrcodeService : public std::enable_shared_from_this<QrcodeService> {
 public:
  // Never returns null. The instance is destroyed at shutdown.
  static QrcodeService* SharedInstance();

  // Returns whether the check started. If so, `delegate` is called once, also on failure, and must stay alive until
  // then or until Cancel(). The caller chooses `request_id`, which need not be unique.
  bool VerifyQrcode(const std::string& qrcode, uint64_t request_id, IQrcodeServiceDelegate* delegate, bool with_token);

  // Drops the results of all pending checks with this id. Waits for delegate calls on other threads, so the delegate
  // may be destroyed as soon as this returns.
  void Cancel(uint64_t request_id);

 private:
  // Maps a number that is unique to each pending check to the caller's request id.
  Guarded<std::map<uint64_t, uint64_t>> pending_;
};

}  // namespace velmo
