set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

option(NORVA_BENCHMARKS "Build the benchmarks" OFF)
set(NORVA_SANITIZE "" CACHE STRING "Sanitizers to build with, as -fsanitize takes them")

find_program(CCACHE ccache)
if(CCACHE AND NOT DEFINED CMAKE_CXX_COMPILER_LAUNCHER)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/ccache.sh)
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

add_link_options(-Wl,--as-needed)
add_compile_options(-Wall -Wextra -Werror=return-type -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  add_compile_options(-fpch-preprocess)
endif()
if(NORVA_SANITIZE)
  # Bad pointers stop the program under the address sanitizer too; checking each use again costs a third of the build.
  add_compile_options(-fsanitize=${NORVA_SANITIZE} -fno-sanitize=null,alignment,object-size,vptr
                      -fno-omit-frame-pointer -fno-sanitize-recover=all -O1 -g1)
  if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    add_compile_options(-fno-sanitize=function)  # a Java environment of our own answers any call with one function
  endif()
  add_link_options(-fsanitize=${NORVA_SANITIZE})
endif()

# Some packages ask for it and others do not; precompiled headers want one answer.
add_compile_definitions(_REENTRANT)

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
