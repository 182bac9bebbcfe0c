#pragma once

#include <cstdint>

namespace velmo_common::utils {

constexpr unsigned kMaxBlurRadius = 254;

// Blurs an image in place with the StackBlur algorithm: a triangle-weighted average along the rows, and then along the
// columns. Edge pixels are repeated, and `radius` is limited to kMaxBlurRadius.
//
// Rows are packed, and each pixel has three colour bytes followed by alpha. Colours must be premultiplied, because each
// pass limits them to the pixel's alpha. Alpha is not changed.
//
// The work per pixel does not depend on the radius. Allocates nothing, but uses about 35 KB of stack.
void StackBlurRgba(uint8_t* pixels, unsigned width, unsigned height, unsigned radius);

}  // namespace velmo_common::utils
