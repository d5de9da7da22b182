/*
 * Each late update first makes sure of a hand and then copies its pose, so the relic needs no
 * parenting to the arm. The grab event, subscribed to when the hand is found, scales it to zero.
 */
#include "game/hub/hub_relic_behaviour.h"

#include "engine/animation/animator.h"
#include "engine/tweens/tween.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Hub {

void HubRelicBehaviour::Describe(TypeBuilder<HubRelicBehaviour>& type) {
  type.Field("TriggerName", &HubRelicBehaviour::TriggerName_).Field("Offset", &HubRelicBehaviour::Offset_);
}

bool HubRelicBehaviour::FindHand() {
  if (hand_) return true;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // The body may not be there yet; hand_ then stays null and the next frame tries again.
  const auto* const animator = runner ? runner->Owner().FindInChildren<Animator>() : nullptr;
  hand_ = animator ? animator->Joint("ForearmL") : nullptr;
  if (hand_) runner->AnimationEvents().RunStartRelicGrab.Add(this, &HubRelicBehaviour::OnPickupEvent);
  return static_cast<bool>(hand_);
}

void HubRelicBehaviour::OnLateUpdate() {
  if (FindHand()) Owner().SetPose(hand_->WorldPoint(Offset_), hand_->Rotation());
}

void HubRelicBehaviour::OnPickupEvent() {
  auto* const animator = Owner().FindInParents<Animator>();
  if (animator && !TriggerName_.empty()) animator->SetTrigger(TriggerName_);
  // The pose is still updated during the shrinking, so the relic stays in the hand.
  ScaleTo(Owner(), 0, 0.15f);
}

}  // namespace Vantor::Hub
