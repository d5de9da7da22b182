/*
 * Swaps the materials of the images and texts below the object, and keeps the images' own
 * materials to put them back. Objects added after the search are not affected.
 */
#include "game/ui/effects/grayscale_controller.h"

#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace Vantor::UI {

void GrayscaleController::Describe(TypeBuilder<GrayscaleController>& type) {
  type.Field("grayscaleMaterial", &GrayscaleController::grayscaleMaterial_)
      .Field("LockedFontMaterial", &GrayscaleController::LockedFontMaterial_)
      .Field("RegularFontMaterial", &GrayscaleController::RegularFontMaterial_)
      .Operation("SetGrayscaleEffect", &GrayscaleController::SetGrayscaleEffect);
}

void GrayscaleController::Initialize() {
  // If nothing was found, the next call searches again.
  if (!images_.empty() || !texts_.empty()) return;
  for (Image* image : Owner().FindAllInChildren<Image>(Which::All)) {
    // images_ and ownMaterials_ share their indices, so both must grow together.
    images_.push_back(image);
    ownMaterials_.push_back(image->Material());
  }
  if (!LockedFontMaterial_ && !RegularFontMaterial_) return;
  for (Label* text : Owner().FindAllInChildren<Label>()) texts_.push_back(text);
}

void GrayscaleController::SetGrayscaleEffect(bool active) {
  Initialize();
  for (std::size_t i = 0; i < images_.size(); ++i) {
    // Passes over images that are gone since the search.
    if (images_[i]) images_[i]->SetMaterial(active ? grayscaleMaterial_ : ownMaterials_[i]);
  }
  for (const Ref<Label>& text : texts_) {
    if (text) text->SetMaterial(active ? LockedFontMaterial_ : RegularFontMaterial_);
  }
}

}  // namespace Vantor::UI
