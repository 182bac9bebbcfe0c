/*
 * Registers its answers with the test client on construction and then reacts to the library's
 * calls. A login request leads through AfterServerReply() to CompleteLogin(), which switches the
 * client to the logged-in data and fires the events. The registered callbacks capture `this`, so
 * the object must outlive their use.
 */
#include "fakes/fake_account.h"

#include "fakes/server.h"
#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/recording.h"
#include "velmosdk/types.h"

namespace authorization = models::authorization;
using base::variant::Variant;
using base::variant::VariantMap;

namespace {

Variant AuthData() {
  return VariantMap{{"auth_state", velmosdk::kAuthStateAuthorized},
                    {"auth_type", velmosdk::kAuthTypeUser},
                    {"app_id", "1"},
                    {"app_uid", "ada"}};
}

}  // namespace

FakeAccount::FakeAccount(platform_test::Client& client, const Options& options)
    : client_(client), recording_(options.recording) {
  SetUpLogin(options.logged_in);
  SetUpRecording();
  client.Answer(models::account::kGetProfile, VariantMap{{"nick_name", "Ada"}});
}

void FakeAccount::SetUpLogin(bool logged_in) {
  // Returning here keeps the logged-out answers below from being registered after LogIn().
  if (logged_in) return client_.LogIn(AuthData());
  const Variant logged_out = VariantMap{{"auth_state", velmosdk::kAuthStateNone}};
  client_.Answer(authorization::kGetAuthState, logged_out);
  client_.Answer(authorization::kQueryAuthData, logged_out);
  // The outcome of the login comes from CompleteLogin(), not from this return value.
  client_.Answer(authorization::kAuthorizeAsUser, [this](const Variant*, Variant*) {
    AfterServerReply([this] { CompleteLogin(); });
    return true;
  });
}

void FakeAccount::CompleteLogin() {
  client_.LogIn(AuthData());
  client_.Fire(authorization::kAuthStateChanged, AuthData());
  client_.Fire(authorization::kAuthStateChangedForViews, AuthData());
}

void FakeAccount::SetUpRecording() {
  // Reads the flag on each call, so the answer turns false once kEndQuickRecord has run.
  client_.Answer(models::recording::kIsQuickRecordRunning, [this](const Variant*, Variant*) { return recording_; });
  client_.Answer(models::recording::kEndQuickRecord, [this](const Variant*, Variant*) {
    recording_ = false;
    return true;
  });
}
