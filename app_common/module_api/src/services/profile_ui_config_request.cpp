#include "module_api/services/profile_ui_config_request.h"

#include <cstddef>

#include "module_api/utils/foundation/log.h"
#include "services/request_helpers.h"

namespace velmo {
namespace {

using base::json::JsonValue;
using namespace velmosdk::plugin;

constexpr char kPath[] = "/v2/cowork-config/personal-info/get-ui-config";

ProfileUIData ReadUiData(const JsonValue& object) {
  ProfileUIData ui;
  ReadField(object, "template_id", ui.template_id);
  ReadField(object, "icon_type", ui.icon_type);
  ReadField(object, "icon_url", ui.icon_url);
  ReadField(object, "icon_dynamic_url", ui.icon_dynamic_url);
  ReadField(object, "title", ui.title);
  ReadField(object, "content", ui.content);
  ReadField(object, "btn_text", ui.btn_text);
  ReadField(object, "label", ui.label);
  ReadField(object, "btn_href_type", ui.btn_href_type);
  ReadField(object, "btn_href_url", ui.btn_href_url);
  ReadField(object, "template_type", ui.template_type);
  return ui;
}

void JsonValue2ConfigValue(const JsonValue& data, ProfileQueryUIConfigRspData* record) {
  for (size_t i = 0; i < data.Size(); ++i) {
    const JsonValue item = data[i];
    VELMO_LOG(Trace) << "value: " << ToLogText(item);
    ProfileUIConfig& config = record->configs.emplace_back();
    ReadField(item, "config_id", config.config_id);
    ReadField(item, "app_version", config.app_version);
    ReadField(item, "experimental_group", config.experimental_group);
    config.ui_data = ReadUiData(item["ui_data"]);
  }
}

}  // namespace

ProfileGetUiConfigRequest* ProfileGetUiConfigRequest::InitData() {
  PreparePost(this, velmosdk::utils::cgi::MakeCgiCommonUrlPath(kPath))->WithToken(true);
  return this;
}

void ProfileGetUiConfigRequest::HandleBizResponse(bool success, const Result& result, const JsonValue& root) {
  ProfileQueryUIConfigRspData record{result, {}};
  if (success) {
    if (const JsonValue data = root["data"]; data.IsArray()) {
      JsonValue2ConfigValue(data, &record);
    } else {
      VELMO_LOG(Trace) << "data is invalid";
    }
    VELMO_LOG(Trace) << "get ui config request success.";
  } else {
    VELMO_LOG(Notice) << "get ui config request failed.";
  }

  if (callback_) {
    callback_(&record);
  } else {
    VELMO_LOG(Error) << "callback not set";
  }
}

}  // namespace velmo
