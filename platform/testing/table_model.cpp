/*
 * The three call forms note their arguments and then share Ask(), which prefers an answer set by
 * the test and falls back to AnswerByItself(). The lock guards the answer table but is not held
 * while an answer runs, so an answer may call the model again or change its answers. Ask() also
 * collects the notes for the failure hints.
 */
#include "testing/table_model.h"

#include <utility>

#include "testing/failure_hints.h"
#include "testing/outside.h"

namespace platform_test {

using base::variant::VariantType;

TableModel::TableModel(int number) : number_(number) {}

void TableModel::Answer(int function, Function answer) {
  auto kept = std::make_shared<Function>(std::move(answer));
  std::lock_guard guard(lock_);
  // Leaves the previous answer in `kept`, which is declared before the guard and so destroyed
  // after unlocking. Its captures may then call this model without a deadlock.
  answers_[function].swap(kept);
}

void TableModel::UnInit() {
  PriorityModelImpl::UnInit();
  std::map<int, std::shared_ptr<Function>> released;  // Destroyed after unlocking, because captures may re-enter.
  std::lock_guard guard(lock_);
  released.swap(answers_);
}

bool TableModel::Fire(int event, const Variant* payload, int64_t only) { return FireEvent(event, payload, only); }

bool TableModel::Call(int function, const Variant* parameter, Variant* result) {
  // Noted before asking, so that calls which the answer makes in turn are noted after this one.
  outside::Note("Model::Call", "model, function, parameter, result",
                {number_, function, outside::Noted(parameter), outside::Noted(result)});
  return Ask(function, parameter, result);
}

bool TableModel::P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) {
  outside::Note("Model::P2PCall", "model, function, parameter, target",
                {number_, function, outside::Noted(parameter), target});
  return Ask(function, parameter, result);
}

base::threading::Future<Variant> TableModel::AsyncCall(int function, Variant parameter) {
  outside::Note("Model::AsyncCall", "model, function, parameter", {number_, function, parameter});
  base::threading::Promise<Variant> promise;
  Variant result;
  if (Ask(function, parameter.IsNull() ? nullptr : &parameter, &result)) promise.SetValue(BASE_HERE, std::move(result));
  return promise.GetFuture();
}

bool TableModel::AnswerByItself(int function, const Variant* parameter, Variant* result) { return false; }

bool TableModel::Ask(int function, const Variant* parameter, Variant* result) {
  std::shared_ptr<Function> answer;  // Kept alive while it runs, because it may replace itself.
  {
    std::lock_guard guard(lock_);
    auto found = answers_.find(function);
    if (found != answers_.end()) answer = found->second;
  }
  const int number = number_;  // The answer may destroy this model.
  // Taken before the call, because the answer may overwrite `*result` and with it the type that
  // the caller had put there.
  const VariantType expected = result ? result->type() : VariantType::kNull;
  const bool returned = answer ? (*answer)(parameter, result) : AnswerByItself(function, parameter, result);
  // An answer set by the test may return false on purpose, so that is not noted as unanswered.
  if (!answer && !returned) NoteUnansweredCall(number, function);
  if (result) NoteAnswerType(number, function, expected, result->type());
  return returned;
}

}  // namespace platform_test
