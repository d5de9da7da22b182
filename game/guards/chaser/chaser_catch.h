#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

// Shows that the chaser has caught the runner: it runs round him and looks at him, and in the picture of the result it
// holds him by the collar. Sits beside the ChaserEnemyBehaviour, whose Victory calls it.
class ChaserCatch final : public Component {
 public:
  static void Describe(TypeBuilder<ChaserCatch>& type) { type.Operation("Catch", &ChaserCatch::Catch); }
  static ChaserCatch* OfFallenRunner();  // null if he was not caught
  void CarryHome(const RunnerPawnExtension& runner);  // the game is paused from then on
  void OnUpdate() override;

 private:
  void Catch();
  void SetCaught(bool caught);

  bool hasCaught_ = false;
  float side_ = 0;  // where the road has room beside the runner: 1 right, -1 left, 0 neither
  Vec3 cameFrom_{0};
  double caughtAt_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
