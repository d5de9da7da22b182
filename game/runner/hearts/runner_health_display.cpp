#include "game/runner/hearts/runner_health_display.h"

#include <algorithm>
#include <span>

#include "engine/loop/time.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerHealthDisplay::Describe(TypeBuilder<RunnerHealthDisplay>& type) {
  type.Field("HeartTemplate", &RunnerHealthDisplay::HeartTemplate_)
      .Field("OneHeartPosition", &RunnerHealthDisplay::OneHeartPosition_)
      .Field("TwoHeartsPositions", &RunnerHealthDisplay::TwoHeartsPositions_)
      .Field("ThreeHeartsPositions", &RunnerHealthDisplay::ThreeHeartsPositions_)
      .Field("MaxHeartVisibilityDuration", &RunnerHealthDisplay::MaxHeartVisibilityDuration_);
}

void RunnerHealthDisplay::OnStart() {
  runner_ = Owner().FindInParents<RunnerPawn>();
  if (!runner_) return;
  PreviousHeartCount_ = HeartCount();
  runner_->PawnHealth().OnHealthChanged.Add(this, [this](int current, int) {
    if (current != PreviousHeartCount_) ShowHearts(current);
  });
  runner_->StateMachine().OnStateChange.Add(this, [this](const IReadOnlyState* state) {
    if (state == &runner_->States().Idle) HideAllHearts(false);  // the run is over
  });
  for (const int event : {Vantor::GameEvents::PerkChoiceComplete, Vantor::GameEvents::RunGameplayStart}) {
    GameEventSystem::ListenFor(event, [this](const IGameEventData*) { QueueShowHearts(); }).SetOwner(this);
  }
}

void RunnerHealthDisplay::OnUpdate() {
  if (ActiveHearts_.empty()) return;
  HeartsTotalTimeVisible_ += Time::Delta();
  if (HeartsTotalTimeVisible_ >= MaxHeartVisibilityDuration_) HideAllHearts(true);
}

int RunnerHealthDisplay::HeartCount() const { return runner_->Health().HitPointsRemaining(); }
Vec3 RunnerHealthDisplay::LocalPositionOfPawnChest() const { return Owner().LocalPosition() * -0.5f; }

void RunnerHealthDisplay::QueueShowHearts() {
  if (runner_ && !queued_.Running()) StartRoutine(queued_, ShowWhenPawnGoesOn());
}

Routine RunnerHealthDisplay::ShowWhenPawnGoesOn() {
  co_await Until([this] { return !runner_->Paused(); });
  if (HeartsVisible() != HeartCount()) co_return ShowHearts(HeartCount());
  HeartsTotalTimeVisible_ = 0;
}

void RunnerHealthDisplay::HideAllHearts(bool animate) {
  for (const Ref<RunnerHeart>& heart : std::exchange(ActiveHearts_, {})) {
    if (!heart) continue;
    animate ? heart->HideAndDestroyHeart(LocalPositionOfPawnChest()) : Destroy(&heart->Owner());
  }
  HeartsTotalTimeVisible_ = 0;
}

RunnerHeart& RunnerHealthDisplay::AddHeart() {
  RunnerHeart& heart = *Instantiate(HeartTemplate_->Owner(), &Owner()).Find<RunnerHeart>();
  heart.Owner().SetLocalPosition(LocalPositionOfPawnChest());
  ActiveHearts_.emplace_back(&heart);
  return heart;
}

// Up to three stand side by side, those too that were there before; of more, one says how many. The last one is lost
// over the head: there is no road ahead then that it could hide.
void RunnerHealthDisplay::ShowHearts(int current) {
  using enum RunnerHeart::Change;
  HideAllHearts(false);
  const int previous = std::exchange(PreviousHeartCount_, current);
  if (current >= 4) return AddHeart().ShowCount(current, previous, OneHeartPosition_);
  if (current == 0) {
    if (previous > 0) AddHeart().Show(Vec3(0), LastLost);
    return;
  }
  const int most = std::clamp(std::max(previous, current), 1, 3);
  const Vec3* const places = most == 1   ? &OneHeartPosition_
                             : most == 2 ? TwoHeartsPositions_.data()
                                         : ThreeHeartsPositions_.data();
  for (int i = 0; i < most; ++i) {
    const bool had = i < previous, has = i < current;
    AddHeart().Show(places[i], had == has ? None : has ? Gained : Lost);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
