/*
 * Plays the scout map inside the whole running game, from the hub to the map, into a run, through
 * its result and back. The fixture waits for the hub and lowers the goals of the regions, so that
 * short runs are enough to finish them. Tests then open the map, wait until it has fully appeared,
 * and press real buttons or call the handlers behind them. They share the save data, the loaded
 * assets and the scenes, so what a test needs in the save or in a region has to be written before
 * the map is opened.
 */
#include <algorithm>

#include "engine/cameras/camera_director.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/math/random.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/records/save_data.h"
#include "game/game_state.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/hub/main_hub_view.h"
#include "game/map/exploration_scout_mode_game_lifetime.h"
#include "game/map/journey.h"
#include "game/map/run_on_map.h"
#include "game/map/screens/airship_controller.h"
#include "game/map/screens/exploration_scout_map_hud.h"
#include "game/rewards/rewards_popup.h"
#include "game/scenes.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/ui/framework/view_id.h"
#include "run/player/run_player.h"
#include "said.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

using ExplorationScoutMode::GameBoardCellView;
using ExplorationScoutMode::MapOfRegions;
using UI::ExplorationScoutMapHUD;

struct MapInTheGame : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    // The goals are changed in the loaded regions before a test opens the map. With 50 points for
    // a cell, a landmark and the goal, a single run of moderate length can complete each of them.
    for (const auto& link : assets->Find<MapOfRegions>("map/map")->RegionList) {
      auto& region = *link.LoadNow();
      region.PointsForEachCell = 50;
      region.GrandVorholdConfiguration->Objectives = {{.NeededPoints = 50, .CompleteInOneRun = true}};
      for (auto& landmark : region.Landmarks) landmark.LandmarkObjectives->Objectives = {{.NeededPoints = 50}};
    }
  }
  // This asks for the map and does not wait for it. Tests that need its cells or buttons call
  // MapComes() afterwards.
  static void Open() { Service<UI::UIManager>().LoadView(UI::ViewId::ExplorationScoutMenu); }
  void PressEnter() {
    PressKey(Key::Enter);
    Game.Run(0.4);
  }
  bool MapComes() {  // takes the gifts of a new level first
    return Comes(
        [this] {
          const auto& views = Service<UI::UIManager>();
          const auto* const map = views.GetView<ExplorationScoutMapHUD>();
          // A view that is still fading in counts as not ready, because presses are meant to meet
          // the finished map.
          if (map && map->Shown() && !map->IsShowing()) return true;
          // Enter is pressed only while there is no map, the focus has left the main hub and a hub
          // exists. Without these conditions the key could press something in the hub itself or in
          // the map that has just come.
          if (!map && views.GetViewIdWithFocus() != UI::ViewId::MainHub && ExplorationController::Instance())
            PressEnter();
          return false;
        },
        60);
  }
  // Plays one run from the open map and ends at the press on the result's menu button, without
  // waiting for the map. A failed ASSERT leaves only this method, so the caller has to ask
  // HasFatalFailure() before it goes on.
  void RunFromMap() {
    Game.Run(1);
    if (Top() == UI::ViewId::EndOfRunPopup) PressEnter();
    Press(*View<ExplorationScoutMapHUD>(), "HUDElements/Foot/RunButton");
    ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
    EXPECT_EQ(RunnerGameLifetime::Active()->GetCurrentTrackLayoutNode()->SegmentThemeAddressableKey,
              "track/themes/mossvale");
    // The run may be gone, may have stopped at the goal, or may simply have passed 160 metres. The
    // null check comes first because the other two questions need a living run.
    const auto isOver = [] {  // at the goal the run ends by itself
      const auto* const run = RunnerGameLifetime::Active();
      return !run || !run->IsRunning() || run->GetCurrentRunMeters() > 160;
    };
    ASSERT_TRUE(Comes(isOver, 60));
    // The run is asked for again, since it may have ended by itself while the game was waiting.
    // Only a run that is still going is left through the pause menu.
    if (auto* const run = RunnerGameLifetime::Active(); run && run->IsRunning())
      run->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(2);
    // The texts are copied while the result is on the screen, because the menu button below closes
    // it. A result without a task adds a title but no entry to `firstTasks`, so the two lists can
    // differ in length.
    titles.push_back(View<UI::EndGameView>()->Owner().Child("Panel/TitleText")->Find<Label>()->Text());
    if (const auto* const task = View<UI::EndGameView>()->Owner().FindInChildren<Quests::QuestOfRun>())
      firstTasks.push_back(task->Owner().Child("Goal/Line/Text")->Find<Label>()->Text());
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  void TakeGifts() {  // presses on until all gifts are shown
    for (int presses = 0; presses < 60; ++presses) {
      PressEnter();
      // A missing popup is not enough to stop, because there may be a gap before the next gift.
      // The region must have been counted as completed as well. The limit of 60 presses keeps a
      // gift that stays open from holding the test forever.
      if (!View<Rewards::UI_ViewRewardsPopup>() && Saved().NumRegionsCompleted > 0) return;
    }
  }
  static const ExplorationScoutMode::ExplorationScoutSaveData& Saved() {
    return Service<ISaveDataStorage<SaveSystem::SaveData>>().Data()->ExplorationScoutSaveData;
  }

  std::vector<std::string> titles, firstTasks;  // texts of the results
};

