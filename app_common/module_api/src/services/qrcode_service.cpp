#include "module_api/services/qrcode_service.h"

#include <atomic>
#include <iterator>

#include "module_api/utils/foundation/while_alive.h"
#include "services/request_helpers.h"
#include "utils/foundation/shared_scope_singleton.h"

namespace velmo {
namespace {

std::atomic<uint64_t> last_check_number{0};

}  // namespace

QrcodeService* QrcodeService::SharedInstance() { return velmo_common::utils::GetSharedScopeSingleton<QrcodeService>(); }

bool QrcodeService::VerifyQrcode(const std::string& qrcode, uint64_t request_id, IQrcodeServiceDelegate* delegate,
                                 bool with_token) {
  if (!delegate) return false;
  const uint64_t number = ++last_check_number;
  pending_.With([&](auto& pending) { pending.emplace(number, request_id); });

  const auto on_reply = [this, number, request_id, delegate](const VerifyQrcodeResult* record) {
    pending_.With([&](auto& pending) {
      if (pending.erase(number)) delegate->OnVerifyQrcodeResult(record->info, request_id);
    });
  };
  const bool started = SendRequest<VerifyQrcodeRequest, VerifyQrcodeResult>(
      velmo_common::utils::WhileAlive(this, on_reply), qrcode, with_token);
  if (!started) pending_.With([&](auto& pending) { pending.erase(number); });
  return started;
}

void QrcodeService::Cancel(uint64_t request_id) {
  pending_.With([&](auto& pending) {
    for (auto it = pending.begin(); it != pending.end();)
      it = it->second == request_id ? pending.erase(it) : std::next(it);
  });
}

}  // namespace velmo
