#include "game/startup/expo_title_lifetime.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace Vantor::Expo {

void ExpoTitleLifetime::Describe(TypeBuilder<ExpoTitleLifetime>& type) {
  type.Field("Theme", &ExpoTitleLifetime::Theme_)
      .Field("TitleAnimator", &ExpoTitleLifetime::TitleAnimator_)
      .Field("Pause", &ExpoTitleLifetime::Pause_)
      .Operation("StartTitle", &ExpoTitleLifetime::StartTitle)
      .Operation("ChangeToIdleAnimation", &ExpoTitleLifetime::ChangeToIdleAnimation);
}

void ExpoTitleLifetime::OnEnable() {
  renderer->SetTheme(Theme_);
  ChangeToIdleAnimation();
}

void ExpoTitleLifetime::ChangeToIdleAnimation() {
  waiting_.Stop();
  StartRoutine(waiting_, PassTheTime());
}

Routine ExpoTitleLifetime::PassTheTime() {
  static constexpr const char* moves[] = {"IdleA", "IdleB", "IdleD"};  // each goes back to standing by itself
  TitleAnimator_->Play("IdleBase");
  for (int i = 0;; ++i) {
    co_await Seconds(i == 0 ? 1 : Pause_);
    TitleAnimator_->Play(moves[i % std::size(moves)]);
  }
}

void ExpoTitleLifetime::StartTitle() {
  waiting_.Stop();
  TitleAnimator_->Play("RunStartIntro");
}

void ExpoTitleLifetime::OnLateUpdate() { renderer->DrawBlob({.Ground = TitleAnimator_->Owner().Position()}); }

}  // namespace Vantor::Expo
