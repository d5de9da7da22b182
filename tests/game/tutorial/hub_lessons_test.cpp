#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/json_text.h"
#include "engine/input/input.h"
#include "engine/objects/layers.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/canvas_group.h"
#include "framework/objects/part_of.h"
#include "game/gear/gear_helper.h"
#include "game/hub/navigation_bar.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/shop/shop_service.h"
#include "game/track/runner/runner_pawn_action_controller.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/preconditions.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/things_to_press.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "run/flow/whole_run.h"
#include "services/backend/achievements_system.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"
#include "services/backend/unlockables_system.h"
#include "services/local/local_service.h"

namespace Vantor::FTUE {
namespace {

// The hub of a player who owns something of each kind and may open each screen.
struct HubLessons : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(GrowsBy({{"xp", 470}, {"coins", 1000}},
                        {{"egg_emerald", 1}, {"pet_mossmoth", 1}, {"Gear_CoinBooster_Common", 1}}));
    Game.Run(1);
  }
  void Press(Key key, float seconds = 1) {
    PressKey(key);
    Game.Run(seconds);
  }
  void FinishAQuest() {
    const Task<> ready = Service<services::AchievementsSystem>().Update({{"first_RunCompleted", 1}});
    ASSERT_TRUE(Comes([&] { return ready.Done(); }));
  }
  static FTUEManager& Lessons() { return *FTUEManager::Find(); }
  static const SceneObject& Overlay() { return FTUEHighlightOverlay::Instance()->Owner(); }
  static const SceneObject& LitUp() { return *Overlay().Child("Hole"); }
  static bool HasWords() {
    return Overlay().Child("Message")->ActiveInScene() && PartOf<CanvasGroup>(Overlay()).Alpha() == 1;
  }
  static bool IsLitUp() { return LitUp().ActiveItself(); }
};

struct HubLesson : HubLessons, testing::WithParamInterface<const char*> {
  void SetUp() override {
    HubLessons::SetUp();
    if (GetParam() == std::string_view("quests")) FinishAQuest();
  }
};
INSTANTIATE_TEST_SUITE_P(About, HubLesson, testing::Values("pets", "nest", "shop", "gear", "season", "map", "quests"));

TEST_P(HubLesson, CanBeFollowedByTouchesAlone) {
  const std::string id = GetParam() + std::string("FTUE");
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/" + id));
  const int steps = static_cast<int>(assets->Find<FTUESequenceData>("tutorial/" + id)->FlowSteps.size());
  for (int step = 0; step < steps; ++step) {
    ASSERT_TRUE(Comes(&IsLitUp)) << "step " << step;
    Tap(LitUp());
    Game.Run(0.2);
  }
  EXPECT_TRUE(Comes([] { return !Lessons().IsRunning(); }));
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted(id));
  EXPECT_FALSE(IsLitUp());
}

TEST_P(HubLesson, LeavesOtherPagesAndTheRunOpenAndComesAgain) {
  const std::string id = GetParam() + std::string("FTUE");
  const auto points = [&] { return Lessons().ActiveSequenceId() == id && IsLitUp(); };
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/" + id));
  ASSERT_TRUE(Comes(points));
  const auto& target = dynamic_cast<FTUEButtonActionTarget&>(*Lessons().ActiveTarget());
  EXPECT_TRUE(UI::IsInSight(target.LinkedButton().Owner())) << "keys cannot lead there";
  Service<UI::UIManager>().LoadView(UI::ViewId::AccountLevel);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::AccountLevel && !IsLitUp(); }));
  EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted(id));
  Game.Run(1);  // the levels come in
  Press(Key::Escape);
  ASSERT_TRUE(LooksAt(UI::ViewId::MainHub));
  Lessons().TryForceExitActiveSequence();  // another lesson may have begun
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/" + id));
  ASSERT_TRUE(Comes(points));
  EXPECT_TRUE(RunComes());
  EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted(id));
}

