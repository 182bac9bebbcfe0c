/*
 * Checks the models that a Client provides behind framework::module. The tests set up answers,
 * settings, switches, abilities or a login on the Client, and then call the models through
 * GetAppModuleModel() as the library would. Events take the opposite way: a test subscribes to a
 * model, and Fire() or a call to the event bus delivers the payload. The Client also records the
 * calls, with their parameters and initial results, and the tests read them back from it. Each
 * test creates its own Client first, since the models answer from its state.
 */
#include <gmock/gmock.h>

#include <stdexcept>

#include "framework/models/authorization.h"
#include "framework/models/collaboration.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/promotion.h"
#include "framework/models/settings.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/ui_control_config.h"
#include "framework/module.h"
#include "testing/client.h"
#include "testing/model_names.h"
#include "velmosdk/services.h"

namespace platform_test {
namespace {

using base::variant::VariantMap;
using framework::module::GetAppModuleModel;
using framework::module::GetAppModuleService;
using testing::ElementsAre;
using testing::IsEmpty;

namespace members = models::members;
namespace settings = models::settings;
namespace switches = models::ui_control_config;

// The subscriber number used for subscriptions here. Adding 1 gives a number that nobody has
// subscribed with.
constexpr int64_t kSubscriber = 1;

// Calls a model function and returns its result, which starts as "unchanged".
Variant CallModel(int model, int function, const Variant& parameter = Variant::Null()) {
  // The marker distinguishes a result that the model never wrote from one that it set to null or
  // false.
  Variant result = "unchanged";
  GetAppModuleModel(model)->Call(function, &parameter, &result);
  return result;
}

TEST(Models, AllExistAndFailCallsByDefault) {
  Client client;
  constexpr int kNumberWithoutAName = 4711;
  // A model exists even for a number that has no name, and a service behaves the same way. A call
  // without an answer returns false and must not touch the result, so that a default the caller
  // put there survives.
  for (framework::Service* service : {static_cast<framework::Service*>(GetAppModuleModel(models::kMembers)),
                                      static_cast<framework::Service*>(GetAppModuleModel(kNumberWithoutAName)),
                                      GetAppModuleService(framework::module::kPageSchemeService)}) {
    ASSERT_NE(service, nullptr);
    Variant result = 5;
    EXPECT_FALSE(service->Call(1, nullptr, &result));
    EXPECT_EQ(result, 5);
  }
  auto* model = GetAppModuleModel(models::kMembers);
  EXPECT_FALSE(model->P2PCall(1, 0, nullptr, nullptr));
  // An asynchronous call without an answer stays pending rather than failing.
  EXPECT_EQ(model->AsyncCall(1, nullptr).State(), base::future::FutureState::kPending);
}

TEST(Models, ReturnTheConfiguredResultForEveryKindOfCall) {
  Client client;
  auto* model = GetAppModuleModel(models::kMembers);
  client.Answer(models::kMembers, members::kGetUserCount, 3);

  EXPECT_EQ(CallModel(models::kMembers, members::kGetUserCount), 3);
  Variant result;
  EXPECT_TRUE(model->P2PCall(members::kGetUserCount, 0, nullptr, &result));
  EXPECT_EQ(result, 3);
  // With an answer, the future already holds its value when AsyncCall() returns.
  EXPECT_EQ(model->AsyncCall(members::kGetUserCount, nullptr).State(), base::future::FutureState::kValue);
}

// A bool answer can be meant as the return value of the call or as its result, and the function
// decides which. For kIsInMeeting, false makes the call return false and leaves "unchanged" in the
// result. For kIsWebinar, false makes the call return true and stores false. A function without
// either contract does both: it returns false if there is no result pointer, and otherwise returns
// true and stores false.
TEST(Models, ReturnABoolAsTheContractOfTheFunctionSays) {
  constexpr int kFunctionWithoutAContract = 4711;
  struct {
    int model, function;
    bool answer;
    // The expected return values of a call without a result pointer and of a call with one.
    bool returned_without_result, returned;
    Variant result;
  } cases[] = {
      // The call's bool. The contract is beside the function, in a continuation line or above the function.
      {models::kInMeeting, models::in_meeting::kIsInMeeting, true, true, true, "unchanged"},
      {models::kInMeeting, models::in_meeting::kIsInMeeting, false, false, false, "unchanged"},
      {models::kSidebarApps, models::sidebar_apps::kOpenApp, false, false, false, "unchanged"},
      {models::kCollaboration, models::collaboration::kEndCollaboration, false, false, false, "unchanged"},
      // A bool result.
      {models::kInMeeting, models::in_meeting::kIsWebinar, true, true, true, true},
      {models::kInMeeting, models::in_meeting::kIsWebinar, false, true, true, false},
      {models::kPromotion, models::promotion::kIsBlockNeeded, false, true, true, false},
      // Neither.
      {models::kCollaboration, models::collaboration::kLeaveCollaboration, false, false, true, false},
      {models::kInMeeting, kFunctionWithoutAContract, false, false, true, false},
  };
  Client client;
  for (const auto& it : cases) {
    SCOPED_TRACE(FunctionName(it.model, it.function) + (it.answer ? " = true" : " = false"));
    client.Answer(it.model, it.function, it.answer);
    auto* model = GetAppModuleModel(it.model);
    Variant result = "unchanged";
    EXPECT_EQ(model->Call(it.function), it.returned_without_result);
    EXPECT_EQ(model->Call(it.function, nullptr, &result), it.returned);
    EXPECT_EQ(result, it.result);
  }

  // Any other answer is a result.
  client.Answer(models::in_meeting::kIsInMeeting, VariantMap{{"meeting_code", "123"}});
  EXPECT_TRUE(GetAppModuleModel(models::kInMeeting)->Call(models::in_meeting::kIsInMeeting));
  EXPECT_EQ(CallModel(models::kInMeeting, models::in_meeting::kIsInMeeting)["meeting_code"], "123");
}

TEST(Models, RecordCallsWithTheirOriginalParameters) {
  Client client;
  // The handler overwrites the caller's parameter. The first call is still listed with 7, so the
  // parameter has to be copied before the handler runs. The later P2P call passes the same
  // variable, which by then holds "written into".
  client.Answer(members::kGetDisplayName, [](const Variant* parameter, Variant* result) {
    *base::variant::Writable(parameter) = "written into";
    return true;
  });
  auto* model = GetAppModuleModel(models::kMembers);
  Variant parameter = 7;
  model->Call(members::kGetDisplayName, &parameter);
  model->Call(members::kGetUserCount);
  // The same function number on another model must not appear among the calls of the members
  // model.
  GetAppModuleModel(models::kChat)->Call(members::kGetDisplayName);
  model->P2PCall(members::kGetDisplayName, 9, &parameter, nullptr);
  EXPECT_THAT(client.Calls(members::kGetDisplayName), ElementsAre(7, "written into"));
  // A call without a parameter is recorded with null.
  EXPECT_THAT(client.Calls(members::kGetUserCount), ElementsAre(Variant::Null()));
  // The P2P call can also be found under the name of the method, where the entry holds the target
  // that was passed.
  EXPECT_EQ(client.Last("Model::P2PCall")["target"], 9);
}

TEST(Models, FireWorksForCustomModels) {
  // Overrides only Call(), so subscribing and firing have to work through what ModelImpl provides.
  struct CustomModel : framework::ModelImpl {
    bool Call(int, const Variant*, Variant*) override { return true; }
  };
  Client client;
  client.SetModel(models::kMembers, std::make_shared<CustomModel>());
  std::vector<Variant> received;
  // The payload pointer is null if Fire() was given no payload, so it must be checked before it is
  // dereferenced.
  auto record = [&](const Variant* payload) { received.push_back(payload ? *payload : "none"); };
  for (int model : {models::kMembers, models::kChat}) {
    GetAppModuleModel(model)->SubscribeWithLocation(members::kUsersAdded, kSubscriber, record, BASE_HERE);
  }
  // Without a model argument, the event goes to the members model, to which the constant belongs.
  // The next call names the chat model explicitly, because it reuses the same number there.
  client.Fire(members::kUsersAdded, 1);
  client.Fire(models::kChat, members::kUsersAdded);
  // The last argument restricts the event to one subscriber. Nobody subscribed with this number,
  // so 2 is never received.
  client.Fire(members::kUsersAdded, 2, kSubscriber + 1);
  EXPECT_THAT(received, ElementsAre(1, "none"));
  EXPECT_EQ(client.Subscriptions().size(), 2u);

  // Answer() throws for a custom model, and Fire() throws for a missing one.
  EXPECT_THROW(client.Answer(members::kGetUserCount, 3), std::logic_error);
  // Setting a null model removes the custom one.
  client.SetModel(models::kMembers, nullptr);
  EXPECT_THROW(client.Fire(members::kUsersAdded), std::logic_error);
}

TEST(Settings, AreConvertedToTheTypeOfTheDefault) {
  Client client;
  client.settings = {{"number", 5}, {"text", "a"}, {"flag", true}, {"level", 0.5}};
  // The type of the default decides the type of the result. The stored 5 read with default 1.0
  // gives 5.0, and 0.5 read with default 1 is cut to 0. Text read with a number as default, or a
  // bool read with an integer default, is not converted, and the default is returned instead. A
  // null default accepts the stored value as it is, and for a missing key null replaces the
  // "unchanged" marker.
  struct {
    const char* key;
    Variant def, expected;
  } cases[] = {
      {"number", uint64_t{1}, 5},
      {"number", 1.0, 5.0},
      {"text", "", "a"},
      {"flag", false, true},
      {"level", 0.0, 0.5},
      {"level", 1, 0},
      {"missing", "def", "def"},
      {"text", 7, 7},
      {"number", Variant(), 5},
      {"flag", 0, 0},
      {"missing", Variant(), Variant()},
  };
  for (const auto& it : cases) {
    for (int function : {settings::kReadSetting, settings::kReadSettingB}) {
      Variant read = CallModel(models::kSettings, function, VariantMap{{"key", it.key}, {"def_value", it.def}});
      EXPECT_EQ(read, it.expected) << it.key << " with default " << it.def.ToString();
      // Variants with equal numbers compare equal even if their integer types differ, as uint64_t
      // and int do in the first case. The integer type therefore needs a check of its own.
      if (it.def.IsInteger()) {
        EXPECT_EQ(read.integer_type(), it.def.integer_type());
      }
    }
  }
}

TEST(Settings, AreWrittenByBothWriteFunctions) {
  Client client;
  CallModel(models::kSettings, settings::kWriteSettings, VariantMap{{"a", 1}, {"b", "x"}});
  // Writing replaces only the keys in the map: "a" changes from 1 to 2, while "b" keeps its value.
  CallModel(models::kSettings, settings::kWriteSettingsB, VariantMap{{"a", 2}});
  EXPECT_EQ(client.settings["a"], 2);
  EXPECT_EQ(client.settings["b"], "x");
}

TEST(Switches, UpdateTheModelBeforeNotifyingDelegates) {
  struct Listener : velmosdk::IAbilityConfigDelegate {
    // Reads the switch back through the model instead of using the changes it is given. A model
    // updated after the notification would yield the old value here.
    void OnAbilityConfigChanged(const velmosdk::AbilityConfigChanges&) override {
      received.push_back(
          CallModel(models::kUiControlConfig, switches::kGetSwitch, VariantMap{{"group_id", "video"}, {"id", "max"}}));
    }
    std::vector<Variant> received;
  } listener;
  Client client;
  // The delegate is registered for "max" in group "video" alone, so the change of "other" below
  // must not reach it.
  velmosdk::utils::service::GetAbilityConfigService()->AddDelegate(&listener, {{"video", "max", false}});
  client.SetSwitch("video", "max", 4);
  client.SetSwitch("video", "other", 5);
  EXPECT_THAT(listener.received, ElementsAre(4));

  // When the library updates switches through the model, delegates are notified after the call returns.
  CallModel(models::kUiControlConfig, switches::kUpdateSwitches,
            VariantMap{{"update_groups", VariantMap{{"video", VariantMap{{"max", 6}}}}}});
  EXPECT_THAT(listener.received, ElementsAre(4));
  // Runs the waiting notification. The delegate then reads 6, which the call has already stored.
  client.Run();
  EXPECT_THAT(listener.received, ElementsAre(4, 6));
}

TEST(Switches, SupportAnEndTimeForUiEntrances) {
  Client client;
  // `value` asks for the switch itself and `end` for its end time. Neither has a group_id, which
  // matches the empty group passed to SetSwitch().
  const Variant value = VariantMap{{"id", "entrance"}}, end = VariantMap{{"id", "entrance"}, {"attr", "end_time"}};
  EXPECT_EQ(CallModel(models::kUiControlConfig, switches::kGetSwitch, value), "unchanged");
  client.SetSwitch("", "entrance", true);
  EXPECT_EQ(CallModel(models::kUiControlConfig, switches::kGetSwitch, value), true);
  // A switch that was set without an end time leaves this query unanswered, even though the switch
  // itself exists.
  EXPECT_EQ(CallModel(models::kUiControlConfig, switches::kGetSwitch, end), "unchanged");
  client.SetSwitch("", "entrance", true, 1000);
  EXPECT_EQ(CallModel(models::kUiControlConfig, switches::kGetSwitch, end), 1000);
}

TEST(Abilities, CanBeReadIndividuallyOrAllAtOnce) {
  Client client;
  // An ability can be given as a bare state or as a complete map. The bare 1 is expanded to a map
  // with ability_state 1 and a tips_res_index, whereas the map for "ideas" is returned as it
  // stands.
  client.abilities["chat"] = 1;
  client.abilities["ideas"] = VariantMap{{"ability_state", 2}, {"tips_res_index", 7}};

  namespace in_meeting = models::in_meeting;
  EXPECT_EQ(CallModel(models::kInMeeting, in_meeting::kGetAbilityState, VariantMap{{"key", "chat"}})["ability_state"],
            1);
  EXPECT_EQ(CallModel(models::kInMeeting, in_meeting::kGetAbilityState, VariantMap{{"key", "missing"}}), "unchanged");
  Variant all = CallModel(models::kInMeeting, in_meeting::kGetAbilities)["ability_map"];
  EXPECT_EQ(all.Size(), 2u);
  EXPECT_TRUE(all["chat"].Has("tips_res_index"));
  EXPECT_EQ(all["ideas"], client.abilities["ideas"]);
}

TEST(EventBus, LetsSubscribersModifyTheSendersPayload) {
  Client client;
  // Writes through the const pointer into the sender's own Variant. If the bus handed out a copy,
  // can_close would still be true after the call.
  auto refuse = [](const Variant* payload) { base::variant::Writable(payload)->Set("can_close", false); };
  auto* bus = GetAppModuleModel(models::kEventBus);
  bus->SubscribeWithLocation(models::event_bus::kRequestCloseCamera, kSubscriber, refuse, BASE_HERE);
  for (int function : {models::event_bus::kSendEvent, models::event_bus::kSendMeetingEvent}) {
    Variant event = VariantMap{{"event_id", models::event_bus::kRequestCloseCamera}, {"can_close", true}};
    EXPECT_TRUE(bus->Call(function, &event));
    EXPECT_EQ(event["can_close"], false);
  }
}

// A subscriber that refuses does not have to clear pass_on, because the bus reads the refusal from the payload.
TEST(EventBus, SkipsOrdinarySubscribersIfImmersiveModeIsRefused) {
  Client client;
  auto* bus = GetAppModuleModel(models::kEventBus);
  bool refuses = false;
  int entered = 0;
  // The priority subscriber must run before the ordinary one, because a refusal that came later
  // could not keep `entered` at 1.
  dynamic_cast<framework::PriorityModel*>(bus)->PrioritySubscribe(
      models::event_bus::kEnterImmersiveMode, 0, kSubscriber, [&](const Variant* payload, bool&) {
        if (refuses) base::variant::Writable(payload)->Set("can_enter_immersive_mode", false);
      });
  bus->SubscribeWithLocation(
      models::event_bus::kEnterImmersiveMode, kSubscriber, [&](const Variant*) { ++entered; }, BASE_HERE);

  const Variant event =
      VariantMap{{"event_id", models::event_bus::kEnterImmersiveMode}, {"can_enter_immersive_mode", true}};
  // Every send starts from a fresh copy of the event, since a refusal is written into the payload
  // and would otherwise carry over to the next send.
  Variant sent = event;
  bus->Call(models::event_bus::kSendEvent, &sent);
  EXPECT_EQ(entered, 1);
  refuses = true;
  sent = event;
  bus->Call(models::event_bus::kSendEvent, &sent);
  sent = event;
  // Fire() follows the same rule as the bus calls and reports the refusal by returning false.
  // `entered` became 1 at the first send and stays there through both refused ones.
  EXPECT_FALSE(client.Fire(models::event_bus::kEnterImmersiveMode, sent));
  EXPECT_EQ(entered, 1);
  EXPECT_EQ(client.Subscriptions().size(), 2u);  // the bus leaves no subscription of its own
}

TEST(Models, ArePrintedByNameInFailureMessages) {
  Client client;
  CallModel(models::kMembers, members::kGetDisplayName, VariantMap{{"unique_id", "ada"}});
  GetAppModuleService(framework::module::kPageSchemeService)->Call(4711);
  ASSERT_EQ(client.calls.size(), 2u);
  EXPECT_EQ(testing::PrintToString(client.calls[0]), R"(members: get display name {"unique_id":"ada"})");
  // A call to a service that is not a model is shown as model 0. A function without a name is
  // printed as its number, and a missing parameter as null.
  EXPECT_EQ(testing::PrintToString(client.calls[1]), "model 0: 4711 null");
}

TEST(Models, RecordTheInitialResultOfEachCall) {
  Client client;
  client.Answer(members::kGetUserCount, 3);
  CallModel(models::kMembers, members::kGetUserCount);
  CallModel(models::kMembers, members::kGetDisplayName);
  GetAppModuleModel(models::kMembers)->Call(members::kGetUserCount);
  // The initial result is what the caller's variable held before the call: the marker from
  // CallModel(), or null if no result pointer was passed. The call of the other function is left
  // out, and the answer 3 does not appear.
  EXPECT_THAT(client.InitialResults(members::kGetUserCount), ElementsAre(Variant("unchanged"), Variant()));
}

TEST(LogIn, SatisfiesEveryLoginQuery) {
  namespace login = models::authorization;
  Client client;
  // A new client starts logged out, so tests that need a user have to call LogIn().
  EXPECT_FALSE(GetAppModuleModel(models::kAuthorization)->Call(login::kIsAuthorized));

  // The given fields are added to the default login data, so the query below returns the nickname
  // together with the ids.
  client.LogIn(VariantMap{{"nickname", "Bob"}});
  EXPECT_TRUE(GetAppModuleModel(models::kAuthorization)->Call(login::kIsAuthorized));
  EXPECT_EQ(CallModel(models::kAuthorization, login::kGetAuthState), Map(R"({"auth_state": 2})"));
  EXPECT_EQ(CallModel(models::kAuthorization, login::kGetAuthResult), Map(R"({"auth_result": 0})"));
  EXPECT_EQ(CallModel(models::kAuthorization, login::kQueryAuthData),
            Map(R"({"auth_state": 2, "auth_type": 1, "auth_result": 0, "app_id": "app", "app_uid": "uid",
                    "user_id": "user", "nickname": "Bob"})"));
}

}  // namespace
}  // namespace platform_test
