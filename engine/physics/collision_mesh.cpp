/*
 * Turns points and corner indices into triangles and a search tree over them. OnLoad derives both
 * from the fields, and Set runs it again after replacing these.
 */
#include "engine/physics/collision_mesh.h"

#include <algorithm>

#include "engine/data/describe.h"

namespace engine {

void CollisionMesh::Describe(TypeBuilder<CollisionMesh>& type) {
  type.Field("Points", &CollisionMesh::Points_).Field("Corners", &CollisionMesh::Corners_);
}

void CollisionMesh::CheckContent(const Reader& reader) const {
  // Relies on OnLoad having run: it drops triples with unknown points and an incomplete rest.
  // Seven corners give at most two triangles, and 6 is not 7.
  if (triangles_.size() * 3 != Corners_.size()) reader.Complain("Corners must name three of the Points a triangle");
}

void CollisionMesh::Set(std::vector<Vec3> points, std::vector<int> corners) {
  Points_ = std::move(points);
  Corners_ = std::move(corners);
  OnLoad();
}

void CollisionMesh::OnLoad() {
  triangles_.clear();
  tree_ = {};
  const auto known = [&](int corner) { return corner >= 0 && corner < static_cast<int>(Points_.size()); };
  for (std::size_t i = 0; i + 2 < Corners_.size(); i += 3) {
    const int a = Corners_[i], b = Corners_[i + 1], c = Corners_[i + 2];
    if (known(a) && known(b) && known(c)) triangles_.push_back({{Points_[a], Points_[b], Points_[c]}});
  }
  // A loop of its own, because the tree keeps addresses and push_back may move the triangles.
  for (Triangle& t : triangles_) {
    Bounds box{t.Corners[0]};
    box.Encapsulate(t.Corners[1]);
    box.Encapsulate(t.Corners[2]);
    tree_.Add(box, &t);
  }
}

}  // namespace engine
