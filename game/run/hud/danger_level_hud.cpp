#include "game/run/hud/danger_level_hud.h"

#include <utility>

#include "engine/tweens/tween.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::UI {

void DangerLevelHUD::Describe(TypeBuilder<DangerLevelHUD>& type) {
  type.Field("Group", &DangerLevelHUD::Group_)
      .Field("Head", &DangerLevelHUD::Head_)
      .Field("Fill", &DangerLevelHUD::Fill_)
      .Field("Notches", &DangerLevelHUD::Notches_)
      .Field("NotchTemplate", &DangerLevelHUD::NotchTemplate_)
      .Field("FadeSeconds", &DangerLevelHUD::FadeSeconds_)
      .Field("OnDangerStarted", &DangerLevelHUD::OnDangerStarted)
      .Field("OnDangerEnded", &DangerLevelHUD::OnDangerEnded)
      .Field("OnDangerLevelChanged", &DangerLevelHUD::OnDangerLevelChanged);
}

void DangerLevelHUD::OnStart() {
  Notches_->Owner().DestroyChildren();  // removes the template's samples
  Group_->SetAlpha(0);
}

void DangerLevelHUD::OnUpdate() {
  constexpr int QuietAtFirst = 50;  // metres without a display at the start of the run
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  const bool isQuiet = !guards || IRunnerGameLifetime::CurrentRunMeters() < QuietAtFirst;
  const int level = isQuiet ? 0 : guards->DangerLevel();
  if (level != shown_) ShowLevel(level);
  Fill_->SetFillAmount(level > 0 ? guards->DangerLeft() / static_cast<float>(levelsOnBar_) : 0);
}

void DangerLevelHUD::ShowLevel(int level) {
  const int before = std::exchange(shown_, level);
  if (level > before) {
    levelsOnBar_ = level;
    KillTweens(Head_->Owner());
    Head_->Owner().SetLocalScale(Vec3(1.5f));  // starts large, because the player looks at the road and not at the bar
    ScaleTo(Head_->Owner(), 1, 0.6f).SetEase(Ease::InOutCubic);
  }
  CutNotches();
  if (before == 0 || level == 0) {
    KillTweens(*Group_);
    FadeTo(*Group_, level > 0 ? 1.f : 0.f, FadeSeconds_);
  }
  if (before == 0) OnDangerStarted();
  if (level == 0) OnDangerEnded();
  OnDangerLevelChanged(level);
}

void DangerLevelHUD::CutNotches() {
  while (std::ssize(notches_) < levelsOnBar_ - 1) {
    notches_.push_back(&Instantiate(*NotchTemplate_, &Notches_->Owner()));
  }
  for (int i = 0; i < std::ssize(notches_); ++i) {
    const float share = static_cast<float>(i + 1) / static_cast<float>(levelsOnBar_);
    notches_[i]->SetAnchorMin({share, 0});
    notches_[i]->SetAnchorMax({share, 1});
    notches_[i]->Owner().SetActive(i + 1 < shown_);  // notches beyond the filled part are hidden
  }
}

}  // namespace Vantor::UI
