#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::AccountLevel {

// Fills a bar by earned experience, if need be into the next level: ui/widgets/level_progression. The needed and the
// current experience are totals since level 1.
class UI_LevelProgression_Animation final : public Component {
 public:
  static void Describe(TypeBuilder<UI_LevelProgression_Animation>& type);
  void StartAnimation();

  int EarnedXP = 0, CurrentXP = 0;  // CurrentXP: before the earned experience
  int PreviousLevelXPNeeded = 0, CurrentLevelXPNeeded = 0, NextLevelXPNeeded = 0;
  int CurrentLevel = 2;

  void OnStart() override;

 private:
  void StartNextLevelAnimation();
  Tween& Fill(int level, float from, float to, float delay);
  void SetTextValues(int level, float share);

  Ref<Label> XPText_, LevelProgressionPercentageText_, CurrentLevelText_;
  Ref<Image> PercentageBarImage_;
  float StartDelay_ = 0, Duration_ = 2;  // seconds
  bool StartAutomatically_ = false;
  bool UseUnscaledTime_ = true;  // true: goes on in a pause
  Tween filling_;
};

}  // namespace Vantor::AccountLevel
