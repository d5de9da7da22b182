#pragma once
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Animates a pickup that is in the way of a barrel. Use it as a field of the pickup.
class PickupFlight {
 public:
  void Hop(SceneObject& look) {  // the pickup hops over a barrel that passes below
    constexpr float Seconds = 0.3f;
    if (!flight_.Playing()) flight_ = Rise(look, Seconds / 2).SetLoops(2, LoopStyle::BackAndForth);
  }
  // Removes the pickup; the caller must first unregister it from the magnet.
  void FlyOff(SceneObject& look, SceneObject& pickup) {
    constexpr float Seconds = 0.2f;
    flight_.Kill();
    flight_ =
        Rise(look, Seconds).SetEase(Ease::Linear).OnComplete([pickup = Ref(&pickup)] { pickup->SetActive(false); });
  }
  void Stop() { flight_.Kill(); }

 private:
  static Tween Rise(SceneObject& look, float seconds) { return MoveLocalTo(look, {0, 4, 0}, seconds).SetRelative(); }

  Tween flight_;
};

}  // namespace Ostrel::Nembra::RunnerMode
