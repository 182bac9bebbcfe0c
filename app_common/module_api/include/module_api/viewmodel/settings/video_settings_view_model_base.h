#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/settings/meeting_setting_base_view_model.h"

namespace velmo {

// Base class for the settings pages that show the camera. While such a page is attached, it refuses other views'
// requests to close the camera. When it detaches, it calls DisablePreviewIfNeeded(). Main thread only.
class VELMO_EXPORT VideoSettingsViewModelBase : public MeetingSettingBaseViewModel {
 public:
  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

  // Called when another view asks to close the camera or its preview. By default, these write a refusal into `request`,
  // which may be null.
  virtual void OnEventRequestCloseCamera(Variant* request);
  virtual void OnEventRequestCloseCameraPreview(Variant* request);

  // Turns off the preview of the client's current camera unless something else still needs it. A page that previews
  // another camera must turn that off itself. Call this when the page stops showing the camera. An attached page
  // refuses its own request, so it must override OnEventRequestCloseCamera() to allow it.
  void DisablePreviewIfNeeded();

 protected:
  // Returns true if the meeting or an attached view, including this one, needs the camera preview.
  bool IsPreviewNeeded();

 private:
  velmo_common::utils::ModelEvents camera_events_{this};
};

}  // namespace velmo