TEST_P(HubLesson, LocksNoPageToWhichItLeadsAndComesAgainIfThePageIsLeft) {
  const std::string id = GetParam() + std::string("FTUE");
  const Ref<FTUESequenceData> lesson = assets->Find<FTUESequenceData>("tutorial/" + id);
  for (std::size_t left = 1; left < lesson->FlowSteps.size(); ++left) {
    SCOPED_TRACE(left);
    Lessons().TryForceExitActiveSequence();  // another lesson may have begun
    Lessons().TriggerFTUE(lesson);
    for (std::size_t step = 0; step < left; ++step) {
      ASSERT_TRUE(Comes(&IsLitUp));
      Tap(LitUp());
      Game.Run(0.2);
    }
    ASSERT_TRUE(Comes(&IsLitUp));
    const UI::ViewId page = Top();
    Press(Key::Escape);
    EXPECT_NE(Top(), page);
    EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted(id));
    for (int screens = 0; screens < 3 && Top() != UI::ViewId::MainHub; ++screens) Press(Key::Escape);
    ASSERT_TRUE(LooksAt(UI::ViewId::MainHub)) << "back leads home again";
  }
  EXPECT_TRUE(RunComes());
}

TEST_P(HubLesson, NeverCoversTheTaskOfTheMap) {
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(std::string("tutorial/") + GetParam() + "FTUE"));
  ASSERT_TRUE(Comes(&HasWords));
  Game.Run(1);
  struct Box {
    explicit Box(const SceneObject& part) {
      const auto corners = PartOf<engine::RectTransform>(part).WorldCorners();  // of a finger that may be turned
      Min = glm::min(Vec2(corners[0]), Vec2(corners[2]));
      Max = glm::max(Vec2(corners[0]), Vec2(corners[2]));
    }
    Vec2 Min, Max;
  };
  const Box task(*Screen().Child("Map/Button/Task"));
  for (const char* const name : {"Message", "Finger"}) {
    const Box part(*scenes->FindByName(name));
    const Vec2 shared = glm::min(part.Max, task.Max) - glm::max(part.Min, task.Min);
    EXPECT_LE(std::min(shared.x, shared.y), 0) << name;
  }
}

TEST_P(HubLesson, StandsWithinTheScreenFromItsFirstMoment) {
  engine::renderer->SetSize(540, 1170);
  Game.Run(0.5);
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(std::string("tutorial/") + GetParam() + "FTUE"));
  ASSERT_TRUE(Comes(&HasWords));
  for (int frame = 0; frame < 60; ++frame) {
    for (const char* const name : {"Message", "Finger"}) {
      const SceneObject* const part = scenes->FindByName(name);
      if (!part) continue;  // the finger comes after the words
      for (const Vec3 corner : PartOf<engine::RectTransform>(*part).WorldCorners()) {
        EXPECT_GE(corner.x, 0) << name << " in frame " << frame;
        EXPECT_LE(corner.x, 540) << name << " in frame " << frame;
      }
    }
    Game.Frames(1);
  }
}

TEST_P(HubLesson, CoversNoFaceInAnUprightWindow) {
  engine::renderer->SetSize(540, 960);
  Game.Run(0.5);
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(std::string("tutorial/") + GetParam() + "FTUE"));
  ASSERT_TRUE(Comes(&HasWords));
  Game.Run(1);
  const engine::Bounds runner = Runner().Owner().FindInChildren<FigureRenderer>()->WorldBounds();
  const Vec3 face = runner.Centre + Up * runner.Size().y * 0.35f;
  const Vec2 seenAt = Vec2(Camera::Main()->View().ViewportPoint(face)) * ui->ScreenSize();
  EXPECT_FALSE(UI::PlaceOf(*Overlay().Child("Message")).Contains(seenAt));
}

