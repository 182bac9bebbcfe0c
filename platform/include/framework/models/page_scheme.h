#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kPageSchemeService.
namespace models::page_scheme {

enum Call : int {
  kGetTopPage = 3,         // -> string: the URL; null without a page
  kGetSchemeView = 4,      // {scheme: string} -> {scheme_view: any}, key absent when the page has no view
  kCaptureSchemeView = 5,  // {scheme: string} -> the image, forwarded
  kIsSchemeOpen = 6,       // {scheme: string} -> written into the parameter: exist: bool
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kPageSchemeService; }

}  // namespace models::page_scheme
