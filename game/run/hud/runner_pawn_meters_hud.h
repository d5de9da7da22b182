#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/game_state.h"
#include "game/names.h"

namespace Vantor::UI {

// Shows score, multiplier, metres and coins. Values that change often are only updated ten times a second.
class RunnerPawnMetersHUD final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnMetersHUD>& type);

  // Thresholds for the grander pictures of the multiplier.
  static constexpr int MediumMultiplierThreshold = 10, LargeMultiplierThreshold = 20;

  void ShowScoreBonus();  // called when a beaten guard or another feat makes the score worth more

  void OnEnable() override;
  void OnDisable() override;

 private:
  void UpdateUICoins(int amount);
  Routine UpdateSlowly();
  void UpdatePlayerScore();
  void SetMultiplier(int value);

  Ref<Label> CoinText_, ScoreText_, ScoreMultiplierText_, MetresText_;
  Ref<Image> ScoreMultiplier_;  // background of the multiplier's text
  Ref<Sprite> SmallMultiplier_, MediumMultiplier_, LargeMultiplier_;  // the backgrounds by size of the multiplier
  Ref<Label> ScoreTextGlow_;  // bright copy of the score, shown while the multiplier is above usualMultiplier_
  Ref<Vantor::GameState> GameState_;
  float SlowUpdateInterval_ = 0.1f;  // seconds

  int scoreShown_ = -1, multiplierShown_ = -1, metresShown_ = -1;
  int usualMultiplier_ = INT32_MAX;  // the lowest multiplier of this run
  RoutineHandle updating_;
};

}  // namespace Vantor::UI
