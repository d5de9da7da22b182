#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor {

// Fades obstacles that stand between the camera and the runner, and hides obstacles, coins and gifts right before the
// camera, until it has passed them. In a turn obstacles sweep over the runner, so they do not fade but vanish, and
// sooner. Sits on the camera.
class SeeThrough final : public Component {
 public:
  static void Describe(TypeBuilder<SeeThrough>& type);
  void OnLateUpdate() override;

 private:
  struct Faded {
    std::vector<Ref<MeshRenderer>> Meshes;  // of a whole obstacle, which may stand over several lanes
    float Shown = 1, Goal = 1;  // 0 to 1
  };
  bool Turns();
  void FadeObstructions(bool turns);
  bool IsBehindRunner(const Ref<MeshRenderer>& mesh) const;  // the mesh lies between camera and runner's back
  void Fade(Vec3 from, Vec3 to, float around, float shown,
            int layer);  // fades meshes within `around` metres of the line

  float Shown_ = 0.3f;  // how much of a faded obstacle is drawn, 0 to 1
  float FadeTime_ = 0.15f;  // seconds
  std::vector<Faded> faded_;
  Vec3 ahead_{0};  // where the camera looked in the latest frame
};

}  // namespace Vantor
