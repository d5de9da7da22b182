/*
 * Turns plain query functions into yes-or-no conditions that lesson data can use. Class templates
 * take the query and its texts as template arguments, so most conditions need only a function and
 * an alias instead of a class. Data fills the described fields, Resolve then puts the question to
 * the query, and GetDisplayName words the condition for people. The two classes under "events
 * during the lesson" work the other way round: they are set up, keep what happened in a flag
 * between evaluations, and are torn down again.
 */
#pragma once
#include <algorithm>
#include <optional>

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "framework/debug/validation_utilities.h"
#include "framework/events/game_event_system.h"
#include "game/game_state.h"
#include "game/track/planning/condition_expression.h"
#include "game/ui/framework/view_id.h"

// Conditions of lessons and their steps. Used only from data.
namespace Vantor::FTUE {

// A string literal cannot be a template argument itself, so its characters are copied into this
// type, which can. Text has to stay public for that. The unused rest of Text is zero, so equal
// texts make equal arguments and hence the same class.
struct Words {
  // N is deduced from the literal and includes the terminating zero: "a run runs" has 10
  // characters and gives N = 11.
  template <std::size_t N>
  consteval Words(const char (&text)[N]) {
    // Text holds 47 characters and the terminator. The text of FTUEActionTargetReadyPrecondition
    // comes close with 44 + 1 = 45 places. A longer literal does not get cut: the copy would leave
    // the array, which is an error at compile time because the constructor is consteval.
    std::copy_n(text, N, Text);
  }
  char Text[48] = {};
};

// ---- facts about the account, the screens and the run ----

bool CanLevelUpAccount();
bool CanUpgradeCharacter();
bool HasClaimedFreeBundle();
bool HasFreeWareToTake();
bool HasQuestRewardToCollect();
bool HasQuestMilestoneToCollect();
bool HasGearToTry();
bool HasEggToWarm();
bool HasEggToHatch();
bool HasRunSinceLesson();
bool IsInRun();
// Whether the player can read the signs of a fork, and has time for words about them before the runner is there.
bool HasTimeForWordsAboutSign();
// Whether the runner runs straight on and nothing is near in his lane: he is safe and in sight while the player reads.
bool RunsFreely();
bool IsPetReady();
bool IsPetHelping();

// The function is part of the type, so every alias below is a class of its own that can be created
// without arguments. Two facts about the same function with different names are different classes,
// too.
template <bool (*Holds)(), Words Name>
class Fact final : public BaseCSharpRelationalExpression {
 public:
  // Asks anew at each call and stores nothing, so the answer can change between two evaluations
  // and there is nothing to reset.
  bool Resolve() override { return Holds(); }
  std::string GetDisplayName() const override { return Name.Text; }
};
using FTUETriggerCanLevelUpAccount = Fact<&CanLevelUpAccount, "Can player level up">;
using FTUETriggerCanUpgradeCharacter = Fact<&CanUpgradeCharacter, "can upgrade character">;
using FTUEHasClaimedFreeBundlePrecondition = Fact<&HasClaimedFreeBundle, "Has claimed free bundle">;
using FTUEHasFreeWareToTakePrecondition = Fact<&HasFreeWareToTake, "a free ware can be taken">;
using FTUEHasQuestRewardToCollectPrecondition = Fact<&HasQuestRewardToCollect, "HasQuestRewardToCollect">;
using FTUEHasQuestMilestoneRewardToCollectPreCondition = Fact<&HasQuestMilestoneToCollect, "HasQuestMilestoneReward">;
using FTUEHasGearToTryPrecondition = Fact<&HasGearToTry, "owns gear, but wears none">;
using FTUEHasEggToWarmPrecondition = Fact<&HasEggToWarm, "an egg is not warmed yet">;
using FTUEHasEggToHatchPrecondition = Fact<&HasEggToHatch, "an egg is ready to hatch">;
using FTUEHasRunSinceLessonPrecondition = Fact<&HasRunSinceLesson, "a run since the last lesson">;
using FTUEInRunPrecondition = Fact<&IsInRun, "a run runs">;
using FTUETimeForWordsAboutSignPrecondition = Fact<&HasTimeForWordsAboutSign, "there is time for words about a fork">;
using FTUERunsFreelyPrecondition = Fact<&RunsFreely, "the runner runs, and nothing is near">;
using FTUEPetReadyPrecondition = Fact<&IsPetReady, "the pet can help">;
using FTUEPetHelpsPrecondition = Fact<&IsPetHelping, "the pet helps">;

bool IsButtonActive(const std::string& targetId);
bool IsTargetReady(const std::string& targetId);
bool IsSceneLoaded(const std::string& scene);
bool IsLastCauseOfDeath(const std::string& cause);
// orchestrator: name of the road's configuration that the map has prepared
bool RunsOn(const std::string& orchestrator);
bool HasLearnt(const std::string& lesson);
bool IsActiveRunner(const std::string& runnerId);
bool IsActivePet(const std::string& petId);
bool HasInventoryItem(const std::string& itemId);

// Field is the key of the value in the data, and Name is a pattern in which {0} becomes that
// value. Id is the type of the member; one that differs from std::string, as SceneName does, must
// still convert to it for the call of Holds.
template <bool (*Holds)(const std::string&), Words Field, Words Name, class Id = std::string>
class FactAbout final : public BaseCSharpRelationalExpression {
 public:
  // The key differs from alias to alias, even between similar ones: FTUETriggerActiveButton reads
  // "ActionTargetId", but FTUEActionTargetReadyPrecondition reads "ActionTargetName". Changing a
  // key here means changing the data as well.
  static void Describe(TypeBuilder<FactAbout>& type) { type.Field(Field.Text, &FactAbout::id_); }
  bool Resolve() override { return Holds(id_); }
  std::string GetDisplayName() const override { return Format(Name.Text, id_); }

