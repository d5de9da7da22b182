#include "game/damage/abstract_health_bar_ui.h"

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::RunnerMode {

void AbstractHealthBarUI::Link(IHealthPublisher* source) {
  Unlink();
  if (!source) {
    LogWarning("[HealthBarUI] target is missing or invalid", this);
    return Owner().SetActive(false);
  }
  source_ = source;
  life_ = dynamic_cast<Object*>(source);
  hasLife_ = static_cast<bool>(life_);
  source->OnHealthChanged.Add(this, &AbstractHealthBarUI::UpdateHealthUI);
  Owner().SetActive(true);
}

void AbstractHealthBarUI::Unlink() {
  if (IHealthPublisher* const source = HealthSource()) {
    source->OnHealthChanged.Remove(this, &AbstractHealthBarUI::UpdateHealthUI);
  }
  source_ = nullptr;
  life_ = nullptr;
  hasLife_ = false;
}

std::string AbstractHealthBarUI::GetNameOf(const IHealthPublisher* source) {
  const auto* const component = dynamic_cast<const Component*>(source);
  return component ? component->Owner().Name() : std::string();
}

}  // namespace Ostrel::Nembra::RunnerMode