TEST_F(HubLessons, EnterPressesWhatTheyPointAtOnThePagesToWhichTheyLead) {
  Press(Key::DownArrow);  // keys are used
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  const std::size_t steps = assets->Find<FTUESequenceData>("tutorial/petsFTUE")->FlowSteps.size();
  for (std::size_t step = 0; step < steps; ++step) {
    ASSERT_TRUE(Comes(&IsLitUp)) << "step " << step;
    Game.Run(0.4);
    Button& button = dynamic_cast<FTUEButtonActionTarget&>(*Lessons().ActiveTarget()).LinkedButton();
    if (step == 0) {
      button.Click();  // at home, Enter begins the run
      Game.Run(1);
    } else {
      EXPECT_EQ(Screen().Find<UI::ChoosingFrame>()->Framed(), &button.Owner());
      Press(Key::Enter);
    }
  }
  EXPECT_TRUE(Comes([] { return !Lessons().IsRunning(); }));
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("petsFTUE"));
}

TEST_F(HubLessons, EnterLeadsHomeFromTheFirstPet) {
  const int coins = VNTPlayerData::Instance()->Wallet().Coins();  // they would pay for a level of the runner
  const auto spent = Service<NakamaSystem>().Apply({.Currencies = {{"coins", -coins}}});
  ASSERT_TRUE(Comes([&] { return spent.Done(); }));
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  ASSERT_TRUE(Comes(&IsLitUp));
  Game.Run(1);
  std::vector<UI::ViewId> screens;
  for (int presses = 0; presses < 8 && (presses == 0 || Top() != UI::ViewId::MainHub); ++presses) {
    if (screens.empty() || Top() != screens.back()) screens.push_back(Top());
    if (presses == 0) Tap(LitUp());
    Press(Key::Enter, 2);
  }
  using enum UI::ViewId;
  EXPECT_THAT(screens, testing::ElementsAre(MainHub, CharacterSelection, CharacterHub, Pets, CharacterHub));
  EXPECT_EQ(Top(), MainHub);
}

struct HastyLesson : HubLessons, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(About, HastyLesson, testing::Values("pets", "nest", "shop", "gear", "quests"));

TEST_P(HastyLesson, EndsHoweverFastEnterIsPressed) {
  FinishAQuest();
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(std::string("tutorial/") + GetParam() + "FTUE"));
  ASSERT_TRUE(Comes(&IsLitUp));
  Tap(LitUp());
  for (int presses = 0; presses < 3; ++presses) Press(Key::Enter, 0.25f);
  const auto goesOn = [] { return IsLitUp() || !Lessons().IsRunning(); };
  if (!Comes(goesOn, 5)) Service<UI::UIManager>().GoHome();
  EXPECT_TRUE(Comes(goesOn, 5)) << "it waits for a button that is gone";
}

TEST_F(HubLessons, PointAtAnEggToWarmAlsoIfItCostsCoins) {
  auto& nest = Service<services::UnlockablesSystem>();
  const auto done = [this](const Task<>& task) { return Comes([&] { return task.Done(); }); };
  ASSERT_TRUE(Get({{"gems", 50}}));
  ASSERT_TRUE(done(nest.BuySlot()));
  for (const int slot : {0, 1}) ASSERT_TRUE(done(nest.Start(nest.Slots()[slot].InstanceId)));
  EXPECT_FALSE(HasEggToWarm());
  ASSERT_TRUE(Get({}, {{"egg_topaz", 1}}));
  ASSERT_TRUE(Comes(&HasEggToWarm));
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/nestFTUE"));
  ASSERT_TRUE(Comes(&IsLitUp));
  Tap(LitUp());
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::LootHub; }));
  EXPECT_TRUE(Comes(&IsLitUp));
}

TEST_F(HubLessons, NameTheDeviceInHand) {
  auto& overlay = *FTUEHighlightOverlay::Instance();
  overlay.ShowMessage("{0} left", FTUEHighlightMessagePosition::Center);
  const std::tuple<const char*, float, const char*> devices[] = {{"<Keyboard>/leftArrow", 1, "Press left"},
                                                                 {"<Gamepad>/leftStick/left", -1, "Push left"}};
  const auto words = [&] { return overlay.Owner().Child("Message/Text")->Find<Label>()->Text(); };
  for (const auto& [path, value, expected] : devices) {
    Tap(Vec2(1, 1));
    EXPECT_EQ(words(), "Swipe left");
    input->Send(engine::ControlsAt(path)[0].Control, value, Time::Real());
    Game.Frames(2);
    EXPECT_EQ(words(), expected);
    input->Send(engine::ControlsAt(path)[0].Control, 0, Time::Real());
  }
}

