#pragma once
#include <string>

#include "engine/data/event.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Vantor::FXSystem {

// Tells what data has wired to it when one of the runner's powers begins to work, and when it ends. It looks whenever
// its event of the game is reported.
class PowerActivationListener final : public Component {
 public:
  static void Describe(TypeBuilder<PowerActivationListener>& type);
  int EventID() const;
  void OnEnable() override;
  void OnDisable() override;

  Event<int> OnPowerApplied, OnPowerRemoved;  // the power's id

 private:
  void CheckIfPowerIsActive(const IGameEventData* data);
  bool IsPowerActive() const;

  PowersTableEntryHandle PowerHandle_;
  std::string GameEvent_ = "EverySecond";  // by name
  bool PowerActiveOnLastCheck_ = false;
};

// Colours the runner's body, for wired events: names of the body's transitions.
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
