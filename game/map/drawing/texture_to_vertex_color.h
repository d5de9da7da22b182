#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Colours the vertices of a mesh by a picture.
class TextureToVertexColor final : public Component {
 public:
  static void Describe(TypeBuilder<TextureToVertexColor>& type);
  void CopyTextureToVertexColor();
  void SetColorTexture(std::string picture);  // also applies the picture

 private:
  std::string colorTexture_;  // path of the picture below assets/
  Owned<Mesh> mesh_;  // this object's own copy of the mesh
};

}  // namespace Vantor::ExplorationScoutMode
