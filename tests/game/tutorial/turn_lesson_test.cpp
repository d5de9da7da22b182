/*
 * Drives a run up to a bend or fork and checks the lessons about turning and about forks: when
 * they stop time, what they show and when they count as learnt. RunTo builds a road with one kind
 * of corner, starts the run and lets a RunPlayer steer until the turn is near enough. From there a
 * test either stops calling Think, so that nobody steers, or goes on calling it in each poll. The
 * distance helpers give 1000 when there is nothing ahead.
 */
#include <set>

#include "engine/input/input_script.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/lanes/track_lane_follower.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/road_action_target.h"
#include "run/player/run_player.h"
#include "track/player/road_ahead.h"

namespace Vantor::FTUE {
namespace {

// A player who has finished the first lessons and comes to the first bend or square fork.
struct TurnLesson : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    FTUEManager::Find()->SetFTUECollection(assets->Find<FTUECollectionData>("tutorial/default"));
  }
  // On a road that has only that kind of corner, and only that stretch before it.
  void RunTo(float metresBeforeTurn, const std::string& corner, const std::string& lane = "................") {
    // All three lanes get the same row, so something drawn in it can't be got round by changing
    // lanes.
    assets->AddText("before_corner",
                    Format(R"({"type": "DrawnStretch", "Tags": "easy", "Cells": ["{0}", "{0}", "{0}"]})", lane));
    plan_ = Copy(*assets->Find<TrackOrchestratorConfiguration>("track/roads/default"));
    plan_->ChanceToSpawnPowerPickup = 0;  // a gift would ask for another stretch
    JunctionSettings& corners = plan_->Junctions;
    const Ref<TrackSegmentBlueprintContract> contract =
        assets->Find<TrackSegmentBlueprintContract>("track/contracts/" + corner);
    // Whichever of these junctions or turns the plan draws, it asks for the same contract, so the
    // same kind of corner comes.
    corners.TwoWayJunctionBlueprintContract = corners.TwoWay90JunctionBlueprintContract = contract;
    corners.TwoWayJunctionLShapeLeftBlueprintContract = corners.TwoWayJunctionLShapeRightBlueprintContract = contract;
    corners.PerpendicularTurnLeftBlueprintContract = corners.PerpendicularTurnRightBlueprintContract = contract;
    corners.ThreeWayJunctionBlueprintContract = contract;
    road_ = Copy(*assets->Find<TrackSystemConfiguration>("track/roads/system"));
    road_->OrchestratorConfig = plan_.get();
    std::erase_if(road_->BlueprintTemplates, [&](const Ref<TrackBlueprintTemplate>& stretch) {
      return !contract->BlueprintSatisfiesContract(*stretch);
    });
    // Added after the filter, which keeps just the stretches that fit the corner's contract.
    road_->BlueprintTemplates.push_back(assets->Find<TrackBlueprintTemplate>("before_corner"));
    // Set before the scene is loaded, so that the new scene can take its road from it.
    ExplorationController::TrackSystemConfigurationOverride = road_.get();
    Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
    ASSERT_TRUE(Comes([] { return !Service<ISceneLoader>().IsLoading(); }) && HubComes());
    ASSERT_TRUE(RunComes());
    player_.emplace(RunPlayer::IsCareful, 1);
    ASSERT_TRUE(Comes(
        [&] {
          player_->Think();
          return ToTurn() < metresBeforeTurn;
        },
        120));
  }
  static float ToTurn() {
    const ITrackLaneFollower& road = *Runner().TrackLaneFollower();
    constexpr float none = 1000;
    // The nearer turn counts, and a side without one gives 1000. With 12 to the left and none to
    // the right the result is 12.
    return std::min(road.GetDistanceToTurn(LaneChangeDirection::Left).value_or(none),
                    road.GetDistanceToTurn(LaneChangeDirection::Right).value_or(none));
  }
  static std::string ShownGesture() {
    const SceneObject* const shown = FTUEHighlightOverlay::Instance()->Owner().Child("Gesture")->Child(0);
    return shown ? shown->Name().substr(0, shown->Name().find('(')) : "";
  }
  static bool IsLearnt() { return FTUEManager::SequenceAlreadyCompleted("turnFTUE"); }
  static bool HasWordsAboutFork() {
    return FTUEManager::Find()->ActiveSequenceId() == "forkFTUE" &&
           FTUEHighlightOverlay::Instance()->Owner().Child("Message")->ActiveInScene();
  }
  static float ToBlockOfFork() {
    const auto* const block = FTUEManager::Find()->GetRegisteredActionTarget("Fork");
    return block ? dynamic_cast<const FTUERoadActionTarget*>(block)->MetresAhead() : 1000;
  }
  bool IsPassed() {
    // Behind the corner the distance jumps to that of a later turn, or to 1000 if none is in
    // sight.
    return Comes([] { return ToTurn() > 100; }, 5);
  }

