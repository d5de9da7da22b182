/*
 * Ties a health bar to one source of hit points at a time: Link moves the listener from the old
 * source to the new one, and switches the bar's scene object off if there is none.
 */
#include "game/damage/abstract_health_bar_ui.h"

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::RunnerMode {

void AbstractHealthBarUI::Link(IHealthPublisher* source) {
  // Must come first, while source_ still leads to the old publisher, whose changes would otherwise
  // go on driving this bar.
  Unlink();
  Owner().SetActive(source != nullptr);
  if (!source) return LogWarning("[HealthBarUI] target is missing or invalid", this);
  source_ = source;
  source->OnHealthChanged.Add(this, &AbstractHealthBarUI::UpdateHealthUI);
}

void AbstractHealthBarUI::Unlink() {
  if (source_) source_->OnHealthChanged.Remove(this, &AbstractHealthBarUI::UpdateHealthUI);
  source_ = nullptr;
}

std::string AbstractHealthBarUI::GetNameOf(const IHealthPublisher* source) {
  const auto* const component = dynamic_cast<const Component*>(source);
  return component ? component->Owner().Name() : "";
}

}  // namespace Ostrel::Nembra::RunnerMode
