/*
 * Declares a view that counts landmarks with one small widget each, and the widget, which switches
 * between two sprites.
 */
#pragma once
#include <vector>

#include "engine/ui/image.h"
#include "framework/menus/showable.h"
#include "game/names.h"

namespace Vantor::UI {

// Stands for one landmark of the older map, found or not.
class LandmarkWidget final : public Component {
 public:
  static void Describe(TypeBuilder<LandmarkWidget>& type);
  void Enable() { LandmarkImage_->SetSprite(LandmarkFoundImage_); }
  void Disable() { LandmarkImage_->SetSprite(LandmarkNotFoundImage_); }

 private:
  Ref<Image> LandmarkImage_;
  Ref<Sprite> LandmarkFoundImage_, LandmarkNotFoundImage_;
};

// Tells how many landmarks are found, not which ones. Initialize must come before
// SetLandmarksFound, which has no effect while there are no widgets.
class LandmarkProgressView final : public Showable {
 public:
  static void Describe(TypeBuilder<LandmarkProgressView>& type);
  void Initialize(int landmarkCount);
  void SetLandmarksFound(int landmarksFoundCount);

 private:
  Ref<SceneObject> LandmarkProgressArea_;
  Ref<LandmarkWidget> LandmarkWidgetTemplate_;
  // In the order of creation, which is also the order in which they are marked as found.
  std::vector<Ref<LandmarkWidget>> widgets_;
};

}  // namespace Vantor::UI
