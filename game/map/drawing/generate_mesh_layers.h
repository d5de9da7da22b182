#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Grows thin shells over a shape, one above the other: grass and fur. The higher a layer, the redder its corners.
class GenerateMeshLayers final : public Component {
 public:
  static void Describe(TypeBuilder<GenerateMeshLayers>& type);
  void Generate();

 private:
  Ref<Mesh> source_;
  int layerCount_ = 16;
  float layerHeight_ = 0.5f;  // metres between two
  Owned<Mesh> layers_;
};

}  // namespace Vantor::ExplorationScoutMode
