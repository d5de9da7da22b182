/*
 * Checks how FTUEManager picks, runs, stops and remembers lessons, with lessons made in memory.
 * Add builds a lesson from steps that write to one shared list of notes; Offer hands the
 * collection to the manager, asks for a lesson and lets the game run. The notes then show what
 * ran, in which order, and what was put back. The last two tests look at targets instead: which
 * object is pointed at, and whether a press on it is noticed.
 */
#include <gtest/gtest.h>

#include "account/player_world.h"
#include "engine/data/json_text.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/preconditions.h"

namespace Vantor::FTUE {
namespace {

struct Note final : ICustomCodeStep {
  explicit Note(std::string text) : Text(std::move(text)) {}
  Routine Execute() override {
    // Execute is no coroutine itself, so the note is written, and the error thrown, at the call
    // and not when the routine is resumed. The note comes first, so a failing step leaves one too.
    Notes.push_back(Text);
    if (Text == "fails") throw Error("This step is broken");
    return Nothing();
  }
  void PutBack() override { Notes.push_back("not " + Text); }
  static Routine Nothing() { co_return; }
  std::string Text;
  inline static std::vector<std::string> Notes;
};

struct Lessons : PlayerWorld {
  Lessons() {
    // The notes are static and outlive each test, so they have to be emptied here. Manager is set
    // by its initializer before this body runs, so it can be registered.
    Note::Notes.clear();
    Services().Register(&Manager);
  }
  ~Lessons() override { Services().Unregister<FTUEManager>(); }

  FTUESequenceData& Add(std::string id, std::vector<std::string> notes) {
    // Made keeps the lesson alive behind a handle, so the reference returned stays good when later
    // calls make the vector grow.
    FTUESequenceData& lesson = *Made.emplace_back(Make<FTUESequenceData>(id));
    lesson.SequenceId = id;
    for (const std::string& note : notes) {
      FTUEFlowStep& step = lesson.FlowSteps.emplace_back();
      step.StepType = FTUEFlowStepType::GenericStep;
      step.GenericStep = std::make_unique<Note>(note);
    }
    Collection->FTUESequenceList.emplace_back(&lesson);
    return lesson;
  }
  void Offer() {
    Manager.SetFTUECollection(Collection.get());
    FTUEManager::LookForLesson();
    Game.Run(1);
  }

  FTUEManager& Manager = Game.Add<FTUEManager>("Lessons");
  engine::Owned<FTUECollectionData> Collection = Make<FTUECollectionData>("lessons");
  std::vector<engine::Owned<FTUESequenceData>> Made;
};

TEST_F(Lessons, ComeOneAfterTheOtherAndNeverAgain) {
  Add("first", {"a", "b"});
  Add("second", {"c"});
  Offer();
  EXPECT_EQ(Note::Notes, (std::vector<std::string>{"a", "b"}));
  Offer();
  // The third offer finds nothing left; if learnt lessons came back, a further "a" would be in the
  // notes.
  Offer();
  EXPECT_EQ(Note::Notes, (std::vector<std::string>{"a", "b", "c"}));
  EXPECT_FALSE(Manager.HasAvailableTriggers());
}

TEST_F(Lessons, ThatFailLetTheNextOneBeginAndAreNotLearnt) {
  Add("broken", {"fails"});
  Add("good", {"a"});
  Offer();
  EXPECT_FALSE(Manager.IsRunning());
  EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted("broken"));
  FTUEManager::LookForLesson();
  Game.Run(1);
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("good"));
}

TEST_F(Lessons, OfARunAreLearntWithItsEnd) {
  Add("run", {"a"}).OnlyCompleteOnRunEnd = true;
  Add("next", {"b"});
  Manager.BeginRun();
  Offer();
  // The lesson's one step is done, but it stays active until the run ends, so this search must not
  // start "next".
  FTUEManager::LookForLesson();
  EXPECT_EQ(Manager.ActiveSequenceId(), "run");
  EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted("run"));
  Manager.TryReset();
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("run"));
  EXPECT_FALSE(Manager.IsRunning());
}

