/*
 * Holds its object at the runner's left forearm until the run-start grab event, then triggers the
 * parent's animator and shrinks the object away. The late update looks for the joint until it
 * finds one, and that success also subscribes to the event.
 */
#include "game/hub/hub_idol_behaviour.h"

#include "engine/animation/animator.h"
#include "engine/tweens/tween.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Hub {

void HubIdolBehaviour::Describe(TypeBuilder<HubIdolBehaviour>& type) {
  type.Field("TriggerName", &HubIdolBehaviour::TriggerName_).Field("Offset", &HubIdolBehaviour::Offset_);
}

bool HubIdolBehaviour::FindHand() {
  if (hand_) return true;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const auto* const animator = runner ? runner->Owner().FindInChildren<Animator>() : nullptr;
  hand_ = animator ? animator->Joint("ForearmL") : nullptr;
  // Reached only when hand_ was empty, so frames with a known hand add no second handler.
  if (hand_) runner->AnimationEvents().RunStartIdolGrab.Add(this, &HubIdolBehaviour::OnPickupEvent);
  return static_cast<bool>(hand_);
}

void HubIdolBehaviour::OnLateUpdate() {
  if (FindHand()) Owner().SetPose(hand_->WorldPoint(Offset_), hand_->Rotation());
}

void HubIdolBehaviour::OnPickupEvent() {
  auto* const animator = Owner().FindInParents<Animator>();
  if (animator && !TriggerName_.empty()) animator->SetTrigger(TriggerName_);
  ScaleTo(Owner(), 0, 0.15f);
}

}  // namespace Vantor::Hub
