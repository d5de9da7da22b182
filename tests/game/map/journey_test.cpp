/*
 * Plays the map without its screens. A Journey is built from the regions and the registered save,
 * a GameBoardExplorer imitates the run, and its results go into the save, where the next Journey
 * picks them up and books them on the board. Hence the usual order is Look, Run, perhaps Restart,
 * and Look again. A second storage on the same file shows what happens when two games write to it.
 * The last tests check texts, completion criteria and directions on their own.
 */
#include "game/map/journey.h"

#include <gmock/gmock.h>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/file_save_data_storage.h"
#include "game/map/game_board_explorer.h"
#include "game/map/objective_texts.h"
#include "game/map/run_on_map.h"

namespace Vantor::ExplorationScoutMode {
namespace {

using Kind = LandmarkObjectives::ObjectiveEnum;
using testing::ElementsAre;
using testing::IsEmpty;

// x runs along a lane and y names the lane, while the middle coordinate stays 0: At(2, 1) is
// Coordinates{2, 0, 1}.
GameBoardSelection At(int x, int y) { return {.Coordinates = Coordinates{x, 0, y}}; }
constexpr GameBoardSelection Goal{.IsGrandVorhold = true};

// A device with its save file, and a map with short regions.
struct OnTheMap : testing::Test {
  OnTheMap() { Begin(); }
  void Begin() {
    // Begin runs again after each restart, when the locator may still exist.
    if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
    auto& saves = game.Add<SaveSystem::FileSaveDataStorage>("Saves");
    // Loaded before it is registered, so whoever resolves the storage finds the data of the file
    // in it.
    saves.Load();
    Services().Register<ISaveDataStorage<SaveSystem::SaveData>>(&saves);
    map = assets->Find<MapOfRegions>("map/map");
    for (const auto& region : map->RegionList) {
      GameBoardConfiguration& board = *region.LoadNow();
      // Changes the loaded asset itself, so all journeys on this map see cells of 50 points. That
      // is why Begin repeats it after a restart.
      board.PointsForEachCell = 50;
    }
  }
  void Restart() {  // as after a kill
    game.Restart();
    Begin();
  }
  // Builds a new Journey each time, which is also what books the results that Run has left in the
  // save.
  Journey Look() const { return Journey(*map); }

  // Runs from the selected cell on. Each metre brings a coin, every tenth metre a guard.
  void Run(Journey& journey, int metres) const {
    const auto arguments = journey.SetupRunnerArguments();
    EXPECT_TRUE(arguments->TrackOrchestratorConfiguration);
    GameBoardExplorer run(arguments->GameBoard, *map->Explorer);
    for (int metre = 1; metre <= metres; ++metre) {
      // Coins and guards are reported before the distance, so those of the last metre still count
      // when the explorer ends the run there.
      run.CoinsAmountChange(1);
      if (metre % 10 == 0) run.EnemiesAmountChange();
      // Takes the distance since the start, not the step. The run can end before metres is
      // reached, so callers may pass more than the way is long.
      if (run.UpdateProgress(static_cast<float>(metre)).ShouldEndRun) break;
    }
    run.CompleteRun();
    auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
    // The board is not touched here. The results wait in the save, as they would if the game were
    // killed before the map is shown again.
    saves.Data()->LastScoutRunResults = {.ProgressAtSelections = run.GetAllCellProgress(),
                                         .ScoutedCells = run.ScoutedCells()};
    saves.Save({});
  }

