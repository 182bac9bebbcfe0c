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
// Thread-safe. Delegates run on whichever thread delivers the reply, so calls may overlap. No lock is held, and they
// may call any service. Shutdown waits for running delegates, and none is called afterwards.
class VELMO_EXPORT QrcodeService : public std::enable_shared_from_this<QrcodeService> {
 public:
  // Never returns null. The instance is destroyed at shutdown.
  static QrcodeService* SharedInstance();

  // Returns whether the check started. If so, `delegate` is called once, also on failure, and must stay alive until
  // then or until Cancel(). The caller chooses `request_id`, which need not be unique.
  bool VerifyQrcode(const std::string& qrcode, uint64_t request_id, IQrcodeServiceDelegate* delegate, bool with_token);

  // Drops the results of all pending checks with this id. If another thread is delivering one of them, waits for it, so
  // the delegate may be destroyed as soon as this returns. Don't hold a lock that the delegate needs. If two running
  // delegates cancel or remove each other, the first to do so may be destroyed while it waits.
  void Cancel(uint64_t request_id);

 private:
  friend struct SharedServices;

  struct State {
    // Maps a number that is unique to each pending check to the caller's request id.
    std::map<uint64_t, uint64_t> pending;

    bool stopped = false;
  };

  // Stops calling delegates, and waits for the running ones.
  void Stop();

  Guarded<State> state_;
};

}  // namespace velmo
