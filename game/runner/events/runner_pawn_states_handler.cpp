/*
 * Relays the events of the runner's pawn and motor through events of its own, and keeps the last
 * two states and the latest lane change for those who ask later. The relays are set up once in
 * OnStart. A routine that runs while the component is enabled polls the track segment, and raises
 * the segment event followed by the two nearness events.
 */
#include "game/runner/events/runner_pawn_states_handler.h"

#include <algorithm>

#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/planning/layout/track_layout.h"

namespace Vantor {

void RunnerPawnStatesHandler::Describe(TypeBuilder<RunnerPawnStatesHandler>& type) {
  type.Field("TimeToCheckForNewSegment", &RunnerPawnStatesHandler::TimeToCheckForNewSegment_)
      .Field("BackpackPet", &RunnerPawnStatesHandler::BackpackPet_);
}

void RunnerPawnStatesHandler::OnEnable() {
  StartRoutine(WatchTheRoad());
  if (!ServiceLocator::Exists()) return;
  ServiceLocator& services = Services();
  // If another handler is registered already, this one still relays events but is not the one
  // found as a service.
  if (!services.Contains<RunnerPawnStatesHandler>()) services.Register(this);
}

void RunnerPawnStatesHandler::OnDisable() {
  StopAllRoutines();
  // Checks for itself first, so that disabling a second handler leaves the registered one in
  // place.
  if (ServiceLocator::Find<RunnerPawnStatesHandler>() == this) Services().Unregister<RunnerPawnStatesHandler>();
}

void RunnerPawnStatesHandler::OnStart() {
  auto& pawn = PartOf<RunnerPawnExtension>(Owner());
  currentState_ = pawn.CurrentState();
  pawn.StateMachine().OnStateChange.Add(this, [this](const IReadOnlyState* state) {
    // Both fields are up to date before the event is raised, so a listener can already ask for the
    // previous state.
    previousState_ = std::exchange(currentState_, state);
    OnRunnerPawnStateChanged(*state);
  });
  pawn.Motor().LaneChangeStarted.Add(this, [this](Ostrel::Nembra::RunnerMode::LaneChangeDirection direction) {
    isChangingLanes_ = true;
    laneChangeDirection_ = direction;
    LaneChangeStarted(direction);
  });
  pawn.Motor().LaneChangeCompleted.Add(this, [this] {
    isChangingLanes_ = false;
    LaneChangeCompleted();
  });
  const auto passOn = [this]<class... A>(Event<A...>& from, Event<A...>& to) {
    // The inner lambda outlives this call, but "to" refers to a member event of this component and
    // not to a local.
    from.Add(this, [&to](A... arguments) { to(arguments...); });
  };
  passOn(pawn.OnExtraJumpPerformed, OnExtraJumpPerformed);
  passOn(pawn.OnDamageTaken, OnDamageTaken);
  passOn(pawn.OnGroundEventChange, OnGroundEventChange);
  passOn(pawn.OnRunnerTakingTurn, OnRunnerTakingTurn);
  passOn(pawn.OnRunnerTakingSharpTurn, OnRunnerTakingSharpTurn);
  passOn(pawn.OnMaxLaneReached, OnMaxLaneReached);
  passOn(pawn.OnAmountOfKicksModified, OnAmountOfKicksModified);
}

void RunnerPawnStatesHandler::TryPlayActionAnimBackPackPet() {
  if (BackpackPet_) BackpackPet_->SetTrigger("Action");
}

Routine RunnerPawnStatesHandler::WatchTheRoad() {
  Ref<TrackSegment> last;
  for (;;) {
    co_await Seconds(TimeToCheckForNewSegment_);
    const auto& pawn = PartOf<RunnerPawnExtension>(Owner());
    const Ref<TrackSegment> segment = pawn.RunStarted() ? pawn.GetCurrentTrackSegment() : nullptr;
    if (!segment || segment == last) continue;
    // Two segments in a row can be different objects with one name. The second then raises
    // nothing, but is still remembered as the last.
    const bool isNew = !last || last->Name() != segment->Name();
    last = segment;
    if (isNew) RaiseSegmentChanged(segment->Name());
  }
}

void RunnerPawnStatesHandler::RaiseSegmentChanged(const std::string& name) {
  OnSegmentChanged(name);
  const auto* run = IRunnerGameLifetime::ActiveInstance();
  const auto node = run ? run->GetCurrentTrackLayoutNode() : nullptr;
  // Without a run or a layout node neither nearness event is raised, so listeners keep the last
  // answer they got.
  if (!node) return;
  const auto isFork = [](const auto& n) { return n->IsATrackBranch(); };
  const auto isPerkChoice = [](const auto& n) { return n->ExperienceName.find("PerkChoice") != std::string::npos; };
  // Near means the runner's own node or one directly after it, no farther.
  IsRunnerNearPCM(isPerkChoice(node) || std::ranges::any_of(node->Next(), isPerkChoice));
  IsRunnerNearJunction(isFork(node) || std::ranges::any_of(node->Next(), isFork));
}

}  // namespace Vantor
