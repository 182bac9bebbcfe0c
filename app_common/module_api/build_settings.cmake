# Settings that the client's build chooses for the library. Set them here, or with -D on the command line.
set(VELMO_COMPANY_NAME "Velmo Example Company" CACHE STRING "Legal name of the company that signs the client's files")
set(VELMO_COMPANY_NAME_OLD "Velmo Example Company Limited" CACHE STRING "Older spelling of the company's legal name")
set(VELMO_APPLICATION_ID "1000000001" CACHE STRING "Ten digits that salt the names of the preference stores; changing it loses the stored preferences")
set(VELMO_RECORD_COVER_KEY "zqhwxvt305918264" CACHE STRING "AES key, 16 characters, with which the covers of recordings are encrypted")
set(VELMO_MARKETING_ID "vel.pc.win.ai" CACHE STRING "Id of the client platform, which payment pages receive as mid")
set(VELMO_OWN_APP_IDS 1000000002 1000000003 1000000004 CACHE STRING "App ids of the company's own organization, ten digits each")
set(VELMO_WEB_HOST "meeting.example.com" CACHE STRING "Host of the service's web pages unless the server configures another")
set(VELMO_SSO_HOST "sso.example.com" CACHE STRING "Host of the single sign-on")
set(VELMO_DOWNLOAD_HOST "download.example.com" CACHE STRING "Host of the installers of the casting product")
set(VELMO_SUPPORT_HOST "support.company.example" CACHE STRING "Host of the company's support pages")
set(VELMO_PRIVACY_HOST "privacy.company.example" CACHE STRING "Host of the company's privacy documents")
set(VELMO_LEGAL_HOST "legal.company.example" CACHE STRING "Host of the company's legal documents")
set(VELMO_CLOUD_HOST "cloud.company.example" CACHE STRING "Host of the company's cloud services, with the online customer service")
set(VELMO_DOCUMENT_HOST "documents.company.example" CACHE STRING "Host of the enterprise messaging app's document service")
set(VELMO_OVERSEAS_HELP_HOST "help.example.net" CACHE STRING "Host of the international edition's documentation")

# Pages on these hosts receive the user's language, identity and login tickets.
set(VELMO_PORTAL_HOST "meeting.portal.example" CACHE STRING "Host of the service's pages in the company's portal")
set(VELMO_PORTAL_HOST_2 "meet.portal.example" CACHE STRING "Alternative name of the portal host")
set(VELMO_OVERSEAS_HOST "meeting.example.net" CACHE STRING "Host of the international edition's web pages")

# Pages anywhere in these domains open without the web view's security check.
set(VELMO_COMPANY_DOMAIN "company.example" CACHE STRING "The company's domain")
set(VELMO_PORTAL_DOMAIN "portal.example" CACHE STRING "Domain of the company's portal")
set(VELMO_PRODUCT_DOMAIN "example.com" CACHE STRING "Domain of the product")
set(VELMO_OVERSEAS_DOMAIN "example.net" CACHE STRING "Domain of the international edition")

# The international edition in the test environment.
set(VELMO_OVERSEAS_TEST_HOST "test.example.net" CACHE STRING "Host of the international edition's test web pages")
set(VELMO_OVERSEAS_TEST_API "https://api.test.example.net" CACHE STRING "URL of the international edition's test server")

set(VELMO_TEAMLY_QR_PATH "/v2/auth/teamly-qrcode" CACHE STRING "Path of the QR code login for the enterprise messaging app")
set(VELMO_INTERNAL_APP_SCHEME "velmointernal" CACHE STRING "URL scheme that opens the company's internal app")
