# A layer is a top folder, built as one static library. Its include path holds only a link to that folder, so its files
# can include the layers that it links, and no others.
function(add_layer name)
  cmake_parse_arguments(PARSE_ARGV 1 layer "" "" "USES;LIBRARIES")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${name}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "_main\\.cpp$")
  set(view ${CMAKE_BINARY_DIR}/include/${name})
  file(MAKE_DIRECTORY ${view} ${CMAKE_SOURCE_DIR}/${name})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${name} ${view}/${name} SYMBOLIC)
  if(sources)
    add_library(${name} STATIC ${sources})
    set(kind PUBLIC)
  else()
    add_library(${name} INTERFACE)
    set(kind INTERFACE)
  endif()
  target_include_directories(${name} ${kind} ${view})
  target_link_libraries(${name} ${kind} ${layer_USES} ${layer_LIBRARIES})
  set_property(GLOBAL PROPERTY layers_below_${name} ${layer_USES})
endfunction()

# Every folder registers its types in register_types.cpp. Writes the function that calls all of these for a program on top
# of `layer`, lowest layer first.
function(write_registrations layer file)
  set(folders)
  while(layer)
    file(GLOB_RECURSE found CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${layer}/register_types.cpp)
    list(SORT found)
    list(PREPEND folders ${found})
    get_property(layer GLOBAL PROPERTY layers_below_${layer})
  endwhile()
  set(declarations)
  set(calls)
  foreach(folder IN LISTS folders)
    get_filename_component(folder ${folder} DIRECTORY)
    string(APPEND declarations "template <> void engine::RegisterFolder<\"${folder}\">();\n")
    string(APPEND calls "  RegisterFolder<\"${folder}\">();\n")
  endforeach()
  file(CONFIGURE OUTPUT ${file} CONTENT
"// Written by the build from every folder's register_types.cpp.
#include \"engine/data/register.h\"

@declarations@
void engine::RegisterAllFolders() {
@calls@}
" @ONLY)
endfunction()

function(add_program name)
  cmake_parse_arguments(PARSE_ARGV 1 program "" "LAYER" "SOURCES;LIBRARIES")
  set(sources)
  foreach(folder IN LISTS program_SOURCES)
    if(folder MATCHES "\\.cpp$")
      list(APPEND sources ${folder})
    else()
      file(GLOB_RECURSE found CONFIGURE_DEPENDS ${folder}/*.cpp)
      list(APPEND sources ${found})
    endif()
  endforeach()
  write_registrations(${program_LAYER} ${CMAKE_BINARY_DIR}/registrations/${name}.cpp)
  add_executable(${name} ${sources} ${CMAKE_BINARY_DIR}/registrations/${name}.cpp)
  target_link_libraries(${name} PRIVATE ${program_LAYER} ${program_LIBRARIES})
endfunction()

# Makes two programs from tests/<layer>: tests-<layer>, and bench-<layer> from the files that end with _bench.cpp.
function(add_layer_tests)
  include(GoogleTest)
  foreach(layer IN LISTS ARGN)
    file(GLOB_RECURSE tests CONFIGURE_DEPENDS tests/${layer}/*.cpp)
    set(benchmarks ${tests})
    list(FILTER tests EXCLUDE REGEX "_bench\\.cpp$")
    list(FILTER benchmarks INCLUDE REGEX "_bench\\.cpp$")
    if(tests)
      add_program(tests-${layer} LAYER ${layer} SOURCES ${tests} LIBRARIES GTest::gmock GTest::gtest_main cpp-httplib)
      target_include_directories(tests-${layer} PRIVATE ${CMAKE_SOURCE_DIR}/tests/${layer} ${CMAKE_SOURCE_DIR}/tests/engine)
      # Sets the variables of each test: gtest_discover_tests would break a list of them in PROPERTIES.
      set_property(TARGET tests-${layer} PROPERTY CROSSCOMPILING_EMULATOR
        env SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/lsan.supp
        ASAN_SYMBOLIZER_PATH=/usr/lib/llvm-19/bin/llvm-symbolizer UBSAN_OPTIONS=print_stacktrace=1)
      gtest_discover_tests(tests-${layer} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 TEST_PREFIX ${layer}. PROPERTIES TIMEOUT 120)
    endif()
    if(benchmarks)
      add_program(bench-${layer} LAYER ${layer} SOURCES ${benchmarks} LIBRARIES benchmark::benchmark_main GTest::gmock)
      target_include_directories(bench-${layer} PRIVATE ${CMAKE_SOURCE_DIR}/tests/${layer})
    endif()
  endforeach()
endfunction()
