#pragma once
#include <memory>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/physics/box_tree.h"

namespace engine {

// The triangles that a MeshCollider is made of, solid from both sides.
class CollisionMesh final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CollisionMesh>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  struct Triangle {
    Vec3 Corners[3];
  };
  const std::vector<Vec3>& Points() const { return Points_; }
  const std::vector<Triangle>& Triangles() const { return triangles_; }
  void Set(std::vector<Vec3> points, std::vector<int> corners);

  const std::vector<void*>& TrianglesIn(const Bounds& box) const { return tree_.In(box); }

 private:
  std::vector<Vec3> Points_;  // metres
  std::vector<int> Corners_;  // three points a triangle
  std::vector<Triangle> triangles_;
  mutable BoxTree tree_;
};

}  // namespace engine
