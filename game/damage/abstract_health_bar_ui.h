#pragma once
#include "engine/objects/component.h"
#include "game/damage/health_publisher.h"

namespace Ostrel::Nembra::RunnerMode {

// Base class of health bars. Shows the hit points of one source, and is hidden without a source or hit points.
class AbstractHealthBarUI : public Component {
 public:
  // Replaces the previous source; the bar updates with the next change of hit points.
  void Link(IHealthPublisher* source);
  void Unlink();

 protected:
  virtual void UpdateHealthUI(int current, int max) = 0;

 private:
  Ref<IHealthPublisher> source_;
};

}  // namespace Ostrel::Nembra::RunnerMode
