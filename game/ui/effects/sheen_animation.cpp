#include "game/ui/effects/sheen_animation.h"

#include "engine/objects/scene_object.h"

namespace Vantor::UI {

void SheenAnimation::Describe(TypeBuilder<SheenAnimation>& type) {
  type.Field("EndValue", &SheenAnimation::EndValue_)
      .Field("Duration", &SheenAnimation::Duration_)
      .Operation("ShowAnimation", &SheenAnimation::ShowAnimation)
      .Operation("StopAnimation", &SheenAnimation::StopAnimation);
}

void SheenAnimation::ShowAnimation() {
  stopping_ = false;
  if (SheenEffect_.Playing()) return;
  const float start = Owner().LocalPosition().x;
  SheenEffect_ = MoveLocalTo(Owner(), 0, static_cast<float>(EndValue_), Duration_)
                     .SetEase(Ease::InOutSine)
                     .OnComplete([this, start] {
                       const Vec3 place = Owner().LocalPosition();
                       Owner().SetLocalPosition({start, place.y, place.z});
                       SheenEffect_ = {};
                       if (!stopping_) ShowAnimation();
                     });
}

void SheenAnimation::StopAnimation() { stopping_ = true; }

}  // namespace Vantor::UI