 private:
  Id id_;
};
using FTUETriggerActiveButton = FactAbout<&IsButtonActive, "ActionTargetId", "{0} button is active">;
using FTUEActionTargetReadyPrecondition =
    FactAbout<&IsTargetReady, "ActionTargetName", "FTUE action target '{0}' active + registered">;
using FTUETriggerScenePrecondition = FactAbout<&IsSceneLoaded, "ActiveSceneName", "scene = {0}", SceneName>;
using FTUETriggerLastCauseOfDeath = FactAbout<&IsLastCauseOfDeath, "CauseOfDeath", "last cause of death = {0}">;
using FTUEBlackboardOrchestratorPrecondition = FactAbout<&RunsOn, "OrchestratorName", "using Nembra config {0}">;
using FTUETriggerCompletedFTUETriggerPrecondition = FactAbout<&HasLearnt, "FTUETriggerName", "completed {0} FTUE">;
using FTUEActiveRunnerPreCondition = FactAbout<&IsActiveRunner, "RunnerId", "{0} is Active">;
using FTUEActivePetPreCondition = FactAbout<&IsActivePet, "PetId", "{0} is active">;
using FTUEHasInventoryItemPreCondition = FactAbout<&HasInventoryItem, "ItemId", "Has {0}">;

class FTUETriggerFocusedUIPrecondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<FTUETriggerFocusedUIPrecondition>& type);
  bool Resolve() override;
  std::string GetDisplayName() const override { return Format("UI {0} is focused", ActiveUIViewId_); }

 private:
  UI::ViewId ActiveUIViewId_ = UI::ViewId::None;
};

class FTUETriggerActiveGameContextPrecondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<FTUETriggerActiveGameContextPrecondition>& type);
  bool Resolve() override;
  std::string GetDisplayName() const override { return Format("gamestate = {0}", ExpectedState_); }

 private:
  using State = GameState::CurrentGameStateEnum;
  State ExpectedState_ = State::OnTitleScreenSceneLoaded;
};

// ---- numbers ----

using Number = std::optional<int>;  // nothing while the value is unknown
Number AccountLevelNow();
Number PetsCount();
Number UnhatchedEggs();
Number QuestsClaimed();
Number QuestsCompleted();
Number RevivesUsed();
Number CoinsInPurse();
Number GemsInPurse();
Number ReviveCoinsInPurse();

// Live gives the left side of the comparison and the threshold from the data the right side. Field
// names only the threshold, for example "Level" for the account; the key "Comparison" is the same
// for all counts.
template <Number (*Live)(), Words Field, Words Name>
class Count final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<Count>& type) {
    type.Field(Field.Text, &Count::threshold_).Field("Comparison", &Count::comparison_);
  }
  bool Resolve() override {
    const Number live = Live();
    // An unknown value fails whatever the comparison is. Unknown is not 0: with threshold 0 and
    // Equal, a live value of 0 holds, but a missing one does not. Live is called once, so the
    // check and the comparison see the same value.
    return live && Compare(*live, comparison_, threshold_);
  }
  std::string GetDisplayName() const override { return Format("{0} {1} {2}", Name.Text, comparison_, threshold_); }

 private:
  int threshold_ = 0;
  ComparisonOperator comparison_ = ComparisonOperator::Equal;
};
using FTUEAccountLevelPrecondition = Count<&AccountLevelNow, "Level", "Account Level">;
using FTUEPetsCountCondition = Count<&PetsCount, "Count", "Pets count">;
using FTUEUnhatchedEggCountPrecondition = Count<&UnhatchedEggs, "Count", "UnhatchedEggCount">;
using FTUEQuestsClaimedCountPrecondition = Count<&QuestsClaimed, "Count", "Quest Claimed">;
using FTUEQuestsCompletedCountPrecondition = Count<&QuestsCompleted, "Count", "Quest Completed">;
using FTUESaveMeUsedCountPrecondition = Count<&RevivesUsed, "Count", "Save me used">;
using FTUECoinCurrencyCountPrecondition = Count<&CoinsInPurse, "Count", "Coins">;
using FTUEGemCurrencyCountPrecondition = Count<&GemsInPurse, "Count", "Gems">;
using FTUESaveMeCurrencyCountPreCondition = Count<&ReviveCoinsInPurse, "Count", "SaveMe Currency">;

