#include "game/run/hud/runner_pawn_hud.h"

#include "engine/loop/time.h"
#include "game/track/runner/find_runner.h"

namespace Vantor::UI {

void RunnerPawnHUD::Describe(TypeBuilder<RunnerPawnHUD>& type) {
  type.Base<UIView>()
      .Field("PauseButton", &RunnerPawnHUD::PauseButton_)
      .Field("Hearts", &RunnerPawnHUD::Hearts_)
      .Field("Countdown", &RunnerPawnHUD::Countdown_);
}

void RunnerPawnHUD::OnCreate() {
  UIView::OnCreate();
  Owner().Find<CanvasGroup>()->SetAlpha(0);
}

void RunnerPawnHUD::OnUpdate() {
  UIView::OnUpdate();
  if (const IRunnerPawn* const runner = FindRunner()) Hearts_->SetHealth(runner->Health());
}

Routine RunnerPawnHUD::ShowCountdownSequence() {
  constexpr double longest = 6;  // seconds
  const auto complete = std::make_shared<bool>(false);
  const auto listener = Countdown_->OnCountdownComplete.Add([complete] { *complete = true; });
  Countdown_->Play();
  for (const double start = Time::UnscaledNow(); !*complete && Time::UnscaledNow() - start < longest;) {
    co_await NextFrame();
  }
  Countdown_->OnCountdownComplete.Remove(listener);
}

}  // namespace Vantor::UI
