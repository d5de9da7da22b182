# What Debian provides; packages.txt names the packages.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(SQLite3 REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
pkg_check_modules(engine_packages REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image epoxy freetype2 harfbuzz openal libpng)

add_library(engine_libraries INTERFACE)
target_link_libraries(engine_libraries INTERFACE
  PkgConfig::engine_packages nlohmann_json::nlohmann_json Threads::Threads)
# x right, y up, z forward.
target_compile_definitions(engine_libraries INTERFACE GLM_FORCE_LEFT_HANDED GLM_ENABLE_EXPERIMENTAL)
