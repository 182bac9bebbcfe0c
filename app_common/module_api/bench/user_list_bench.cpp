/*
 * Times how user lists react to member events, searches and lookups. Each benchmark builds a
 * Meeting, which fills a members model with generated records and puts a list manager on top of
 * it, then repeats one operation in the timed loop. Building and tearing down happen outside that
 * loop, and the read count is reported as the Meeting is destroyed. The filtered-list benchmarks
 * share one runner that adds a list and a listener to the meeting.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "base/log.h"
#include "framework/module.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/user_lists/members_filter_manager.h"
#include "module_api/utils/user_lists/user_list_manager.h"
#include "testing/models.h"
#include "util/convert.h"
#include "utils/user_lists/members_module.h"

// A meeting of 100, 1,000 or 10,000 participants, for measuring the time from a members event to the sorted list. Only
// the work on plain indexes should grow linearly with the meeting. The "reads" column counts the records read per
// event.
namespace {

using framework::Variant;
using velmo::UserListCache;

// Keeps its model provided under models::kMembers for its whole lifetime. The destructor writes to
// the benchmark state, so a Meeting must be destroyed before the benchmark function returns.
class Meeting {
 public:
  explicit Meeting(benchmark::State& state) : state_(state), size_(static_cast<int>(state.range(0))) {
    base::log::SetLogLevel(1);
    // Each user has two records with different nicknames. Updates swap them, so that the user moves every time.
    for (UserListCache::Users& users : versions_) {
      // User i is stored at position i in both versions, which lets Update() swap the two records
      // of one user by position.
      for (int i = 0; i < size_; ++i) users.push_back(Record(i));
    }
    platform_test::ProvideModel(models::kMembers, members_);
    manager_ = std::make_unique<velmo::UserListManager>();
    members_->Change(velmo::Members::kMembersEventAdded, versions_[0]);
    // Leaves the reads caused by adding the users out of the reported average.
    members_->reads = 0;
  }
  ~Meeting() {
    // kAvgIterations divides by the iteration count, so 5,000 reads in 1,000 iterations show as 5.
    state_.counters["reads"] = benchmark::Counter(members_->reads, benchmark::Counter::kAvgIterations);
    // Without this explicit reset, the manager would outlive the model's registration, because
    // fields are destroyed only after this body.
    manager_.reset();
    platform_test::ProvideModel(models::kMembers, nullptr);
  }

  // Updates `count` random users in one event.
  void Update(int64_t count) {
    UserListCache::Users users;
    for (int i = 0; i < count; ++i) {
      // The same user can be drawn twice. The second swap then restores the first record, and the
      // event carries both, with the current one last.
      const size_t user = random_() % size_;
      std::swap(versions_[0][user], versions_[1][user]);
      users.push_back(versions_[0][user]);
    }
    members_->Change(velmo::Members::kMembersEventUpdated, users);
  }
  void Reset() { members_->FireEvent(models::members::kUserCacheChanged); }

  void ForgetReads() { members_->reads = 0; }

  const UserListCache& cache() const { return members_->cache; }
  // Returns the last user's id, which is also their stream id.
  std::string LastUser() const { return std::to_string(size_ - 1); }

 private:
  // Builds a record of 56 keys, 50 of them filler. The id and the stream are the same number as
  // text.
  std::shared_ptr<Variant> Record(int user) {
    constexpr int kOtherKeys = 50;
    auto record = std::make_shared<Variant>();
    for (int i = 0; i < kOtherKeys; ++i) record->Set("other_key_" + std::to_string(i), i);
    record->Set("user_id", std::to_string(user));
    record->Set("stream", std::to_string(user));
    record->Set("nickname", "User " + std::to_string(random_()));
    record->Set("nickname_pinyin", record->GetString("nickname"));
    record->Set("join_time", random_());
    record->Set("audio", random_() % 4 == 0);
    return record;
  }

  benchmark::State& state_;
  const int size_;
  // The fixed seed gives every run of the same size the same names.
  std::mt19937 random_{1};
  UserListCache::Users versions_[2];
  std::shared_ptr<MembersModule> members_ = std::make_shared<MembersModule>();
  std::unique_ptr<velmo::UserListManager> manager_;
};

// The time includes swapping the records and building the event's list.
void UsersChange(benchmark::State& state) {
  Meeting meeting(state);
  for (auto _ : state) meeting.Update(state.range(1));
}

void Reset(benchmark::State& state) {
  Meeting meeting(state);
  for (auto _ : state) meeting.Reset();
}

void LookUpByUserId(benchmark::State& state) {
  Meeting meeting(state);
  const std::string user = meeting.LastUser();
  // Taking the address avoids copying the record into the measurement.
  for (auto _ : state) benchmark::DoNotOptimize(&meeting.cache().GetVariant(user));
}

void LookUpByStream(benchmark::State& state) {
  Meeting meeting(state);
  const std::string stream = meeting.LastUser();
  for (auto _ : state) benchmark::DoNotOptimize(&meeting.cache().GetVariantByStreamId(stream));
}

struct Listener : velmo::IMembersProviderListener {
  void OnMembersUpdate(const std::string&, const velmo::VariantArray&, int64_t) override {}
  void OnSearchResult(const std::string&, const velmo::VariantArray&, const std::string&, int64_t) override {}
};

// Matches names whose random number contains these digits, such as "User 51234".
constexpr char kKeyword[] = "123";

template <class Operation>
void RunOnFilteredList(benchmark::State& state, Operation operation) {
  Meeting meeting(state);
  Listener listener;
  // Declared last so that it is destroyed first, while the listener and the meeting still exist.
  velmo::MembersFilterManager list("bench");
  list.Activate(&listener);
  meeting.ForgetReads();
  for (auto _ : state) operation(list);
}

void FilteredListReset(benchmark::State& state) {
  RunOnFilteredList(state, [](velmo::MembersFilterManager& list) { list.ResetAllData(); });
}

void SearchKeystroke(benchmark::State& state) {
  RunOnFilteredList(state, [](velmo::MembersFilterManager& list) { list.StartSearch(kKeyword, "box"); });
}

// For comparison: the same search, reading every user's record.
void SearchByReadingRecords(benchmark::State& state) {
  RunOnFilteredList(state, [](velmo::MembersFilterManager& list) {
    framework::Model* members = framework::module::GetAppModuleModel(models::kMembers);
    Variant indexes, matches;
    list.GetUserIndexList(&indexes);
    for (const Variant& index : indexes.AsArray()) {
      const Variant& user = velmo_common::utils::member::GetUserInfo(members, index.AsInteger());
      // Only the nickname is lowercased, which makes no difference for a keyword of digits.
      if (util::convert::ToLower(user.GetString("nickname")).find(kKeyword) != std::string::npos ||
          user.GetString("nickname_pinyin").find(kKeyword) != std::string::npos) {
        matches.Add(index);
      }
    }
    benchmark::DoNotOptimize(matches);
  });
}

// Must stay above the registrations, which read it during static initialization in the order of
// this file.
const std::vector<int64_t> kSizes = {100, 1000, 10000};
// Runs six combinations. The first argument is the meeting's size, the second the number of users
// per event.
BENCHMARK(UsersChange)->ArgNames({"users", "changed"})->ArgsProduct({kSizes, {1, 100}})->Unit(benchmark::kMicrosecond);
BENCHMARK(Reset)->ArgName("users")->ArgsProduct({kSizes})->Unit(benchmark::kMicrosecond);
BENCHMARK(FilteredListReset)->ArgName("users")->ArgsProduct({kSizes})->Unit(benchmark::kMicrosecond);
BENCHMARK(SearchKeystroke)->ArgName("users")->ArgsProduct({kSizes})->Unit(benchmark::kMicrosecond);
BENCHMARK(SearchByReadingRecords)->ArgName("users")->ArgsProduct({kSizes})->Unit(benchmark::kMicrosecond);
BENCHMARK(LookUpByUserId)->ArgName("users")->ArgsProduct({kSizes});
BENCHMARK(LookUpByStream)->ArgName("users")->ArgsProduct({kSizes});

}  // namespace
