#pragma once
#include <string>

#include "engine/objects/component.h"
#include "game/damage/health_publisher.h"

namespace Ostrel::Nembra::RunnerMode {

// Shows the hit points of one thing at a time, and is hidden while it has none to show.
class AbstractHealthBarUI : public Component {
 public:
  // Moves on from the former source. Nothing is drawn until the source changes. A source that is no component must be
  // unlinked before it goes.
  void Link(IHealthPublisher* source);
  void Unlink();
  static std::string GetNameOf(const IHealthPublisher* source);  // of its object; empty when it has none

  void OnDisable() override { StopAllRoutines(); }

 protected:
  virtual void UpdateHealthUI(int current, int max) = 0;
  IHealthPublisher* HealthSource() const { return source_ && (!hasLife_ || life_) ? source_ : nullptr; }

 private:
  IHealthPublisher* source_ = nullptr;
  Ref<Object> life_;  // of a source that is a component
  bool hasLife_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
