#pragma once

// These provide hostent and in_addr.
#ifdef _WIN32
#include <winsock2.h>
#else
#include <netdb.h>
#include <netinet/in.h>
#endif

#include <cstdint>

// The Winsock calls for finding this computer's IP addresses. See windows/error.h for the conventions.

namespace windows {

int32_t WSAStartup(uint16_t version);  // Callers pass 0x0202.
int32_t WSACleanup();

// If the buffer is too small, writes a truncated name and returns an error.
int32_t gethostname(char* name, int size);

// Looks up IPv4 addresses. Returns null on failure. The result is valid until the next call on this thread.
::hostent* gethostbyname(const char* name);

// The result is valid until the next call on this thread.
char* inet_ntoa(::in_addr address);

}  // namespace windows
