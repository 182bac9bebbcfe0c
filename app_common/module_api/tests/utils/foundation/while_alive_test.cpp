/*
 * Checks how WhileAlive ties a callback to an object's lifetime, both for a Life and for an owner
 * held by shared_ptr, which a running call keeps alive.
 */
#include "module_api/utils/foundation/while_alive.h"

#include <gtest/gtest.h>

#include <memory>

namespace velmo_common::utils {
namespace {

TEST(WhileAlive, LifeExpiresInsideTheCallbackThatDestroysIt) {
  auto life = std::make_unique<Life>();
  const auto token = life->weak_from_this();
  int calls = 0;
  auto callback = WhileAlive(life.get(), [&] {
    ++calls;
    life.reset();
    EXPECT_TRUE(token.expired());
  });
  callback();
  // The Life is gone by now, so this call must skip the body.
  callback();
  EXPECT_EQ(calls, 1);
}

TEST(WhileAlive, SharedOwnerLivesUntilTheCallbackReturns) {
  struct Owner : std::enable_shared_from_this<Owner> {};
  auto owner = std::make_shared<Owner>();
  const auto weak = owner->weak_from_this();
  WhileAlive(owner.get(), [&] {
    owner.reset();
    EXPECT_FALSE(weak.expired());
  })();
  EXPECT_TRUE(weak.expired());
}

}  // namespace
}  // namespace velmo_common::utils
