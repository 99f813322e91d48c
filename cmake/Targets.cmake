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

# norva_tests(NAME [THREADS] LIBS lib ...): one program of all tests in the folder NAME.
# THREADS also runs it under the thread sanitizer.
function(norva_tests name)
  cmake_parse_arguments(arg "THREADS" "" "LIBS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${name}/*.cpp)
  add_executable(${name}_tests ${sources} support/ThreadSanitizer.cpp)
  target_link_libraries(${name}_tests PRIVATE ${arg_LIBS} GTest::gmock GTest::gtest_main)
  target_include_directories(${name}_tests PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
  target_precompile_headers(${name}_tests REUSE_FROM test_headers)
  add_test(NAME ${name} COMMAND ${name}_tests WORKING_DIRECTORY ${CMAKE_CURRENT_BINARY_DIR})
  if(arg_THREADS)
    set_tests_properties(${name} PROPERTIES LABELS threads)
    add_dependencies(threaded_tests ${name}_tests)
  endif()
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
