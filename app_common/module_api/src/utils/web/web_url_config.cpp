/*
 * Listens to the configuration service and passes each valid set of web addresses on to the URL
 * store. InitWebUrlConfig() registers the one delegate and UnInitWebUrlConfig() removes it.
 */
#include "module_api/utils/web/web_url_config.h"

#include <cstring>

#include "base/json.h"
#include "utils/web/web_url_store.h"
#include "velmosdk/config_services.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::web {
namespace {

constexpr char kConfigurationKey[] = "web_url_info";

bool IsJsonText(int type) { return type == 2 || type == 4; }

class WebUrlConifg : public velmosdk::IConfigureValueDelegate {
 public:
  void OnConfigureValue(const char* key, const char* value, unsigned length, const int* type) override {
    // `key` is compared as a null-terminated string, while `value` is read by its length.
    if (!key || !value || !type || std::strcmp(key, kConfigurationKey) != 0 || !IsJsonText(*type)) return;
    base::json::JsonValue configuration;
    // Text that does not parse is dropped, and the addresses already in the store stay in use.
    if (configuration.ParseFromJson(value, length) == 0) SetConfiguredUrls(configuration);
  }
};

// Deleted only by UnInitWebUrlConfig(), not at exit, because the service may still call it during shutdown.
WebUrlConifg* delegate = nullptr;

}  // namespace

void InitWebUrlConfig() {
  // Makes a second call harmless, as registering twice would leave the first delegate without an
  // owner.
  if (delegate) return;
  delegate = new WebUrlConifg;
  if (auto* service = velmosdk::utils::service::GetConfigureService()) {
    service->AddValueDelegate(kConfigurationKey, delegate);
  }
}

void UnInitWebUrlConfig() {
  if (!delegate) return;
  if (auto* service = velmosdk::utils::service::GetConfigureService()) {
    // Must come before the delete, or the service would keep a pointer to a destroyed object.
    service->RemoveValueDelegate(kConfigurationKey, delegate);
  }
  delete delegate;
  delegate = nullptr;
}

}  // namespace velmo_common::utils::web
