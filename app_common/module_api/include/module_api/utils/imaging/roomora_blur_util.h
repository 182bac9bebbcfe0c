#pragma once

#include <functional>
#include <string>

#include "module_api/export.h"

// Creates blurred copies of background images.

// Blurs the image at `source_path` and writes it to `target_path` as a JPEG file. `radius` is clamped to 0..254. Fully
// transparent pixels become black, and all others are treated as opaque. Failures are only logged. Any thread may call
// this.
VELMO_EXPORT void GenerateBlurImageFile(const std::string& source_path, const std::string& target_path, int radius);

// Runs GenerateBlurImageFile() in the background. Then calls `callback` with both paths on the main thread, whether or
// not the file was written. `callback` may be empty.
VELMO_EXPORT void GenerateBlurImageFileAsync(const std::string& source_path, const std::string& target_path, int radius,
                                             std::function<void(std::string, const std::string&)> callback);
