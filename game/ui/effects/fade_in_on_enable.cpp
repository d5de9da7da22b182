#include "game/ui/effects/fade_in_on_enable.h"

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"

namespace Vantor::UI {

void FadeInOnEnable::Describe(TypeBuilder<FadeInOnEnable>& type) {
  type.Field("FadeInSeconds", &FadeInOnEnable::FadeInSeconds_).Field("ScaledTime", &FadeInOnEnable::ScaledTime_);
}

void FadeInOnEnable::OnCreate() {
  if (const auto* image = Owner().Find<Image>()) OriginalOpacity_ = image->Alpha();
}

void FadeInOnEnable::OnEnable() {
  if (auto* image = Owner().Find<Image>(); image && FadeInSeconds_ > 0) StartRoutine(FadeIn(image));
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
