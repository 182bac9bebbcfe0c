/*
 * Checks the helpers that read values from models, server switches and settings, above all what
 * they return when something goes wrong. Each test sets up answers in the test client, calls the
 * helpers, and then makes the call fail or takes the model away. The common rule is that a failed
 * call yields the caller's default or an empty result; ReadModelMap() is the exception, as it
 * keeps what a failed call wrote.
 */
#include "module_api/utils/foundation/model_call.h"

#include <gtest/gtest.h>

#include "framework/models/members.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

constexpr auto kFunction = models::members::kGetUserCount;

TEST(ModelCall, ReturnsTheDefaultIfTheCallFails) {
  platform_test::Client client;
  client.Answer(models::kMembers, kFunction, 7);
  EXPECT_EQ(AskModel(kFunction, 3), 7);
  // Without a given default the type has to be named, since there is no argument to deduce it
  // from.
  EXPECT_EQ(AskModel<Variant>(kFunction), 7);
  EXPECT_EQ(*GetModelProperty(models::kMembers, kFunction, nullptr), 7);

  client.Answer(models::kMembers, kFunction, [](const Variant*, Variant* result) {
    *result = 8;
    return false;  // The call fails even though it wrote a result.
  });
  // The 8 written by the failed call is discarded. The property form signals the same failure with
  // a null pointer.
  EXPECT_EQ(AskModel(kFunction, 3), 3);
  EXPECT_EQ(GetModelProperty(models::kMembers, kFunction, nullptr), nullptr);

  client.SetModel(models::kMembers, nullptr);
  EXPECT_EQ(AskModel(kFunction, 3), 3);
  EXPECT_FALSE(CallModel(kFunction));
  EXPECT_EQ(GetModelProperty(models::kMembers, kFunction, nullptr), nullptr);

  // Without the module runtime no model can be reached, which must end in the default as well.
  client.Answer(&framework::module::IModuleService::GetAppModuleRuntime, nullptr);
  EXPECT_EQ(AskModel(kFunction, 3), 3);
}

TEST(ModelCall, MapFormsPassAnEmptyMapAsTheResult) {
  platform_test::Client client;
  const Variant empty = VariantMap{};
  const Variant filled = VariantMap{{"echo", "parameter"}};
  for (const bool succeeds : {true, false}) {
    client.Answer(kFunction, [succeeds](const Variant* parameter, Variant* result) {
      // Set() adds to the map that the helper passed in, so the handler relies on the result being
      // a map already.
      result->Set("echo", *parameter);
      return succeeds;
    });
    // The three forms differ only when the call fails: this one drops the written result,
    // ReadModelMap() keeps it, and CallModelWithMap() reports just the success.
    EXPECT_EQ(AskModelMap(kFunction, "parameter"), succeeds ? filled : empty);
    EXPECT_EQ(ReadModelMap(kFunction, "parameter"), filled);
    EXPECT_EQ(CallModelWithMap(kFunction, "parameter"), succeeds);
  }
  // Two rounds of three calls give six initial results, each of them an empty map.
  EXPECT_EQ(client.InitialResults(kFunction), std::vector<Variant>(6, empty));

  client.SetModel(models::kMembers, nullptr);
  EXPECT_EQ(AskModelMap(kFunction), empty);
  EXPECT_EQ(ReadModelMap(kFunction), empty);
  EXPECT_FALSE(CallModelWithMap(kFunction));
}

TEST(ModelCall, ConvertsMapValuesToTheRequestedType) {
  const Variant map = VariantMap{{"number", 5}, {"null", nullptr}};
  EXPECT_EQ(GetMapValueOrDefault(map, "number", 1), 5);
  // The number 5 becomes true when a boolean is asked for. A null value, like a missing key, gives
  // the default.
  EXPECT_TRUE(GetMapValueOrDefault(map, "number", false));
  EXPECT_EQ(GetMapValueOrDefault(map, "null", 1), 1);
  EXPECT_EQ(GetMapValueOrDefault<std::string>(map, "missing", "def"), "def");
}

TEST(ServerSwitch, ReturnsTheDefaultForValuesOfAnotherType) {
  platform_test::Client client;
  client.SetSwitch("group", "bool", true);
  client.SetSwitch("group", "int", 1);
  client.SetSwitch("group", "text", "true");
  // Switch values are not converted, unlike the map values above: neither the number 1 nor the
  // text "true" passes for a boolean.
  for (const char* id : {"int", "text", "missing"}) EXPECT_FALSE(GetUIControlConfigBool("group", id, false)) << id;
  for (const char* id : {"bool", "text", "missing"}) EXPECT_EQ(GetUIControlConfigInt("group", id, 5), 5) << id;
  for (const char* id : {"bool", "int", "missing"})
    EXPECT_EQ(web::GetUIControlConfigString("group", id, "d"), "d") << id;
  EXPECT_TRUE(GetUIControlConfigBool("group", "bool", false));
  EXPECT_EQ(GetUIControlConfigInt("group", "int", 5), 1);
  EXPECT_EQ(web::GetUIControlConfigString("group", "text", "d"), "true");

  client.SetModel(models::kUiControlConfig, nullptr);
  // The group still holds this switch as true, so the default is also true here; the null value on
  // the next line shows that nothing was read.
  EXPECT_TRUE(GetUIControlConfigBool("group", "bool", true));
  EXPECT_TRUE(GetUIControlConfigValue("group", "bool").IsNull());
}

TEST(SettingItem, ReadsBackWhatWasWritten) {
  platform_test::Client client;
  constexpr SettingItem<bool> kFlag{"test.flag", true};
  constexpr SettingItem<int> kNumber{"test.number", 3};
  constexpr SettingItem<const char*> kText{"test.text", "none"};
  // Nothing has been written yet, so each item returns the default it was declared with.
  EXPECT_TRUE(kFlag.Get());
  EXPECT_EQ(kNumber.Get(), 3);
  EXPECT_EQ(kText.Get(), "none");

  kFlag.Set(false);
  kNumber.Set(4);
  kText.SetThroughFunction4("some");
  EXPECT_FALSE(kFlag.GetThroughIntRead());
  EXPECT_EQ(kNumber.Get(), 4);
  EXPECT_EQ(kText.GetThroughFunction3(), "some");
  // Six reads were made in all, four through Get() and two through the other readers, which
  // matches the counts of 4 and 2.
  EXPECT_EQ(client.Calls(models::kSettings, models::settings::kReadSetting).size(), 4u);
  EXPECT_EQ(client.Calls(models::kSettings, models::settings::kReadSettingB).size(), 2u);

  client.SetModel(models::kSettings, nullptr);
  kNumber.Set(5);
  // The write is lost without a model and the read falls back to the declared default 3, not to
  // the 4 stored earlier.
  EXPECT_EQ(kNumber.Get(), 3);
}

}  // namespace
}  // namespace velmo_common::utils
