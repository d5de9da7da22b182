#pragma once
#include <vector>

#include "engine/math/vector.h"

namespace engine::baker {

class MeshBuilder;

// Triangles in a tree of boxes, for finding what a ray hits.
class RayTree {
 public:
  explicit RayTree(std::vector<Vec3> corners);  // three each

  bool Empty() const { return triangles_.empty(); }

  struct Hit {
    float Distance;  // `reach` when nothing is hit
    bool Behind;  // the triangle was hit from its inner side
  };
  Hit Nearest(Vec3 from, Vec3 direction, float reach) const;
  bool Free(Vec3 from, Vec3 direction, float reach) const { return Nearest(from, direction, reach).Distance >= reach; }

 private:
  struct Box {
    Vec3 Min, Max;
    int First, Count;  // the triangles in the box; with a Count of 0, First and Second are boxes inside it
    int Second;
  };
  int Build(int first, int end);
  Vec3 Middle(int triangle) const;

  std::vector<Vec3> corners_;
  std::vector<int> triangles_;
  std::vector<Box> boxes_;
};

}  // namespace engine::baker
