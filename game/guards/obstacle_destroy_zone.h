#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Enemies {

// A volume that tramples what it meets: obstacles break, and guards are knocked ahead.
class ObstacleDestroyZone final : public Component {
 public:
  static void Describe(TypeBuilder<ObstacleDestroyZone>& type) {
    type.Field("BumpEnemyPower", &ObstacleDestroyZone::BumpEnemyPower_);
  }
  void OnTriggerEnter(Collider& other) override;

 private:
  int BumpEnemyPower_ = 0;  // guards with less in their back give way; 0: none does
};

}  // namespace Vantor::Enemies
