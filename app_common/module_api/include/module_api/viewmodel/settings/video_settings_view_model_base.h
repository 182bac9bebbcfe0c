#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/settings/meeting_setting_base_view_model.h"

namespace velmo {

// Base of the settings pages that show the camera. While such a page is open nobody else may close the camera; when it
// goes, the preview is switched off. Main looper.
class VELMO_EXPORT VideoSettingsViewModelBase : public MeetingSettingBaseViewModel {
 public:
  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

  // Another view wants to close the camera, or its preview. The answer goes into `request`, which may be null.
  virtual void OnEventRequestCloseCamera(Variant* request);
  virtual void OnEventRequestCloseCameraPreview(Variant* request);

  // For pages that no longer show the camera. The preview stays on while something else needs it.
  void DisablePreviewIfNeeded();

 private:
  velmo_common::utils::ModelEvents camera_events_{this};
};

}  // namespace velmo
