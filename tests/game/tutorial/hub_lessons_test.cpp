/*
 * Follows the lessons of the hub, and those about the pet in a run, with taps and keys as a player
 * would. HubLessons brings a player with coins, an egg, a pet and a piece of gear to the hub. Most
 * tests then trigger a sequence by its asset, wait until the overlay points at something, act, and
 * ask FTUEManager whether the sequence still runs or is completed. Overlay and manager are single
 * objects that change from frame to frame, hence the waits between an act and its check. Some
 * tests hand over a collection, from which the manager may begin a lesson itself.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/json_text.h"
#include "engine/input/input.h"
#include "engine/objects/layers.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/canvas_group.h"
#include "framework/objects/part_of.h"
#include "game/gear/gear_helper.h"
#include "game/hub/navigation_bar.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/quests/daily_quests_service.h"
#include "game/shop/shop_service.h"
#include "game/track/runner/runner_pawn_action_controller.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/preconditions.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/things_to_press.h"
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
  // Words count once the overlay is fully faded in; at an alpha below 1 this still says no.
  static bool HasWords() {
    return Overlay().Child("Message")->ActiveInScene() && PartOf<CanvasGroup>(Overlay()).Alpha() == 1;
  }
  static bool IsLitUp() { return LitUp().ActiveItself(); }
  // Needs an active target that is a button: a cast to a reference throws std::bad_cast for
  // another kind.
  static const SceneObject& PointedAt() {
    return dynamic_cast<const FTUEButtonActionTarget&>(*Lessons().ActiveTarget()).LinkedButton().Owner();
  }
  static bool PointsAtSomething() { return IsLitUp() || Overlay().Child("Gesture")->Child(0); }
};

struct HubLesson : HubLessons, testing::WithParamInterface<const char*> {
  void SetUp() override {
    HubLessons::SetUp();
    // The parameter is a const char*; string_view compares the letters, where == on two pointers
    // would compare addresses. The lesson about quests needs something finished before there is a
    // gift to fetch.
    if (GetParam() == std::string_view("quests")) FinishAQuest();
  }
};
INSTANTIATE_TEST_SUITE_P(About, HubLesson, testing::Values("pets", "nest", "shop", "gear", "season", "map", "quests"));

TEST_P(HubLesson, CanBeFollowedByTouchesAlone) {
  const std::string id = GetParam() + std::string("FTUE");
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/" + id));
  const int steps = static_cast<int>(assets->Find<FTUESequenceData>("tutorial/" + id)->FlowSteps.size());
  for (int step = 0; step < steps; ++step) {
    ASSERT_TRUE(Comes(&PointsAtSomething)) << "step " << step;
    Tap(PointedAt());
    // Gives the tap time to move the lesson on, so that the next wait does not take the light of
    // this step for the next one.
    Game.Run(0.2);
  }
  EXPECT_TRUE(Comes([] { return !Lessons().IsRunning(); }));
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted(id));
  EXPECT_FALSE(PointsAtSomething());
}

TEST_P(HubLesson, LetsThePlayerPressNothingElseUntilHeGoesBackAndThenComesAgain) {
  const std::string id = GetParam() + std::string("FTUE");
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/" + id));
  ASSERT_TRUE(Comes(&IsLitUp));
  Game.Run(1);
  // A tap on Run must go nowhere while another button is lit: the lesson stays and no run begins.
  // Escape then ends it without marking it as completed, so it can come again, and a run can be
  // started once more.
  Tap(*Screen().Child("Run"));
  Game.Run(1);
  EXPECT_EQ(Lessons().ActiveSequenceId(), id);
  EXPECT_FALSE(Lessons().InRun());
  Press(Key::Escape);
  EXPECT_FALSE(Lessons().IsRunning());
  EXPECT_FALSE(FTUEManager::SequenceAlreadyCompleted(id));
  EXPECT_TRUE(RunComes());
}

TEST_P(HubLesson, CoversNeitherItsButtonNorItsFinger) {
  for (const glm::ivec2 window : {glm::ivec2(540, 960), glm::ivec2(1280, 720)}) {
    engine::renderer->SetSize(window.x, window.y);
    // The lesson of the first window is still open when the second size is set; it is closed so
    // that it can begin again in the new shape.
    Lessons().TryForceExitActiveSequence();
    Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(std::string("tutorial/") + GetParam() + "FTUE"));
    ASSERT_TRUE(Comes(&HasWords));
    Game.Run(1);
    const engine::Rect words = UI::PlaceOf(*Overlay().Child("Message"));
    for (const SceneObject* const part :
         std::initializer_list<const SceneObject*>{&LitUp(), scenes->FindByName("Finger")}) {
      // A turned finger can have its corner 0 to the right of or above corner 2, so the lower and
      // higher bounds are sorted first.
      const auto corners = PartOf<engine::RectTransform>(*part).WorldCorners();  // of a finger that may be turned
      const Vec2 min = glm::min(Vec2(corners[0]), Vec2(corners[2])), max = glm::max(Vec2(corners[0]), Vec2(corners[2]));
      // The width and height shared by both boxes. They overlap only if both are above 0: 50 wide
      // but -20 high is two boxes one above the other, and the smaller value, -20, passes. Edges
      // that touch give 0 and pass too.
      const Vec2 shared = glm::min(words.Max, max) - glm::max(words.Min, min);
      EXPECT_LE(std::min(shared.x, shared.y), 0) << part->Name() << " in " << window.x;
    }
  }
}

TEST_P(HubLesson, StandsWithinTheScreenFromItsFirstMoment) {
  engine::renderer->SetSize(540, 1170);
  Game.Run(0.5);
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(std::string("tutorial/") + GetParam() + "FTUE"));
  ASSERT_TRUE(Comes(&HasWords));
  // Looks at 60 frames in a row from the first with full words, since a part that slides in could
  // stick out at the start and be right at the end. Only left and right are checked.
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

TEST_F(HubLessons, EnterPressesWhatTheyPointAt) {
  Press(Key::DownArrow);  // keys are used
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  const std::size_t steps = assets->Find<FTUESequenceData>("tutorial/petsFTUE")->FlowSteps.size();
  for (std::size_t step = 0; step < steps; ++step) {
    ASSERT_TRUE(Comes(&IsLitUp)) << "step " << step;
    Game.Run(0.4);
    // Enter is pressed without moving to the button first; the lesson itself has to bring the
    // choice to what it lights up.
    Press(Key::Enter);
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
  // The walk begins on the main hub, so the first round is let through; later the hub ends it, and
  // 8 presses are the limit if it is not reached. A screen is noted before the press and only when
  // it differs from the last one, so the hub at the end is missing from the list and is checked by
  // itself.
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
  // Three quick presses may carry the player past the button that the lesson means. It need not
  // find its way from there, but after a return home it has to light something up or end.
  const auto goesOn = [] { return IsLitUp() || !Lessons().IsRunning(); };
  if (!Comes(goesOn, 5)) Service<UI::UIManager>().GoHome();
  EXPECT_TRUE(Comes(goesOn, 5)) << "it waits for a button that is gone";
}

TEST_F(HubLessons, OfQuestsEndOnceTheGiftIsTakenEvenBeforeTheyPointAtIt) {
  FinishAQuest();
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/questsFTUE"));
  ASSERT_TRUE(Comes(&IsLitUp));
  Tap(PointedAt());
  const auto taken = Service<Quests::DailyQuestsService>().Claim("");
  ASSERT_TRUE(Comes([&] { return taken.Done(); }));
  EXPECT_TRUE(Comes([] { return !Lessons().IsRunning(); }, 3));
  EXPECT_EQ(Top(), UI::ViewId::DailyQuests);
}

TEST_F(HubLessons, PointAtAnEggToWarmAlsoIfItCostsCoins) {
  auto& nest = Service<services::UnlockablesSystem>();
  // Each act on the nest is a task that may end some frames later, and the next act builds on its
  // result, so each is waited for.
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
  EXPECT_TRUE(Comes(&PointsAtSomething));
  EXPECT_FALSE(IsLitUp()) << "the player may keep his coins";
  Press(Key::Escape);
  EXPECT_TRUE(LooksAt(UI::ViewId::MainHub));
}

TEST_F(HubLessons, NameTheDeviceInHand) {
  auto& overlay = *FTUEHighlightOverlay::Instance();
  overlay.ShowMessage("{0} left", FTUEHighlightMessagePosition::Center);
  const std::tuple<const char*, float, const char*> devices[] = {{"<Keyboard>/leftArrow", 1, "Press left"},
                                                                 {"<Gamepad>/leftStick/left", -1, "Push left"}};
  const auto words = [&] { return overlay.Owner().Child("Message/Text")->Find<Label>()->Text(); };
  for (const auto& [path, value, expected] : devices) {
    // Goes back to touch first, so each device has to change the words from "Swipe" and not from
    // those of the device before.
    Tap(Vec2(1, 1));
    EXPECT_EQ(words(), "Swipe left");
    input->Send(engine::ControlsAt(path)[0].Control, value, Time::Real());
    Game.Frames(2);
    EXPECT_EQ(words(), expected);
    // Lets go of the control, or it would still be held when the next device has its turn.
    input->Send(engine::ControlsAt(path)[0].Control, 0, Time::Real());
  }
}

TEST_F(HubLessons, ShowOnANewMapWhereToRunFirst) {
  const auto lessons = Make<FTUECollectionData>();
  for (const char* const id : {"tutorial/mapFTUE", "tutorial/mapCellFTUE"})
    lessons->FTUESequenceList.emplace_back(assets->Find<FTUESequenceData>(id));
  Lessons().SetFTUECollection(lessons.get());
  Lessons().TriggerFTUE(lessons->FTUESequenceList.front());
  ASSERT_TRUE(Comes(&IsLitUp));
  Tap(LitUp());
  // Nothing here triggers the second lesson; it has to follow from the collection once the first
  // is done.
  ASSERT_TRUE(Comes([] { return Lessons().ActiveSequenceId() == "mapCellFTUE" && IsLitUp(); }));
  Game.Run(1);
  Tap(LitUp());
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::CellInfoPopup; }));
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("mapCellFTUE"));
}

TEST_F(HubLessons, OfTheMapLeavePopupsToBeRead) {
  Service<UI::UIManager>().LoadView(UI::ViewId::ExplorationScoutMenu);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::ExplorationScoutMenu; }));
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/mapCellFTUE"));
  ASSERT_TRUE(Comes([] { return IsLitUp() && HasWords(); }));
  Service<UI::UIManager>().LoadView(UI::ViewId::CellInfoPopup);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::CellInfoPopup; }));
  Game.Frames(2);
  EXPECT_FALSE(HasWords());
}

TEST_F(HubLessons, OfHomeDoNotBeginWhileAnotherPageOpens) {
  const auto lessons = Make<FTUECollectionData>();
  lessons->FTUESequenceList.emplace_back(assets->Find<FTUESequenceData>("tutorial/petsFTUE"));
  Lessons().SetFTUECollection(lessons.get());
  Service<UI::UIManager>().LoadView(UI::ViewId::DailyQuests);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::DailyQuests; }));
  Game.Run(1);
  // The lesson about pets is offered but must not begin, since the daily quests are on top and not
  // the home page.
  EXPECT_FALSE(Lessons().IsRunning());
}

struct WordsOnTheRoad : HubLessons {
  void SetUp() override {
    HubLessons::SetUp();
    ASSERT_TRUE(RunComes());
    Game.Run(1);
    // A lesson of its own, with one note and a stall of 4 seconds, so that the words are still due
    // when the test opens a screen over them.
    OverwriteFromJson(R"({"SequenceId": "words", "FlowSteps": [{"PreStepList": [
        {"type": "FTUENoteCodeStep", "Message": "Tutorial_Fork"}, {"type": "StallForSecondsCodeStep", "TimeToWait": 4}
    ]}]})",
                      *lesson);
    Lessons().TriggerFTUE(lesson.get());
    ASSERT_TRUE(Comes(&HasWords));
  }
  // The manager was given a bare pointer to `lesson`. TearDown comes before the fixture's members
  // are destroyed, so the lesson ends while its data is still there.
  void TearDown() override { Lessons().TryForceExitActiveSequence(); }
  const engine::Owned<FTUESequenceData> lesson = Make<FTUESequenceData>();
};

TEST_F(WordsOnTheRoad, AreNotSeenOverAQuestion) {
  Service<UI::UIManager>().LoadView(UI::ViewId::Options);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::Options; }));
  Game.Frames(1);
  EXPECT_FALSE(HasWords());
}

TEST_F(HubLessons, OfThePetHoldTheRunUntilItIsCalledAndEndWithItsHelp) {
  ASSERT_TRUE(RunComes());
  Pets::ActivePetSystem& pet = *IRunnerGameLifetime::ActiveInstance()->ActivePet();
  pet.AddPetFood(1000);
  Lessons().TriggerFTUE(assets->Find<FTUESequenceData>("tutorial/petReadyFTUE"));
  ASSERT_TRUE(Comes([] { return Time::Scale() == 0; }, 20));
  // Waits without a touch to see that time does not start by itself; the tap in the middle of the
  // screen then calls the pet and sets it going within a frame.
  Game.Run(3);
  EXPECT_TRUE(HasWords());
  EXPECT_EQ(Time::Scale(), 0);
  Tap(ui->ScreenSize() / 2.f);
  Game.Frames(1);
  EXPECT_TRUE(pet.IsActivated());
  EXPECT_EQ(Time::Scale(), 1);
  ASSERT_TRUE(Comes(&HasWords)) << "how it helps";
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
  // Taken off again, so that only the banner can make the last answer false.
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
  // Waits until the jump is forbidden, so that the perk choice falls in the middle of the lesson.
  ASSERT_TRUE(Comes([&] { return !canJump(); }, 20));
  IRunnerGameLifetime::ShowPerkChoicePopup();
  Game.Run(5);
  scenes->FindAny<PerkChoice::PerkOptionWidget>()->Owner().FindInChildren<Button>()->Click();
  // The jump may be forbidden only while time almost stands: 0.1 and no jump passes, 1 and no jump
  // fails. The check comes before each of the 180 frames, so it also covers the moment right after
  // the card is chosen.
  for (int frame = 0; frame < 180; ++frame, Game.Frames(1)) EXPECT_TRUE(Time::Scale() < 0.2f || canJump());
  Tap(ui->ScreenSize() / 2.f);
  EXPECT_TRUE(Comes([&] { return canJump() && Time::Scale() == 1; }));
}

TEST_F(HubLessons, SpeakOfAFreeGiftOnlyWhileOneCanBeTaken) {
  // A reference to the condition in the asset, so Resolve can be asked before and after the gift
  // is taken. The first answer must be yes, or the no at the end would prove nothing.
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
  // The shorter wait is sent through the outbox and the nest is then refreshed; the test goes on
  // once that task is done and the egg can be claimed.
  Service<services::NakamaSystem>().Outbox().SendPrepared(nlohmann::ordered_json::array({nest.PrepareShorterWaits(1)}));
  const Task<> hurried = nest.Refresh();
  ASSERT_TRUE(Comes([&] { return hurried.Done() && nest.Slots()[0].CanClaim; }));
  // Both must be false here, as the negated || demands; with && one of them could still be true.
  EXPECT_FALSE(comes("tutorial/mapFTUE") || comes("tutorial/seasonFTUE"));
}

}  // namespace
}  // namespace Vantor::FTUE
