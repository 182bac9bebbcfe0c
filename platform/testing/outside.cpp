/*
 * Stores the replacements that tests set for outside operations, and records calls on the stage.
 * FindAnswer() returns a shared pointer, so a caller can run a function after the lock is
 * released.
 */
#include "testing/outside.h"

#include <map>
#include <mutex>

#include "testing/process_wide.h"

namespace platform_test::outside {
namespace {

struct Answers {
  std::mutex lock;
  std::map<Key, std::shared_ptr<void>> functions;

  void Reset() {
    std::map<Key, std::shared_ptr<void>> released;  // Destroyed after unlocking, because captures may re-enter.
    std::lock_guard guard(lock);
    released.swap(functions);
  }
};

}  // namespace

std::shared_ptr<void> FindAnswer(const Key& key) {
  auto& answers = Table<Answers>();
  std::lock_guard guard(answers.lock);
  auto found = answers.functions.find(key);
  return found == answers.functions.end() ? nullptr : found->second;
}

void SetAnswer(Key key, std::shared_ptr<void> function) {
  auto& answers = Table<Answers>();
  std::lock_guard guard(answers.lock);
  // The swap moves the old function into the parameter, which outlives the guard, so its captures
  // are destroyed without the lock.
  answers.functions[std::move(key)].swap(function);
}

void Note(const std::string& operation, const std::string& names, std::vector<std::optional<Variant>> values) {
  Variant arguments(base::variant::VariantType::kMap);
  size_t at = 0;
  for (auto& value : values) {
    // Names and values advance together, and a value that is left out still uses up its name.
    // "page, user_id_" yields "page" and then, from position 6, "user_id". Arguments must not
    // contain commas themselves, or later names would shift.
    size_t end = std::min(names.find(',', at), names.size());
    std::string name = names.substr(at, end - at);
    at = std::min(names.find_first_not_of(", ", end), names.size());
    if (!name.empty() && name.back() == '_') name.pop_back();
    if (value) arguments.Set(name, std::move(*value));
  }
  Record([&](Stage& stage) { stage.calls.push_back({operation, std::move(arguments)}); });
}

}  // namespace platform_test::outside
