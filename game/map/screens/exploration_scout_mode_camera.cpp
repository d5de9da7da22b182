#include "game/map/screens/exploration_scout_mode_camera.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace Vantor::ExplorationScoutMode {

void ExplorationScoutModeCamera::Describe(TypeBuilder<ExplorationScoutModeCamera>& type) {
  type.Base<BaseCamera>()
      .Field("VirtualCamera", &ExplorationScoutModeCamera::VirtualCamera_)
      .Field("AreaMin", &ExplorationScoutModeCamera::AreaMin_)
      .Field("AreaMax", &ExplorationScoutModeCamera::AreaMax_);
}

void ExplorationScoutModeCamera::AdjustFOV(float, float) { throw NotImplemented("The map's camera keeps its field"); }

static float AspectOfPicture() {
  return static_cast<float>(renderer->Width()) / static_cast<float>(std::max(renderer->Height(), 1));
}

void ExplorationScoutModeCamera::FollowGameBoard(std::vector<Vec3> outline) {
  outline_ = std::move(outline);
  Frame(AspectOfPicture());
}

void ExplorationScoutModeCamera::OnUpdate() {
  if (const float aspect = AspectOfPicture(); aspect != aspect_) Frame(aspect);
}

// In the camera's own axes, a point lies left of a line of sight when x - slope · z is smaller than for the camera.
// Each pair of edges so leaves a range for the camera, which closes as it comes nearer: it goes as near as it can.
void ExplorationScoutModeCamera::Frame(float aspect) {
  aspect_ = aspect;
  if (outline_.empty()) return;
  const Quat turn = Owner().Rotation(), back = glm::conjugate(turn);
  const float up = std::tan(VirtualCamera_->FieldOfView * ToRadians / 2);
  const Vec2 reach{up * aspect, up};
  struct Range {
    float Above = -std::numeric_limits<float>::infinity(), Below = std::numeric_limits<float>::infinity();
  } ranges[2];
  float nearest = std::numeric_limits<float>::infinity();
  const auto slope = [&](int axis, const Vec2& edge) { return (2 * edge[axis] - 1) * reach[axis]; };
  for (int axis = 0; axis < 2; ++axis) {
    const float low = slope(axis, AreaMin_), high = slope(axis, AreaMax_);
    for (const Vec3 point : outline_) {
      const Vec3 own = back * point;
      ranges[axis].Above = std::max(ranges[axis].Above, own[axis] - high * own.z);
      ranges[axis].Below = std::min(ranges[axis].Below, own[axis] - low * own.z);
    }
    nearest = std::min(nearest, (ranges[axis].Below - ranges[axis].Above) / (high - low));
  }
  Vec3 place{0, 0, nearest};
  for (int axis = 0; axis < 2; ++axis)
    place[axis] =
        (ranges[axis].Above + slope(axis, AreaMax_) * nearest + ranges[axis].Below + slope(axis, AreaMin_) * nearest) /
        2;
  Owner().SetPosition(turn * place);
}

}  // namespace Vantor::ExplorationScoutMode
