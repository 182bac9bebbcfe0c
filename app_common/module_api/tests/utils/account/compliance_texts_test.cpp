/*
 * Checks how localized compliance texts become link data, either as character ranges within one
 * string or as a list of titled pieces. The fixture supplies the texts and takes the two target
 * URLs from the same functions that the product code offers. The titles of the two documents
 * replace the placeholders in a text, and the places where they land become the links.
 */
#include "module_api/utils/account/compliance_texts.h"

#include <gmock/gmock.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/web/derived_urls.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

struct ComplianceTexts : testing::Test {
  ComplianceTexts() {
    framework::Resource::InitInstance();
    client.texts = {{0xA767F095_id, "协议"},
                    {0xE6918CEA_id, "Privacy"},
                    {0x4C42FFB5_id, " and "},
                    {0x79D4A6C0_id, "Accept "},
                    {0xB48B8CC1_id, "äöü{serverProtocol}, {privateProtocol}"},
                    {0xF36319D6_id, "{privateProtocol}{serverProtocol}"}};
  }

  static Variant Link(int start, int end, const std::string& url) {
    return VariantMap{{"start", start}, {"end", end}, {"color", "006FFF"}, {"url", url}};
  }

  // Members are initialized in the order of their declaration, so the client exists before the two
  // URL functions below run.
  platform_test::Client client;
  const std::string service = web::GetSoftWareServiceUrl(), privacy = web::GetPrivatePolicyUrl();
};

TEST_F(ComplianceTexts, LinkRangesCountCharacters) {
  // The text starts with three characters that take six bytes in UTF-8. Counted in characters, the
  // first title covers 3 to 5 and, after the comma and space, "Privacy" covers 7 to 14, with the
  // end exclusive. Byte offsets would mark the wrong part.
  EXPECT_EQ(::GetAllowPermissionAlertParam()["content"], "äöü协议, Privacy");
  EXPECT_EQ(::GetAllowPermissionAlertParam()["tints"],
            Variant(VariantArray{Link(3, 5, service), Link(7, 14, privacy)}));
  // Here the privacy title comes first in the text, at 0 to 7, but the service link still leads
  // the array.
  EXPECT_EQ(::GetAllowPermissonParam()["tints"], Variant(VariantArray{Link(7, 9, service), Link(0, 7, privacy)}));
}

TEST_F(ComplianceTexts, PiecesAlternateBetweenTextAndLinks) {
  const auto piece = [](const char* title, const std::string& url) -> Variant {
    return VariantMap{{"title", title}, {"is_link", !url.empty()}, {"url", url}};
  };
  EXPECT_EQ(::GetNewAllowPrivacys(), Variant(VariantArray{piece("Accept ", ""), piece("协议", service),
                                                          piece(" and ", ""), piece("Privacy", privacy)}));
  // An empty text is kept as a piece with an empty title and no link.
  EXPECT_EQ(::GetNewAllowPermissionAlertPrivacys()[0], piece("", ""));
}

}  // namespace
}  // namespace velmo_common::utils