TEST_F(HubLessons, OfThePetEndWithItsPageHoweverThePlayerCameThere) {
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  ASSERT_TRUE(Comes(&IsLitUp));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::Pets; }));
  Game.Run(1);
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("petsFTUE"));
}

TEST_F(HubLessons, ShowOnANewMapWhereToRunFirst) {
  const auto lessons = Make<FTUECollectionData>();
  for (const char* const id : {"tutorial/mapFTUE", "tutorial/mapCellFTUE"})
    lessons->FTUESequenceList.emplace_back(assets->Find<FTUESequenceData>(id));
  Lessons().SetFTUECollection(lessons.get());
  Lessons().TriggerFTUE(lessons->FTUESequenceList.front());
  ASSERT_TRUE(Comes(&IsLitUp));
  Tap(LitUp());
  ASSERT_TRUE(Comes([] { return Lessons().ActiveSequenceId() == "mapCellFTUE" && IsLitUp(); }));
  Game.Run(1);
  Tap(LitUp());
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::CellInfoPopup; }));
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("mapCellFTUE"));
}

TEST_F(HubLessons, OfTheMapComeWhileAnotherWaitsAtHomeAndAgainIfTheMapIsLeft) {
  const auto lessons = Make<FTUECollectionData>();
  lessons->FTUESequenceList.emplace_back(assets->Find<FTUESequenceData>("tutorial/mapCellFTUE"));
  Lessons().SetFTUECollection(lessons.get());
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/seasonFTUE"));
  ASSERT_TRUE(Comes(&IsLitUp));
  for (int visit = 0; visit < 2; ++visit) {
    Service<UI::UIManager>().LoadView(UI::ViewId::ExplorationScoutMenu);
    ASSERT_TRUE(Comes([] { return Lessons().ActiveSequenceId() == "mapCellFTUE" && IsLitUp(); })) << visit;
    Game.Run(1);
    Tap(*Screen().Child("HUDElements/BackButton"));
    ASSERT_TRUE(LooksAt(UI::ViewId::MainHub));
  }
}

TEST_F(HubLessons, OfTheMapEndWhenThePlayerRunsThere) {
  const auto lessons = Make<FTUECollectionData>();
  lessons->FTUESequenceList.emplace_back(assets->Find<FTUESequenceData>("tutorial/mapCellFTUE"));
  Lessons().SetFTUECollection(lessons.get());
  Service<UI::UIManager>().LoadView(UI::ViewId::ExplorationScoutMenu);
  ASSERT_TRUE(Comes([] { return Lessons().ActiveSequenceId() == "mapCellFTUE" && IsLitUp(); }));
  Game.Run(1);
  Press(Key::Enter);
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("mapCellFTUE"));
}

TEST_F(HubLessons, OfTheMapLeaveTooltipsAndPopupsToBeRead) {
  Service<UI::UIManager>().LoadView(UI::ViewId::ExplorationScoutMenu);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::ExplorationScoutMenu; }));
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/mapCellFTUE"));
  ASSERT_TRUE(Comes([] { return IsLitUp() && HasWords(); }));
  auto& tooltip = *Screen().FindInChildren<UI::UI_Tooltip>();
  tooltip.Show(ui->ScreenSize() * 0.5f, "", "Three gems");
  Game.Frames(2);
  EXPECT_FALSE(HasWords());
  tooltip.Hide();
  Game.Frames(2);
  EXPECT_TRUE(HasWords());
  Service<UI::UIManager>().LoadView(UI::ViewId::CellInfoPopup);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::CellInfoPopup; }));
  Game.Frames(2);
  EXPECT_FALSE(HasWords());
}

