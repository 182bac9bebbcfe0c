/*
 * Answers ability queries from the abilities of the current stage. AnswerByItself() passes a query
 * for one key to GetAbility() and a query for all of them to GetAbilities(), and both normalize
 * entries with ToEntry(). The stage is read anew on each call, so nothing is cached here.
 */
#include "framework/models/in_meeting.h"
#include "testing/stage.h"
#include "testing/working_models.h"

namespace platform_test {
namespace {

using base::variant::VariantMap;

// A test may set either the whole entry or just its state.
Variant ToEntry(const Variant& ability) {
  // A bare state of 2 becomes {"ability_state": 2, "tips_res_index": 0}, while a map is passed on
  // unchanged.
  return ability.IsMap() ? ability : VariantMap{{"ability_state", ability.AsInt32()}, {"tips_res_index", int64_t{0}}};
}

// Serves Stage::abilities. Other functions return what the test has set with Answer().
class InMeetingModel : public TableModel {
 public:
  InMeetingModel() : TableModel(models::kInMeeting) {}

 protected:
  bool AnswerByItself(int function, const Variant* parameter, Variant* result) override {
    if (!result) return false;
    switch (function) {
      case models::in_meeting::kGetAbilityState:
        return parameter && GetAbility(parameter->GetString("key"), *result);
      case models::in_meeting::kGetAbilities:
        return GetAbilities(*result);
    }
    return false;
  }

 private:
  static bool GetAbility(const std::string& key, Variant& result) {
    const auto& abilities = CurrentStage().abilities;
    auto found = abilities.find(key);
    // An unknown key counts as unanswered, and the result stays untouched.
    if (found == abilities.end()) return false;
    result = ToEntry(found->second);
    return true;
  }

  // Unlike GetAbility(), this succeeds even without abilities, and then returns an empty
  // "ability_map".
  static bool GetAbilities(Variant& result) {
    Variant entries(base::variant::VariantType::kMap);
    for (const auto& [key, ability] : CurrentStage().abilities) entries.Set(key, ToEntry(ability));
    result = VariantMap{{"ability_map", std::move(entries)}};
    return true;
  }
};

}  // namespace

std::shared_ptr<TableModel> MakeInMeetingModel() { return std::make_shared<InMeetingModel>(); }

}  // namespace platform_test
