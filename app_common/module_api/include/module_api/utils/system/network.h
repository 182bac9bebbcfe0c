#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The computer's proxy settings, IP address and media traffic. Main thread only.

namespace velmo_common::utils::proxy {

// Replaces `*out` with the proxy settings: {save, enable, auto_detect: bool, type, scope, mode, port: int32, server,
// username, password: string}. The password is in plain text, so do not log the map.
//
// `request` is {type: 0 to 2, detect_type: bool} and may be null, which selects type 0 without detection. Returns false
// and leaves `out` unchanged if the type is unknown or the client has no proxy service.
VELMO_EXPORT bool GetProxy(const Variant* request, Variant* out);

}  // namespace velmo_common::utils::proxy

namespace velmo_common::utils::networkdetector {

// Sets `*out` to whether the meeting carries any audio, video or screen stream. Always returns true.
VELMO_EXPORT bool GetIsHasStream(Variant* unused, Variant* out);

}  // namespace velmo_common::utils::networkdetector

namespace velmo {

// These set `out` to the computer's first IPv4 address in dotted form, or leave it unchanged if there is none. Both do
// the same, and block while the host name is resolved.
VELMO_EXPORT void GetIpAddress(std::string& out);
VELMO_EXPORT void GetWinIpAddress(std::string& out);

}  // namespace velmo
