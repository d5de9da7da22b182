/*
 * Keeps one value of any type for each effect class, made by the first effect that asks for it.
 */
#include "game/powers/active_power_effects_data.h"

namespace Ostrel::Nembra::RunnerMode {

std::any* ActivePowerEffectsData::TryGetSharedData(std::type_index effectType) {
  const auto found = registeredEffects_.find(effectType);
  return found == registeredEffects_.end() ? nullptr : &found->second;
}

std::any& ActivePowerEffectsData::GetOrCreateSharedData(const IGameEffect& effect,
                                                        const std::function<std::any()>& sharedDataFactory) {
  if (std::any* const shared = TryGetSharedData(typeid(effect))) return *shared;
  // The factory runs before the entry is made, so no empty entry stays behind if it throws.
  // References to entries remain valid while the map grows.
  return registeredEffects_[typeid(effect)] = sharedDataFactory();
}

}  // namespace Ostrel::Nembra::RunnerMode