TEST_F(MapInTheGame, BearsTouchesAndTheBackKeyAtAnyMoment) {
  // The watch starts before the first touch, so that messages from opening the map are caught too.
  const auto log = LogWatch::Start();
  input->SetScreen(ui->ScreenSize(), 160);
  // The fixed seed keeps the series of touches the same from run to run, so a failure can be
  // repeated.
  Random chance(1);
  for (int touches = 0; touches < 300; ++touches) {
    if (Top() == UI::ViewId::MainHub) Open();
    if (auto* const question = View<UI::PlaceholderPopup>()) question->ClosePopup(false);  // "Leave" would end the test
    const auto* const run = RunnerGameLifetime::Active();
    // About one touch in five during a run is joined by a fall, which brings the result and
    // revival pages under the random touches as well.
    if (run && run->IsRunning() && chance.Below(5) == 0) Fall();
    InputScript touch = InputScript::Read(
        chance.Below(8) == 0 ? "0 key escape" : Format("0 tap {0} {1}", chance.Below(100), chance.Below(100)));
    // Below(2) yields 0 about half the time, so many touches follow one another as soon as the
    // script has finished, and the others wait up to 79 frames. The count may drop below zero
    // while a touch is still playing; the test for > 0 allows for that.
    for (int frames = chance.Below(2) * chance.Below(80); frames > 0 || !touch.Finished(); --frames) {
      touch.Play(*input, *touchscreen, Time::Real());
      Game.Step(1 / 60.0);
    }
  }
  EXPECT_THAT(log->Lines, testing::IsEmpty());
  engine::SetLogHandler(nullptr);
}

TEST_F(MapInTheGame, LeavesNothingBehindWhenItCloses) {
  // Inactive renderers are counted too, so objects that were merely hidden instead of removed
  // would show up in the comparison.
  const auto things = [] { return scenes->FindAll<MeshRenderer>(Which::All).size(); };
  const std::size_t before = things();
  const VirtualCamera* const eye = scenes->FindAny<CameraDirector>()->Live();
  Open();
  ASSERT_TRUE(MapComes());
  EXPECT_NE(scenes->FindAny<CameraDirector>()->Live(), eye);
  // The Ref turns empty when the cell is destroyed, and that ends the loop below. A plain pointer
  // would dangle there.
  const Ref cell = scenes->FindByName("Cell (0, 0, 1)")->Find<GameBoardCellView>();
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/BackButton");
  for (; cell; Game.Step(1 / 60.0)) cell->OnPointerClick();  // the cell is pressed in every frame until it is gone
  ASSERT_TRUE(HubComes());
  Game.Run(1);
  EXPECT_EQ(scenes->FindAny<CameraDirector>()->Live(), eye);
  EXPECT_EQ(things(), before);
  EXPECT_EQ(Top(), UI::ViewId::MainHub);
}

