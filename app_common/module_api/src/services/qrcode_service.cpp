#include "module_api/services/qrcode_service.h"

#include <atomic>
#include <iterator>
#include <optional>

#include "module_api/utils/foundation/while_alive.h"
#include "services/request_helpers.h"
#include "services/running_call.h"
#include "services/shared_services.h"

namespace velmo {
namespace {

std::atomic<uint64_t> last_check_number{0};

}  // namespace

QrcodeService* QrcodeService::SharedInstance() { return SharedServices::Get().qrcode.get(); }

bool QrcodeService::VerifyQrcode(const std::string& qrcode, uint64_t request_id, IQrcodeServiceDelegate* delegate,
                                 bool with_token) {
  if (!delegate) return false;
  const uint64_t number = ++last_check_number;
  state_.With([&](State& state) { state.pending.emplace(number, request_id); });

  const auto on_reply = [this, number, request_id, delegate](const VerifyQrcodeResult* record) {
    std::optional<RunningCall> running;
    state_.With([&](State& state) {
      if (state.pending.erase(number) && !state.stopped) running.emplace(this, request_id);
    });
    if (running) delegate->OnVerifyQrcodeResult(record->info, request_id);
  };
  const bool started = SendRequest<VerifyQrcodeRequest, VerifyQrcodeResult>(
      velmo_common::utils::WhileAlive(this, on_reply), qrcode, with_token);
  if (!started) state_.With([&](State& state) { state.pending.erase(number); });
  return started;
}

void QrcodeService::Cancel(uint64_t request_id) {
  RunningCall::RemoveAndWait(this, request_id, state_, [&](State& state) {
    for (auto it = state.pending.begin(); it != state.pending.end();)
      it = it->second == request_id ? state.pending.erase(it) : std::next(it);
  });
}

void QrcodeService::Stop() {
  RunningCall::RemoveAndWait(this, std::nullopt, state_, [](State& state) { state.stopped = true; });
}

}  // namespace velmo
