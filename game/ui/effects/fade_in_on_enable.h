#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class Image;
}  // namespace engine

namespace Vantor::UI {

// Fades the image beside it in whenever the image's object is switched on, during a pause, too.
class FadeInOnEnable final : public Component {
 public:
  static void Describe(TypeBuilder<FadeInOnEnable>& type);
  void OnCreate() override;
  void OnEnable() override;

 private:
  Routine FadeIn(Ref<Image> image);

  float FadeInSeconds_ = 1;
  bool ScaledTime_ = false;  // ignored: the image also fades in during a pause
  float OriginalOpacity_ = 1;  // opacity of the image as authored
};

}  // namespace Vantor::UI
