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
      .Field("AreaMax", &ExplorationScoutModeCamera::AreaMax_)
      .Field("BesideWide", &ExplorationScoutModeCamera::BesideWide_)
      .Field("MinWide", &ExplorationScoutModeCamera::MinWide_)
      .Field("MaxWide", &ExplorationScoutModeCamera::MaxWide_);
}

void ExplorationScoutModeCamera::AdjustFOV(float, float) { throw NotImplemented("The map's camera cannot zoom"); }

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

// In camera space, a point is left of a line of sight if its x - slope · z is smaller than the camera's. So two
// opposite edges of the picture limit the camera to a range, which becomes smaller as the camera comes nearer. The
// camera takes the nearest position at which no range is empty.
void ExplorationScoutModeCamera::Frame(float aspect) {
  aspect_ = aspect;
  if (outline_.empty()) return;
  constexpr float Wide = 1.1f;  // aspect ratio from which parts of screens move aside
  Vec2 low = AreaMin_, high = AreaMax_;
  if (aspect > Wide) {
    low = {0.12f, MinWide_};
    high = {1 - BesideWide_ / aspect, MaxWide_};
  }
  const Quat turn = Owner().Rotation(), back = glm::conjugate(turn);
  const float up = std::tan(VirtualCamera_->FieldOfView * ToRadians / 2);
  const Vec2 reach{up * aspect, up};
  struct Range {
    float Left = std::numeric_limits<float>::infinity(), Right = -Left;  // bounds of the outline
    float Above = -std::numeric_limits<float>::infinity(), Below = std::numeric_limits<float>::infinity();
  } ranges[2];
  float nearest = std::numeric_limits<float>::infinity();
  const auto slope = [&](int axis, const Vec2& edge) { return (2 * edge[axis] - 1) * reach[axis]; };
  for (int axis = 0; axis < 2; ++axis) {
    const float from = slope(axis, low), to = slope(axis, high);
    for (const Vec3 point : outline_) {
      const Vec3 own = back * point;
      ranges[axis].Left = std::min(ranges[axis].Left, own[axis]);
      ranges[axis].Right = std::max(ranges[axis].Right, own[axis]);
      ranges[axis].Above = std::max(ranges[axis].Above, own[axis] - to * own.z);
      ranges[axis].Below = std::min(ranges[axis].Below, own[axis] - from * own.z);
    }
    nearest = std::min(nearest, (ranges[axis].Below - ranges[axis].Above) / (to - from));
  }
  const auto bound = [&](int axis, bool above) {
    return above ? ranges[axis].Above + slope(axis, high) * nearest : ranges[axis].Below + slope(axis, low) * nearest;
  };
  const auto [left, right] = std::minmax(bound(0, true), bound(0, false));
  const float middle = (ranges[0].Left + ranges[0].Right) / 2;  // centred as far as the range allows
  const Vec3 place{std::clamp(middle, left, right), (bound(1, true) + bound(1, false)) / 2, nearest};
  Owner().SetPosition(turn * place);
}

}  // namespace Vantor::ExplorationScoutMode
