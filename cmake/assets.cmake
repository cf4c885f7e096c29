# The game's pictures and sounds, baked into <build>/baked. Part of every build; only what changed is baked anew, and a
# new build folder begins with what another one has.
set(BAKED ${CMAKE_BINARY_DIR}/baked)
file(GLOB others ${PROJECT_SOURCE_DIR}/build*/baked/sounds.txt)
if(others AND NOT EXISTS ${BAKED})
  list(GET others 0 other)
  get_filename_component(other ${other} DIRECTORY)
  execute_process(COMMAND cp -a ${other} ${BAKED})
endif()

pkg_check_modules(BAKING REQUIRED IMPORTED_TARGET librsvg-2.0 cairo libpng SDL2_ttf)

# Optimised in every build: a quick bake is worth more than its symbols.
function(baking_tool name)
  add_executable(${name} ${ARGN})
  set_target_properties(${name} PROPERTIES COMPILE_OPTIONS "-O2;-Wall;-Wextra" LINK_OPTIONS "")
  target_link_libraries(${name} PRIVATE PkgConfig::BAKING Threads::Threads)
endfunction()
baking_tool(bake src/tools/bake.cpp src/tools/pixels.cpp)
file(GLOB json src/json/*.cpp)
baking_tool(bake_questions src/tools/bake_questions.cpp src/tools/pixels.cpp ${json})
target_include_directories(bake_questions PRIVATE src/json src/json/contracts)
baking_tool(bake_wheels src/tools/bake_wheels.cpp src/tools/pixels.cpp)
add_executable(board_pieces src/tools/board_pieces.cpp)  # script/boards
target_link_libraries(board_pieces PRIVATE json)
house_precompile(board_pieces)
add_test(NAME boards_are_up_to_date WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMAND bash -c
  [[rm -rf "$1" && "$0" assets "$1" && diff -r "$1/Chunks" assets/Chunks && diff -r "$1/Animators/Boards" assets/Animators/Boards]]
  $<TARGET_FILE:board_pieces> ${CMAKE_BINARY_DIR}/boards)

function(baked stamp sources comment)
  list(TRANSFORM sources PREPEND ${PROJECT_SOURCE_DIR}/assets/)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${sources})
  add_custom_command(OUTPUT ${BAKED}/${stamp} DEPENDS ${files} COMMENT ${comment} VERBATIM ${ARGN})
  set_property(GLOBAL APPEND PROPERTY BAKED_FILES ${BAKED}/${stamp})
endfunction()
baked(sprites.txt "Sprites/*;palette.txt" "Baking pictures"
  COMMAND bake ${PROJECT_SOURCE_DIR}/assets ${BAKED} DEPENDS bake)
baked(questions.done questions/* "Baking the questions' pictures"
  COMMAND bake_questions ${PROJECT_SOURCE_DIR}/assets/questions ${BAKED}/questions
  COMMAND ${CMAKE_COMMAND} -E touch ${BAKED}/questions.done DEPENDS bake_questions)
baked(wheels.done "Sprites/Roulette/*;Sprites/art/wheel-*" "Baking pictures of the wheels"
  COMMAND bake_wheels ${PROJECT_SOURCE_DIR}/assets/Sprites ${BAKED}/questions/wheels
  COMMAND ${CMAKE_COMMAND} -E touch ${BAKED}/wheels.done DEPENDS bake_wheels)
baked(sounds.txt Sound/* "Rendering sounds"
  COMMAND bash -c [[mkdir -p "$1" && "$0" "$1" >"$1/sounds.txt.tmp" && mv "$1/sounds.txt.tmp" "$1/sounds.txt"]]
    ${PROJECT_SOURCE_DIR}/assets/Sound/render ${BAKED})
get_property(baked_files GLOBAL PROPERTY BAKED_FILES)
add_custom_target(assets ALL DEPENDS ${baked_files})

add_executable(bake_tests src/tools/tests/bake_tests.cpp)
target_link_libraries(bake_tests PRIVATE engine png GTest::gtest GTest::gtest_main)
target_compile_definitions(bake_tests PRIVATE BAKE="$<TARGET_FILE:bake>")
house_precompile_tests(bake_tests)
add_dependencies(bake_tests bake)
add_test(NAME bake COMMAND bake_tests)