TEST_F(MapInTheGame, HasItsLightAgainWhenItIsOpenedWhileItStillCloses) {
  Open();
  ASSERT_TRUE(MapComes());
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/BackButton");
  // The map is asked for again without waiting for the hub, so the old map is still closing. After
  // a second its end has passed, and it must not have taken the surroundings of the new one with
  // it.
  Open();
  Game.Run(1);
  ASSERT_TRUE(View<ExplorationScoutMapHUD>());
  EXPECT_TRUE(renderer->SurroundingsOverride);
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/BackButton");
  Game.Run(1);
  EXPECT_FALSE(renderer->SurroundingsOverride) << "the hub has its own";
}

TEST_F(MapInTheGame, TheAirshipHasArrivedWhenAPageCoveredItsFlight) {
  Open();
  ASSERT_TRUE(MapComes());
  auto& ship = *scenes->FindAny<ExplorationScoutMode::AirshipController>();
  const Vec3 place = ship.Owner().Position();
  ship.MoveAirshipToPosition(place + Right);
  // After 0.1 seconds the ship is still on its way when the gear page covers the map. The exact
  // comparison at the end shows that it reached its goal and did not stop halfway.
  Game.Run(0.1);
  Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
  Game.Run(1);
  Service<UI::UIManager>().PopDownTo(UI::ViewId::GearMenu, true);
  Game.Run(1);
  EXPECT_EQ(ship.Owner().Position(), place + Right);
}

TEST_F(MapInTheGame, PlacesTheButtonsOfItsCellsOnlyWhenSomethingHasMoved) {
  // The result of a last run makes the map open with the old state and change to the new one. The
  // buttons are therefore measured both before and after that change.
  Service<ISaveDataStorage<SaveSystem::SaveData>>().Data()->LastScoutRunResults.ProgressAtSelections = {
      {{.Coordinates = Coordinates(0, 0, 1)}, {50, 50}}};
  Open();
  ASSERT_TRUE(MapComes());
  const SceneObject& buttons = *View<ExplorationScoutMapHUD>()->Owner().Child("Cells");
  // Measures how far the buttons lie from the cells they belong to and returns the worst distance.
  // A single stray button is enough to make the checks fail.
  const auto farthestOff = [&] {  // pixels
    float most = 0;
    for (int i = 1; i < buttons.ChildCount(); ++i) {  // the goal's button is the first one
      const SceneObject& button = *buttons.Child(i);
      if (!button.ActiveItself()) continue;
      // A button bears its cell's coordinates as its name, so "(0, 0, 1)" leads to the object
      // "Cell (0, 0, 1)".
      const auto* const cell = scenes->FindByName("Cell " + button.Name())->Find<GameBoardCellView>();
      const engine::Rect place = cell->PlaceOnScreen(*Camera::Main());
      const auto corners = button.Find<RectTransform>()->WorldCorners();
      // Two opposite corners are compared, because a button of the wrong size could still match in
      // one of them.
      most = std::max({most, glm::distance(Vec2(corners[0]), place.Min), glm::distance(Vec2(corners[2]), place.Max)});
    }
    return most;
  };
  EXPECT_LT(farthestOff(), 1);
  Game.Run(3);  // the progress of the last run is shown, and then the new board
  EXPECT_LT(farthestOff(), 1);

  // Moves one button away while its cell stays where it is. If the button remains astray, nothing
  // has placed it in the meantime; if it returns, the placing has run. This makes the hidden work
  // visible.
  const auto push = [&] { buttons.Child("(0, 0, 1)")->SetPosition({0, 0, 0}); };
  push();
  Game.Run(1);
  EXPECT_GT(farthestOff(), 100) << "it is placed again although nothing has moved";
  // A new screen size moves the cells on the screen although they stand still in the world, so the
  // buttons have to be placed again.
  renderer->SetSize(1280, 720);
  Game.Frames(3);
  EXPECT_LT(farthestOff(), 1);
  push();
  // A narrower field of view enlarges the picture without moving the camera object, so a check of
  // the camera's position alone would miss it.
  scenes->FindAny<CameraDirector>()->Live()->Owner().Find<VirtualCamera>()->FieldOfView -= 5;
  Game.Frames(3);
  EXPECT_LT(farthestOff(), 1) << "the camera has come nearer";
}

