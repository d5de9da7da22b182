#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "engine/text/guid.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/effects/time_scale_manager.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/quests/quests_data.h"
#include "game/run/flow/end_of_run_config.h"
#include "game/run/flow/revive_offer.h"
#include "game/run/popups/active_powers_in_run.h"
#include "game/run/popups/perk_for_video.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Ostrel::Nembra::RunnerMode {
class Power;
class RunnerPawn;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::UI {

enum class ReviveAnswer { Revived, Declined };

// Offers to revive the runner: for free, for a revive coin, or for a video. Pauses the game.
class SaveMePopup final : public UIView {
 public:
  using Powers = std::vector<std::shared_ptr<Power>>;

  static void Describe(TypeBuilder<SaveMePopup>& type);

  // Call before the popup is shown. If the popup is removed without an answer, the answer is Declined.
  void Initialize(Powers activePowers, TaskSource<ReviveAnswer> answer);
  void StopTimer();  // called by lessons, to give the player time

  // Says how ice breaks, if the runner was frozen, or that a hole takes all hearts, if he fell into one. Empty after
  // all other falls.
  static std::string AdviceAfter(std::string_view causeOfDeath);
  // Reports to analytics how the runner got up: "Free", "Ad", "Revive Coins" or "None".
  static void LogRevive(const char* paidBy, int reviveCoins = 0);

  Event<> OnSaveMeStart, OnSaveMeCountDownStart, OnSaveMeEnds;

  void OnDisable() override;
  void OnUpdate() override;

 private:
  // A goal that the player could still reach in this run, and his progress.
  struct Goal {
    Ref<Sprite> Icon;
    std::string Title, Progress;
    float Share = 0;
    bool IsPerks = false;  // shows the icons of this run's perks in place of a goal
  };

  void ShowRunner();
  void SetupOffers();
  void SetupContextualGoal();
  std::optional<Goal> GoalFor(const ContextualBegEntry& entry) const;
  std::optional<Goal> ActivePerksGoal() const;
  std::optional<Goal> Find(ContextualBegGoal goal) const;
  std::optional<Goal> HighScoreGoal() const;
  static std::optional<Goal> AccountLevelGoal();
  std::optional<Goal> QuestGoal(bool inOneRun, bool isDeed) const;

  void OnUseRevivePressed();
  Task<> ReviveForCoin();
  Task<> ReviveForVideo();
  void Revive(const char* paidBy, int reviveCoins = 0);
  void ExitRun();
  void OnInterstitialOver(std::string_view placement);
  void End(ReviveAnswer answer);
  void OnBackPressed() override {}  // the key does nothing, here and in the view below

  Ref<UI_Tooltip> Tooltip_;
  Ref<Label> TitleText_, DescriptionText_, ScoreText_, ScoreMultiplierText_, ReviveCountText_, AdText_;
  Ref<SceneObject> ReviveCoin_;  // shown if the revive costs a revive coin
  Ref<SceneObject> TimerContainer_;
  Ref<Image> TimerFill_;
  Ref<Button> AdButton_, ReviveButton_, EndRunButton_;
  Ref<PowerIconWithTooltip> AdPerkReward_;
  Ref<SceneObject> ContextualGoal_;
  Ref<Label> GoalTitle_, GoalProgress_;
  Ref<Image> GoalIcon_, GoalFill_;
  Ref<ActivePowersInRun> ActivePerks_;  // shown in place of the goal
  Ref<Quests::QuestsData> QuestsData_;
  Ref<SceneObject> ModelRoot_;  // contains a sample body, which is replaced by that of the runner
  Ref<SceneObject> fallen_;  // the body on the road
  Vec3 fallenScale_{1};

  Powers activePowers_;
  ReviveOffer::Ways ways_;  // those that the popup shows
  const std::string payment_ = Guid::Random().ToString();  // request id, so that pressing again pays the same coin
  std::optional<PerkForVideo> adPerk_;  // the perk that comes with the video
  std::optional<TaskSource<ReviveAnswer>> answer_;
  float timeRemaining_ = 0;  // seconds until the offer ends
  bool isTimerRunning_ = false;
  bool isPaying_ = false;  // by a video or a coin; the countdown stands still meanwhile
  std::optional<HeldPause> pause_;
  bool isLeaving_ = false;  // an interstitial is shown before the result
};

}  // namespace Vantor::UI
