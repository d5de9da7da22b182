#pragma once
#include <array>

#include "game/damage/abstract_health_bar_ui.h"
#include "game/runner/hearts/runner_heart.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// Hearts that come out of the runner's chest when their number changes, and go back after a moment. They stand at his
// back, where they hide nothing of the road. Sits on an object over the runner's head.
class RunnerHealthDisplay final : public AbstractHealthBarUI {
 public:
  static void Describe(TypeBuilder<RunnerHealthDisplay>& type);
  static RunnerHealthDisplay* Instance() { return Instance_.Get(); }  // null without a runner

  void QueueShowHearts();  // shows the hearts as soon as the runner is not paused
  void ShowHearts(int current);
  void HideAllHearts(bool animate);
  int HeartsVisible() const { return heartsVisible_; }

  void OnStart() override;
  void OnUpdate() override;

 private:
  void UpdateHealthUI(int current, int max) override;
  int HeartCount() const;
  Vec3 LocalPositionOfPawnChest() const;
  Routine ShowWhenPawnGoesOn();

  static inline constinit Ref<RunnerHealthDisplay> Instance_;
  Ref<RunnerHeart> HeartTemplate_;
  Vec3 OneHeartPosition_{0};  // metres from this object, like the positions below
  std::array<Vec3, 2> TwoHeartsPositions_{};
  std::array<Vec3, 3> ThreeHeartsPositions_{};
  float MaxHeartVisibilityDuration_ = 3;  // seconds

  Ref<RunnerPawn> runner_;
  int PreviousHeartCount_ = 0;  // number of hearts that was shown last
  // Created at the start, since creating hearts during the run would cost time.
  std::array<Ref<RunnerHeart>, 3> hearts_;
  int heartsVisible_ = 0;  // the first ones of hearts_ are visible
  float HeartsTotalTimeVisible_ = 0;  // seconds
  RoutineHandle queued_;
};

}  // namespace Ostrel::Nembra::RunnerMode
