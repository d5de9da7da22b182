/*
 * Turns the state of a power into events and plays body transitions by name. While enabled,
 * PowerActivationListener compares the state at each report of its game event with that of the
 * last check, and calls an event when the two differ. SetPawnMaterial looks up the current runner
 * at each call, so it holds no reference to him between runs.
 */
#include "game/run/effects/power_activation_listener.h"

#include "framework/events/game_event_system.h"
#include "game/powers/active_powers.h"
#include "game/runner/body/tints/body_effects.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::FXSystem {

void PowerActivationListener::Describe(TypeBuilder<PowerActivationListener>& type) {
  type.Field("PowerHandle", &PowerActivationListener::PowerHandle_)
      .Field("GameEvent", &PowerActivationListener::GameEvent_)
      .Field("OnPowerApplied", &PowerActivationListener::OnPowerApplied)
      .Field("OnPowerRemoved", &PowerActivationListener::OnPowerRemoved);
}

int PowerActivationListener::EventID() const { return GameEventSystem::GetEventId(GameEvent_); }

void PowerActivationListener::OnEnable() {
  GameEventSystem::ListenFor(EventID(), this, &PowerActivationListener::CheckIfPowerIsActive);
  // Starting from false reports a power that already runs as applied at each enabling, while an
  // inactive one causes no event.
  PowerActiveOnLastCheck_ = false;
  CheckIfPowerIsActive(nullptr);
}
void PowerActivationListener::OnDisable() { GameEventSystem::StopListening(EventID(), this); }

bool PowerActivationListener::IsPowerActive() const {
  const auto* const powers = IRunnerGameLifetime::ActivePowers();
  return powers && powers->GetActivePowerByID(PowerHandle_.PowerID);
}

void PowerActivationListener::CheckIfPowerIsActive(const IGameEventData*) {
  const bool active = IsPowerActive();
  // The new state is stored before the event is called, so a handler that causes another check
  // does not get the same event twice. The states false, true, true, false call OnPowerApplied
  // once, then OnPowerRemoved once.
  if (std::exchange(PowerActiveOnLastCheck_, active) == active) return;
  (active ? OnPowerApplied : OnPowerRemoved)(PowerHandle_.PowerID);
}

void SetPawnMaterial::Describe(TypeBuilder<SetPawnMaterial>& type) {
  type.Field("DefaultTransition", &SetPawnMaterial::DefaultTransition_)
      .Field("ExitTransition", &SetPawnMaterial::ExitTransition_)
      .Operation("PlayTransitionVFX", &SetPawnMaterial::PlayTransitionVFX)
      .Operation("PlayDefaultTransition", &SetPawnMaterial::PlayDefaultTransition)
      .Operation("PlayExitTransition", &SetPawnMaterial::PlayExitTransition);
}

void SetPawnMaterial::PlayTransitionVFX(std::string transitionName) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  CharacterMaterialFXController* const body = runner ? runner->BodyEffects().Controller() : nullptr;
  if (body) body->TransitionVFX(transitionName);
}

}  // namespace Vantor::FXSystem
