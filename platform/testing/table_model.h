#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>

#include "testing/priority_model.h"

namespace platform_test {
using base::variant::Variant;

// A test double for a model or service. It records every call and returns what the test has set with Answer(), or else
// what AnswerByItself() provides. Calls may be made on any thread.
class TableModel : public framework::PriorityModelImpl {
 public:
  using Function = std::function<bool(const Variant* parameter, Variant* result)>;

  explicit TableModel(int number);

  // Sets the implementation of a function, for Call(), P2PCall() and AsyncCall(). The future of AsyncCall() completes
  // only if `answer` returns true.
  void Answer(int function, Function answer);

  // Fires an event, like FireEvent().
  virtual bool Fire(int event, const Variant* payload, int64_t only);

  // Removes all answers and subscriptions. The model can be used again afterwards.
  void UnInit() override;

  bool Call(int function, const Variant* parameter, Variant* result) override;
  bool P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) override;
  base::threading::Future<Variant> AsyncCall(int function, Variant parameter) override;

 protected:
  // Override to give functions a built-in behaviour. By default the call fails.
  virtual bool AnswerByItself(int function, const Variant* parameter, Variant* result);

 private:
  bool Ask(int function, const Variant* parameter, Variant* result);

  const int number_;
  std::mutex lock_;
  std::map<int, std::shared_ptr<Function>> answers_;
};

}  // namespace platform_test