  // Declared before map, so it is destroyed after it, and the reference to the asset goes before
  // the game does.
  TestGame game;
  Ref<MapOfRegions> map;
};

TEST_F(OnTheMap, ARegionWithoutTitleAndStartHasTheUsualOnes) {
  const auto region = Make<GameBoardConfiguration>();
  OverwriteFromJson(R"({"RegionCellTitle": "", "StartingCells": []})", *region);
  // The region is made here and not loaded from the assets, so OnLoad has to be called by hand.
  region->OnLoad();
  EXPECT_EQ(region->RegionCellTitle, "Region_BlazingSands");
  EXPECT_EQ(region->StartingCells, (std::vector<BoardPlace>{{0, 0}}));
}

TEST_F(OnTheMap, AGoalForOneRunBeginsAnewWithEachRun) {
  const auto board = Look().Board();
  auto shared = std::make_shared<GameBoard>(board);
  shared->Selection = Goal;
  // Both runs share one board. If the first left its distance behind, the second would begin at
  // 900 and end at 1000 instead of 100.
  for (const float metres : {900.f, 100.f}) {
    GameBoardExplorer run(shared, *map->Explorer);
    EXPECT_EQ(run.ObjectiveProgress(), 0);
    run.UpdateProgress(metres);
    EXPECT_EQ(run.ObjectiveProgress(), metres);
    run.CompleteRun();
  }
}

TEST_F(OnTheMap, LeadsToTheGoalAndTheNextRegionAlsoWhenItIsKilledInBetween) {
  for (const char* title : {"Region_Mossvale", "Region_Cindergorge", "Region_BlazingSands"}) {
    SCOPED_TRACE(title);
    ASSERT_EQ(Look().Board().config.RegionCellTitle, title);
    Journey first = Look();
    for (const auto& [place, cell] : std::as_const(first.Board().Grid))
      EXPECT_THAT(texts->Find(cell.CellTitle), testing::Not(testing::HasSubstr("no translation")));
    // The limit of 40 keeps a region that makes no headway from looping for ever, and the check
    // after the loop then fails.
    for (int runs = 0; runs < 40 && !Look().Board().IsComplete(); ++runs) {
      Journey before = Look();
      Run(before, 2600);
      Restart();
    }
    Journey journey = Look();
    ASSERT_TRUE(journey.Board().IsComplete());
    // Opening the chest of the goal is what leads to the next region, whose title the next turn of
    // the loop expects.
    journey.HandleTreasureOpened(Goal);
  }
  EXPECT_FALSE(Look().Board().IsComplete()) << "a region of the pool";
}

// Lane 0 is (0, 0) and then the landmark (1, 0). Finishing the first cell opens neither the goal
// nor the other landmark. Finishing the landmark ends that lane, which unlocks the goal and also
// opens (2, 1), the next landmark in the list, though its own lane has not been started.
TEST_F(OnTheMap, OneWayOpensTheGoalAndALandmarkTheNextOneOfTheList) {
  const auto region = Make<GameBoardConfiguration>();
  const auto tower = Make<LandmarkObjectivesScriptable>();
  tower->Objectives = {{Kind::Meters, 100}};
  region->Dimensions = {3, 2};
  region->Lanes = {{{0, 0}, {1, 0}}, {{0, 1}, {1, 1}, {2, 1}, {3, 1}}};  // the last cell lies beside the board
  region->StartingCells = {{0, 0}, {0, 1}};
  region->Landmarks = {{.Coordinates = {1, 0}, .LandmarkObjectives = tower.get()},
                       {.Coordinates = {2, 1}, .LandmarkObjectives = tower.get()}};
  GameBoard board(*region);
  const auto finish = [&](GameBoardSelection cell) {
    // Adds exactly what the criteria require, so one call completes the cell.
    board.AddProgress(cell, board.GetCellForSelection(cell).CompletionCriteria.Required());
  };
  // A reference into the board, so it shows the changes that finish makes later.
  const GameBoardCell& nextLandmark = board.GetCellForSelection(At(2, 1));
  finish(At(0, 0));
  EXPECT_FALSE(nextLandmark.IsOpen());
  EXPECT_TRUE(board.GrandVorholdCell.IsCellLocked);
  finish(At(1, 0));
  EXPECT_TRUE(nextLandmark.IsOpen()) << "although no cell before it is complete";
  EXPECT_FALSE(board.GrandVorholdCell.IsCellLocked);
}

TEST_F(OnTheMap, ALandmarkBesideTheBoardIsFaulted) {
  // With dimensions 1 by 1 the only cell is [0, 0], so a landmark at [0, 1] lies outside. The
  // check of the assets reports it as text, while building a board from the region throws.
  assets->AddText("region", R"({"type": "GameBoardConfiguration", "Dimensions": [1, 1], "Lanes": [[[0, 0]]],
      "Landmarks": [{"Coordinates": [0, 1], "CellTitle": "Tower", "LandmarkObjectives": "map/landmarks/bell_tower"}]})");
  EXPECT_THAT(assets->Check(), testing::Contains(testing::HasSubstr("Tower leaves the board at [0, 1]")));
  EXPECT_THROW(GameBoard(*assets->Find<GameBoardConfiguration>("region")), OutOfRange);
}

// Each round selects a cell that is open and unfinished and runs there, until there is none. What
// is then incomplete must be marked as Unexplorable, or a player could get stuck. The limit of 60
// ends the loop if a cell never completes.
TEST_F(OnTheMap, EveryCellCanBeDone) {
  for (int runs = 0; runs < 60; ++runs) {
    Journey journey = Look();
    std::optional<GameBoardSelection> open;
    for (const auto& [place, cell] : std::as_const(journey.Board().Grid))
      if (cell.IsOpen() && !cell.IsCompleted()) open = GameBoardSelection{.Coordinates = place};
    if (!open) break;
    journey.ChangeSelection(*open);
    Run(journey, 1000);
  }
  Journey journey = Look();
  for (const auto& [place, cell] : std::as_const(journey.Board().Grid))
    EXPECT_TRUE(cell.IsCompleted() || cell.CellState == CellState::Unexplorable) << place.ToString();
  EXPECT_FALSE(journey.Board().GrandVorholdCell.IsCellLocked);
}

// With 50 points for each cell, 80 metres complete At(0, 1) and leave 30 in At(1, 1), which
// becomes the selection. The last line builds one more Journey, as booking the same results again
// would raise the 30.
TEST_F(OnTheMap, ARunLeavesItsProgressInTheCellWhereItEnds) {
  Journey first = Look();
  ASSERT_EQ(first.Board().Selection, At(0, 1));
  Run(first, 80);  // finishes one cell and half of the next
  Restart();
  Journey then = Look();
  EXPECT_EQ(then.LastRun().ProgressAtSelections.size(), 2u);
  EXPECT_TRUE(then.Board().GetCellForSelection(At(0, 1)).IsCompleted());
  EXPECT_EQ(then.Board().GetCellForSelection(At(1, 1)).Progress.TotalPointsAccrued, 30);
  EXPECT_EQ(then.Board().Selection, At(1, 1));
  EXPECT_EQ(Look().Board().GetCellForSelection(At(1, 1)).Progress.TotalPointsAccrued, 30) << "not twice";
}

// Another game in the same data folder, which has read the save file before this one changes it.
struct TwoGamesOnTheMap : OnTheMap {
  TwoGamesOnTheMap() { other.Load(); }
  // Swaps the storage behind the interface, so a Journey made afterwards works with the other
  // game's copy of the save.
  void GoOnInTheOther() {
    Services().Unregister<ISaveDataStorage<SaveSystem::SaveData>>();
    Services().Register<ISaveDataStorage<SaveSystem::SaveData>>(&other);
  }