TEST_F(MapInTheGame, CellsOfTheLastRunOpenBeforeThePlayersEyesUnlessHeTouchesTheScreen) {
  const auto isVeiled = [](const char* cell) {
    return scenes->FindByName(cell)->Find<GameBoardCellView>()->IsVeiled();
  };
  const auto comeBackFrom = [&](Coordinates cell) {
    // The list is replaced, not extended, so the map shows the progress of this one cell. It has
    // to be written before Open(), and a failed ASSERT in here leaves only the lambda.
    Service<ISaveDataStorage<SaveSystem::SaveData>>().Data()->LastScoutRunResults.ProgressAtSelections = {
        {{.Coordinates = cell}, {50, 50}}};
    Open();
    ASSERT_TRUE(MapComes());
  };
  comeBackFrom({0, 0, 1});
  EXPECT_TRUE(isVeiled("Cell (1, 0, 1)"));
  // Three seconds are enough for the show to finish. The neighbour of the played cell has then
  // opened, while the cell one step farther is still veiled.
  Game.Run(3);
  EXPECT_FALSE(isVeiled("Cell (1, 0, 1)"));
  EXPECT_TRUE(isVeiled("Cell (2, 0, 1)"));
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/BackButton");
  ASSERT_TRUE(HubComes());
  Game.Run(1);

  comeBackFrom({1, 0, 1});
  EXPECT_TRUE(isVeiled("Cell (2, 0, 1)"));
  // The same opening took up to three seconds above. Here the touch must bring it about within 0.1
  // seconds, and without also pressing the cell under the finger.
  Tap(ui->ScreenSize() / 2.f);
  Game.Run(0.1);
  EXPECT_FALSE(isVeiled("Cell (2, 0, 1)"));
  EXPECT_EQ(Top(), UI::ViewId::ExplorationScoutMenu) << "the touch only ends it";
}

TEST_F(MapInTheGame, ComesStraightAfterTheResultOfItsRun) {
  Service<ISaveDataStorage<SaveSystem::SaveData>>().Data()->LastScoutRunResults.ProgressAtSelections = {
      {{.Coordinates = Coordinates(0, 0, 1)}, {50, 50}}};
  // The Ref tells the old hub from the new one. Instance() alone would be satisfied at once by the
  // hub that is about to be left.
  const Ref hub = ExplorationController::Instance();
  ExplorationController::LoadNewHub();
  ASSERT_TRUE(Comes([&] { return !hub && ExplorationController::Instance(); }));
  const auto& oldPicture = *scenes->FindByName("Curtain")->Find<CanvasGroup>();
  // This catches the first moment at which the curtain lets something through. The map has to be
  // on top by then, or the player would see the bare hub for a moment.
  ASSERT_TRUE(Comes([&] { return oldPicture.Alpha() < 1; }));
  EXPECT_EQ(Top(), UI::ViewId::ExplorationScoutMenu);
}

