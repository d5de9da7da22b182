#include "game/run/hud/danger_level_hud.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/tweens/tween.h"
#include "engine/ui/rect_transform.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/runner/runner_game_lifetime.h"

namespace Vantor::UI {

void DangerLevelHUD::Describe(TypeBuilder<DangerLevelHUD>& type) {
  type.Field("StarIconsGroupParent", &DangerLevelHUD::StarIconsGroupParent_)
      .Field("StarTemplate", &DangerLevelHUD::StarTemplate_)
      .Field("SpacePerLayoutChild", &DangerLevelHUD::SpacePerLayoutChild_)
      .Field("SpeedToArrive", &DangerLevelHUD::SpeedToArrive_);
}

void DangerLevelHUD::OnUpdate() {
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  if (!guards) return;
  SetStars(IRunnerGameLifetime::CurrentRunMeters() < QuietMetres ? 0 : guards->DangerLevel());
  const float share = std::min(Time::Delta() * (SpeedToArrive_ + 1), 1.f);
  for (int i = 0; i < shown_; ++i) {
    auto& place = *stars_[i]->Find<RectTransform>();
    const float x = SpacePerLayoutChild_ * (static_cast<float>(i) - static_cast<float>(shown_ - 1) / 2);
    place.SetAnchoredPosition(place.AnchoredPosition() + (Vec2(x, 0) - place.AnchoredPosition()) * share);
  }
}

void DangerLevelHUD::SetStars(int count) {
  for (; shown_ > count; --shown_) stars_[shown_ - 1]->SetActive(false);
  for (; shown_ < count; ++shown_) {
    if (shown_ == std::ssize(stars_)) stars_.push_back(&Instantiate(*StarTemplate_, StarIconsGroupParent_.Get()));
    SceneObject& star = *stars_[shown_];
    star.SetActive(true);
    star.SetLocalScale(Vec3(0));
    ScaleTo(star, 1, 0.5f).SetEase(Ease::OutBack);
  }
}

}  // namespace Vantor::UI
