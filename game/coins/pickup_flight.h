#pragma once
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {

// What a barrel does to a pickup that lies in its way. A field of that pickup.
class PickupFlight {
 public:
  void Hop(SceneObject& look) {  // it passes beneath
    constexpr float Seconds = 0.3f;
    if (!flight_.Playing()) flight_ = Rise(look, Seconds / 2).SetLoops(2, LoopStyle::BackAndForth);
  }
  void FlyOff(SceneObject& look, SceneObject& pickup) {  // and is gone; whoever takes it must not find it any more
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
