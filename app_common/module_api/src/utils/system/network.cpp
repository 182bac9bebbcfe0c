#include "module_api/utils/system/network.h"

#include <algorithm>
#include <cstdint>
#include <cstring>

#include "module_api/utils/foundation/log.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/meeting_service.h"
#include "velmosdk/services.h"
#include "windows/sockets.h"

namespace velmo_common::utils::proxy {
namespace {

constexpr int kProxyKinds[] = {0, 1, 2};
constexpr int kDetectableKind = 0;

}  // namespace

bool GetProxy(const Variant* request, Variant* out) {
  const Variant& options = request ? *request : Variant::Null();
  const int kind = options.GetInt32("type");
  auto* service = velmosdk::utils::service::GetNetworkProxyService();
  if (!out || !service || !IsOneOf(kind, kProxyKinds)) return false;

  velmosdk::NetworkProxySettings settings;
  service->GetSettings(kind, kind == kDetectableKind && options.GetBoolean("detect_type"), settings);
  *out = VariantMap{{"save", settings.save},
                    {"enable", settings.enable},
                    {"type", settings.type},
                    {"scope", settings.scope},
                    {"mode", settings.mode},
                    {"server", settings.server},
                    {"port", static_cast<int>(settings.port)},
                    {"username", settings.username},
                    {"password", settings.password},
                    {"auto_detect", settings.auto_detect}};
  return true;
}

}  // namespace velmo_common::utils::proxy

namespace velmo_common::utils::networkdetector {

bool GetIsHasStream(Variant*, Variant* out) {
  const auto* service = velmosdk::utils::service::GetMeetingService();
  const auto state = service ? service->GetStreamState() : velmosdk::MeetingStreamState();
  if (out) *out = state.audio_count || state.video_count || state.audio_on || state.video_on || state.screen_on;
  return true;
}

}  // namespace velmo_common::utils::networkdetector

namespace velmo {
namespace {

constexpr uint16_t kSocketsVersion = 0x0202;
constexpr int kMaxHostNameLength = 255;

// Returns null unless this computer's name resolves to at least one address.
const hostent* ResolveOwnName() {
  char name[kMaxHostNameLength + 1] = {};
  if (windows::gethostname(name, kMaxHostNameLength) != 0) return nullptr;
  const hostent* host = windows::gethostbyname(name);
  return host && host->h_length > 0 && host->h_addr_list && host->h_addr_list[0] ? host : nullptr;
}

}  // namespace

void GetIpAddress(std::string& out) { GetWinIpAddress(out); }

void GetWinIpAddress(std::string& out) {
  if (windows::WSAStartup(kSocketsVersion) != 0) {
    VELMO_LOG(Error) << "WSAStartup failed!";
    return;
  }
  if (const hostent* host = ResolveOwnName()) {
    in_addr address{};
    std::memcpy(&address, host->h_addr_list[0], std::min<size_t>(host->h_length, sizeof address));
    out = windows::inet_ntoa(address);
  } else {
    VELMO_LOG(Error) << "get hostname failed!";
  }
  windows::WSACleanup();
}

}  // namespace velmo
