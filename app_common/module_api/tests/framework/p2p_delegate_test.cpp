#include "module_api/framework/p2p_delegate.h"

#include <gtest/gtest.h>

namespace framework {
namespace {

TEST(P2PDelegateHolder, FindsAndDeletesPendingDelegates) {
  struct Holder : P2PDelegateHolder {
    using P2PDelegateHolder::DeleteP2PDelegate;
    using P2PDelegateHolder::GetP2PDelegateByCallId;
    using P2PDelegateHolder::GetP2PDelegateByToken;
    using P2PDelegateHolder::SaveP2PDelegate;
  } holder;
  auto* first = new P2PDelegate(7);
  auto* second = new P2PDelegate(7);
  EXPECT_EQ(second->call_id(), first->call_id() + 1);
  EXPECT_EQ(P2PDelegate(*first).call_id(), first->call_id());
  holder.SaveP2PDelegate(std::unique_ptr<P2PDelegate>(first));
  holder.SaveP2PDelegate(std::unique_ptr<P2PDelegate>(second));

  EXPECT_EQ(holder.GetP2PDelegateByToken(7), first);
  EXPECT_EQ(holder.GetP2PDelegateByCallId(second->call_id()), second);

  P2PDelegate not_held(7);
  holder.DeleteP2PDelegate(&not_held);
  const uint64_t deleted_id = first->call_id();
  holder.DeleteP2PDelegate(first);
  EXPECT_EQ(holder.GetP2PDelegateByCallId(deleted_id), nullptr);
  EXPECT_EQ(holder.GetP2PDelegateByToken(7), second);
}

}  // namespace
}  // namespace framework
