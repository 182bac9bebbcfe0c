#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <map>
#include <sstream>
#include <string>

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Booleans cannot all differ at once. Over this many rounds, each gets a different sequence of values.
constexpr int kRounds = 8;

// Fills an SDK structure with a distinct value in every field, and records the map that converting it must produce.
// Check() verifies the value, type and integer width of each key, and that there are no other keys.
//
//   struct FilledMeeting : Filled<velmosdk::MeetingItemInfo> {
//     explicit FilledMeeting(int round) : Filled(round) {
//       FILL("", meeting_id, subject);   // Expects the keys "meeting_id" and "subject".
//       FILL("vote_info.", vote_count);  // Expects "vote_count" in the nested map "vote_info".
//       Expect("docs_num", docs_count);  // Expects a key whose name or value differs from the field's.
//     }
//   };
//   meeting.Check(item);
template <class Info>
class Filled : public Info {
 public:
  explicit Filled(int round) : round_(round) {}

#define FILL(path, ...) this->Fill(path, #__VA_ARGS__, __VA_ARGS__)
  template <class... Fields>
  void Fill(const std::string& path, const std::string& names, Fields&... fields) {
    std::istringstream list(names);
    const auto fill = [&](auto& field) {
      std::string name;
      std::getline(list >> std::ws, name, ',');
      FillField(field);
      Expect(path + name.substr(name.rfind('.') + 1), field);
    };
    (fill(fields), ...);
  }

  void Expect(const std::string& path, const Variant& value) { expected_[path] = Describe(value); }

  void Check(const Variant& record) {
    std::map<std::string, std::string> found;
    Flatten(record, "", found);
    for (const auto& [path, value] : expected_) EXPECT_EQ(found[path], value) << path;
    for (const auto& [path, value] : found) EXPECT_TRUE(expected_.count(path)) << "not in the record: " << path;
  }

 private:
  void FillField(std::string& field) { field = "text " + std::to_string(++count_); }
  void FillField(bool& field) { field = ++count_ >> round_ & 1; }
  template <class Number>
  void FillField(Number& field) {
    field = ++count_;
  }

  static std::string Describe(const Variant& value) {
    static const char* const kIntegers[] = {"int32 ", "uint32 ", "int64 ", "uint64 "};
    const std::string kind = value.IsInteger() ? kIntegers[static_cast<int>(value.integer_type())] : "";
    return kind + value.ToJsonStr();
  }

  // Collects the scalars, empty arrays and empty maps in `value`, keyed by their dotted path.
  static void Flatten(const Variant& value, const std::string& path, std::map<std::string, std::string>& out) {
    for (const auto& [key, member] : value.AsMap()) Flatten(member, path + key + ".", out);
    for (size_t i = 0; i < value.AsArray().size(); ++i) Flatten(value[i], path + std::to_string(i) + ".", out);
    if (value.Size() == 0) out[path.substr(0, path.size() - 1)] = Describe(value);
  }

  const int round_;
  int count_ = 0;
  std::map<std::string, std::string> expected_;
};

}  // namespace velmo_common::utils
