// The macros of <windows.h> collide with many ordinary names.
#include <windows.h>

// Macros such as GetMessage append "A" or "W" to a name. That compiles, but callers would fail to link.
#undef __MINGW_NAME_AW
#define __MINGW_NAME_AW(name) _Pragma("GCC error \"a <windows.h> macro renames this identifier\"") name

#include "all_headers.h"
