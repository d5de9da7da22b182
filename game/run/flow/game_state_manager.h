#pragma once
#include "engine/objects/component.h"
#include "engine/routines/routine.h"
#include "game/game_state.h"

namespace Vantor {

namespace Perks {
class CoinMeterPerkChoicePlanner;
}

// Clears the session's state as soon as the next run has its runner. Lies on the run's object and is a service: that of
// the newest run counts.
class GameStateManager final : public Component {
 public:
  static void Describe(TypeBuilder<GameStateManager>& type) { type.Field("GameState", &GameStateManager::GameState_); }

  Perks::CoinMeterPerkChoicePlanner* PerkChoicePlanner() const;  // null until the run has prepared its perks

  void OnStart() override;
  void OnDisable() override;

 private:
  Routine ClearForRunner();

  Ref<Vantor::GameState> GameState_;
};

}  // namespace Vantor
