/*
 * Each update moves this object just far enough to bring the target back into its window, then
 * limits the result to the bounds.
 */
#include "game/map/drawing/smooth_follow_2d.h"

namespace Vantor::ExplorationScoutMode {

void SmoothFollow2D::Describe(TypeBuilder<SmoothFollow2D>& type) {
  type.Field("target", &SmoothFollow2D::target_)
      .Field("staticWindow", &SmoothFollow2D::staticWindow_)
      .Field("boundsWorldSpace", &SmoothFollow2D::boundsWorldSpace_);
}

void SmoothFollow2D::OnUpdate() {
  if (!target_) return;
  const Vec3 here = Owner().Position(), target = target_->Position();
  // With a window of 2 and the target at x = 10, an object at 5 moves to 8, and one at 9 stays.
  const Vec2 followed = glm::clamp(Vec2(here), Vec2(target) - staticWindow_, Vec2(target) + staticWindow_);
  const Vec2 least(boundsWorldSpace_), most = least + Vec2(boundsWorldSpace_.z, boundsWorldSpace_.w);
  Owner().SetPosition(Vec3(glm::clamp(followed, least, most), here.z));
}

}  // namespace Vantor::ExplorationScoutMode
