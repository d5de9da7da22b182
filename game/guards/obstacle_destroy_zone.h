#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Enemies {

// A trigger volume that breaks obstacles and knocks guards ahead.
class ObstacleDestroyZone final : public Component {
 public:
  static void Describe(TypeBuilder<ObstacleDestroyZone>& type) {
    type.Field("BumpEnemyPower", &ObstacleDestroyZone::BumpEnemyPower_);
  }
  void OnTriggerEnter(Collider& other) override;

 private:
  int BumpEnemyPower_ = 0;  // guards with a lower BackPower are knocked ahead; 0: none
};

}  // namespace Vantor::Enemies
