#pragma once

// These provide hostent and in_addr.
#ifdef _WIN32
#include <winsock2.h>
#else
#include <netdb.h>
#include <netinet/in.h>
#endif

#include <cstdint>

namespace windows {

int32_t WSAStartup(uint16_t version);  // callers pass 0x0202
int32_t WSACleanup();
int32_t gethostname(char* name, int size);  // too little room: the cut name, and not 0
::hostent* gethostbyname(
    const char* name);               // IPv4, of <netdb.h>; null when it fails; good until this thread's next call
char* inet_ntoa(::in_addr address);  // of <netinet/in.h>; the same

}  // namespace windows
