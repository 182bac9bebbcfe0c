/*
 * Times copying, reading, building, writing and parsing for two record types with the same code.
 * Each benchmark is a template over Record, and overloads of small helpers map its steps to the
 * API of that type. Build() fills both types from one key list, so they hold the same data.
 */
#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "base/variant.h"

// Compares Variant with nlohmann::json. Each benchmark performs one operation that the library uses often, on a record
// with 60 keys.
namespace {
using base::variant::Variant;
using nlohmann::json;

struct Keys {
  std::vector<std::string> numbers, flags, texts;
};

// Formats the keys on the first call only, so that BuildRecord() does not repeat this work in each
// iteration.
const Keys& AllKeys() {
  static const Keys keys = [] {
    Keys made;
    for (int i = 0; i < 20; ++i) {
      const std::string number = std::to_string(i);
      made.numbers.push_back("user_type_" + number);
      made.flags.push_back("is_support_feature_" + number);
      made.texts.push_back("nickname_" + number);
    }
    return made;
  }();
  return keys;
}

template <class Record>
Record Build() {
  Record record;
  // One counter drives all the values. The numbers end in 046 to 065 and need 64 bits. The flags
  // start at 066, which is even, so they alternate beginning with true, and the texts start at 086
  // with "Ann".
  int64_t number = 144115225971632046;
  for (const std::string& key : AllKeys().numbers) record[key] = number++;
  for (const std::string& key : AllKeys().flags) record[key] = number++ % 2 == 0;
  for (const std::string& key : AllKeys().texts)
    record[key] = number++ % 2 == 0 ? "Ann" : "Conference room on the third floor";
  return record;
}

int64_t Number(const Variant& record, const std::string& key) { return record.GetInteger(key); }
// The result of find() is dereferenced unchecked, so the key must exist. It does here, because
// Build() inserts every name in AllKeys().
int64_t Number(const json& record, const std::string& key) { return record.find(key)->get<int64_t>(); }
bool Flag(const Variant& record, const std::string& key) { return record.GetBoolean(key); }
bool Flag(const json& record, const std::string& key) { return record.find(key)->get<bool>(); }
std::string Text(const Variant& record, const std::string& key) { return record.GetString(key); }
std::string Text(const json& record, const std::string& key) { return record.find(key)->get<std::string>(); }

std::string Write(const Variant& record) { return record.ToJsonStr(); }
std::string Write(const json& record) { return record.dump(); }
// The record is an out-parameter because overloads cannot differ in their return type alone.
void Read(const std::string& text, Variant& record) { record = Variant::FromJsonStr(text); }
void Read(const std::string& text, json& record) { record = json::parse(text); }

template <class Record>
void CopyRecord(benchmark::State& state) {
  const Record record = Build<Record>();
  for (auto _ : state) {
    Record copy = record;
    benchmark::DoNotOptimize(copy);
  }
}

template <class Record>
void ReadTenKeys(benchmark::State& state) {
  const Record record = Build<Record>();
  const Keys& keys = AllKeys();
  for (auto _ : state) {
    // Four numbers, three flags and three texts make the ten reads. Text() returns a new string,
    // so that copy is timed too.
    for (int i = 0; i < 4; ++i) benchmark::DoNotOptimize(Number(record, keys.numbers[i]));
    for (int i = 0; i < 3; ++i) benchmark::DoNotOptimize(Flag(record, keys.flags[i]));
    for (int i = 0; i < 3; ++i) benchmark::DoNotOptimize(Text(record, keys.texts[i]));
  }
}

template <class Record>
void BuildRecord(benchmark::State& state) {
  for (auto _ : state) {
    // Starts from an empty record, so the time covers all 60 insertions and the destruction at the
    // end of the iteration.
    Record record = Build<Record>();
    benchmark::DoNotOptimize(record);
  }
}

template <class Record>
void WriteJson(benchmark::State& state) {
  const Record record = Build<Record>();
  for (auto _ : state) benchmark::DoNotOptimize(Write(record));
}

template <class Record>
void ReadJson(benchmark::State& state) {
  // The text comes from the same type's Write() and is made outside the timed loop.
  const std::string text = Write(Build<Record>());
  for (auto _ : state) {
    Record record;
    Read(text, record);
    benchmark::DoNotOptimize(record);
  }
}

BENCHMARK_TEMPLATE(CopyRecord, Variant);
BENCHMARK_TEMPLATE(CopyRecord, json);
BENCHMARK_TEMPLATE(ReadTenKeys, Variant);
BENCHMARK_TEMPLATE(ReadTenKeys, json);
BENCHMARK_TEMPLATE(BuildRecord, Variant);
BENCHMARK_TEMPLATE(BuildRecord, json);
BENCHMARK_TEMPLATE(WriteJson, Variant);
BENCHMARK_TEMPLATE(WriteJson, json);
BENCHMARK_TEMPLATE(ReadJson, Variant);
BENCHMARK_TEMPLATE(ReadJson, json);

}  // namespace
