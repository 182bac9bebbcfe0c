#include "module_api/framework/p2p_delegate.h"

#include <algorithm>
#include <utility>

namespace framework {
namespace {

uint64_t next_call_id = 99;

template <class Delegates, class Test>
auto Find(Delegates& delegates, Test test) {
  return std::find_if(delegates.begin(), delegates.end(), [&](const auto& delegate) { return test(*delegate); });
}

}  // namespace

P2PDelegate::P2PDelegate(uint64_t token) : token_(token), call_id_(next_call_id++) {}

void P2PDelegateHolder::SaveP2PDelegate(std::unique_ptr<P2PDelegate> delegate) {
  if (delegate) delegates_.push_back(std::move(delegate));
}

P2PDelegate* P2PDelegateHolder::GetP2PDelegateByCallId(uint64_t call_id) const {
  const auto found = Find(delegates_, [&](const P2PDelegate& delegate) { return delegate.call_id() == call_id; });
  return found == delegates_.end() ? nullptr : found->get();
}

P2PDelegate* P2PDelegateHolder::GetP2PDelegateByToken(uint64_t token) const {
  const auto found = Find(delegates_, [&](const P2PDelegate& delegate) { return delegate.token() == token; });
  return found == delegates_.end() ? nullptr : found->get();
}

void P2PDelegateHolder::DeleteP2PDelegate(P2PDelegate* delegate) {
  const auto found = Find(delegates_, [&](const P2PDelegate& held) { return &held == delegate; });
  if (found == delegates_.end()) return;
  const auto removed = std::move(*found);  // Destroyed after the erase, because its destructor may re-enter.
  delegates_.erase(found);
}

}  // namespace framework
