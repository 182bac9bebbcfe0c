#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "framework/model.h"

namespace platform_test {
using base::variant::Variant;

// A module model or service of the client. It answers what a test has set, else what it does by itself, which for most
// is nothing: the call fails. Every call is noted. Any thread.
class TableModel : public framework::PriorityModelImpl {
 public:
  using Function = std::function<bool(const Variant* parameter, Variant* result)>;

  explicit TableModel(int number);

  // From now on, for Call, P2PCall and AsyncCall alike. A future completes only when the function answers true.
  void Answer(int function, Function answer);
  virtual bool Fire(int event, const Variant* payload, int64_t only);  // as FireEvent

  void UnInit() override;  // ends what was set and subscribed; the model can be used again
  bool Call(int function, const Variant* parameter, Variant* result) override;
  bool P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) override;
  base::threading::Future<Variant> AsyncCall(int function, Variant parameter) override;

 protected:
  virtual bool AnswerByItself(int function, const Variant* parameter, Variant* result);

 private:
  bool Ask(int function, const Variant* parameter, Variant* result);

  const int number_;
  std::mutex lock_;
  std::map<int, std::shared_ptr<Function>> answers_;
};

// Returns the names of the model functions that failed because nobody had set a result, and clears the list.
std::vector<std::string> TakeUnansweredCalls();

}  // namespace platform_test
