# Toolchain for 32-bit Windows, from Debian's g++-mingw-w64-i686-posix.
set(CMAKE_SYSTEM_NAME Windows)
set(CMAKE_SYSTEM_PROCESSOR x86)
set(CMAKE_CXX_COMPILER i686-w64-mingw32-g++-posix)

# The library uses only the headers of FlatBuffers, so the host's package is enough.
set(CMAKE_CXX_FLAGS_INIT "-idirafter /usr/include")