  // road_ points to plan_ and the controller to road_, so both have to outlive RunTo. Members are
  // destroyed in reverse order, so road_ is gone before the plan it points to.
  Owned<TrackOrchestratorConfiguration> plan_;
  Owned<TrackSystemConfiguration> road_;
  std::optional<RunPlayer> player_;
};

struct TurnLessonOnRoad : TurnLesson, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(AtEachCorner, TurnLessonOnRoad, testing::Values("bend_right", "bend_left", "fork_square"));

TEST_P(TurnLessonOnRoad, HoldsTheRunUntilThePlayerTurnsWhereTheRoadLeads) {
  // A failed ASSERT in RunTo just leaves RunTo; this wrapper ends the test as well.
  ASSERT_NO_FATAL_FAILURE(RunTo(12, GetParam()));
  const std::string stretch = Runner().GetCurrentTrackSegment()->Name();
  // The fork's name has no "bend" in it, so it expects the "sideways" gesture and is swiped to the
  // right.
  const bool isBend = stretch.find("bend") != stretch.npos, isLeft = stretch.find("bend_left") != stretch.npos;
  const std::string way = isLeft ? "left" : "right";
  const int hearts = Runner().Health().HitPointsRemaining();
  ASSERT_TRUE(Comes([] { return Time::Scale() == 0; }, 5));
  Game.Run(3);
  EXPECT_EQ(ShownGesture(), isBend ? way : "sideways") << stretch;
  EXPECT_EQ(Time::Scale(), 0);
  auto hand = InputScript::Read("0 swipe " + way);
  // Game time stands still here, so the swipe is played by real time. The comma plays the input
  // first and then gives the check of the scale as the result.
  EXPECT_TRUE(Comes([&] { return hand.Play(*input, *touchscreen, Time::Real()), Time::Scale() == 1; }, 1));
  EXPECT_TRUE(IsPassed());
  EXPECT_EQ(Runner().Health().HitPointsRemaining(), hearts);
  EXPECT_TRUE(IsLearnt());
}

TEST_F(TurnLesson, ShowsPlayersWithKeysNoHandAtAFork) {
  ASSERT_NO_FATAL_FAILURE(RunTo(12, "fork_square"));
  auto keys = InputScript::Read("0 key leftShift");
  ASSERT_TRUE(Comes([&] { return keys.Play(*input, *touchscreen, Time::Real()), Time::Scale() == 0; }, 5));
  ASSERT_EQ(ShownGesture(), "sideways");
  const SceneObject& shown = *FTUEHighlightOverlay::Instance()->Owner().Child("Gesture")->Child(0);
  EXPECT_FALSE(shown.Child("Finger")->ActiveItself());
}

TEST_F(TurnLesson, DoesNotStopAPlayerWhoTurnsByHimself) {
  ASSERT_NO_FATAL_FAILURE(RunTo(12, "bend_right"));
  int stopped = 0;  // frames in which time stood still
  std::set<std::string> gestures;
  EXPECT_TRUE(Comes(
      [&] {
        player_->Think();
        stopped += Time::Scale() == 0;
        gestures.insert(ShownGesture());
        return ToTurn() > 100;
      },
      5));
  EXPECT_EQ(stopped, 0);
  EXPECT_EQ(gestures, (std::set<std::string>{"", "right"}));
  EXPECT_TRUE(Comes(&IsLearnt, 1));
}

