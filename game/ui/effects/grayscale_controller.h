#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "game/names.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace Vantor::UI {

// Takes the colours out of all that is below it, and gives them back.
class GrayscaleController final : public Component {
 public:
  static void Describe(TypeBuilder<GrayscaleController>& type);
  void Initialize();  // finds images and texts, once
  void SetGrayscaleEffect(bool active);

 private:
  Ref<Material> grayscaleMaterial_;  // of images
  Ref<Material> LockedFontMaterial_, RegularFontMaterial_;  // of texts; none of both: texts stay as they are
  std::vector<Ref<Image>> images_;
  std::vector<Ref<Material>> ownMaterials_;  // that the images wore
  std::vector<Ref<Label>> texts_;
};

}  // namespace Vantor::UI
