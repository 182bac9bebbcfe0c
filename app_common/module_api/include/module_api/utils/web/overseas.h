#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The web hosts, agreements and login pages of the international edition. Main thread only.
namespace velmo_common::utils::overseas {

// Returns the base URL of the web pages for the current environment, test or release.
VELMO_EXPORT std::string GetOverseasWebUrl();

// These return a host name without a scheme.
VELMO_EXPORT std::string GetOverseasReleaseWebHost();
VELMO_EXPORT std::string GetOverseasTestWebHost();

// Returns the URL of the test environment's server.
VELMO_EXPORT std::string GetOverseasDebugCgiServer();

// Returns the URL of the list of dial-in numbers. It is on the release host in every environment.
VELMO_EXPORT std::string GetPstnListWebUrl(const Variant* unused);

// ---- URLs from the overseas account model ----

// These pass `parameters`, which may be null, to the model. They return an empty string if the call fails.
VELMO_EXPORT std::string GetAppleLoginWebUrl(const Variant* parameters);
VELMO_EXPORT std::string GetGoogleLoginWebUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasLoginLawfulAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasGuestLawfulAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasWebSSOLawfulAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetOverseasWebRegisterAgreementUrl(const Variant* parameters);
VELMO_EXPORT std::string GetPCOverseasWebRegisterAgreementUrl(const Variant* parameters);

// ---- Agreements ----

VELMO_EXPORT void ReportPolicyUpdate(const std::string& type);

// Always returns false.
VELMO_EXPORT bool needCheckPolicyUpdate();

// These get and set an opaque session string for the agreement pages. It is kept until the process ends.
VELMO_EXPORT std::string GetAgreementSession();
VELMO_EXPORT void SetAgreementSession(const std::string& session);

}  // namespace velmo_common::utils::overseas
