#pragma once
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyBody;

// An ability of a guard, such as hopping, running or throwing. Created anew each time that a guard comes into play.
class IEnemyFeature {
 public:
  virtual ~IEnemyFeature() = default;
  virtual void Register(EnemyBody& /*owner*/) {}  // called first
  virtual void Update() {}  // called each frame, also while the guard is hidden
  virtual void SetThreatening(bool /*on*/) {}  // false while the guard is hidden, in the air or defeated
  virtual void OnDeath() {}  // called when the guard is defeated or gives up
};

}  // namespace Vantor::Enemies
