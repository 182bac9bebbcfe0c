#include "windows/sockets.h"

#include <arpa/inet.h>

#include <algorithm>
#include <string>

#include "testing/outside.h"
#include "windows/write_text.h"

namespace windows {
namespace {

constexpr int32_t kSocketError = -1;

int32_t HostName(char* name, int size) {
  const std::string& host = platform_test::CurrentStage().computer.host_name;
  size_t room = std::max(size, 0);
  WriteText(host, name, room);
  return host.size() < room ? 0 : kSocketError;
}

// The result of gethostbyname() and the storage that it points to. It has no destructor, so it stays usable while a
// thread exits.
struct Host {
  char name[256];
  in_addr addresses[16];
  char* address_list[17];
  char* no_aliases[1];
  ::hostent entry;
};

// Resolves only this computer's own name, without using DNS. Returns null for any other name.
::hostent* Resolve(const char* name) {
  thread_local Host host;
  const platform_test::Computer& computer = platform_test::CurrentStage().computer;
  if (computer.host_name != name) return nullptr;
  host = {};
  size_t count = 0;
  for (const std::string& address : computer.addresses) {
    if (count == std::size(host.addresses)) break;
    if (::inet_pton(AF_INET, address.c_str(), &host.addresses[count]) != 1) continue;
    host.address_list[count] = reinterpret_cast<char*>(&host.addresses[count]);
    ++count;
  }
  if (count == 0) return nullptr;
  WriteText(computer.host_name, host.name);
  host.entry = {host.name, host.no_aliases, AF_INET, sizeof(in_addr), host.address_list};
  return &host.entry;
}

}  // namespace

int32_t WSAStartup(uint16_t version) { return OUTSIDE(windows::WSAStartup, 0, version); }

int32_t WSACleanup() { return OUTSIDE(windows::WSACleanup, 0); }

int32_t gethostname(char* name, int size) { return OUTSIDE(windows::gethostname, HostName(name, size), name, size); }

::hostent* gethostbyname(const char* name) { return OUTSIDE(windows::gethostbyname, Resolve(name), name); }

char* inet_ntoa(::in_addr address) { return ::inet_ntoa(address); }

}  // namespace windows
