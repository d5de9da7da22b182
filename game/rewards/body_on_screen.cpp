/*
 * Fits a model into the UI: the bounds of its mesh give its size, from which the scale of a turned
 * copy follows. A body without a mesh counts as a box of fixed size, so the divisions by height
 * and width still have a sensible divisor.
 */
#include "game/rewards/body_on_screen.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/rendering/mesh_renderer.h"

namespace Vantor::Rewards {

static Bounds BoundsOf(const SceneObject& body) {
  const auto* const looks = body.FindInChildren<MeshRenderer>(Which::All);
  return looks && looks->Mesh ? looks->Mesh->Bounds() : Bounds{Vec3(0), Vec3(0.5f)};
}
float HeightOf(const SceneObject& body) { return std::max(0.1f, BoundsOf(body).Size().y); }

SceneObject& PutOnScreen(const SceneObject& body, SceneObject& place, float height, float lowest) {
  constexpr float Widest = 960;  // canvas units; a phone shows 1080
  const Quat turned = Euler({0, 200, 0});
  const float width = BoundsOf(body).Transformed(glm::mat4_cast(turned)).Size().x;
  const float scale = std::min(height / HeightOf(body), Widest / width);
  height = scale * HeightOf(body);
  SceneObject& copy = Instantiate(body, &place);
  copy.SetLocalScale(Vec3(scale));
  const float up = std::max(0.f, (height - lowest) / 2);
  // With height 1200 and lowest 1000, up is 100 and the feet are at 100 - 600 = -500, as for a
  // body of 1000.
  copy.SetLocalPose(Vec3(0, up - scale * BoundsOf(body).Centre.y, 0), turned);
  for (Animator* animator : copy.FindAllInChildren<Animator>()) animator->Unscaled = true;
  return copy;
}

}  // namespace Vantor::Rewards