TEST_F(HubLessons, AreHiddenWhileANewLevelCoversWhatTheyPointAt) {
  ASSERT_TRUE(Get({{"coins", 6000}, {"csVeyla", 60}}));
  const auto isSeen = [] { return IsLitUp() && PartOf<CanvasGroup>(Overlay()).Alpha() == 1; };
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  for (int step = 0; step < 2; ++step) {
    ASSERT_TRUE(Comes(isSeen));
    Tap(LitUp());
    Game.Run(0.2);
  }
  ASSERT_TRUE(Comes(isSeen));
  Game.Run(1);
  Tap(*Screen().Child("Runner/Panel/Buttons/UpgradeButton"));
  ASSERT_TRUE(Comes([] { return Screen().Child("EarnedTraitPanel")->ActiveInScene(); }));
  Game.Run(0.5);
  EXPECT_FALSE(isSeen());
  Press(Key::Escape);
  EXPECT_TRUE(Comes(isSeen));
}

TEST_F(HubLessons, OfHomeDoNotBeginWhileAnotherPageOpens) {
  const auto lessons = Make<FTUECollectionData>();
  lessons->FTUESequenceList.emplace_back(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  Lessons().SetFTUECollection(lessons.get());
  Service<UI::UIManager>().LoadView(UI::ViewId::DailyQuests);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::DailyQuests; }));
  Game.Run(1);
  EXPECT_FALSE(Lessons().IsRunning());
}

struct WordsOnTheRoad : HubLessons {
  void SetUp() override {
    HubLessons::SetUp();
    ASSERT_TRUE(RunComes());
    Game.Run(1);
    OverwriteFromJson(R"({"SequenceId": "words", "FlowSteps": [{"PreStepList": [
        {"type": "FTUENoteCodeStep", "Message": "Tutorial_Fork"}, {"type": "StallForSecondsCodeStep", "TimeToWait": 4}
    ]}]})",
                      *lesson);
    Lessons().TriggerFTUE(lesson.get());
    ASSERT_TRUE(Comes(&HasWords));
  }
  void TearDown() override { Lessons().TryForceExitActiveSequence(); }
  const engine::Owned<FTUESequenceData> lesson = Make<FTUESequenceData>();
};

TEST_F(WordsOnTheRoad, AreNotSeenOverAQuestion) {
  Service<UI::UIManager>().LoadView(UI::ViewId::Options);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::Options; }));
  Game.Frames(1);
  EXPECT_FALSE(HasWords());
}

TEST_F(WordsOnTheRoad, WaitUntilAPerkIsChosen) {
  IRunnerGameLifetime::ShowPerkChoicePopup();
  Game.Run(5);
  EXPECT_FALSE(HasWords());
  scenes->FindAny<PerkChoice::PerkOptionWidget>()->Owner().FindInChildren<Button>()->Click();
  EXPECT_TRUE(Comes(&HasWords, 4));
}

TEST_F(HubLessons, OfThePetHoldTheRunUntilItIsCalledAndEndWithItsHelp) {
  ASSERT_TRUE(RunComes());
  Pets::ActivePetSystem& pet = *IRunnerGameLifetime::ActiveInstance()->ActivePet();
  pet.AddPetFood(1000);
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petReadyFTUE"));
  ASSERT_TRUE(Comes([] { return Time::Scale() == 0; }, 20));
  Game.Run(3);
  EXPECT_TRUE(HasWords());
  EXPECT_EQ(Time::Scale(), 0);
  const SceneObject& finger = *FTUEHighlightOverlay::Instance()->Owner().Child("Gesture")->Child(0)->Child("Finger");
  const Vec2 place = Vec2(PartOf<engine::RectTransform>(finger).WorldCentre()) / Vec2(ui->ScreenSize());
  const Vec2 petsPlace(Camera::Main()->View().ViewportPoint(pet.ActivePet()->Owner().Position()));
  EXPECT_NEAR(place.x, petsPlace.x + 0.1f, 0.04f) << "the pet stays in sight";
  EXPECT_NEAR(place.y, petsPlace.y, 0.05f);
  for (int taps = 0; taps < 2; ++taps) Tap(ui->ScreenSize() / 2.f);
  EXPECT_TRUE(pet.IsActivated());
  EXPECT_EQ(Time::Scale(), 1);
  ASSERT_TRUE(Comes([] { return !Lessons().IsRunning(); }));

  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petHelpsFTUE"));
  ASSERT_TRUE(Comes(&HasWords));
  Runner().TakeDamage(Damage(1, {}, "Test"));
  Game.Frames(3);
  EXPECT_FALSE(HasWords()) << "the next bump costs a heart";
}

