/*
 * Handles three join prompts: a guest hint alert, an oversea consent and a toast after an account
 * switch. The hint is built from server JSON, with local texts as fallback, and its callback runs
 * when a button is pressed. The consent goes straight to the join conditions model without asking
 * the user, and the callback gets the model's answer. The toast is filled from the current profile
 * and passed to the tips model. The two functions with a callback report unusable input through
 * it, with false as the first argument.
 */
#include "module_api/utils/join/join_prompts.h"

#include <cstddef>
#include <utility>

#include "framework/models/join_conditions.h"
#include "framework/models/tips.h"
#include "framework/module.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/text/wide_text.h"
#include "util/stringhelp.h"
#include "utils/text/surrogates.h"
#include "utils/web/log_values.h"
#include "velmosdk/plugins.h"

namespace velmo_common::utils::join {
namespace {

using framework::UIViewModel;

constexpr int kSwitchedAccount = 0x5C1243A9_id;
constexpr int kSwitchedToastIcon = 0, kSwitchedToastMs = 3000, kSwitchedToastFlags = 1;
constexpr size_t kMaxNameLength = 8;  // In UTF-16 code units.

// Cuts after 8 units, then drops a high surrogate left at the end, because half a pair is not a
// valid character. Seven letters plus one emoji make 9 units: the cut leaves 8, the last one a
// lone high surrogate, so the result is the seven letters and "...".
std::string ShortenName(const std::string& name) {
  std::u16string units = system::Utf8ToUnicode(name);
  if (units.size() <= kMaxNameLength) return name;
  units.resize(kMaxNameLength);
  if (IsHighSurrogate(units.back())) units.pop_back();
  return util::stringhelp::UnicodeToUtf8(units) + "...";
}

}  // namespace

void ShowCommonGuestJoinHintAlert(const char* json, unsigned int length, Variant* local_texts, UIViewModel* view_model,
                                  std::function<void(bool, int)>&& callback) {
  // An empty std::function throws when called, so a no-op stands in and the code below can call it
  // unconditionally.
  if (!callback) callback = [](auto&&...) {};
  const bool has_json = json && length > 0;
  if (!has_json) VELMO_LOG(Error) << "json data error";
  if (!has_json || !view_model) return callback(/*shown=*/false, /*button=*/0);

  const Variant hint = Variant::FromJsonStr(json, length);
  // The server's text wins. The local text is used only if the server's is empty and `local_texts`
  // is not null; otherwise the result stays empty.
  const auto text = [&](const char* key, const char* local_key) {
    const std::string from_server = hint.GetString(key);
    return from_server.empty() && local_texts ? local_texts->GetString(local_key) : from_server;
  };
  const AlertTexts texts{text("title", "local_title"), "", text("right_button_text", "local_positive"),
                         text("left_button_text", "local_negative")};
  auto alert =
      MakeAlert(view_model, texts, [callback = std::move(callback)](int button) { callback(/*shown=*/true, button); });
  // Sets both button texts even if they are empty, unlike MakeAlert().
  alert.SetPositiveText(texts.positive).SetNegativeText(texts.negative).SetTopMost(true).Show();
}

void ShowPrivacyDataOverseaAlert(const Variant* params, UIViewModel* view_model,
                                 std::function<void(bool, int, std::string, bool)>&& callback) {
  if (!callback) callback = [](auto&&...) {};
  if (!params || !view_model) {
    if (view_model) {
      VELMO_LOG(Error) << "invalid params or ptr ," << view_model;
    } else {
      VELMO_LOG(Error) << "invalid params or ptr ,nullptr";
    }
    return callback(/*answered=*/false, /*button=*/0, /*url=*/"", /*success=*/false);
  }
  framework::Model* model = framework::module::GetAppModuleModel(models::kJoinConditions);
  if (!model) return;

  const Variant& meeting = params->Get("meeting_item");
  // "agree" is fixed to true because the user is not asked here. The verification type is read
  // under one key and sent under a slightly longer one.
  Variant consent = VariantMap{{"meeting_id", meeting.GetUint64("meeting_id")},
                               {"meeting_code", meeting.GetString("meeting_code")},
                               {"agree", true},
                               {"security_verification_type", params->GetUint64("security_verify_type")}};
  // The first argument only says that an answer came. Whether the consent was accepted is the last
  // one, true just for a "ret_code" of 0.
  auto answered = WhileAlive(view_model, [callback = std::move(callback)](const Variant& answer) {
    VELMO_LOG(Trace) << "on resp " << web::WithoutSecrets(answer).ToString();
    callback(/*answered=*/true, UIViewModel::kPositive, /*url=*/"", answer["ret_code"] == 0);
  });
  model->AsyncCall(models::join_conditions::kSendOverseaConsent, std::move(consent))
      .OnValue(framework::MainThreadExecutor::GetInstance(), std::move(answered));
  VELMO_LOG(Trace) << "teamly sdk no need show privacy data oversea alert!";
}

void ShowSwitchAccountSuccessToast(bool announce) {
  velmosdk::plugin::ProfileServicePlugin* plugin = nullptr;
  velmosdk::plugin::QueryPluginInterface("kavrel_office_id", "plugin:profile", &plugin);
  const auto* profile = plugin ? plugin->GetProfile() : nullptr;
  if (!profile) return;

  const std::string name = ShortenName(profile->display_name.empty() ? profile->name : profile->display_name);
  const Variant toast = VariantMap{{"content", FormatString(kSwitchedAccount).Arg("name", name).Str()},
                                   {"icon", kSwitchedToastIcon},
                                   {"duration", kSwitchedToastMs},
                                   {"flags", kSwitchedToastFlags}};
  // Runs before the toast is shown, and both calls get the same content.
  if (announce) CallModel(models::tips::kAccountSwitched, toast);
  CallModel(models::tips::kShowToast, toast);
}

}  // namespace velmo_common::utils::join
