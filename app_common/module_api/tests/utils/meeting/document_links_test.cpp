/*
 * Checks which URLs HandleOpenTeamdeskDocUrl() passes to the document module. An accepted URL
 * reaches the kOpenDocument model unchanged, with type 1 whatever its section, while a rejected
 * one returns false and causes no model call. The test client records the calls, so it is created
 * before the first URL is handled.
 */
#include "module_api/utils/meeting/document_links.h"

#include <gtest/gtest.h>

#include "build_settings.h"
#include "framework/models/teamdesk_documents.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using models::teamdesk_documents::kOpenDocument;

const std::string kHost = build_settings::kDocumentHost;

TEST(DocumentLinks, AreOpenedByTheDocumentModule) {
  platform_test::Client client;
  for (const std::string path :
       {"/forms", "/mind/7", "/flowchart?id=7", "/docs#end", "/sheet", "/slide", "/smartsheet", "/wiki"}) {
    const std::string url = "https://" + kHost + path;
    EXPECT_TRUE(HandleOpenTeamdeskDocUrl(url)) << url;
    // The client keeps earlier calls, so back() picks the one made for this path.
    EXPECT_EQ(client.Calls(kOpenDocument).back(), (VariantMap{{"url", url}, {"type", 1}}));
  }
}

TEST(DocumentLinks, LookalikeUrlsAreRejected) {
  platform_test::Client client;
  for (const std::string& url : {
           std::string(),
           "http://" + kHost + "/doc",
           "https://" + kHost,
           "https://" + kHost + "/evil/doc",
           "https://evil.example/?to=https://" + kHost + "/doc",
           "https://evil.example/https://" + kHost + "/doc",
           "https://" + kHost + ".evil.example/doc",
           "https://evil" + kHost + "/doc",
           "https://" + kHost + "@evil.example/doc",
           "https://evil.example\\@" + kHost + "/doc",
           "https://" + kHost + "\\@evil.example/doc",
           "see https://" + kHost + "/doc",
       }) {
    EXPECT_FALSE(HandleOpenTeamdeskDocUrl(url)) << url;
  }
  // Checked once after the loop, because the client has recorded the calls of all rows.
  EXPECT_TRUE(client.Calls(kOpenDocument).empty());
}

}  // namespace
}  // namespace velmo_common::utils
