#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The international edition has web hosts, agreements and login pages of its own. Main looper.
namespace velmo_common::utils::overseas {

VELMO_EXPORT std::string GetOverseasWebUrl();          // of its web pages: the test environment has others
VELMO_EXPORT std::string GetOverseasReleaseWebHost();  // a host alone
VELMO_EXPORT std::string GetOverseasTestWebHost();     // a host alone
VELMO_EXPORT std::string GetOverseasDebugCgiServer();
VELMO_EXPORT std::string GetPstnListWebUrl(const Variant* unused);  // the numbers to dial in; in every environment

// ---- Pages that its account module knows ----
// It gets `parameters` as they are; null: none. Empty when it knows no address.

VELMO_EXPORT std::string GetAppleLoginWebUrl(const Variant* parameters);
VELMO_EXPORT std::string GetGoogleLoginWebUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasLoginLawfulAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasGuestLawfulAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasWebSSOLawfulAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasWebRegisterAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetPCOverseasWebRegisterAgreementUrl(const Variant* parameters);

// ---- Agreements ----

VELMO_EXPORT void ReportPolicyUpdate(const std::string& type);
VELMO_EXPORT bool needCheckPolicyUpdate();  // always false
// A text of the pages' own, kept until the process ends.
VELMO_EXPORT std::string GetAgreementSession();
VELMO_EXPORT void SetAgreementSession(const std::string& session);

}  // namespace velmo_common::utils::overseas