TEST_F(Lessons, LeaveWhatTheyHaveSetUnlessTheyAreStopped) {
  // No object goes by "Nothing", so the lesson halts at this second step with "a" already done,
  // and can be stopped midway.
  Add("stopped", {"a"}).FlowSteps.emplace_back().TargetObjectId = "Nothing";
  Offer();
  Manager.TryForceExitActiveSequence();
  EXPECT_EQ(Note::Notes, (std::vector<std::string>{"a", "not a"}));
  Made[0]->FlowSteps.pop_back();
  Offer();
  EXPECT_EQ(Note::Notes, (std::vector<std::string>{"a", "not a", "a"}));
}

TEST_F(Lessons, OfTheHubCountAsTheOnlyOneBeforeTheNextRunAlsoIfTheyAreLeft) {
  Add("left", {"a"}).FlowSteps.emplace_back().TargetObjectId = "Nothing";
  Offer();
  EXPECT_TRUE(Manager.HasRunSinceLesson());
  Manager.TryForceExitActiveSequence();
  EXPECT_FALSE(Manager.HasRunSinceLesson());
  Manager.BeginRun();
  EXPECT_TRUE(Manager.HasRunSinceLesson());
}

TEST_F(Lessons, WaitForTheirButtonAndEndWithTheirRun) {
  FTUESequenceData& lesson = Add("button", {"a"});
  lesson.FlowSteps[0].TargetObjectId = "Button";
  lesson.EjectOnplayerDeath = true;
  Offer();
  EXPECT_TRUE(Note::Notes.empty());
  Manager.TryReset();
  EXPECT_FALSE(Manager.IsRunning());

  Game.Create("Button").Add<FTUEDynamicButtonActionTarget>().Setup("Button", true);
  Game.Run(1);
  EXPECT_EQ(Note::Notes.size(), 1) << "the button itself asks for the lesson";
}

TEST_F(Lessons, PointAtTheNextButtonOnceTheFirstIsGone) {
  const SceneObject& gift = *assets->Find<SceneObject>("ui/widgets/rewarded_small");
  SceneObject &list = Game.Create("Gifts"), &first = Instantiate(gift, &list), &second = Instantiate(gift, &list);
  const auto pointedAt = [this] {
    const auto* const target = Manager.GetRegisteredActionTarget("Rewards_Gift");
    return target ? &target->Owner() : nullptr;
  };
  EXPECT_EQ(pointedAt(), &first);
  first.SetActive(false);
  EXPECT_EQ(pointedAt(), &second);
  // The first gift comes back but must not take the pointer from the second.
  first.SetActive(true);
  EXPECT_EQ(pointedAt(), &second);
  list.SetActive(false);
  EXPECT_EQ(pointedAt(), nullptr);
}

TEST_F(Lessons, NoticeAPressAlsoOnAButtonThatComesLaterAndGoesAtOnce) {
  const auto isPressed = FromJson<std::unique_ptr<BaseCSharpRelationalExpression>>(
      R"({"type": "FTUEActionTargetClickedPrecondition", "Id": "Late"})");
  isPressed->SetupExpression();
  for (const bool press : {false, true}) {
    SceneObject& object = Game.Create("Button");
    auto& button = object.Add<Button>();
    object.Add<FTUEDynamicButtonActionTarget>().Setup("Late", true);
    EXPECT_FALSE(isPressed->Resolve());
    if (press) button.Click();
    // The button is gone before the next frame, so the press must be remembered apart from it. The
    // round without a press shows that a button's mere coming and going does not count.
    Destroy(&object);
    Game.Frames(1);
    EXPECT_EQ(isPressed->Resolve(), press);
  }
  isPressed->SetupExpression();
  EXPECT_FALSE(isPressed->Resolve()) << "a press before the lesson does not count";
}

}  // namespace
}  // namespace Vantor::FTUE
