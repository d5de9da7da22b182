#pragma once
#include <string>

#include "engine/data/event.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Vantor::FXSystem {

// Calls events that are connected in data when a power of the runner starts and ends. The state is checked whenever the
// game event GameEvent is reported.
class PowerActivationListener final : public Component {
 public:
  static void Describe(TypeBuilder<PowerActivationListener>& type);
  int EventID() const;
  void OnEnable() override;
  void OnDisable() override;

  Event<int> OnPowerApplied, OnPowerRemoved;  // called with the power's id

 private:
  void CheckIfPowerIsActive(const IGameEventData* data);
  bool IsPowerActive() const;

  PowersTableEntryHandle PowerHandle_;
  std::string GameEvent_ = "EverySecond";  // name of the game event
  bool PowerActiveOnLastCheck_ = false;
};

// Plays colour transitions of the runner's body by name. Called from data.
class SetPawnMaterial final : public Component {
 public:
  static void Describe(TypeBuilder<SetPawnMaterial>& type);
  void PlayTransitionVFX(std::string transitionName);
  void PlayDefaultTransition() { PlayTransitionVFX(DefaultTransition_); }
  void PlayExitTransition() { PlayTransitionVFX(ExitTransition_); }

 private:
  std::string DefaultTransition_, ExitTransition_;
};

}  // namespace Vantor::FXSystem
