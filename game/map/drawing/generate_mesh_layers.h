#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Adds thin layers above a mesh, for grass and fur. The red channel of a vertex rises with its layer.
class GenerateMeshLayers final : public Component {
 public:
  static void Describe(TypeBuilder<GenerateMeshLayers>& type);
  void Generate();

 private:
  Ref<Mesh> source_;
  int layerCount_ = 16;
  float layerHeight_ = 0.5f;  // metres between two layers
  Owned<Mesh> layers_;
};

}  // namespace Vantor::ExplorationScoutMode
