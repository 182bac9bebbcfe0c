#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kImageRenderService.
namespace models::image_render {

enum Call : int {
  kRenderCover = 3,  // {title, content, save_path: string, width, height: integer}
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kImageRenderService; }

}  // namespace models::image_render
