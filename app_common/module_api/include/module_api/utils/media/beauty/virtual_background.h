#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/plugins.h"

// Converts between the virtual background plugin's structures and the maps that the client's modules use. A structure
// marks an absent text with VirtualBackgroundServicePlugin::kEmptyString; a map omits the key. Keys of `out` that a
// conversion does not write stay as they are.
namespace velmo_common::utils::video_virtual {

using VideoVirtualBkMd5Data = velmosdk::plugin::VirtualBackgroundServicePlugin::VideoVirtualBkMd5Data;
using CopyParamsData = velmosdk::plugin::VirtualBackgroundServicePlugin::CopyParamsData;

// The fields from `index` on are converted only if "has_new_file_params" is present, whatever its value.
// Md5DataToVariant() does not write that key, so set it before converting the map back.
VELMO_EXPORT void Md5DataToVariant(const VideoVirtualBkMd5Data& data, Variant& out);
VELMO_EXPORT void VariantToMd5Data(const Variant& in, VideoVirtualBkMd5Data& data);

VELMO_EXPORT void StructDataToVariant(const CopyParamsData& data, Variant& out);
VELMO_EXPORT void VariantToStructData(const Variant& in, CopyParamsData& data);

}  // namespace velmo_common::utils::video_virtual
