#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class Image;
}  // namespace engine

namespace Vantor::UI {

// Fades its image in whenever that is switched on, also in a pause.
class FadeInOnEnable final : public Component {
 public:
  static void Describe(TypeBuilder<FadeInOnEnable>& type);
  void OnCreate() override;
  void OnEnable() override;

 private:
  Routine FadeIn(Ref<Image> image);

  float FadeInSeconds_ = 1;
  float OriginalOpacity_ = 1;  // that the image was made with
};

}  // namespace Vantor::UI