  // The game from the base class exists by now and holds the storage, so a reference is enough. It
  // is set before the constructor's body calls Load.
  SaveSystem::FileSaveDataStorage& other = game.Add<SaveSystem::FileSaveDataStorage>("Other game");
};

TEST_F(TwoGamesOnTheMap, AskForTheSameGift) {
  // The other storage was loaded before this id was asked for, so an id kept only in the memory of
  // one game would differ in the other.
  const std::string request = Look().RewardAt(At(2, 0)).With.RequestId;
  GoOnInTheOther();
  EXPECT_EQ(Look().RewardAt(At(2, 0)).With.RequestId, request) << "it would be given twice";
}

// The other game's copy knows nothing of the first run. If the later save simply replaced the
// file, 10 would be left instead of 20 + 10 = 30.
TEST_F(TwoGamesOnTheMap, KeepWhatEachHasRun) {
  Journey journey = Look();
  Run(journey, 20);
  GoOnInTheOther();
  Journey there = Look();
  Run(there, 10);
  Restart();
  EXPECT_EQ(Look().Board().GetCellForSelection(At(0, 1)).Progress.TotalPointsAccrued, 30);
}

// Both show the map of the same region, and each opens another chest.
TEST_F(TwoGamesOnTheMap, KeepTheChestsThatEachHasOpened) {
  Journey here = Look();
  auto& own = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  GoOnInTheOther();
  Look().HandleTreasureOpened(At(2, 0));
  Services().Unregister<ISaveDataStorage<SaveSystem::SaveData>>();
  // This game's own storage comes back before the second chest is opened, so that change is saved
  // from a copy loaded before the other game opened its chest.
  Services().Register<ISaveDataStorage<SaveSystem::SaveData>>(&own);
  here.HandleTreasureOpened(At(2, 2));
  Restart();
  for (const int row : {0, 2}) EXPECT_FALSE(Look().Board().GetCellForSelection(At(2, row)).HasTreasure) << row;
}

// The id of a request differs between cells but survives a restart, so asking again after a kill
// is still the same request. Asking does not take the gift: the chest stays until
// HandleTreasureOpened.
TEST_F(OnTheMap, AGiftIsTakenOnceAndIsTheSameWhenItIsAskedForAgain) {
  Journey journey = Look();
  const Journey::CellReward gift = journey.RewardAt(At(2, 0));
  EXPECT_EQ(gift.Ware, "map_chest");
  EXPECT_NE(gift.With.RequestId, journey.RewardAt(At(2, 2)).With.RequestId);
  Restart();
  Journey later = Look();
  EXPECT_EQ(later.RewardAt(At(2, 0)).With.RequestId, gift.With.RequestId);
  EXPECT_TRUE(later.Board().GetCellForSelection(At(2, 0)).HasTreasure);
  later.HandleTreasureOpened(At(2, 0));
  EXPECT_FALSE(Look().Board().GetCellForSelection(At(2, 0)).HasTreasure);
}

TEST_F(OnTheMap, TheHubTellsOfAGiftUntilItIsTaken) {
  EXPECT_FALSE(Journey::HasUnclaimedReward(*map));
  for (int runs = 0; runs < 20 && !Journey::HasUnclaimedReward(*map); ++runs) {
    Journey journey = Look();
    Run(journey, 60);
    // Built only for its effect: it books the run, so that the loop's condition sees a cell that
    // was completed.
    Look();
  }
  EXPECT_TRUE(Journey::HasUnclaimedReward(*map));
  Journey journey = Look();
  for (const auto& [place, cell] : std::as_const(journey.Board().Grid))
    if (cell.IsCompleted() && cell.HasTreasure) journey.HandleTreasureOpened({.Coordinates = place});
  EXPECT_FALSE(Journey::HasUnclaimedReward(*map));
}

TEST_F(OnTheMap, AnUpdateThatResizesARegionLetsThePlayerEarnItsGiftsOnceMore) {
  const std::string before = Look().RewardAt(At(2, 0)).With.RequestId;
  for (int runs = 0; runs < 20 && !Journey::HasUnclaimedReward(*map); ++runs) {
    Journey journey = Look();
    Run(journey, 60);
    Look();
  }
  ASSERT_TRUE(Journey::HasUnclaimedReward(*map));
  // Alters the loaded asset in place, as an update would that makes the board one row deeper. The
  // old progress then no longer counts, and the gift gets a new id so that it can be earned again.
  ++map->RegionList.front().LoadNow()->Dimensions[0];
  EXPECT_FALSE(Journey::HasUnclaimedReward(*map));
  const std::string after = Look().RewardAt(At(2, 0)).With.RequestId;
  EXPECT_NE(after, before);
  EXPECT_EQ(Look().RewardAt(At(2, 0)).With.RequestId, after) << "they would be given a third time";
}

TEST_F(OnTheMap, TheHubNamesTheTaskOfTheNextCell) {
  EXPECT_EQ(Journey::NextTask(*map), "50\u00a0m to go") << "also before the first visit";
  Journey first = Look();
  EXPECT_EQ(Journey::NextTask(*map), "50\u00a0m to go");
  Run(first, 80);  // its news still waits for the map
  EXPECT_EQ(Journey::NextTask(*map), "20\u00a0m to go") << "of the second cell";
  Restart();
  Look();
  EXPECT_EQ(Journey::NextTask(*map), "20\u00a0m to go");
  EXPECT_EQ(Journey::TaskAfterRunFromHub(*map)->Count, "30/50") << "what a run from the hub has left as it was";
}

TEST_F(OnTheMap, ALandmarkIsAsFarAsTheStretchesBeforeItAreUnfinished) {
  // Each call looks at the map anew, so a run made in between is already included.
  const auto metresFrom = [this](int x, int y) { return Look().Board().FindLandmarkAfter(At(x, y))->Metres; };
  // Four unfinished stretches of 50 make 200 metres, and after a run of 80 there are 120 left.
  EXPECT_EQ(metresFrom(0, 1), 4 * 50);
  Journey journey = Look();
  Run(journey, 80);
  EXPECT_EQ(metresFrom(0, 1), 4 * 50 - 80);
  EXPECT_EQ(metresFrom(3, 0), 0) << "the landmark itself";
}

TEST_F(OnTheMap, ABegunObjectiveSaysHowMuchIsLeft) {
  const LandmarkObjectives metres{Kind::Meters, 2000}, runs{Kind::TotalAmountRuns, 4}, goal{Kind::Meters, 2000, true};
  // The rest is rounded up: 2000 - 1164.6 is 835.4 and reads 836, so the player is not told too
  // little. A goal for one run ignores the 900 already run, because the next run starts from zero.
  const struct {
    LandmarkObjectives Objective;
    float Done;
    std::string Says;
  } cases[] = {{metres, 0, "Run 2,000\u00a0m here"},
               {metres, 1164.6f, "Run 836\u00a0m more"},
               {runs, 2, "Play 2 more runs"},
               {runs, 3, "Play one more run"},
               {goal, 900, "Run 2,000\u00a0m at one go"}};
  for (const auto& c : cases) EXPECT_EQ(TaskText(c.Objective, c.Done), c.Says);
}

// ---- one cell ----

TEST(CellCompletionCriteria, AsksForOneThingAfterTheOtherUnlessAllCountAtOnce) {
  LandmarkObjectivesScriptable landmark;
  landmark.Objectives = {{Kind::Coins, 10}, {Kind::Meters, 500, true}, {Kind::TotalAmountRuns, 2}};
  const CellCompletionCriteria inOrder(landmark);
  EXPECT_TRUE(inOrder.AsksFor(Kind::Coins, {}));
  EXPECT_FALSE(inOrder.AsksFor(Kind::Meters, {}));
  // The 900 points in total exceed the 500 asked for, but the best single run has only 450, and
  // the objective must be met in one run.
  const CellProgress rich{.TotalPointsAccrued = 900, .MaxPointsInOneRun = 450, .TotalCoins = 10};
  EXPECT_TRUE(inOrder.AsksFor(Kind::Meters, rich)) << "no run was long enough";
  // Each objective weighs a third: 10 of 10 coins give 1, 450 of 500 metres 0.9 and 0 of 2 runs 0,
  // which makes about 0.633.
  EXPECT_NEAR(inOrder.GetCompletionPercentage(rich), (1 + 0.9 + 0) / 3, 0.001);
  EXPECT_EQ(inOrder.GetCompletionStatus(inOrder.Required()), CellCompletionStatus::Completed);

  landmark.CanCompleteMultipleOjectives = true;
  const CellCompletionCriteria atOnce(landmark);
  EXPECT_TRUE(atOnce.AsksFor(Kind::Coins, {}) && atOnce.AsksFor(Kind::Meters, {}));
  // A best run of 500 meets the metres exactly, so coins and runs are left, in the order of the
  // list.
  const auto left = atOnce.Left({.MaxPointsInOneRun = 500});
  EXPECT_THAT(left, ElementsAre(testing::Field(&LandmarkObjectives::ObjectiveEnums, Kind::Coins),
                                testing::Field(&LandmarkObjectives::ObjectiveEnums, Kind::TotalAmountRuns)));
  EXPECT_FALSE(atOnce.AsksFor(Kind::Coins, rich));
}

TEST(GameBoardExplorer, KnowsTheWaysOfTheCompass) {
  EXPECT_EQ(GameBoardExplorer::DirectionFromCellOffset({0, 0, 1}), MoveDirection::West);
  // A step along both axes at once matches no direction.
  EXPECT_EQ(GameBoardExplorer::DirectionFromCellOffset({1, 0, 1}), MoveDirection::None);
  EXPECT_EQ(GameBoardExplorer::CellOffsetFromDirection(MoveDirection::North), Coordinates::Right);
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode
