# Recipes become meshes, shadow sheets and skies. The baker looks at each recipe's content, so that unchanged ones cost nothing.
add_program(bake LAYER engine SOURCES engine/baker/baker_main.cpp)

# Hands a hash of the slow steps' code to `user`: a change there bakes everything anew. Comments and spaces don't count.
function(tell_source name user)
  set(all)
  foreach(file IN LISTS ARGN)
    file(READ ${CMAKE_SOURCE_DIR}/engine/baker/${file} code)
    string(REGEX REPLACE "//[^\n]*" "" code "${code}")
    string(REGEX REPLACE "[ \n]+" "" code "${code}")
    string(APPEND all "${code}")
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS engine/baker/${file})
  endforeach()
  string(SHA1 all "${all}")
  set_property(SOURCE engine/baker/${user} APPEND PROPERTY COMPILE_DEFINITIONS "${name}=\"${all}\"")
endfunction()
tell_source(SHADE_SOURCE model.cpp shade.cpp ray_tree.cpp)
tell_source(SKY_SOURCE sky_painter.cpp sky_painter.cpp)

# Rays are cast and waves added by the million: optimised in every build, and never slowed down by sanitisers.
file(GLOB baker_sources engine/baker/*.cpp engine/audio/synth.cpp)
set_property(SOURCE ${baker_sources} APPEND PROPERTY COMPILE_OPTIONS -O2 -fno-sanitize=all)

file(GLOB_RECURSE recipes CONFIGURE_DEPENDS assets/models/*.json assets/themes/*.json)
add_custom_command(OUTPUT baked.stamp
  COMMAND bake
  COMMAND ${CMAKE_COMMAND} -E touch baked.stamp
  DEPENDS bake ${recipes}
  COMMENT "Baking models and skies")
file(GLOB_RECURSE scores CONFIGURE_DEPENDS assets/sounds/*.json)
add_custom_command(OUTPUT sounds.stamp
  COMMAND bake sounds
  COMMAND ${CMAKE_COMMAND} -E touch sounds.stamp
  DEPENDS ${scores} engine/audio/notes.cpp engine/audio/sound_clip.cpp engine/audio/synth.cpp
  COMMENT "Drawing sounds")
add_custom_target(baked ALL DEPENDS baked.stamp sounds.stamp)
foreach(program vantor tests-engine tests-samples bench-game bench-samples)
  if(TARGET ${program})
    add_dependencies(${program} baked)
  endif()
endforeach()
