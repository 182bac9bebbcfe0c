#include "module_api/utils/account/compliance_texts.h"

#include <string>

#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/text/utf8_text.h"
#include "module_api/utils/web/derived_urls.h"

namespace {

using namespace velmo_common::utils;

constexpr int kServiceAgreement = 0xA767F095_id;
constexpr int kPrivacyPolicy = 0xE6918CEA_id;
constexpr int kConjunction = 0x4C42FFB5_id;
constexpr int kPermissionAlertContent = 0xB48B8CC1_id;
constexpr int kPermissionContent = 0xF36319D6_id;
constexpr int kPermissionAlertIntroduction = 0x0206CD6E_id;
constexpr int kPrivacyIntroduction = 0x79D4A6C0_id;

constexpr char kLinkColor[] = "006FFF";

// If `content` does not contain `title`, the range starts at the end of `content`.
Variant MakeLinkRange(const std::string& content, const std::string& title, const std::string& url) {
  const unsigned int start = GetUtf8Length(content.substr(0, content.find(title)));
  return VariantMap{{"start", start}, {"end", start + GetUtf8Length(title)}, {"color", kLinkColor}, {"url", url}};
}

Variant GetPermissionParamWithContent(int content_id) {
  const std::string service = GetLocalizedString(kServiceAgreement);
  const std::string privacy = GetLocalizedString(kPrivacyPolicy);
  const std::string content = FormatString(content_id)
                                  .Arg("app_name", context::GetAppName())
                                  .Arg("serverProtocol", service)
                                  .Arg("privateProtocol", privacy)
                                  .Str();
  Variant result = VariantMap{{"content", content},
                              {"tints", VariantArray{MakeLinkRange(content, service, web::GetSoftWareServiceUrl()),
                                                     MakeLinkRange(content, privacy, web::GetPrivatePolicyUrl())}}};
  VELMO_LOG(Trace) << "permissionParamContent:" << framework::VariantToStringWithout(result, {"url"});
  return result;
}

Variant MakePiece(int text_id, bool is_link, const std::string& url = "") {
  return VariantMap{{"title", GetLocalizedString(text_id)}, {"is_link", is_link}, {"url", url}};
}

Variant BuildPrivacyLinkList(int introduction_id) {
  return VariantArray{MakePiece(introduction_id, /*is_link=*/false),
                      MakePiece(kServiceAgreement, /*is_link=*/true, web::GetSoftWareServiceUrl()),
                      MakePiece(kConjunction, /*is_link=*/false),
                      MakePiece(kPrivacyPolicy, /*is_link=*/true, web::GetPrivatePolicyUrl())};
}

}  // namespace

Variant GetAllowPermissionAlertParam() { return GetPermissionParamWithContent(kPermissionAlertContent); }
Variant GetAllowPermissonParam() { return GetPermissionParamWithContent(kPermissionContent); }
Variant GetNewAllowPermissionAlertPrivacys() { return BuildPrivacyLinkList(kPermissionAlertIntroduction); }
Variant GetNewAllowPrivacys() { return BuildPrivacyLinkList(kPrivacyIntroduction); }
