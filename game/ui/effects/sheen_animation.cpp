#include "game/ui/effects/sheen_animation.h"

#include "engine/objects/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void SheenAnimation::Describe(TypeBuilder<SheenAnimation>& type) {
  type.Field("EndValue", &SheenAnimation::EndValue_)
      .Field("Duration", &SheenAnimation::Duration_)
      .Operation("ShowAnimation", &SheenAnimation::ShowAnimation)
      .Operation("StopAnimation", &SheenAnimation::StopAnimation);
}

// The anchored position is right from the start, that of the scene object only after the first layout.
void SheenAnimation::ShowAnimation() {
  if (SheenEffect_.Playing()) return;
  auto& light = PartOf<engine::RectTransform>(Owner());
  start_ = light.AnchoredPosition();
  const Vec2 end{static_cast<float>(EndValue_), start_.y};
  SheenEffect_ = MoveTo(light, end, Duration_).SetEase(Ease::InOutSine).SetLoops(-1);
}

void SheenAnimation::StopAnimation() {
  if (!SheenEffect_.Playing()) return;
  SheenEffect_.Kill();
  PartOf<engine::RectTransform>(Owner()).SetAnchoredPosition(start_);
}

}  // namespace Vantor::UI
