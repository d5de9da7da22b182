#pragma once
#include <any>
#include <functional>
#include <typeindex>
#include <unordered_map>

#include "game/powers/game_effect.h"

namespace Ostrel::Nembra::RunnerMode {

// What all effects of one class share, whichever powers they belong to. It lasts as long as its ActivePowers.
class ActivePowerEffectsData {
 public:
  static ActivePowerEffectsData* Instance();  // that of the runner's powers; null without a runner

  std::any* TryGetSharedData(std::type_index effectType);  // null if none was created
  // `sharedDataFactory` is called for the first effect of its class.
  std::any& GetOrCreateSharedData(const IGameEffect& effect, const std::function<std::any()>& sharedDataFactory);

 private:
  std::unordered_map<std::type_index, std::any> registeredEffects_;  // by class
};

}  // namespace Ostrel::Nembra::RunnerMode
