/*
 * Plans whole roads from the game's own assets and checks the list of stretches that a run passes.
 * Most tests set fields of the system or its configuration first and then call Run, which builds a
 * new road from them with a fixed seed, so a result can be repeated. Some go on with the same
 * road, stepping and planning by turns or swapping its configuration on the way. Tests of what the
 * player meets turn the stretches into three rows of cells, each cell 4 m long, and search these.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <ranges>
#include <set>
#include <utility>

#include "engine/loop/test_game.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/drawn_stretch.h"
#include "game/track/experiences/base_experience.h"
#include "game/track/planning/level_length.h"
#include "game/track/planning/transitions/base_transition_planner.h"
#include "game/track/themes/nembra_default_assets.h"
#include "planned_road.h"
#include "quickest_try.h"
#include "said.h"
#include "stretches.h"
#include "track/blueprints/way_through.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::ElementsAre, testing::IsSupersetOf;

std::string OfEitherTwin(const std::string& name) {  // the same name for a stretch and its mirrored twin
  // The suffix has two characters: "puddles_m" gives "puddles", and a name without the suffix
  // comes back unchanged.
  return name.ends_with("_m") ? name.substr(0, name.size() - 2) : name;
}

// The road that the game plays.
class RoadPlanning : public testing::Test {
 protected:
  // The default assets are registered before a test can build its first road. The system is looked
  // up here, but no road is planned yet, so each test can still change the settings.
  RoadPlanning() {
    ServiceLocator::Initialize();
    Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    system = assets->Find<TrackSystemConfiguration>("track/roads/system");
    configuration = system->OrchestratorConfig;
  }

  // Clears the old road first, since make_unique would otherwise build the new one while the old
  // one still stood. References into an earlier road, such as its Passed or Text, are invalid
  // after this call.
  PlannedRoad& Run(float metres, int seed = 7) {
    road = nullptr;
    road = std::make_unique<PlannedRoad>(system, seed);
    road->RunTo(metres);
    return *road;
  }

  // The cells of the first metres, a row for each lane.
  std::vector<std::string> Lanes(float metres, int seed) {
    // Drawings exist under the plain name, so a mirrored stretch reads its twin's cells with the
    // rows swapped: lane 0 takes row 2, lane 2 takes row 0, and lane 1 stays. Each stretch is
    // appended to all three rows, which keeps equal indices at equal distances along the road.
    std::vector<std::string> lanes(3);
    for (const PlannedRoad::Stretch& stretch : Run(metres, seed).Passed) {
      const bool isMirrored = stretch.Name.ends_with("_m");
      const auto& cells = assets->Find<DrawnStretch>("track/stretches/" + OfEitherTwin(stretch.Name))->Cells();
      for (int lane = 0; lane < 3; ++lane) lanes[lane] += cells[isMirrored ? 2 - lane : lane];
    }
    return lanes;
  }
  // For messages: the stretches that the road has passed, and the rows of Lanes.
  std::string Map(const std::vector<std::string>& lanes) const { return "\n" + road->Text + Join(lanes, "\n"); }

  // Declared first and so destroyed last, after the road and the references below.
  TestGame game;
  Ref<TrackSystemConfiguration> system;
  // The configuration that the system held at the start. A test that puts another one into the
  // system no longer reaches the road through this reference.
  Ref<TrackOrchestratorConfiguration> configuration;
  std::unique_ptr<PlannedRoad> road;
};

// The names are stored without their mirror suffix, so either twin is enough to prove that a kind
// of stretch occurs. The lands must match exactly, while further stretches are allowed.
TEST_F(RoadPlanning, TheRoadLeadsThroughAllLandsAndKindsOfForks) {
  const auto log = LogWatch::Start();
  std::set<std::string> seen, lands;
  for (const auto& [start, name, land, shape, hasPower, hasSigns] : Run(80'000).Passed) {
    seen.insert(OfEitherTwin(name));
    lands.insert(land);
  }
  EXPECT_THAT(lands, ElementsAre("track/themes/cindergorge", "track/themes/mossvale", "track/themes/sands"));
  EXPECT_THAT(seen, IsSupersetOf({"bend_left", "bend_right", "fork_t", "fork_left", "fork_right", "fork_square",
                                  "fork_three", "puddles", "land_out", "land_in"}));
  EXPECT_THAT(log->Lines, ElementsAre());
  SetLogHandler(nullptr);
}

// Compares the second stretch of each run, at index 1. Ten seeds have to give at least six
// different ones.
TEST_F(RoadPlanning, TenRunsBeginInManyWays) {
  std::set<std::string> begins;
  for (int seed = 1; seed <= 10; ++seed) begins.insert(Run(100, seed).Passed[1].Name);
  EXPECT_GE(begins.size(), 6);
}

// In every 20 m there has to be a danger, a gift, or a string of coins that changes the lane.
TEST_F(RoadPlanning, ThereIsSomethingToDoEveryTwentyMetresFromTheStart) {
  // 37 cells are 148 m, just within the 150 m that are run. Five cells are the 20 m of the rule.
  constexpr std::size_t End = 37, Longest = 5;  // in cells of 4 m
  const std::string dangersAndGifts = std::string("XLgmbJP_^=~").append(WayThrough::Low).append(WayThrough::Hanging);
  for (int seed = 1; seed <= 40; ++seed) {
    const std::vector<std::string> lanes = Lanes(150, seed);
    std::size_t last = 0;
    const std::string* coins = nullptr;  // the lane of the latest coins
    for (std::size_t cell = 0; cell < End; ++cell) {
      const auto has = [&](std::string_view letters) {
        // Copies the letters and the cell, because the parameter `letters` is gone once `has` has
        // returned.
        return [=](const std::string& lane) { return letters.find(lane[cell]) != letters.npos; };
      };
      bool isNew = std::ranges::any_of(lanes, has(dangersAndGifts));
      // Coins count as new when they start or move to another lane, not while they go on in the
      // same one. With coins in lane 0 at cells 3 to 6 and in lane 1 at cell 8, cells 3 and 8 are
      // new and 4 to 6 are not. If two lanes hold coins at once, the lane already followed is
      // kept.
      if (const auto next = std::ranges::find_if(lanes, has(WayThrough::WithCoins));
          next != lanes.end() && !(coins && has(WayThrough::WithCoins)(*coins))) {
        isNew |= std::exchange(coins, &*next) != &*next;
      }
      if (isNew) last = cell;
      // As `last` starts at 0, the beginning of the road is held to the rule too: with nothing new
      // up to cell 6, the difference is 6 and the test fails.
      ASSERT_LE(cell - last, Longest) << "seed " << seed << Map(lanes);
    }
  }
}

// Also players who change lane only when they have to must not get bored.
TEST_F(RoadPlanning, TheFirstTwoHundredMetresAskForAMoveEveryFewSeconds) {
  constexpr float Speed = 11.5f, Pause = 1.2f, Longest = 5;  // metres a second; seconds
  for (const char* track : {"default", "map_mossvale", "map_cindergorge", "map_sands"}) {
    system->OrchestratorConfig = assets->Find<TrackOrchestratorConfiguration>(std::string("track/roads/") + track);
    for (int seed = 1; seed <= 40; ++seed) {
      // The 50 m beyond the 200 m that are judged let the search for a way see what comes after
      // them.
      const std::vector<std::string> lanes = Lanes(250, seed);
      const auto moves = WayThrough(lanes, Speed, Pause).From(1);
      ASSERT_TRUE(moves) << track << ", seed " << seed << Map(lanes);
      float last = 0;
      for (std::size_t step = 0; step < moves->size(); ++step) {
        const float time = static_cast<float>(step) * WayThrough::Step;
        // At 11.5 m/s the 200 m end after about 17.4 s.
        if (time * Speed > 200) break;
        // Checked before `last` is updated, so a move that comes later than five seconds after the
        // one before it fails as well, instead of hiding the gap.
        ASSERT_LE(time - last, Longest) << track << ", seed " << seed << Map(lanes);
        if ((*moves)[step] != Move::None) last = time;
      }
    }
  }
}

// A missed hole ends the run, and no lesson explains holes, so newcomers need some road without them.
TEST_F(RoadPlanning, NoHoleLiesInTheFirstMetresThatOneRunsAlone) {
  for (const auto& [track, length] : {std::pair{"default", 300}, std::pair{"first_run", 800}}) {
    system->OrchestratorConfig = assets->Find<TrackOrchestratorConfiguration>(std::string("track/roads/") + track);
    for (int seed = 1; seed <= 40; ++seed) {
      for (const PlannedRoad::Stretch& stretch : Run(length, seed).Passed) {
        const std::string name = OfEitherTwin(stretch.Name);
        const auto* const drawn = assets->Find<DrawnStretch>("track/stretches/" + name);
        // A stretch without a drawing gives an empty list and is passed over. The twin's drawing
        // will do for a mirrored stretch, since mirroring swaps lanes but leaves the distance
        // along the road as it is.
        for (const std::string& lane : drawn ? drawn->Cells() : std::vector<std::string>()) {
          const std::size_t hole = lane.find_first_of("_^=");
          // A hole at index 3 of a stretch that starts at 288 m lies at 300 m, which is just far
          // enough for the default road. A lane without holes gets a distance beyond both limits.
          const float at = hole == lane.npos ? 1e6f : stretch.Start + 4 * static_cast<float>(hole);
          EXPECT_GE(at, length) << name << ", seed " << seed << ", " << track;
        }
      }
    }
  }
}

// Takes the hazards from their tag rather than from a list of names, so a new stretch with that
// tag is covered too.
TEST_F(RoadPlanning, BetweenTwoStretchesOfPuddlesLiesDryRoad) {
  std::set<std::string> hazards;
  for (const auto& stretch : system->BlueprintTemplates) {
    if (stretch->Experience().TagsContains(assets->Find<Tag>("tags/hazard"))) hazards.insert(NameOf(*stretch));
  }
  bool wasHazard = false;
  int count = 0;
  for (const auto& stretch : Run(40'000).Passed) {
    const bool isHazard = hazards.contains(stretch.Name);
    EXPECT_FALSE(isHazard && wasHazard) << "at " << stretch.Start << " m";
    wasHazard = isHazard;
    count += isHazard;
  }
  // Without enough hazards on the road, the check above would pass without having tested anything.
  EXPECT_GT(count, 20);
}

TEST_F(RoadPlanning, EachSetPieceEndsWithItsChest) {
  int pieces = 0;
  for (int seed = 1; seed <= 4; ++seed) {
    // `piece` is the name of the set piece that is open, or empty between two of them. `between`
    // gathers the names since the last beginning for the message. Both start afresh with each
    // seed, and a piece still open where the road stops is no failure.
    std::string piece, between;
    for (const std::string& name : Run(60'000, seed).Passed | std::views::transform(&PlannedRoad::Stretch::Name)) {
      const std::string plain = OfEitherTwin(name);
      between += " " + plain;
      if (plain.ends_with("_begins") && plain != "lesson_begins") {
        EXPECT_EQ(piece, "") << between;
        // Cuts the seven characters of "_begins", so that the name with "_ends" added is the end
        // to wait for. Other stretches may come in between, but no second beginning.
        piece = plain.substr(0, plain.size() - 7);
        between = plain;
        ++pieces;
      } else if (plain == piece + "_ends") {
        piece.clear();
      }
    }
  }
  EXPECT_GT(pieces, 20);
}

TEST_F(RoadPlanning, EqualSeedsGiveEqualRoads) {
  // Kept as a copy, because the next Run destroys the road that owns the text.
  const std::string text = Run(10'000).Text;
  EXPECT_EQ(text, Run(10'000).Text);
  EXPECT_NE(text, Run(10'000, 8).Text);
}

TEST_F(RoadPlanning, TenKilometresTakeLessThanATenthOfASecond) {
  EXPECT_LT(QuickestTry(100, [this] { Run(10'000); }), 100);
}

TEST_F(RoadPlanning, ForksAndBendsKeepTheirDistance) {
  // Both distances count from 32 m at first, so the first bend without signs has to start between
  // 302 m and 732 m, and the first stretch with signs at 782 m or later.
  float last = 32, lastChoice = 32;
  for (const auto& stretch : Run(20'000).Passed) {
    if (stretch.Shape == TrackSegmentShape::Straight) continue;
    // Stretches with signs are measured from the last one with signs, the others from the last
    // bend or fork of either sort. After a fork at 1000 m, a bend may thus follow from 1270 m to
    // 1700 m.
    if (stretch.HasSigns) {
      EXPECT_GE(stretch.Start - lastChoice, 750);
      lastChoice = stretch.Start;
    } else {
      EXPECT_GE(stretch.Start - last, 270);
      EXPECT_LE(stretch.Start - last, 700);  // a fork's ways are planned later, once one is chosen
    }
    last = stretch.Start;
  }
}

TEST_F(RoadPlanning, LandsAndLanesChangeThroughTheirOwnStretches) {
  const auto& passed = Run(20'000).Passed;
  int lands = 0;
  float signs = 0;
  for (std::size_t i = 1; i < passed.size(); ++i) {
    if (passed[i].HasSigns) signs = passed[i].Start;
    // Compares two truths, so it works both ways: each fork is followed by "widen", and "widen"
    // comes after nothing but a fork.
    EXPECT_EQ(passed[i].Name == "widen", passed[i - 1].Name.starts_with("fork")) << i;
    if (passed[i].Land == passed[i - 1].Land) continue;
    ++lands;
    EXPECT_EQ(OfEitherTwin(passed[i - 1].Name), "land_out");
    EXPECT_EQ(passed[i].Name, "land_in");
    // `signs` is the start of the latest stretch with signs, so a change of land has to come less
    // than 100 m after such a stretch begins.
    EXPECT_LT(passed[i].Start - signs, 100) << "the chosen land lets the runner wait";
  }
  EXPECT_GE(lands, 3);
}

TEST_F(RoadPlanning, ARoadGoesOnWhenItsForksAreMissing) {
  // Removed before Run, so that the road is planned without any junction from its first stretch
  // on.
  std::erase_if(system->BlueprintTemplates, [](const auto& stretch) { return stretch->Experience().IsJunction(); });
  std::set<std::string> seen;
  for (const auto& stretch : Run(20'000).Passed) seen.insert(stretch.Name);
  EXPECT_THAT(seen, IsSupersetOf({"bend_left", "bend_right", "land_in"}));
}

TEST_F(RoadPlanning, GiftsKeepTheirDistance) {
  configuration->DistanceBetweenPowerPickupSegments = 150;
  // With a chance of 1 it is the distance that limits the gifts. At 150 m apart, 10 km have room
  // for at most 66, and more than 20 show that they do come.
  configuration->ChanceToSpawnPowerPickup = 1;
  float last = 0;
  int gifts = 0;
  for (const auto& stretch : Run(10'000).Passed) {
    if (!stretch.HasPower) continue;
    EXPECT_GE(stretch.Start - last, 150);
    last = stretch.Start;
    ++gifts;
  }
  EXPECT_GT(gifts, 20);
}

// Runs a road to its end and compares its length with the one calculated for the same seed.
// Transitions and forks are switched off. The bound of 2000 m stops the loop if the end never
// comes.
TEST_F(RoadPlanning, TheRunEndsWithItsSequence) {
  configuration->EndBehaviour = EndOfSequenceBehaviour::EndRun;
  configuration->GenerationLength = 850;
  configuration->EndingExperience = assets->Find<BaseExperience>("track/experiences/start");
  configuration->PlanTransition = configuration->GenerateNonChoiceJunction = false;
  Run(300);
  EXPECT_FALSE(road->System->HasReachedEndOfRun());
  while (!road->System->HasReachedEndOfRun() && road->Under->DistanceFromStart < 2000) road->Step(), road->Plan();
  EXPECT_TRUE(road->Passed.back().Name.starts_with("start_gate"));  // mirrored or not
  const float length = road->Under->DistanceFromStart;
  // The calculation refuses to work while a road exists, so the road is released before each of
  // the calls that follow.
  EXPECT_THROW(CalculatedProceduralLevelLength(system, 7), InvalidOperation);
  road = nullptr;
  EXPECT_EQ(CalculatedProceduralLevelLength(system, 7), length);
  for (const int seed : {1, 2, 3, 4, 5, 6}) {  // with and without stretches that always hold a gift
    Run(300, seed);
    while (!road->System->HasReachedEndOfRun()) road->Step(), road->Plan();
    const float planned = road->Under->DistanceFromStart;
    road = nullptr;
    EXPECT_EQ(CalculatedProceduralLevelLength(system, seed), planned) << seed;
  }
  EXPECT_EQ(CalculatedProceduralLevelLength(system), 0);  // a road without a seed has no length
  // The run may end between 850 m, the length asked for, and 1050 m.
  EXPECT_NEAR(length, 950, 100);  // the length ends with a whole stretch
}

TEST_F(RoadPlanning, TheFirstRunTeachesEachMoveAndThenGoesOnInMossvale) {
  system->OrchestratorConfig = assets->Find<TrackOrchestratorConfiguration>("track/roads/first_run");
  std::string lessons;
  for (const auto& stretch : Run(3000).Passed) {
    EXPECT_EQ(stretch.Land, "track/themes/mossvale");
    // The lessons have to fill the first 488 m in exactly this order. A lesson that starts later
    // fails the next check.
    if (stretch.Start < 488) lessons += OfEitherTwin(stretch.Name) + " ";
    if (stretch.Start >= 488) EXPECT_FALSE(stretch.Name.starts_with("lesson"));
  }
  EXPECT_EQ(lessons,
            "start_gate stroll lesson_lane lesson_back lesson_jump lesson_slide lesson_drop lesson_gift lesson_guard "
            "stroll lesson_over ")
      << "then there is something to do";
}

static Ref<TrackOrchestratorConfiguration> MapRoadOf(const std::string& land) {
  return assets->Find<TrackOrchestratorConfiguration>("track/roads/map_" + land);
}

TEST_F(RoadPlanning, ARegionOfTheMapHasARoadOfOneLand) {
  for (const std::string land : {"sands", "mossvale", "cindergorge"}) {
    system->OrchestratorConfig = MapRoadOf(land);
    for (const auto& stretch : Run(4000).Passed) EXPECT_EQ(stretch.Land, "track/themes/" + land) << stretch.Name;
  }
}

TEST_F(RoadPlanning, TheRoadsOfTheMapHoldAllGiftsOfTheUsualRoad) {
  const auto giftsOf = [](const TrackOrchestratorConfiguration& road) {
    std::set<int> gifts;
    // Sets of IDs leave the order and repetition of gifts out of the comparison.
    for (const auto& gift : road.DefaultPowers) gifts.insert(gift.EntryHandle.PowerID);
    return gifts;
  };
  for (const char* land : {"mossvale", "cindergorge", "sands"})
    EXPECT_EQ(giftsOf(*MapRoadOf(land)), giftsOf(*configuration)) << land;
}

TEST_F(RoadPlanning, ARunOverTheMapGoesOnInTheLandOfEachNextCellAlsoBehindForks) {
  system->OrchestratorConfig = MapRoadOf("mossvale");
  Run(500);
  for (int cell = 1; cell <= 12; ++cell) {
    const std::string land = cell % 2 ? "sands" : "mossvale";
    road->System->ChangeTrackOrchestratorConfiguration(MapRoadOf(land));
    // With some 700 m already planned in the old land, the 1000 m for each cell leave about 300 m
    // in which the new land has to appear.
    road->RunTo(500 + 1000.f * static_cast<float>(cell));  // some 700 m are planned ahead
    EXPECT_EQ(road->Passed.back().Land, "track/themes/" + land) << "cell " << cell;
    EXPECT_EQ(system->OrchestratorConfig, MapRoadOf("mossvale")) << "where the next run begins";
  }
}

TEST_F(RoadPlanning, ARoadThatChangesOnTheWayEndsNoSoonerThanItShould) {
  system->OrchestratorConfig = MapRoadOf("mossvale");
  Run(1000);
  const Ref<TrackOrchestratorConfiguration> next = MapRoadOf("sands");
  next->EndBehaviour = EndOfSequenceBehaviour::EndRun;
  next->EndingExperience = next->StartingExperience;
  // The length counts from the start of the run and not from the change at 1000 m; otherwise the
  // road would go on to about 5000 m and the check at 4300 m would fail.
  next->GenerationLength = 4000;
  road->System->ChangeTrackOrchestratorConfiguration(next);
  road->RunTo(3900);
  EXPECT_FALSE(road->System->HasReachedEndOfRun()) << road->Text;
  road->RunTo(4300);
  EXPECT_TRUE(road->System->HasReachedEndOfRun()) << road->Text;
}

TEST_F(RoadPlanning, ListenersHearOfEachExperienceOnce) {
  configuration->PlanTransition = configuration->GenerateNonChoiceJunction = false;
  std::string heard;
  Run(40);
  // Listens from 40 m on, so the experiences that began before are not in the text. "calm" stands
  // there twice because it comes back after "moss_walk".
  road->System->OnExperienceTransitioned.Add([&](IExperience& experience) { heard += experience.Name() + " "; });
  road->RunTo(560);
  EXPECT_EQ(heard, "calm moss_walk calm ");
}

TEST_F(RoadPlanning, AnExcursionLeadsBackToTheLandBefore) {
  Write("excursion", "TransitionPlanner", R"("OpenTransitions": [{"Weight": 1,
      "ShouldPauseOrchestratorMetrics": true, "BooleanExpression": [
        {"type": "SequenceNumberOfUseCondition", "Sequence": "track/sequences/sands_way"}, "AND",
        {"type": "DistanceSinceLastTransitionCondition", "Distance": 500, "Comparison": ">"}],
      "TransitionBranches": [[{"PossibleExperienceInstigator": "track/sequences/sands_way",
                               "TransitionBackToCurrent": true}]]}])");
  configuration->GenerateNonChoiceJunction = false;
  configuration->TransitionPlanner = assets->Find<BaseTransitionPlanner>("excursion");
  std::string lands;
  for (const auto& stretch : Run(2000).Passed) {
    // Adds a land when it differs from the last one in the text, so a row of stretches in one land
    // gives one entry.
    if (!lands.ends_with(stretch.Land + " ")) lands += stretch.Land + " ";
  }
  EXPECT_EQ(lands, "track/themes/mossvale track/themes/sands track/themes/mossvale ");
}

TEST_F(RoadPlanning, OnlyAStretchNearTheRunnerIsRepeated) {
  Run(300);
  // The nodes are taken before the layout changes. The one directly ahead of the runner can be
  // repeated, the one behind it cannot.
  const auto here = road->Under, next = here->Next()[0], after = next->Next()[0];
  const float before = after->DistanceFromStart;
  EXPECT_FALSE(road->System->TryRepeatNodeInLayout(after));
  EXPECT_TRUE(road->System->TryRepeatNodeInLayout(next));
  // The copy goes in between `next` and `after`, and `after` moves away from the start by the
  // length of the copy.
  EXPECT_EQ(next->Next()[0]->Next()[0], after);
  EXPECT_EQ(next->Next()[0]->Experience, next->Experience);
  EXPECT_EQ(after->DistanceFromStart, before + next->Next()[0]->SegmentLength());
}

TEST_F(RoadPlanning, NothingStaysBehindARun) {
  Run(2000);
  // These references turn false once their objects are destroyed. They are gathered before the
  // cleanup, while the layout can still be walked.
  std::vector<Ref<SceneObject>> roots;
  road->Layout->TraverseBreadthFirst([&](TrackLayoutNode& node) {
    roots.push_back(node.SegmentBlueprint->BlueprintRoot());
    return true;
  });
  road->System->CleanUpLayoutOnRunEnd();
  // An empty list would satisfy none_of, so there must first be something to clean up.
  EXPECT_GT(roots.size(), 5u);
  EXPECT_TRUE(std::ranges::none_of(roots, [](const auto& root) { return bool(root); }));
  road->System->DoFinalCleanup();
  EXPECT_FALSE(Services().Contains<TrackSystem>());
  EXPECT_FALSE(Services().Contains<TrackContext>());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
