#pragma once
#include <string>

#include "engine/objects/component.h"
#include "game/damage/health_publisher.h"

namespace Ostrel::Nembra::RunnerMode {

// Base class of health bars. Shows the hit points of one source, and is hidden without a source or hit points.
class AbstractHealthBarUI : public Component {
 public:
  // Replaces the previous source; the bar updates with the next change of hit points.
  void Link(IHealthPublisher* source);
  void Unlink();
  // Name of the scene object whose hit points these are; empty if they belong to none.
  static std::string GetNameOf(const IHealthPublisher* source);

 protected:
  virtual void UpdateHealthUI(int current, int max) = 0;

 private:
  Ref<IHealthPublisher> source_;
};

}  // namespace Ostrel::Nembra::RunnerMode
