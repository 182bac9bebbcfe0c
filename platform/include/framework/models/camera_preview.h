#pragma once

#include "framework/models/ids.h"

namespace models::camera_preview {

enum Call : int {
  kIsBlurPageAllowed = 3,  // -> bool
  kGetBlurTask = 16,       // -> {task_id, task_name: string (each optional)}
  kLocalVideoOpening = 19,
  kGetPreviewCameras = 57,  // -> {device_id, preview_device_id: string}
};

enum Event : int {
  kPreviewChanged = 36,  // not read
};

constexpr Id ModelOf(Call) { return kCameraPreview; }
constexpr Id ModelOf(Event) { return kCameraPreview; }

}  // namespace models::camera_preview
