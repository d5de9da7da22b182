/*
 * Calls a configured function once when the runner enters a box on the track. When a look is
 * complete, the template arms a component on it with the action and delay and places the box. The
 * first contact with the runner takes the action out of the component, so further contacts do
 * nothing until it is armed again.
 */
#include "game/track/obstacles/invisible_trigger.h"

#include "engine/log/log.h"
#include "framework/objects/own_or_new.h"
#include "game/track/parts/collider_creators.h"
#include "game/track/parts/part_instance.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Both parameters are taken by value, so the routine needs nothing from the trigger while it
// waits.
Routine TriggerActionAfterDelay(InvisibleTriggerRuntimeBehaviour::Action action, float delay) {
  co_await Seconds{delay};
  action();
}

}  // namespace

void InvisibleTriggerPartInstanceData::Describe(TypeBuilder<InvisibleTriggerPartInstanceData>& type) {
  type.Field("TriggerFunction", &InvisibleTriggerPartInstanceData::TriggerFunction)
      .Field("Test", &InvisibleTriggerPartInstanceData::Test)
      .Field("DelayExecution", &InvisibleTriggerPartInstanceData::DelayExecution)
      .Field("Delay", &InvisibleTriggerPartInstanceData::Delay)
      .Field("Centre", &InvisibleTriggerPartInstanceData::Centre)
      .Field("Size", &InvisibleTriggerPartInstanceData::Size);
}

void InvisibleTriggerPartTemplate::LookInstanceComplete(SceneObject& look, PartInstance& part,
                                                        const std::vector<PartColliderCreator*>* colliderCreators,
                                                        TrackSegment& segment) const {
  PartTemplate::LookInstanceComplete(look, part, colliderCreators, segment);
  auto& trigger = OwnOrNew<InvisibleTriggerRuntimeBehaviour>(look);
  // Disarmed first, because a look that already has the component may hold an earlier action,
  // which would survive the early return below.
  trigger.Arm(nullptr, 0);

  const std::string name = "Trigger '" + look.Name() + "' of type 'InvisibleTriggerPartTemplate' ";
  const auto* const data = part.InitData.GetPartSpecificInitDataAs<InvisibleTriggerPartInstanceData>();
  if (!data) return LogWarning(name + "not configured correctly: missing event", &look);
  // A missing asset gives a null action. The trigger is then armed with null, which leaves it
  // inactive, although its box is still placed.
  const auto action = data->TriggerFunction ? data->TriggerFunction->Wrapper.Function() : nullptr;
  if (!action) LogWarning(name + "will do nothing; no event is set", &look);
  // With DelayExecution off, a Delay of 3 counts as 0 and the action runs on contact.
  trigger.Arm(action, data->DelayExecution ? data->Delay : 0);
  TriggerBoxOn(look, data->Centre, data->Size);
}

void InvisibleTriggerRuntimeBehaviour::Arm(Action action, float delay) {
  triggerAction_ = action;
  delay_ = delay;
}

void InvisibleTriggerRuntimeBehaviour::OnTriggerEnter(Collider& other) {
  // Other colliders leave here without using up the action.
  if (!triggerAction_ || !other.Owner().Find<IRunnerPawn>()) return;  // his sensors reach into other lanes
  // Taken out before the call, so that a second contact during the delay finds nothing, and an
  // action that arms this trigger again keeps its new setting.
  const Action action = std::exchange(triggerAction_, nullptr);
  if (delay_ <= 0) return action();
  // The runner runs the routine, because this stretch may be destroyed before the delay ends.
  other.StartRoutine(TriggerActionAfterDelay(action, delay_));
}

}  // namespace Ostrel::Nembra::RunnerMode
