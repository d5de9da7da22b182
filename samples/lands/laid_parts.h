#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/mesh.h"

namespace samples {

// A part of a road in its place.
struct LaidPart {
  static void Describe(engine::TypeBuilder<LaidPart>& type);
  engine::Ref<engine::Mesh> Mesh;
  engine::Vec3 At{0};  // metres
  bool Mirrored = false;
  engine::Colour Tint{1, 1, 1, 1};
};

// Lays a road out of parts and has them joined by the MergedParts beside it.
class LaidParts final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<LaidParts>& type);
  void OnEnable() override;

 private:
  std::vector<LaidPart> Parts_;
};

}  // namespace samples
