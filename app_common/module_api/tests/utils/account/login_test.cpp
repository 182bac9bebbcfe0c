/*
 * Checks three helpers around login: running a task handed over in page parameters, copying a
 * captcha result into a login request, and remembering which sender started a captcha or an
 * authorization. The senders are held by the client's model answers, so the functions under test
 * have to write and read them through model calls.
 */
#include "module_api/utils/account/login.h"

#include <gmock/gmock.h>

#include "framework/models/login.h"
#include "testing/client.h"

namespace velmo_common::utils::login {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(CommonTask, RunsOnlyForTheHomePage) {
  platform_test::Client client;
  const auto context = std::make_shared<const framework::Context>();
  std::vector<std::shared_ptr<const framework::Context>> runs;
  const CommonTask task = [&](auto from, auto) { runs.push_back(from); };
  const CommonTask empty;
  const auto execute = [&](const char* target, Variant task) {
    const Variant params = VariantMap{{"target_scheme", target}, {"task", task}};
    ExecuteCommonTask(context, {}, "ignored", &params);
  };

  // None of these four calls may run the task: the parameters are null, the target has a trailing
  // slash, the task is a number, or the pointer leads to an empty function.
  ExecuteCommonTask(context, {}, "", nullptr);
  execute("velmo://page/home/", Variant(&task));
  execute("velmo://page/home", 5);
  execute("velmo://page/home", Variant(&empty));
  EXPECT_THAT(runs, IsEmpty());
  execute("velmo://page/home", Variant(&task));
  EXPECT_THAT(runs, ElementsAre(context));
}

TEST(Captcha, FillsTheLoginRequestWithoutLoggingSecrets) {
  platform_test::Client client;
  const Variant result = Map(R"({"appid": "7", "ticket": "secret1", "randstr": "secret2"})");
  Variant request = Map(R"({"password": "secret3", "ticket": "old"})");
  GetCaptchaParams(&result, &request);
  // The result has no "ret", so the request gets -1. The new ticket replaces "old", "appid" and
  // "randstr" change their names, and the password stays as it was.
  EXPECT_EQ(request,
            Map(R"({"password": "secret3", "ret": -1, "app_id": "7", "ticket": "secret1", "rand_string": "secret2"})"));
  EXPECT_THAT(client.TakeLog(), ElementsAre(R"({"app_id":"7","ret":-1})"));
}

TEST(LoginSender, IsKeptSeparatelyForCaptchasAndThirdPartyApps) {
  platform_test::Client client;
  // With no sender stored, even 0 does not match, so an unset sender cannot be taken for sender 0.
  EXPECT_FALSE(IsCurrentCaptchaSender(0));
  for (const auto& row : {std::pair(models::login::kCaptchaSender, "current_captcha_sender"),
                          std::pair(models::login::kThirdAppAuthorizeSender, "current_authorize_sender")}) {
    // Each answer keeps its sender in its own mutable capture. A call with "is_setter" stores the
    // value found under the key of its row, and a call that passes a result reads it back.
    client.Answer(row.first, [key = row.second, sender = Variant()](const Variant* parameter, Variant* result) mutable {
      if (parameter->GetBoolean("is_setter")) sender = parameter->Get(key);
      if (result) *result = sender;
      return true;
    });
  }
  // The largest 64-bit value shows that the sender survives the way through Variant without being
  // shortened.
  SetCurrentCaptchaSender(UINT64_MAX);
  SetCurrentThirdAppAuthorizeSender(7);
  EXPECT_TRUE(IsCurrentCaptchaSender(UINT64_MAX));
  // The value 7 was stored only as the authorization sender, so a match here would mean that the
  // two share storage.
  EXPECT_FALSE(IsCurrentCaptchaSender(7));
  EXPECT_TRUE(IsCurrentThirdAppAuthorizeSender(7));
}

}  // namespace
}  // namespace velmo_common::utils::login
