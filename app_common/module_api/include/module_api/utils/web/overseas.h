#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// The international edition has web hosts, agreements and login pages of its own. Main looper.
namespace velmo_common::utils::overseas {

std::string GetOverseasWebUrl();          // of its web pages: the test environment has others
std::string GetOverseasReleaseWebHost();  // a host alone
std::string GetOverseasTestWebHost();     // a host alone
std::string GetOverseasDebugCgiServer();
std::string GetPstnListWebUrl(const Variant* unused);  // the numbers to dial in; in every environment

// ---- Pages that its account module knows ----
// It gets `parameters` as they are; null: none. Empty when it knows no address.

std::string GetAppleLoginWebUrl(const Variant* parameters);
std::string GetGoogleLoginWebUrl(const Variant* parameters);
std::string GetOverseasLoginLawfulAgreementUrl(const Variant* parameters);
std::string GetOverseasGuestLawfulAgreementUrl(const Variant* parameters);
std::string GetOverseasWebSSOLawfulAgreementUrl(const Variant* parameters);
std::string GetOverseasWebRegisterAgreementUrl(const Variant* parameters);
std::string GetPCOverseasWebRegisterAgreementUrl(const Variant* parameters);

// ---- Agreements ----

void ReportPolicyUpdate(const std::string& type);
bool needCheckPolicyUpdate();  // always false
// A text of the pages' own, kept until the process ends.
std::string GetAgreementSession();
void SetAgreementSession(const std::string& session);

}  // namespace velmo_common::utils::overseas
