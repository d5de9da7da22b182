#pragma once
#include "game/game_state.h"
#include "game/ui/framework/ui_view.h"

namespace engine {
class AnimationPlayer;
class Animator;
class Label;
}  // namespace engine

namespace Vantor::UI {

// The part of the run's display that shows score, multiplier, metres and coins. Score, multiplier and metres change so
// often that they are updated only ten times a second.
class RunnerPawnMetersHUD final : public UIView {
 public:
  static void Describe(TypeBuilder<RunnerPawnMetersHUD>& type);

  // From these multipliers on, the animator shows a grander look.
  static constexpr int MediumMultiplierThreshold = 10, LargeMultiplierThreshold = 20;
  // Clips of ScoreAnimation. Nothing plays the second one.
  static constexpr const char *ScoreUpStrongClip = "UI_Score_Counter_Strong",
                              *ScoreUpSubtleClip = "UI_Score_Counter_Subtle";

  void ShowScoreBonus();  // called when a beaten guard or another feat makes the score worth more

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override {}  // the display around it has the focus and the keys
  void OnDisable() override;

 private:
  void UpdateUICoins(int amount);
  Routine UpdateSlowly();
  void UpdatePlayerScore();
  void SetScoreText(const std::string& text);
  void SetMultiplier(int value);
  void PlayChangeAnimation(int newValue, int previousValue);
  void SetMultiplierText(int value);

  Ref<Label> CoinText_, ScoreText_, ScoreMultiplierText_, MetresText_;
  Ref<Label> ScoreTextGlow_;  // bright copy of the score, shown by ScoreAnimation_
  Ref<AnimationPlayer> ScoreAnimation_;  // plays ScoreUpStrongClip for a bonus
  // Gets "MultiplierIncrease" and "MultiplierDecrease", or "Small", "Medium" and "Large" when the look changes.
  Ref<Animator> MultiplierAnimator_;
  Ref<Vantor::GameState> GameState_;
  float SlowUpdateInterval_ = 0.1f;  // seconds of game time

  int prevScoreMultiplier_ = 1, metresShown_ = -1;
  RoutineHandle updating_;
};

}  // namespace Vantor::UI
