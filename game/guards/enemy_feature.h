#pragma once
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyBody;

// Something that a guard can do beyond standing: hop, run, throw. Made anew whenever a guard comes.
class IEnemyFeature {
 public:
  virtual ~IEnemyFeature() = default;
  virtual void Register(EnemyBody& /*owner*/) {}  // first of all
  virtual void Update() {}  // each frame, also while it is hidden
  virtual void SetThreatening(bool /*on*/) {}  // it stands in the runner's way, or is hidden, flies or is beaten
};

}  // namespace Vantor::Enemies
