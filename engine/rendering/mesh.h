#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/math/bounds.h"
#include "engine/math/vector.h"

namespace engine {

// 32 bytes, as the shaders read them.
struct MeshVertex {
  Vec3 Position{0};
  std::int8_t Normal[3] = {0, 127, 0};
  std::int8_t Glow = -1;  // below 0: lit by the scene. 0 to 127: keeps its own light in every theme, and glows so much
  std::uint8_t Colour[3] = {255, 255, 255};
  std::uint8_t Shade = 255;                         // what the corners around it let through
  std::uint8_t Sun[4] = {255, 255, 255, 255};       // how much sun reaches it on a road that leads north, east, south, west
  std::uint8_t Joint = 0;                           // that moves it
  std::uint8_t Unused[3] = {};
  std::uint16_t Uv[2] = {};                         // half floats
};
static_assert(sizeof(MeshVertex) == 32);

struct MeshJoint {
  std::string Name;
  int Parent = -1;   // always before its children
  Vec3 Position{0};  // at rest, from the parent
  Quat Rotation{1, 0, 0, 0};
};

// A shape: triangles (clockwise seen from outside), the box around them, and the joints of a figure, at most 48.
class Mesh {
 public:
  Mesh(std::vector<MeshVertex> vertices, std::vector<std::uint32_t> indices, std::vector<MeshJoint> joints = {});
  ~Mesh();
  Mesh(const Mesh&) = delete;
  Mesh& operator=(const Mesh&) = delete;

  std::span<const MeshVertex> Vertices() const { return vertices_; }
  std::span<const std::uint32_t> Indices() const { return indices_; }
  const std::vector<MeshJoint>& Joints() const { return joints_; }
  const engine::Bounds& Bounds() const { return bounds_; }
  int TriangleCount() const { return static_cast<int>(indices_.size() / 3); }

  void Update(std::vector<MeshVertex> vertices, std::vector<std::uint32_t> indices);

 private:
  friend class MeshBuffers;
  std::vector<MeshVertex> vertices_;
  std::vector<std::uint32_t> indices_;
  std::vector<MeshJoint> joints_;
  engine::Bounds bounds_;
  std::uint32_t array_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;  // the graphics chip's, made when it is first drawn
};

}  // namespace engine
