#include <pthread.h>

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "base/threading.h"

namespace base::threading {
namespace {

struct Value {
  std::string name;
  void* value;
  void (*deleter)(void*);
};
using Values = std::vector<Value>;

void DeleteValues(void* all) {
  std::unique_ptr<Values> values(static_cast<Values*>(all));
  while (!values->empty()) {
    Value last = std::move(values->back());
    values->pop_back();
    if (last.deleter) last.deleter(last.value);
  }
}

// Uses a pthread key because the main thread's thread_local objects are destroyed before static objects, which may
// still need the values. A key's destructor runs for every thread except the main thread.
pthread_key_t Key() {
  static const pthread_key_t key = [] {
    pthread_key_t made;
    pthread_key_create(&made, DeleteValues);
    return made;
  }();
  return key;
}

Values* ThisThreadsValues() { return static_cast<Values*>(pthread_getspecific(Key())); }

Value* Find(const char* name) {
  Values* values = ThisThreadsValues();
  if (!values) return nullptr;
  auto found = std::find_if(values->begin(), values->end(), [&](const Value& value) { return value.name == name; });
  return found == values->end() ? nullptr : &*found;
}

}  // namespace

void* ThreadLocal::GetValue(const char* name) {
  const Value* found = Find(name);
  return found ? found->value : nullptr;
}

void ThreadLocal::EnsureInitializedForCurrentThread() {
  if (!ThisThreadsValues()) pthread_setspecific(Key(), new Values);
}

void ThreadLocal::SetValue(const char* name, void* value, void (*deleter)(void*)) {
  EnsureInitializedForCurrentThread();
  if (Value* found = Find(name)) {
    found->value = value;
    found->deleter = deleter;
  } else {
    ThisThreadsValues()->push_back({name, value, deleter});
  }
}

}  // namespace base::threading
