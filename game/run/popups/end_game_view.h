#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/effects/time_scale_manager.h"
#include "game/ads/video_button.h"
#include "game/level/level_progression_animation.h"
#include "game/quests/screens/quests_of_run.h"
#include "game/run/popups/ui_post_run_results_widget.h"
#include "game/run/run_summary_data.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// The result of a run, shown in three steps; a tap speeds them up, and leaving ends them at once. Coins and experience
// are paid before the view opens, and only fly to their counters when the player leaves. The back key ends their
// flight.
class EndGameView final : public UIView {
 public:
  static void Describe(TypeBuilder<EndGameView>& type);

  void Initialize(std::shared_ptr<const RunSummaryData> summary);  // call before the view is shown
  Event<> CloseButtonClicked;  // raised when the player has taken the result
  Event<> OnEndGameStart;

  void OnCreate() override;
  void OnDisable() override { pause_.reset(); }

 private:
  void FillTexts();
  void FillRewards();
  Routine PlayEnding();
  void ShowNext(SceneObject& line);  // each line ticks at a slightly higher pitch than the last
  Routine Wait(float seconds);
  Routine PlayRewardsAppearAnimation();
  void FastForwardAnimation() { speed_ = 10; }

  void OnCoinMultiplierClicked() { MultiplyCoinsForVideo(); }
  Task<> MultiplyCoinsForVideo();
  void ShowMultipliedCoins();

  void ShowExperience();
  void FillLevelBar();
  void OfferSeason();  // offers the season's premium track, which raises the experience of this run, too
  void OnSeasonPurchased();

  void TakeAll();
  Routine ShowFXAndClose();
  void EndFlight();
  std::string WayToNextLevel() const;
  void OnBackPressed() override;  // leaves at once

  Ref<UI_Tooltip> Tooltip_;
  Ref<Label> TitleText_, AdviceText_, ScoreText_, BestText_;
  Ref<Label> DistanceText_, EnemiesText_, AirTimeText_, PerksText_, NextLevelText_;
  Ref<SceneObject> HighScoreBadge_, SummaryPanel_, RewardsGroup_, RewardsContainer_;
  Ref<Quests::QuestsOfRun> Quests_;
  Ref<UI_PostRun_ResultsWidget> CoinsRow_, ExperienceRow_;
  Ref<AccountLevel::UI_LevelProgression_Animation> LevelProgression_;
  Ref<SoundSource> Ticks_;
  Ref<Button> MenuButton_;
  Ref<Ads::VideoButton> CoinMultiplierButton_;
  Ref<Button> SeasonButton_;
  int LeastForOffers_ = 1;  // coins or experience that a run has to bring before more of them is offered

  std::shared_ptr<const RunSummaryData> summary_;
  int coins_ = 0;  // what the run has brought; more after a video
  RunSummaryData::Earned experience_;  // the same; more with the season's premium side
  RoutineHandle ending_;  // shows the steps
  float speed_ = 1;  // speed of the steps
  std::optional<HeldPause> pause_;
  bool isTaken_ = false;
  bool isInHaste_ = false;  // true once the back key was pressed
};

}  // namespace Vantor::UI
