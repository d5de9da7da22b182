#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Paints a shape's corners in the colours of a picture.
class TextureToVertexColor final : public Component {
 public:
  static void Describe(TypeBuilder<TextureToVertexColor>& type);
  void CopyTextureToVertexColor();
  void SetColorTexture(std::string picture);  // and paints with it

 private:
  std::string colorTexture_;  // a picture's file below assets/
  Owned<Mesh> mesh_;  // this object's own
};

}  // namespace Vantor::ExplorationScoutMode