TEST_F(MapInTheGame, ARunThatMovesOnToAnotherRoadMeetsThatRoadsGuardsAtItsSpeed) {
  const auto write = [](const std::string& address, const std::string& fields) {
    // Every asset written here gets a fresh GUID, so the two cannot be mistaken for one another.
    assets->AddText(address, Format(R"({"guid": "{0}", {1}})", engine::Guid::Random().ToString(), fields));
  };
  // With one tier and one guard in it, whatever the draw yields is a rusher. Meeting one is
  // therefore a sign that this library is in use.
  write("rushers", R"("type": "WeightedEnemyLibraryAsset",
                      "EnemiesByTier": [{"Enemies": [{"Weight": 1, "ConfigAsset": "guards/rusher"}]}])");
  write("fast", R"("type": "AccelerationSettingsAsset", "Settings": {"StartingSpeed": 17, "FinalSpeed": 21})");
  const AssetLink<TrackOrchestratorConfiguration> first("track/roads/map_mossvale"), next("track/roads/map_sands");
  next.LoadNow()->AccelerationSettings = assets->Find<AccelerationSettingsAsset>("fast");
  // The cast is to a reference, so it throws std::bad_cast if the first extension is of another
  // type. The test then stops here instead of running with the usual guards.
  dynamic_cast<Enemies::EnemyDifficultyExtension&>(*next.LoadNow()->Extensions.front()).DefaultEnemyLibraryAsset =
      assets->Find<Enemies::WeightedEnemyLibraryAsset>("rushers");
  auto& region = *assets->Find<MapOfRegions>("map/map")->RegionList.front().LoadNow();
  // The region as a whole now leads over `next`. The cell that is run from gets `first` as its own
  // road below, so the run starts on one road and moves on to the other.
  region.RegionTrackOrchestratorConfiguration = next;
  region.GenerateAndAddCellData();
  // This has to follow the generation of the cell data, which fills the list whose last entry is
  // changed here.
  region.CellData.back().CellInfo = {
      .Coordinates = {0, 1}, .OverrideOrchestratorConfig = true, .OrchestratorConfigOverride = first};
  Open();
  ASSERT_TRUE(MapComes());
  Game.Run(1);
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/Foot/RunButton");
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
  RunPlayer player(RunPlayer::IsCareful, 7);
  const auto rusherComes = [&player] {  // on the usual road none comes as long as the runner is not in danger
    // The player acts each time the condition is asked, so waiting for the guard also keeps the
    // runner going.
    player.Think();
    return std::ranges::any_of(Enemies::EnemyDirector::Current()->ListAllEnemies(),
                               [](const auto& guard) { return guard->Config().Name() == "rusher"; });
  };
  EXPECT_TRUE(Comes(rusherComes, 40));
  // The rusher alone would prove the guards but not the pace. 17 is the starting speed in the
  // settings given to the second road.
  EXPECT_GE(Runner().Motor().GetNaturalRunnerSpeed(), 17);
}

TEST_F(MapInTheGame, ARoadCanBeTriedOutInASceneOfItsOwn) {
  Open();
  ASSERT_TRUE(MapComes());
  // The handler is called directly with the road to try. The run then has to take place in the
  // experimental scene, and its result must still lead back to the map.
  scenes->FindAny<ExplorationScoutModeGameLifetime>()->HandlePlayExperimentalButtonClicked(
      assets->Find<TrackSystemConfiguration>("track/roads/system"));
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
  EXPECT_EQ(scenes->Active().Name(), Scenes::RunnerExperimental);
  Game.Run(2);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  Press(*View<UI::EndGameView>(), "MenuButton");
  EXPECT_TRUE(MapComes());
}

TEST_F(MapInTheGame, OnlyCoinsFromTheRoadCountForALandmark) {
  auto& landmark = assets->Find<MapOfRegions>("map/map")->RegionList.front().LoadNow()->Landmarks.front();
  landmark.Coordinates = {0, 1};  // the first cell
  // The objective asks for 500 coins, far more than this test gives, so it cannot be completed
  // while the coins are being counted.
  landmark.LandmarkObjectives->Objectives = {
      {.ObjectiveEnums = LandmarkObjectives::ObjectiveEnum::Coins, .NeededPoints = 500}};
  Open();
  ASSERT_TRUE(MapComes());
  Game.Run(1);
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/Foot/RunButton");
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
  const auto counted = [] {
    return scenes->FindAny<ExplorationScoutMode::RunOnMap>()->Explorer()->ObjectiveProgress();
  };
  const float before = counted();
  // A coin picked up on the road raises the count by 1. The 20 coins that are put straight into
  // the inventory afterwards must leave it where it is.
  Runner().PickupCoin(*Instantiate(*assets->Find<SceneObject>("coins/blue")).Find<CoinPickup>());
  EXPECT_EQ(counted(), before + 1);
  Runner().AddCoinsToInventory(20, true);
  EXPECT_EQ(counted(), before + 1);
}

TEST_F(MapInTheGame, TheLockOfTheGoalCountsTheLandmarksWhenItIsTouched) {
  Open();
  ASSERT_TRUE(MapComes());
  const SceneObject& lock =
      *View<ExplorationScoutMapHUD>()->Owner().Child("HUDElements/GrandVorholdLockedWidget/LockButton");
  Tap(lock);
  Game.Run(0.5);
  EXPECT_EQ(PartOf<CanvasGroup>(*lock.Child("Count")).Alpha(), 1);
}

