/*
 * Passes events of the runner above on to events of the same names in this component. EachEvent
 * holds the one list of pairs, and describing, subscribing and unsubscribing each walk it with a
 * callable of their own. OnEnable keeps the runner it found in runner_, and OnDisable takes the
 * handlers off that same runner.
 */
#include "game/runner/body/runner_body_effect_overrides.h"

#include "engine/log/log.h"

namespace Vantor {

template <class F>
void RunnerBodyEffectOverrides::EachEvent(F call) {
  using Body = RunnerBodyEffectOverrides;
  using Runner = RunnerPawnExtension;
  // Each entry gives the field's name, the runner's event and the event here. Both events must
  // have the same argument types: OnEnable deduces them as one pack, so an Event<int> paired with
  // an Event<> doesn't compile.
  call("OnLeftLaneChangeStarted", &Runner::OnLeftLaneChangeStarted, &Body::OnLeftLaneChangeStarted_);
  call("OnRightLaneChangeStarted", &Runner::OnRightLaneChangeStarted, &Body::OnRightLaneChangeStarted_);
  call("OnLaneChangeCompleted", &Runner::OnLaneChangeCompleted, &Body::OnLaneChangeCompleted_);
  call("OnLaneChangeStarted", &Runner::OnLaneChangeStarted, &Body::OnLaneChangeStarted_);
  call("OnJumpDetected", &Runner::OnJumpDetected, &Body::OnJumpDetected_);
  call("OnSlideDetected", &Runner::OnSlideDetected, &Body::OnSlideDetected_);
  call("OnFastFallDetected", &Runner::OnFastFallDetected, &Body::OnFastFallDetected_);
  call("OnLandEvent", &Runner::OnLandEvent, &Body::OnLandEvent_);
  call("OnGroundEventChange", &Runner::OnGroundEventChange, &Body::OnGroundEventChange_);
  call("OnCoinPickUp", &Runner::OnCoinPickUp, &Body::OnCoinPickUp_);
  call("OnPetFoodPickUp", &Runner::OnPetFoodPickUp, &Body::OnPetFoodPickUp_);
  call("OnDamageTaken", &Runner::OnDamageTaken, &Body::OnDamageTaken_);
  call("OnGrantExtraCoins", &Runner::OnGrantExtraCoins, &Body::OnGrantExtraCoins_);
  call("OnHeartLose", &Runner::OnHeartLose, &Body::OnHeartLose_);
  call("OnDeath", &Runner::OnDeath, &Body::OnDeath_);
  call("OnPawnDeath", &Runner::OnPawnDeath, &Body::OnPawnDeath_);
  call("OnPawnRevive", &Runner::OnPawnRevive, &Body::OnPawnRevive_);
  call("OnWhipAttackStarted", &Runner::OnWhipAttackStarted, &Body::OnWhipAttackStarted_);
  call("OnWhipAttackDamage", &Runner::OnWhipAttackDamage, &Body::OnWhipAttackDamage_);
  call("OnDestroyObstacleWithBoulderPerk", &Runner::OnDestroyObstacleWithBoulderPerk,
       &Body::OnDestroyObstacleWithBoulderPerk_);
}

void RunnerBodyEffectOverrides::Describe(TypeBuilder<RunnerBodyEffectOverrides>& type) {
  EachEvent([&](const char* name, auto, auto own) { type.Field(name, own); });
}

void RunnerBodyEffectOverrides::OnEnable() {
  // Looked up at each enabling, so a body that was moved while disabled follows the runner it is
  // under now. If none is found, runner_ stays empty and OnDisable has nothing to undo.
  runner_ = Owner().FindInParents<RunnerPawnExtension>();
  if (!runner_) return LogWarning("[RunnerBodyEffectOverrides] Expected runner pawn in parent, none found!", this);
  // Arguments pass unchanged: 5 from the runner's OnCoinPickUp arrives as 5 in OnCoinPickUp_.
  EachEvent([this]<class... A>(const char*, Event<A...> RunnerPawnExtension::*theirs,
                               Event<A...> RunnerBodyEffectOverrides::*own) {
    (runner_.Get()->*theirs).Add(this, [this, own](A... arguments) { (this->*own)(arguments...); });
  });
}

void RunnerBodyEffectOverrides::OnDisable() {
  if (!runner_) return;
  // Handlers are found by their owner, so the event here isn't needed. Without this step, the next
  // OnEnable would subscribe on top of the old handlers.
  EachEvent([this](const char*, auto theirs, auto) { (runner_.Get()->*theirs).RemoveOwner(this); });
}

}  // namespace Vantor
