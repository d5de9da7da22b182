#include "game/run/hud/danger_level_hud.h"

#include "engine/loop/time.h"
#include "engine/tweens/tween.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::UI {

void DangerLevelHUD::Describe(TypeBuilder<DangerLevelHUD>& type) {
  type.Field("StarTemplate", &DangerLevelHUD::StarTemplate_)
      .Field("SpacePerStar", &DangerLevelHUD::SpacePerStar_)
      .Field("OnDangerStarted", &DangerLevelHUD::OnDangerStarted)
      .Field("OnDangerEnded", &DangerLevelHUD::OnDangerEnded)
      .Field("OnDangerLevelChanged", &DangerLevelHUD::OnDangerLevelChanged);
}

void DangerLevelHUD::OnStart() { Owner().DestroyChildren(); }  // the samples of the template

void DangerLevelHUD::OnUpdate() {
  constexpr int QuietAtFirst = 50;  // metres
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  const bool isQuiet = !guards || IRunnerGameLifetime::CurrentRunMeters() < QuietAtFirst;
  const int stars = isQuiet ? 0 : guards->DangerLevel();
  if (stars != shown_) ShowStars(stars);

  constexpr float GoThereIn = 8;  // times a second
  for (int i = 0; i < shown_; ++i) {
    const float place = (static_cast<float>(i) - static_cast<float>(shown_ - 1) / 2) * SpacePerStar_;
    stars_[i]->SetAnchoredPosition(Lerp(stars_[i]->AnchoredPosition(), {place, 0}, GoThereIn * Time::Delta()));
  }
}

// Large at first: nobody looks at that place of the picture while he runs. It hangs between the metres and the notes.
static void JumpIn(SceneObject& star) {
  KillTweens(star);
  star.SetLocalScale(Vec3(2));
  ScaleTo(star, 1, 0.6f).SetEase(Ease::InOutCubic);
}

void DangerLevelHUD::ShowStars(int count) {
  const int before = std::exchange(shown_, count);
  while (std::ssize(stars_) < count) stars_.push_back(&Instantiate(*StarTemplate_, &Owner()));
  for (int i = 0; i < std::ssize(stars_); ++i) {
    SceneObject& star = stars_[i]->Owner();
    star.SetActive(i < count);
    if (i >= before && i < count) JumpIn(star);
  }
  if (before == 0) OnDangerStarted();
  if (count == 0) OnDangerEnded();
  OnDangerLevelChanged(count);
}

}  // namespace Vantor::UI
