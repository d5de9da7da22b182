#pragma once
#include "engine/objects/component.h"
#include "game/damage/health_publisher.h"

namespace Ostrel::Nembra::RunnerMode {

// Shows the hit points of one component at a time, and is hidden while it has none to show.
class AbstractHealthBarUI : public Component {
 public:
  void Link(IHealthPublisher* source);  // instead of the former; nothing is drawn until its hit points change
  void Unlink();

 protected:
  virtual void UpdateHealthUI(int current, int max) = 0;

 private:
  Ref<IHealthPublisher> source_;
};

}  // namespace Ostrel::Nembra::RunnerMode
