# Settings for working on this project. They do not apply when it is added with add_subdirectory().
set(VELMO_SANITIZE "" CACHE STRING "Sanitizers to build with, as for -fsanitize=")

set(CMAKE_CXX_STANDARD 17)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# Programs and libraries are compiled with the same flags, so that they can share a precompiled header.
add_compile_options(-Wall -Wextra -Wno-unused-parameter -Werror $<$<NOT:$<BOOL:${WIN32}>>:-fPIC>)

if(VELMO_SANITIZE)
  add_compile_options(-O0 -g1 -fsanitize=${VELMO_SANITIZE} -fno-sanitize-recover=all)
  add_link_options(-fsanitize=${VELMO_SANITIZE})
endif()

# Checkouts in different directories share one cache. The sloppiness options are required for precompiled headers.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime CCACHE_DEPEND=1 ${CCACHE})
endif()

find_program(LLD ld.lld)
if(LLD AND NOT CMAKE_CROSSCOMPILING)
  add_link_options(-fuse-ld=lld)
endif()
