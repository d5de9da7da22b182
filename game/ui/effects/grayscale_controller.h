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

// Shows all images and texts below this object in grey, and in colour again.
class GrayscaleController final : public Component {
 public:
  static void Describe(TypeBuilder<GrayscaleController>& type);
  void Initialize();  // finds all images and texts; later calls do nothing
  void SetGrayscaleEffect(bool active);

 private:
  Ref<Material> grayscaleMaterial_;  // material of grey images
  // Materials of grey and coloured texts; if both are null, texts keep their colours.
  Ref<Material> LockedFontMaterial_, RegularFontMaterial_;
  std::vector<Ref<Image>> images_;
  std::vector<Ref<Material>> ownMaterials_;  // the images' materials in colour
  std::vector<Ref<Label>> texts_;
};

}  // namespace Vantor::UI
