/*
 * Supplies the web addresses for the overseas service and keeps the agreement session. Some
 * addresses are put together from built-in hosts, while the login and agreement ones are requested
 * from the account model through AskForUrl(). The session is a single string per process that its
 * getter and setter share.
 */
#include "module_api/utils/web/overseas.h"

#include "build_settings.h"
#include "framework/models/overseas_account.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/web/url_parameters.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::overseas {
namespace {

using models::overseas_account::Call;

// `getter` is only a label for the log. The callers pass __func__, so the line names the public
// function that asked.
std::string AskForUrl(Call function, const char* getter, const Variant* parameters) {
  Variant result;
  const bool succeeded = CallModel(function, parameters ? *parameters : Variant::Null(), &result);
  // A failed call gives an empty string, which callers have to treat as no address.
  const std::string url = succeeded ? result.AsStr() : "";
  // The log gets the address without its query, while the caller receives it in full.
  VELMO_LOG(Trace) << getter << ": " << web::WithoutQuery(url);
  return url;
}

// A type of its own gives this string a separate ProcessSingleton instance, apart from other
// strings kept that way.
struct Agreement {
  std::string session;
};

// Returns a reference, so that the setter can assign through it.
std::string& AgreementSession() { return ProcessSingleton<Agreement>::Get().session; }

}  // namespace

std::string GetOverseasWebUrl() {
  // Asked on each call, so the result is not fixed at startup.
  const bool is_test = velmosdk::utils::version_util::IsTestEnv();
  return "https://" + (is_test ? GetOverseasTestWebHost() : GetOverseasReleaseWebHost());
}

std::string GetOverseasReleaseWebHost() { return build_settings::kOverseasHost; }
std::string GetOverseasTestWebHost() { return build_settings::kOverseasTestHost; }
std::string GetOverseasDebugCgiServer() { return build_settings::kOverseasTestApi; }

std::string GetPstnListWebUrl(const Variant*) {
  // Uses the release host in the test environment too, and ignores the argument.
  return "https://" + GetOverseasReleaseWebHost() + "/mobile/redirect?page=pstn&lang=" + web::GetWebLanguage() +
         "&region=df";
}

std::string GetAppleLoginWebUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetAppleLoginUrl, __func__, parameters);
}
std::string GetGoogleLoginWebUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetGoogleLoginUrl, __func__, parameters);
}
std::string GetOverseasLoginLawfulAgreementUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetLoginAgreementUrl, __func__, parameters);
}
std::string GetOverseasGuestLawfulAgreementUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetGuestAgreementUrl, __func__, parameters);
}
std::string GetOverseasWebSSOLawfulAgreementUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetWebSsoAgreementUrl, __func__, parameters);
}
std::string GetOverseasWebRegisterAgreementUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetWebRegisterAgreementUrl, __func__, parameters);
}
std::string GetPCOverseasWebRegisterAgreementUrl(const Variant* parameters) {
  return AskForUrl(Call::kGetPcRegisterAgreementUrl, __func__, parameters);
}

void ReportPolicyUpdate(const std::string& type) {
  // A failed report is only logged; the caller does not learn of it.
  if (!CallModel(Call::kQueryReportPolicyUpdate, VariantMap{{"type", type}})) {
    VELMO_LOG(Trace) << "kCallFuncQueryReportPolicyUpdate error";
  }
}

bool needCheckPolicyUpdate() { return false; }

// Hands out a copy, so a later SetAgreementSession() does not change what the caller holds.
std::string GetAgreementSession() { return AgreementSession(); }
void SetAgreementSession(const std::string& session) { AgreementSession() = session; }

}  // namespace velmo_common::utils::overseas