TEST_F(MapInTheGame, LeadsToNoPageThatTheAccountLevelHasNotOpened) {
  Open();
  ASSERT_TRUE(MapComes());
  // Both buttons are touched as a player would touch them. The map must still be on top a second
  // later, long enough for a page to have come if one had been asked for.
  for (const char* const button : {"ShopButton", "QuestsButton"}) {
    Tap(*View<ExplorationScoutMapHUD>()->Owner().Child("HUDElements")->Child(button)->Child("Button"));
    Game.Run(1);
    ASSERT_EQ(Top(), UI::ViewId::ExplorationScoutMenu) << button;
  }
}

TEST_F(MapInTheGame, AChestWaitsUntilItsGiftIsBookedAndThenGivesItOnce) {
  auto& saves = Service<ISaveDataStorage<SaveSystem::SaveData>>();
  // Progress is written straight into the save for a chain of cells up to (2, 0, 0), where the
  // chest stands, so that it can be touched without playing four runs.
  for (const Coordinates cell : {Coordinates(0, 0, 1), {1, 0, 1}, {1, 0, 0}, {2, 0, 0}})
    saves.Data()->ExplorationScoutSaveData.Progress.CombineCellProgress({.Coordinates = cell}, {50, 50});
  const auto coins = [] { return Service<EconomySystem>().Balance("coins"); };
  const std::int64_t before = coins();
  const auto touchChest = [&] {
    scenes->FindByName("Cell (2, 0, 0)")->Find<GameBoardCellView>()->OnPointerClick();
    Game.Run(1);
  };
  Open();
  ASSERT_TRUE(MapComes());
  // Without a connection the gift cannot be booked. The touch must end in a message and leave the
  // chest as it was, so that it can be tried again later.
  LocalService::Running()->SetOnline(false);
  touchChest();
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }, 60)) << "the player is told";
  View<UI::PlaceholderPopup>()->ClosePopup(false);
  LocalService::Running()->SetOnline(true);
  Game.Run(1);
  // Three touches with three seconds after each leave time for a second booking to arrive. The sum
  // of 50 coins and the single opened chest show that there was none.
  for (int touches = 0; touches < 3; ++touches) {
    touchChest();
    Game.Run(3);
  }
  EXPECT_EQ(coins(), before + 50);
  EXPECT_EQ(Saved().Progress.OpenedTreasureChests().size(), 1u);
}

TEST_F(MapInTheGame, ShortRunsLeadThroughARegionAndItsGiftsToTheNextOne) {
  Open();
  int runs = 0;
  // The loop ends as soon as the region is completed. Twelve runs are the limit for a game in
  // which the progress does not add up.
  for (; runs < 12 && Saved().NumRegionsCompleted == 0; ++runs) {
    ASSERT_TRUE(MapComes()) << "by itself after each run";
    RunFromMap();
    if (HasFatalFailure()) return;
    ASSERT_TRUE(MapComes());
    EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::EndOfRunPopup; }));
    // The gifts are taken only after a run that reached 50 points at the goal, since that goal has
    // to be met in one run. Only then does the region count as completed, which ends both
    // TakeGifts() and this loop.
    if (Saved().Progress.GrandVorholdProgress().MaxPointsInOneRun >= 50) TakeGifts();
  }
  // More than two runs must have been needed, so the goal was not reached straight from the start
  // and the stretches before it were really played.
  EXPECT_GT(runs, 2);
  EXPECT_THAT(firstTasks, testing::Contains(texts->Find("Map_StretchDone"))) << "what the run has reached";
  EXPECT_EQ(titles.back(), texts->Find("Map_GoalDone"));
  EXPECT_EQ(Saved().NumRegionsCompleted, 1);
  EXPECT_EQ(Service<EconomySystem>().Balance("vorholdKey"), 1);
  EXPECT_GE(Service<EconomySystem>().Balance("coins"), 300);

  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/BackButton");
  ASSERT_TRUE(HubComes());
  Game.Run(1);
  EXPECT_EQ(PartOf<CanvasGroup>(View<Hub::MainHubUIView>()->Owner()).Alpha(), 1) << "it was not seen before the map";
}

}  // namespace
}  // namespace Vantor