TEST_F(HubLessons, OfThePetWaitForTheEndOfASlideAndUntilNothingHidesTheRunner) {
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(Comes(&RunsFreely, 20));
  RunnerPawnActionController::PushTo(Runner(), StandardRunnerAction::Slide);
  Game.Frames(3);
  ASSERT_TRUE(Runner().IsSliding());
  EXPECT_FALSE(RunsFreely());

  ASSERT_TRUE(Comes(&RunsFreely, 20));
  Runner().AddInvincibility(InvincibilityType::NoDamage);
  EXPECT_FALSE(RunsFreely()) << "the pet's help would not be seen";
  Runner().RemoveInvincibility(InvincibilityType::NoDamage);
  SceneObject& banner = world->Create("Banner");
  banner.SetPosition(Runner().Position() - Runner().Owner().Forward() * 5.f + Up * 2.f);
  banner.SetLayer(Layer::Obstacle);
  banner.Add<BoxCollider>();
  Game.Frames(1);
  EXPECT_FALSE(RunsFreely());
}

TEST_F(HubLessons, OfThePetHoldTheRunAlsoWhenAPerkIsChosenMeanwhile) {
  ASSERT_TRUE(RunComes());
  IRunnerGameLifetime::ActiveInstance()->ActivePet()->AddPetFood(1000);
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petReadyFTUE"));
  const auto canJump = [] { return Runner().IsActionAllowed(StandardRunnerAction::Jump); };
  ASSERT_TRUE(Comes([&] { return !canJump(); }, 20));
  IRunnerGameLifetime::ShowPerkChoicePopup();
  Game.Run(5);
  scenes->FindAny<PerkChoice::PerkOptionWidget>()->Owner().FindInChildren<Button>()->Click();
  int deaf = 0;  // frames at running speed without input
  ASSERT_TRUE(Comes(
      [&] {
        deaf += Time::Scale() > 0.2f && !canJump();
        return !Lessons().IsRunning();
      },
      30));
  EXPECT_LT(deaf, 10);
}

TEST_F(HubLessons, SpeakOfAFreeGiftOnlyWhileOneCanBeTaken) {
  const CSharpBooleanExpression& comes = assets->Find<FTUESequenceData>("tutorial/shopFTUE")->Preconditions;
  ASSERT_TRUE(comes.Resolve());
  auto& shop = Service<Shop::ShopService>();
  const Task<bool> taken = shop.Purchaser().PurchaseItem({.WareId = "Gold_Free"});
  ASSERT_TRUE(Comes([&] { return taken.Done(); }));
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::MainHub); }, 30));
  Game.Run(1);
  EXPECT_FALSE(comes.Resolve());
}

TEST_F(HubLessons, PointAtNeitherMapNorSeasonWhileAnEggIsReady) {
  auto& nest = Service<services::UnlockablesSystem>();
  const auto comes = [](const char* id) { return assets->Find<FTUESequenceData>(id)->Preconditions.Resolve(); };
  EXPECT_TRUE(comes("tutorial/mapFTUE") && comes("tutorial/seasonFTUE"));
  const Task<> warm = nest.Start(nest.Slots()[0].InstanceId);
  ASSERT_TRUE(Comes([&] { return warm.Done(); }));
  EXPECT_TRUE(comes("tutorial/mapFTUE") && comes("tutorial/seasonFTUE"));
  Service<services::NakamaSystem>().Outbox().SendPrepared(nlohmann::ordered_json::array({nest.PrepareShorterWaits(1)}));
  const Task<> hurried = nest.Refresh();
  ASSERT_TRUE(Comes([&] { return hurried.Done() && nest.Slots()[0].CanClaim; }));
  EXPECT_FALSE(comes("tutorial/mapFTUE") || comes("tutorial/seasonFTUE"));
}

}  // namespace
}  // namespace Vantor::FTUE
