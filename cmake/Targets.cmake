# norva_library(NAME [DIRS dir ...] [EXCEPT regex]): a static library of all sources below this folder or the given
# ones.
function(norva_library name)
  cmake_parse_arguments(arg "" "EXCEPT" "DIRS" ${ARGN})
  if(NOT arg_DIRS)
    set(arg_DIRS .)
  endif()
  list(TRANSFORM arg_DIRS APPEND "/*.cpp")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${arg_DIRS})
  if(arg_EXCEPT)
    list(FILTER sources EXCLUDE REGEX ${arg_EXCEPT})
  endif()
  add_library(${name} STATIC ${sources})
endfunction()

# norva_tests(NAME [THREADS] [SHARDS n] [HEADERS target] LIBS lib ...): one program of all tests in the folder NAME, if
# it has any. THREADS also runs it under the thread sanitizer. With SHARDS ctest runs it in so many parts, side by side.
# HEADERS names whose precompiled header it takes.
function(norva_tests name)
  cmake_parse_arguments(arg "THREADS" "SHARDS;HEADERS" "LIBS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${name}/*.cpp)
  if(NOT sources)
    return()
  endif()
  if(NOT arg_HEADERS)
    set(arg_HEADERS test_headers)
  endif()
  if(NOT arg_SHARDS)
    set(arg_SHARDS 1)
  endif()
  add_executable(${name}_tests ${sources} support/Sanitizers.cpp support/Recap.cpp)
  target_link_libraries(${name}_tests PRIVATE ${arg_LIBS} GTest::gmock GTest::gtest_main)
  target_include_directories(${name}_tests PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
  target_precompile_headers(${name}_tests REUSE_FROM ${arg_HEADERS})
  if(arg_THREADS)
    add_dependencies(threaded_tests ${name}_tests)
  endif()
  foreach(shard RANGE 1 ${arg_SHARDS})
    set(test ${name})
    if(arg_SHARDS GREATER 1)
      string(APPEND test .${shard})
    endif()
    math(EXPR index "${shard} - 1")
    add_test(NAME ${test} COMMAND ${name}_tests WORKING_DIRECTORY ${CMAKE_CURRENT_BINARY_DIR})
    set_tests_properties(${test} PROPERTIES ENVIRONMENT "GTEST_TOTAL_SHARDS=${arg_SHARDS};GTEST_SHARD_INDEX=${index}")
    if(arg_THREADS)
      set_tests_properties(${test} PROPERTIES LABELS threads)
    endif()
  endforeach()
endfunction()

# norva_pictures(NAME SOURCE FOLDER): draws the pictures listed in SOURCE/lists into FOLDER.
function(norva_pictures name source folder)
  find_package(Python3 REQUIRED COMPONENTS Interpreter)
  set(drawer ${CMAKE_SOURCE_DIR}/Resource/pictures)
  file(GLOB_RECURSE drawing CONFIGURE_DEPENDS ${source}/* ${drawer}/*)
  add_custom_command(
    OUTPUT ${folder}/.drawn.json
    COMMAND ${Python3_EXECUTABLE} ${drawer}/draw.py ${source} ${folder}
    DEPENDS ${drawing}
    COMMENT "Drawing ${name}"
    VERBATIM)
  add_custom_target(${name} DEPENDS ${folder}/.drawn.json)
  add_test(NAME ${name} COMMAND ${Python3_EXECUTABLE} ${drawer}/draw.py ${source} --check)
endfunction()