TEST_F(TurnLesson, IsNotNeededToGetRoundAForkInLongFrames) {
  // Marked before the run, so the lesson can't stop time at this fork. Nobody steers after RunTo
  // either, which leaves the turn to the wall.
  FTUEManager::MarkAsCompleted("turnFTUE");
  ASSERT_NO_FATAL_FAILURE(RunTo(12, "fork_square"));
  Time::SetScale(8);
  EXPECT_TRUE(IsPassed());
  EXPECT_GT(Runner().Health().HitPointsRemaining(), 0) << "its wall turns him";
}

TEST_F(TurnLesson, IsFollowedByWordsAboutAForkOnceItsSignsCanBeRead) {
  // Above the 1000 that ToTurn gives with no turn in sight, so RunTo returns near the start and
  // the wait below does the running.
  constexpr float anywhere = 1001;
  ASSERT_NO_FATAL_FAILURE(RunTo(anywhere, "fork_t"));
  ASSERT_TRUE(Comes([&] { return player_->Think(), HasWordsAboutFork(); }, 60));
  EXPECT_LT(ToBlockOfFork(), 60);
  EXPECT_GT(ToBlockOfFork(), 30) << "time to read and to choose";
  EXPECT_TRUE(Comes([&] { return player_->Think(), !HasWordsAboutFork(); }, 6));
  EXPECT_EQ(ToBlockOfFork(), 1000) << "the words stay until the block is passed";
  Game.Frames(5);
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("forkFTUE"));
}

TEST_F(TurnLesson, IsFollowedByWordsAboutAForkAgainIfTheRunEndsBeforeIt) {
  constexpr float anywhere = 1001;
  ASSERT_NO_FATAL_FAILURE(RunTo(anywhere, "fork_t"));
  ASSERT_TRUE(Comes([&] { return player_->Think(), HasWordsAboutFork(); }, 60));
  Game.Run(0.5);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  Press(*View<UI::EndGameView>(), "MenuButton");
  ASSERT_TRUE(HubComes());
  // The run ended while the words were still up, so the lesson must be neither learnt nor left
  // active, and can come again.
  EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted("forkFTUE"));
  EXPECT_NE(FTUEManager::Find()->ActiveSequenceId(), "forkFTUE");
}

TEST_F(TurnLesson, IsFollowedByWordsAboutAForkOnceNothingHasToBeDodgedBeforeItsSigns) {
  constexpr float anywhere = 1001;
  ASSERT_NO_FATAL_FAILURE(RunTo(anywhere, "fork_t", "......h........."));
  ASSERT_TRUE(Comes([&] { return player_->Think(), HasWordsAboutFork(); }, 60));
  const float sign = ToBlockOfFork() - 9;
  const RoadAhead road(*Runner().GetCurrentTrackSegment(), Runner().Position(), Runner().Owner().Forward(), sign);
  // The sign is taken as 9 before the block: with the block at 50 that is 41, and the row is cut
  // to the whole cells that fit in 41. Nothing but "." and "o" may be left in it.
  const std::string lane = road.Rows[road.Lane].substr(0, static_cast<std::size_t>(sign / RoadAhead::Cell));
  EXPECT_EQ(lane.find_first_not_of(".o"), lane.npos) << lane;
}

TEST_F(TurnLesson, IsFollowedByWordsAboutTheFirstForkAlsoIfSomethingHasToBeDodgedRightUpToItsSigns) {
  constexpr float anywhere = 1001;
  ASSERT_NO_FATAL_FAILURE(RunTo(anywhere, "fork_t", "..............h."));
  // The second condition ends the wait once the block is nearer than 29, so if the words don't
  // come in time, the check below fails without waiting for the limit.
  ASSERT_TRUE(Comes([&] { return player_->Think(), HasWordsAboutFork() || ToBlockOfFork() < 29; }, 60));
  EXPECT_TRUE(HasWordsAboutFork());
  const auto isSafe = [] { return Runner().HasInvincibilityOfType(InvincibilityType::NoDamage); };
  EXPECT_TRUE(isSafe()) << "he reads, and can't dodge at once";
  // The protection has to last until the block is almost reached, and to end soon after it.
  ASSERT_TRUE(Comes([&] { return player_->Think(), ToBlockOfFork() < 2; }, 6));
  EXPECT_TRUE(isSafe());
  EXPECT_TRUE(Comes([&] { return player_->Think(), !isSafe(); }, 1));
}

}  // namespace
}  // namespace Vantor::FTUE
