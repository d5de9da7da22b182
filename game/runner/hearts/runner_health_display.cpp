/*
 * Decides when hearts appear, in which places and for how long, while each heart moves by itself.
 * Changes of health go straight to ShowHearts; a finished perk choice and the start of a run go
 * through a routine that waits until the runner is not paused. The count of visible hearts links
 * the parts: at zero OnUpdate rests, and the routine shows the hearts afresh instead of extending
 * their time.
 */
#include "game/runner/hearts/runner_health_display.h"

#include <algorithm>
#include <span>

#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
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
  Link(&runner_->PawnHealth());
  Instance_ = this;
  for (Ref<RunnerHeart>& heart : hearts_) {
    heart = Instantiate(HeartTemplate_->Owner(), &Owner()).Find<RunnerHeart>();
    heart->HideAtOnce();
  }
  PreviousHeartCount_ = HeartCount();
  runner_->StateMachine().OnStateChange.Add(this, [this](const IReadOnlyState* state) {
    const bool isOver = state == &runner_->States().Idle;
    // After a death the last heart stays until it has run out.
    if (isOver && !runner_->Health().IsDead()) HideAllHearts(false);
  });
  using Vantor::GameEvents;
  GameEventSystem::ListenFor(GameEvents::PerkChoiceComplete, [this](const IGameEventData*) {
    QueueShowHearts();
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::RunGameplayStart, [this](const IGameEventData*) {
    HideAllHearts(false);
    PreviousHeartCount_ = HeartCount();  // losses of the last run are not shown again
    QueueShowHearts();
  }).SetOwner(this);
}

void RunnerHealthDisplay::UpdateHealthUI(int current, int) {
  // A new maximum alone, or the same count again, shows nothing.
  if (current != PreviousHeartCount_) ShowHearts(current);
}

void RunnerHealthDisplay::OnUpdate() {
  if (heartsVisible_ == 0) return;
  // In a bend the runner turns before the camera does.
  if (const Camera* camera = Camera::Main()) {
    const Vec3 ahead = camera->Owner().Forward();
    // Leaving out the height keeps the hearts upright when the camera looks down.
    Owner().SetRotation(LookRotation(Vec3(ahead.x, 0, ahead.z)));
  }
  HeartsTotalTimeVisible_ += Time::Delta();
  if (HeartsTotalTimeVisible_ >= MaxHeartVisibilityDuration_) HideAllHearts(true);
}

int RunnerHealthDisplay::HeartCount() const { return runner_->Health().HitPointsRemaining(); }
// Relative to this object, halfway back to its parent's origin: at (0, 2, 0) this gives (0, -1,
// 0).
Vec3 RunnerHealthDisplay::LocalPositionOfPawnChest() const { return Owner().LocalPosition() * -0.5f; }

void RunnerHealthDisplay::QueueShowHearts() {
  // One waiting routine serves several requests, as it reads the heart count when it wakes and not
  // when it is queued.
  if (!queued_.Running()) StartRoutine(queued_, ShowWhenPawnGoesOn());
}

Routine RunnerHealthDisplay::ShowWhenPawnGoesOn() {
  co_await Until([this] { return !runner_->Paused(); });
  // Hearts that a perk has just changed are on their way already.
  if (heartsVisible_ == 0) co_return ShowHearts(HeartCount());
  // Gives hearts that are already out their full time again, counted from the end of the pause.
  HeartsTotalTimeVisible_ = 0;
}

void RunnerHealthDisplay::HideAllHearts(bool animate) {
  for (const Ref<RunnerHeart>& heart : hearts_) {
    if (!heart->Owner().ActiveItself()) continue;
    animate ? heart->Hide(LocalPositionOfPawnChest()) : heart->HideAtOnce();
  }
  // Set to zero even while hearts are still on their way back. They finish that in their own
  // OnUpdate.
  heartsVisible_ = 0;
  HeartsTotalTimeVisible_ = 0;
}

// Up to three hearts stand side by side, lost ones included. From four on a single heart shows the number.
void RunnerHealthDisplay::ShowHearts(int current) {
  using enum RunnerHeart::Change;
  // The new layout may use fewer hearts than the last one, so all are cleared first.
  HideAllHearts(false);
  const Vec3 chest = LocalPositionOfPawnChest();
  const int previous = std::exchange(PreviousHeartCount_, current);
  const int either = std::max(previous, current);
  // From 3 to 2 takes three places, so that the lost heart can be seen. From 2 to 0 and from 3 to
  // 5 take one, and from 0 to 0 takes none.
  heartsVisible_ = std::min(either, current == 0 || current >= 4 ? 1 : 3);
  if (heartsVisible_ == 0) return;
  if (current == 0) return hearts_[0]->Show(chest, OneHeartPosition_, LastLost);
  // The smaller number is passed as the previous one, so 6 to 4 shows 4 at once without a change,
  // while 4 to 6 comes out as 4 and then turns to 6.
  if (current >= 4) return hearts_[0]->ShowCount(current, std::min(previous, current), chest, OneHeartPosition_);
  const std::span<const Vec3> placesOf[] = {{&OneHeartPosition_, 1}, TwoHeartsPositions_, ThreeHeartsPositions_};
  // The count is 1 to 3 here, since zero has returned above, so the index stays within the table.
  const auto places = placesOf[heartsVisible_ - 1];
  for (int i = 0; i < heartsVisible_; ++i) {
    const bool had = i < previous || i == 0, has = i < current;  // the first heart of a revive is red at once
    // From 1 to 3 the first heart is None and the other two are Gained; from 3 to 1 the other two
    // are Lost.
    hearts_[i]->Show(chest, places[i], had == has ? None : has ? Gained : Lost);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
