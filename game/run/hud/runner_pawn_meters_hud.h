#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/game_state.h"
#include "game/names.h"

namespace Vantor::UI {

// Score, its multiplier, metres and coins. What changes often is asked for ten times a second.
class RunnerPawnMetersHUD final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnMetersHUD>& type);

  static constexpr int MediumMultiplierThreshold = 10, LargeMultiplierThreshold = 20;  // from these on it looks grander

  void ShowScoreBonus();  // for a beaten guard, or what else makes the score worth more

  void OnEnable() override;
  void OnDisable() override;

 private:
  void UpdateUICoins(int amount);
  Routine UpdateSlowly();
  void UpdatePlayerScore();
  void SetMultiplier(int value);

  Ref<Label> CoinText_, ScoreText_, ScoreMultiplierText_, MetresText_;
  Ref<Image> ScoreMultiplier_;  // what its text lies on
  Ref<Sprite> SmallMultiplier_, MediumMultiplier_, LargeMultiplier_;  // how that looks
  Ref<Label> ScoreTextGlow_;  // over the score, while it is worth more than usual
  Ref<Vantor::GameState> GameState_;
  float SlowUpdateInterval_ = 0.1f;  // seconds

  int scoreShown_ = -1, multiplierShown_ = -1, metresShown_ = -1;
  int usualMultiplier_ = INT32_MAX;  // the lowest of this run
  RoutineHandle updating_;
  Tween bonus_, change_;  // of the score and of its multiplier
};

}  // namespace Vantor::UI
