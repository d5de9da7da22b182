/*
 * Runs the image's opacity up from 0 each time the component is enabled, measured on the unscaled
 * clock.
 */
#include "game/ui/effects/fade_in_on_enable.h"

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void FadeInOnEnable::Describe(TypeBuilder<FadeInOnEnable>& type) {
  type.Field("FadeInSeconds", &FadeInOnEnable::FadeInSeconds_).Field("ScaledTime", &FadeInOnEnable::ScaledTime_);
}

// Read once, before a fade changes it, so an interrupted fade does not alter the opacity restored
// at the end.
void FadeInOnEnable::OnCreate() { OriginalOpacity_ = PartOf<Image>(Owner()).Alpha(); }

void FadeInOnEnable::OnEnable() {
  // With a duration of 0 or less the image is left alone.
  if (FadeInSeconds_ > 0) StartRoutine(FadeIn(&PartOf<Image>(Owner())));
}

Routine FadeInOnEnable::FadeIn(Ref<Image> image) {
  const Colour colour = image->Colour();
  const double start = Time::UnscaledNow();
  for (float passed = 0; passed < FadeInSeconds_; passed = static_cast<float>(Time::UnscaledNow() - start)) {
    image->SetColour(colour.WithAlpha(passed / FadeInSeconds_));
    co_await NextFrame();
  }
  image->SetColour(colour.WithAlpha(OriginalOpacity_));
}

}  // namespace Vantor::UI
