#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>

#include "engine/rendering/mesh.h"

namespace engine {

// The folder for baked files: "baked" beside the program.
std::filesystem::path BakedFolder();

// Files of baked meshes. `key` is a hash of all that a mesh was made from.
void WriteMesh(const std::filesystem::path& file, const MeshGeometry& geometry, std::uint64_t key);
std::optional<MeshGeometry> ReadMesh(const std::filesystem::path& file);  // none when the file is missing or broken
std::uint64_t KeyOfMesh(const std::filesystem::path& file);  // the key in the file; 0 when there is no file

}  // namespace engine