Number LevelOfRunner(const std::string& runnerId);
Number ShardsOf(const std::string& runnerId);

// Unlike in FactAbout, Id is here the key of the id in the data and not a type. Name is the whole
// pattern, whereas Count puts its Name in front of the comparison itself.
template <Number (*Live)(const std::string&), Words Id, Words Field, Words Name>
class CountOf final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<CountOf>& type) {
    type.Field(Id.Text, &CountOf::id_)
        .Field(Field.Text, &CountOf::threshold_)
        .Field("Comparison", &CountOf::comparison_);
  }
  bool Resolve() override {
    const Number live = Live(id_);
    return live && Compare(*live, comparison_, threshold_);
  }
  // The patterns rely on this order: {0} is the id, {1} the comparison and {2} the threshold.
  std::string GetDisplayName() const override { return Format(Name.Text, id_, comparison_, threshold_); }

 private:
  std::string id_;
  int threshold_ = 0;
  ComparisonOperator comparison_ = ComparisonOperator::Equal;
};
using FTUERunnerLevelPreCondition = CountOf<&LevelOfRunner, "RunnerId", "Level", "{0}'s level {1} {2}">;
using FTUECharacterShardCurrencyCountPrecondition = CountOf<&ShardsOf, "CharacterId", "Count", "{0} shards {1} {2}">;

class FTUETriggerPlayerMinimumPlayerRuns final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<FTUETriggerPlayerMinimumPlayerRuns>& type);
  bool Resolve() override;
  std::string GetDisplayName() const override { return Format("total runs completed >= {0}", MinimumRequiredRuns_); }

 private:
  float MinimumRequiredRuns_ = 0;
};

// ---- events during the lesson ----

// Holds after a press on the button of a target, which may be shown only later.
class FTUEActionTargetClickedPrecondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<FTUEActionTargetClickedPrecondition>& type);
  void SetupExpression() override;
  void TearDownExpression() override;
  bool Resolve() override;
  std::string GetDisplayName() const override { return Id_ + " button is clicked"; }

 private:
  std::string Id_;  // target id of the button
  Ref<Button> button_;  // null while there is none that can be pressed
  // Shared, so that a listener can hold the flag itself instead of a pointer to this expression,
  // and may still write to it when the expression is gone.
  std::shared_ptr<bool> wasClicked_ = std::make_shared<bool>(false);
  Event<>::Token listener_ = 0;
};

// Holds after an event whose value is large enough, until an event whose value is not.
class FTUEGameEventPrecondition final : public BaseCSharpRelationalExpression {
 public:
  enum class EvaluationMode { None, Changed, Total };  // None: any event counts
  friend EnumNames<EvaluationMode> NamesOf(EvaluationMode);

  static void Describe(TypeBuilder<FTUEGameEventPrecondition>& type);
  // Stops the listening even if nobody called TearDownExpression before. That method must
  // therefore cope with a second call and with an expression that was never set up; listensFor_ =
  // -1 marks both.
  ~FTUEGameEventPrecondition() override { TearDownExpression(); }
  // Has to be spelled out, because declaring the copy constructor below removes the implicit
  // default constructor.
  FTUEGameEventPrecondition() = default;
  // A copy would take over listensFor_ without having started to listen, and its destructor would
  // then tear down what it never set up.
  FTUEGameEventPrecondition(const FTUEGameEventPrecondition&) = delete;
  void SetupExpression() override;
  void TearDownExpression() override;
  // Only reads the flag, so evaluating often or rarely does not change the outcome; what counts is
  // the last event that came in.
  bool Resolve() override { return isMet_; }
  std::string GetDisplayName() const override;

 private:
  void OnEvent(const IGameEventData* data);

  std::string GameEvent_;
  EvaluationMode EvaluationMode_ = EvaluationMode::None;
  float Value_ = 0;
  int listensFor_ = -1;  // id of the game event; -1: not listening
  bool isMet_ = false;
};

}  // namespace Vantor::FTUE
