# One library a folder of src/. Others see only what lies under its contracts/ (included as "NAME/file.h");
# inside the folder, headers are included by their path from it ("logic/file.h").
#
#   house_library(NAME USES other... [LINKS external...])
#
# Every .cpp below the folder is compiled, except tests/*.cpp, which become the program NAME_tests.
# support/*.cpp under tests/ is compiled into it too; TEST_USES names further libraries that only the tests need.
function(house_library name)
  cmake_parse_arguments(A "" "" "USES;LINKS;PUBLIC_LINKS;TEST_USES" ${ARGN})
  set(dir ${PROJECT_SOURCE_DIR}/src/${name})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${dir}/*.cpp)
  file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${dir}/tests/*.cpp)
  file(GLOB_RECURSE shared CONFIGURE_DEPENDS ${dir}/contracts/*.cpp)
  if(name IN_LIST HOUSE_FEATURES)
    list(APPEND tests_and_shared ${shared})
  endif()
  list(APPEND tests_and_shared ${tests})
  if(tests_and_shared)
    list(REMOVE_ITEM sources ${tests_and_shared})
  endif()
  if(sources)
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${dir}/contracts PRIVATE ${dir})
    target_link_libraries(${name} PUBLIC ${A_USES} ${A_PUBLIC_LINKS} PRIVATE ${A_LINKS})
    house_precompile(${name})
  else()
    add_library(${name} INTERFACE)
    target_include_directories(${name} INTERFACE ${dir}/contracts)
    target_link_libraries(${name} INTERFACE ${A_USES} ${A_PUBLIC_LINKS})
  endif()
  if(tests)
    add_executable(${name}_tests ${tests})
    target_include_directories(${name}_tests PRIVATE ${dir})
    target_link_libraries(${name}_tests PRIVATE ${name} ${A_TEST_USES} ${A_LINKS} GTest::gtest GTest::gtest_main)
    target_compile_definitions(${name}_tests PRIVATE HOUSE_ASSETS="${PROJECT_SOURCE_DIR}/assets")
    house_precompile(${name}_tests)
    add_test(NAME ${name} COMMAND ${name}_tests WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
  endif()
endfunction()

# What the features show each other: the headers under all their contracts/ folders, and the little code behind those
# that lies beside them (a record's own operations, names of enumerators). Features need only this of one another.
#
#   house_contracts(USES lower libraries... FEATURES names...)
function(house_contracts)
  cmake_parse_arguments(A "" "" "USES;FEATURES" ${ARGN})
  set(HOUSE_FEATURES ${A_FEATURES} PARENT_SCOPE)
  set(sources)
  set(paths)
  foreach(name ${A_FEATURES})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/src/${name}/contracts/*.cpp)
    list(APPEND sources ${found})
    list(APPEND paths ${PROJECT_SOURCE_DIR}/src/${name}/contracts)
  endforeach()
  add_library(contracts STATIC ${sources})
  target_include_directories(contracts PUBLIC ${paths})
  target_link_libraries(contracts PUBLIC ${A_USES})
  house_precompile(contracts)
endfunction()

# Only standard headers are precompiled, once for all targets.
function(house_precompile target)
  if(NOT TARGET house_standard_headers)
    file(WRITE ${CMAKE_BINARY_DIR}/house_standard_headers.cpp "")
    add_library(house_standard_headers STATIC ${CMAKE_BINARY_DIR}/house_standard_headers.cpp)
    target_precompile_headers(house_standard_headers PRIVATE
      <algorithm> <array> <cmath> <cstdint> <cstring> <functional> <map> <memory> <optional> <set>
      <stdexcept> <string> <string_view> <tuple> <type_traits> <typeindex> <unordered_map> <utility> <variant> <vector>)
  endif()
  target_precompile_headers(${target} REUSE_FROM house_standard_headers)
endfunction()
