/*
 * Plays the whole game, from the hub through the pets screen into a run, and checks what pets do
 * and what the screens say of them. The tests wait for the hub, get pets through Get, and mostly
 * open the pets screen, where they tap or press keys. Services and screens answer later, so
 * results are awaited with Comes before they are checked. A disabled test at the end plays many
 * roads to measure what a pet is worth.
 */
#include <algorithm>
#include <array>
#include <cstdlib>

#include "engine/animation/animator.h"
#include "engine/physics/queries.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "from_environment.h"
#include "game/coin_meter.h"
#include "game/layer_masks.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/hub/ui_pet_hub_view.h"
#include "game/pets/pet_controller.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/runner/camera/main_camera.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/ui/framework/view_id.h"
#include "pets/pet_of.h"
#include "run/player/run_player.h"

namespace Vantor::Pets {
namespace {

struct PetsInTheGame : WholeRun {
  static VNTBackpack& Bag() { return VNTPlayerData::Instance()->Backpack(); }
  // Waits until the bag holds the new pets and one is equipped, so a test may use GetEquippedPet
  // straight afterwards. It counts entries, not amounts: with one pet in the bag and one entry
  // more, it waits for 2. So each entry should be one pet. The sum is taken first, because the
  // grant moves the list away.
  bool Get(Amounts items) {
    const std::size_t before = Bag().Pets().size() + items.size();
    const auto granted = Service<InventorySystem>().Grant(std::move(items));
    return Comes([&] { return granted.Done() && Bag().Pets().size() == before && Bag().GetEquippedPet(); });
  }
};

TEST_F(PetsInTheGame, LeadOnFromTheirScreenWhileThereIsOnlyOne) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  const SceneObject& buttons = *View<UI::UI_PetHubView>()->Owner().Child("ActivePetView/Panel/Buttons");
  EXPECT_FALSE(buttons.Child("OpenSelectViewButton")->Find<Button>()->IsInteractable()) << "there is nobody to choose";
  EXPECT_FALSE(buttons.Child("MergeButton")->Find<Button>()->IsInteractable()) << "there is nobody to learn from";
  Game.Run(0.5);
  // With neither button to press, Enter has to lead out of the screen, back to the hub.
  PressKey(Key::Enter);
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::MainHub; }));
}

TEST_F(PetsInTheGame, WaitAtTheRunnersBodyIfTheSettingsSaySo) {
  // Set before the hub comes, so that it already holds when the pet is placed.
  assets->Find<PetsSystemSettings>("account/pets")->AttachPetToBodyDuringHub = true;
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  Game.Run(2);
  const SceneObject& pet = scenes->FindAny<PetController>()->Owner();
  const Vec3 away = pet.Position() - Runner().Position();
  EXPECT_LT(Length(away), 0.3f);
  // Exactly opposite directions give -1; the limit of -0.99 leaves about 8 degrees of play. So the
  // pet has to face the other way from the runner.
  EXPECT_LT(Dot(pet.Forward(), Runner().Owner().Forward()), -0.99f);
}

TEST_F(PetsInTheGame, AreCalledByWhatThePlayerUsesNow) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  // Reads the label anew at each call, because its text has to change with the player's input
  // while the screen stays open.
  const auto words = [] {
    return View<UI::UI_PetHubView>()->Owner().Child("ActivePetView/Panel/Call")->FindInChildren<Label>()->Text();
  };
  Tap(0.5f * ui->ScreenSize());
  EXPECT_THAT(words(), testing::HasSubstr("Tap"));
  PressKey(Key::UpArrow);
  EXPECT_THAT(words(), testing::HasSubstr("shift"));
}

TEST_F(PetsInTheGame, HaveNoHeadingForTraitsIfTheyWereBornWithNone) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  // Shows the same pet twice, first with no traits and then with one. The screen is closed at the
  // end of each round, so the next one opens it with the item just saved.
  for (const char* const trait : {"", "Trait_Tips"}) {
    const std::string pet = Bag().GetEquippedPet()->Item()->InstanceId();
    const auto saved = Service<InventorySystem>().Update({{pet, {.Strings = {{"Traits", trait}}}}});
    ASSERT_TRUE(Comes([&] { return saved.Done(); }));
    Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
    ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
    const SceneObject& traits = *View<UI::UI_PetHubView>()->Owner().Child("ActivePetView/Panel/Powers/Born");
    EXPECT_EQ(traits.ActiveInScene(), *trait != 0) << trait;
    Game.Run(0.5);
    PressKey(Key::Escape);
    ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::MainHub; }));
  }
}

TEST_F(PetsInTheGame, HopWhenTouchedOnTheirScreen) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  Game.Run(2);
  const SceneObject& pet = scenes->FindAny<PetController>()->Owner();
  const auto hops = [&] {
    return pet.FindInChildren<Animator>()->CurrentState().ShortNameHash == Animator::StringToHash("Hop");
  };
  // Checked before the tap, so that a pet which hops by itself does not pass for one that was
  // touched.
  EXPECT_FALSE(hops());
  // Turns the middle of the pet's mesh into a point on the screen, so the tap follows the pet
  // wherever the camera shows it.
  Tap(Vec2(Camera::Main()->ScreenPoint(pet.FindInChildren<MeshRenderer>()->WorldBounds().Centre)));
  Game.Run(0.2);
  EXPECT_TRUE(hops());
}

TEST_F(PetsInTheGame, ThatKnowTheSameCannotBeMerged) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  ASSERT_TRUE(Get({{"pet_cloudcalf", 1}}));
  Entries<ItemProperties> same;
  // Overwrites the perks they were born with, so that neither has anything to teach the other.
  for (const auto& pet : Bag().Pets())
    same.emplace_back(pet->Item()->InstanceId(), ItemProperties{.Strings = {{"Perks", "Perk_DeepPockets"}}});
  const auto saved = Service<InventorySystem>().Update(same);
  ASSERT_TRUE(Comes([&] { return saved.Done(); }));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  const auto& screen = *View<UI::UI_PetHubView>();
  // The merge view may still be opened; it is the button to hold that has to be off.
  Press(screen, "ActivePetView/Panel/Buttons/MergeButton");
  Game.Run(1.5);
  EXPECT_FALSE(screen.Owner().FindInChildren<UI::DonorPetInfoCard>()->HoldToPressButton().IsInteractable());
}

TEST_F(PetsInTheGame, AreChosenAndLearnOnTheirScreen) {
  ASSERT_TRUE(HubComes());
  // Got one after the other: Get returns once a pet is equipped, so the moth already comes along
  // when the calf arrives, and the calf is left to be chosen.
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  ASSERT_TRUE(Get({{"pet_cloudcalf", 1}}));  // another kind, with other perks to learn
  Service<services::EconomySystem>().Grant({{"coins", 5000}});
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  const auto& screen = *View<UI::UI_PetHubView>();

  const SceneObject& first = *screen.Owner().Child("ActivePetView/Panel/Buttons");
  EXPECT_TRUE(first.Child("OpenSelectViewButton/CallToAction")->ActiveInScene()) << "there is a new pet";
  Press(screen, "ActivePetView/Panel/Buttons/OpenSelectViewButton");
  Game.Run(1.5);
  const SceneObject& cards = *screen.Owner().Child("PetSelectionView/ScrollView/Sheet/Window/Content/Cards");
  EXPECT_TRUE(cards.Child(0)->Child("Ring")->ActiveInScene()) << "the one that comes along";
  Tap(*cards.Child(1)->Child("Art"));
  // The choice has to arrive in the bag first, then lead back to the first view, and also reach
  // the active pet system.
  ASSERT_TRUE(Comes([] { return Bag().GetEquippedPet()->Data().Name == "pet_cloudcalf"; }));
  EXPECT_TRUE(Comes([&] { return first.ActiveInScene() && !cards.ActiveInScene(); })) << "leads back";
  EXPECT_EQ(RunnerGameLifetime::Active()->ActivePet()->CurrentPet()->Data().Name, "pet_cloudcalf");
  EXPECT_FALSE(first.Child("OpenSelectViewButton/CallToAction")->ActiveInScene());

  Press(screen, "ActivePetView/Panel/Buttons/MergeButton");
  Game.Run(1.5);
  // Worked out before the merge, which takes the donor out of the bag. The first pet teaches and
  // the equipped one learns. An empty result means there is nothing to pass on, so the rest is
  // skipped.
  const std::string lesson = PetMergeUtilities::TryGetPerkToDonate(*Bag().Pets()[0], *Bag().GetEquippedPet());
  if (lesson.empty()) GTEST_SKIP() << "both were born with the same perk";
  const int coins = VNTPlayerData::Instance()->Wallet().Coins();
  auto& donor = *screen.Owner().FindInChildren<UI::DonorPetInfoCard>();
  EXPECT_TRUE(donor.HoldToPressButton().IsInteractable());
  // Calls what a finished hold calls, so the test need not keep the button pressed.
  donor.HoldToPressButton().OnHoldComplete();
  ASSERT_TRUE(Comes([] { return Bag().Pets().size() == 1; }));
  EXPECT_EQ(Bag().Pets()[0]->GetPerkNames(false).back(), lesson);
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().Coins(), coins - 800) << "the price of the pet that learns";
  Game.Run(1);
  PressKey(Key::Escape);  // closes the fanfare
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; })) << "there is nobody left to learn from";
}

TEST_F(PetsInTheGame, StayAtHomeAlsoAfterALookAtThoseThatTeach) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}, {"pet_cloudcalf", 1}}));
  Entries<ItemProperties> perks;  // each can teach the other something
  // The list is still empty when the entry for the first pet is made, but not for the second, so
  // one gets Perk_Magnet and the other Perk_Treats.
  for (const auto& pet : Bag().Pets())
    perks.push_back(
        {pet->Item()->InstanceId(), {.Strings = {{"Perks", perks.empty() ? "Perk_Magnet" : "Perk_Treats"}}}});
  const auto saved = Service<InventorySystem>().Update(perks);
  ASSERT_TRUE(Comes([&] { return saved.Done(); }));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  const SceneObject& screen = View<UI::UI_PetHubView>()->Owner();
  Tap(*screen.Child("ActivePetView/Panel/Buttons/MergeButton"));
  Game.Run(1.5);
  // Leaves the merge view again; the equipped pet must still be free to be sent home through the
  // popup afterwards.
  PressKey(Key::Escape);
  Game.Run(1.5);
  Tap(*screen.Child("ActivePetView/AboutButton"));
  Game.Run(1);
  Tap(*screen.Child("Popup/Buttons/BtnUnequip"));
  EXPECT_TRUE(Comes([] { return !Bag().GetEquippedPet(); }));
  // Lets the game go on without an equipped pet, so that what the screen does after the change is
  // covered too.
  Game.Run(1);
}

TEST_F(PetsInTheGame, AreDescribedWithTheirLatestPerkFirst) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  // New perks go to the end of the list, so Perk_Treats is the later one and has to be shown above
  // Perk_Magnet. Perks come before traits, each group under its heading.
  const ItemProperties powers{.Strings = {{"Perks", "Perk_Magnet,Perk_Treats"}, {"Traits", "Trait_Tips"}}};
  const auto saved = Service<InventorySystem>().Update({{Bag().GetEquippedPet()->Item()->InstanceId(), powers}});
  ASSERT_TRUE(Comes([&] { return saved.Done(); }));
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  const auto& screen = *View<UI::UI_PetHubView>();
  Press(screen, "ActivePetView/AboutButton");
  Game.Frames(2);
  std::vector<std::string> list;
  for (const Label* const line : screen.Owner().Child("Popup/Powers")->FindAllInChildren<Label>())
    list.push_back(line->Text());
  const std::vector<std::string> expected{texts->Find("Pets_Perks"), texts->Find("Perk_Treats"),
                                          texts->Find("Perk_Magnet"), texts->Find("Pets_Traits"),
                                          texts->Find("Trait_Tips_TITLE")};
  EXPECT_EQ(list, expected);
  Press(screen, "Popup/Buttons/BtnUnequip");
  EXPECT_TRUE(Comes([] { return !Bag().GetEquippedPet(); }));
  Game.Frames(2);
  // The button is off while the only pet is equipped, but has to come back once that pet stays at
  // home.
  const SceneObject& choose = *screen.Owner().Child("ActivePetView/Panel/Buttons/OpenSelectViewButton");
  EXPECT_TRUE(choose.Find<Button>()->IsInteractable()) << "else it would stay at home for ever";
}

TEST_F(PetsInTheGame, LetTheRunnerComeBackInTimeForARun) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  const Vec3 place = Runner().Position();
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  Game.Run(2);
  // Makes sure that the screen did move the runner; otherwise the check at the end would prove
  // nothing.
  EXPECT_GT(Distance(Runner().Position(), place), 2);
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::MainHub; }));
  ASSERT_TRUE(RunComes());
  // Compares just the place across the road, since the run takes him forward.
  EXPECT_NEAR(Runner().Position().x, place.x, 0.01f);
}

TEST_F(PetsInTheGame, HelpForTheSecondsThatTheirScreenSaysAlsoOnceATalentMakesThemMore) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_mossmoth", 1}}));
  // The percentages are added up: 10 s and 50% make 15 s. One applied after the other would make
  // 15.6 s.
  VNTPlayerData::Instance()->SetAcquiredTalentsIdsList({3, 14});  // 20 and 30% longer than 10 s
  Service<UI::UIManager>().LoadView(UI::ViewId::Pets);
  ASSERT_TRUE(Comes([] { return View<UI::UI_PetHubView>() && View<UI::UI_PetHubView>()->Shown(); }));
  const SceneObject& power = *View<UI::UI_PetHubView>()->Owner().Child("ActivePetView/Panel/Core");
  // A no-break space joins the number to its unit; a plain space would not match.
  EXPECT_THAT(power.FindInChildren<Label>()->Text(), testing::HasSubstr(" 15\u00a0s."));
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::MainHub; }));
  ASSERT_TRUE(RunComes());
  ActivePetSystem& pet = *RunnerGameLifetime::Active()->ActivePet();
  // Filled up first, so that the pet can be called and the share left can be reckoned from a full
  // store.
  pet.SetAmount(pet.MaxFillValue());
  ASSERT_TRUE(pet.ActivatePet());
  Game.Run(1.5);
  // After 1.5 of 15 s a tenth is used up, which leaves 0.9. Without the talents it would be 0.85,
  // outside the tolerance.
  EXPECT_NEAR(pet.CurrentFillPercent(), 0.9f, 0.01f);
  View<UI::RunnerPawnHUD>()->GamePaused();
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
  const SceneObject& menu = View<UI::PauseMenu>()->Owner();
  const SceneObject& traits = *menu.Child("PausePanel/ActiveTraits");
  // The last icon is that of the pet's power, and its tooltip has to name the same 15 s as the
  // pets screen.
  traits.FindAllInChildren<UI::PowerIconWithTooltip>().back()->OpenTooltip();
  const auto& words = *menu.Child("Tooltip/Shown/Place/Bubble/Details/Texts/Description")->Find<Label>();
  EXPECT_THAT(words.Text(), testing::HasSubstr(" 15\u00a0s."));
}

TEST_F(PetsInTheGame, ShowBeforeItEndsThatTheirProtectionEnds) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_cloudcalf", 1}}));
  ASSERT_TRUE(RunComes());
  ActivePetSystem& pet = *RunnerGameLifetime::Active()->ActivePet();
  pet.AddPetFood(1000);
  // Calls the pet again and again until it starts to help.
  ASSERT_TRUE(Comes([&] { return pet.ActivatePet(); }));
  // Takes the opacity of the fresnel colour on the runner's material as the strength of the glow.
  const auto glow = [] {
    return Runner().Owner().FindInChildren<FigureRenderer>()->OwnMaterial().Values.Colour("_FresnelColor").A;
  };
  Game.Run(2);
  const float whole = glow();
  // In the last 0.2 s the pet still helps, but the glow has to be below 60% of what it was after 2
  // s. So the fading must begin before the protection ends.
  ASSERT_TRUE(Comes([&] { return pet.SecondsLeft() < 0.2f; }, 20));
  EXPECT_TRUE(pet.IsActivated());
  EXPECT_LT(glow(), 0.6f * whole);
}

TEST_F(PetsInTheGame, ExplainTheirFirstHelp) {
  ASSERT_TRUE(HubComes());
  for (const auto& [kind, trait] : TraitsOfPets()) ASSERT_TRUE(Get({{kind, 1}}));
  // For a pet with the shield this gives "Tutorial_Trait_ObstacleShield", the key of the line
  // shown at its first help.
  const auto whatItDoes = [](const Pet& pet) { return "Tutorial_" + pet.CorePower().TraitID(); };
  for (const auto& pet : Bag().Pets()) {
    EXPECT_LT(texts->Find(whatItDoes(*pet)).size(), 32u) << pet->Data().Name << ": one short line";
  }
  ASSERT_TRUE(HubComesAnew(7, "mossvale"));
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  FTUE::FTUEManager::Find()->SetFTUECollection(assets->Find<FTUE::FTUECollectionData>("tutorial/default"));
  ActivePetSystem& pet = *RunnerGameLifetime::Active()->ActivePet();
  pet.AddAmount(pet.MaxFillValue());
  ASSERT_TRUE(pet.ActivatePet());
  const std::string line = texts->Find(whatItDoes(*pet.CurrentPet()));
  // The message has to be visible as well as right: the words alone, in a hidden overlay, do not
  // count.
  EXPECT_TRUE(Comes([&] {
    const SceneObject* const said = FTUE::FTUEHighlightOverlay::Instance()->Owner().Child("Message");
    return said->ActiveInScene() && said->Child("Text")->Find<Label>()->Text() == line;
  })) << line;
}

// The camera flies past the runner, to its place behind him.
TEST_F(PetsInTheGame, DoNotHideTheRunnerWhenARunBegins) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"pet_lanternfly", 1}}));
  ASSERT_TRUE(HubComesAnew(1, "mossvale"));
  float nearest = 10;  // metres from the pet to the lines from the camera to the runner, if it is in front of him
  double begun = 0;
  // Presses the button itself instead of using RunComes, because the time until the run begins is
  // what has to be watched.
  ExplorationController::Instance()->HUD()->ExploreButtonClicked();
  // Measures at each look and gives true only 2 s after the run has begun, so the camera's flight
  // is covered to its end.
  EXPECT_TRUE(Comes([&] {
    const auto pet = scenes->FindAny<PetController>();
    const Vec3 eye = MainCamera::Instance()->Owner().Position(), toPet = pet->Owner().Position() - eye;
    for (const float height : {1.1f, 1.6f}) {  // chest and head
      const Vec3 toRunner = Runner().Position() + Up * height - eye, ahead = glm::normalize(toRunner);
      // How far along the line of sight the pet is; the rest of toPet is its distance from that
      // line. A pet 3 m ahead and 1 m aside gives 3 here and a distance of 1. Behind the camera or
      // beyond the runner it cannot hide him, so it is left out.
      const float along = Dot(toPet, ahead);
      if (pet->Visible() && along > 0 && along < Length(toRunner))
        nearest = std::min(nearest, Length(toPet - ahead * along));
    }
    // Zero stands for a run that has not begun, so the time is noted just once.
    if (begun == 0 && RunnerGameLifetime::Active()->IsRunning()) begun = Time::Now();
    return begun > 0 && Time::Now() > begun + 2;
  }));
  EXPECT_GT(nearest, 0.5f);
}

// A visible pet has to be near its runner, and not inside a wall.
bool IsWhereItShouldBe(const PetController& pet, const RunnerPawnExtension& runner) {
  constexpr float Near = 4;  // metres
  constexpr float Core = 0.1f;  // radius of its body; wings may touch a wall
  // Four places are enough, as a single collider already tells that the pet is inside something.
  std::array<ColliderRef, 4> met;
  const Vec3 place = pet.Owner().Position();
  // A hidden pet may be anywhere. Triggers are ignored, because they are zones that a pet may fly
  // through.
  return !pet.Visible() ||
         (Distance(place, runner.Position()) < Near &&
          OverlapSphere(place, Core, met, LayerMasks::Ground | LayerMasks::Obstacles, Triggers::Ignore).empty());
}

// Measures what a pet is worth: PET=pet_mossmoth SEEDS=20 plays that many roads for a minute each, LAND=sands in
// another land. Without PET the runner is alone, for comparison.
TEST_F(PetsInTheGame, DISABLED_TellHowMuchTheyHelp) {
  // Null if PET is not set; then no pet is granted and the result is printed for "nobody".
  const char* const kind = std::getenv("PET");
  int score = 0, metres = 0, lost = 0, calls = 0, astray = 0;
  ASSERT_TRUE(HubComes());
  if (kind) ASSERT_TRUE(Get({{kind, 1}}));
  for (int seed = 1; seed <= FromEnvironment("SEEDS", 20); ++seed) {
    ASSERT_TRUE(HubComesAnew(seed, FromEnvironment("LAND", "mossvale")));
    ASSERT_TRUE(RunComes());
    const int hearts = Runner().Health().HitPointsRemaining();
    RunPlayer player(RunPlayer::Plays, seed);
    double nextTap = 0;
    // Steps of 1/60 s, so 60 seconds make 3600 frames for a road, or fewer if the runner dies.
    for (int frame = 0; frame < 60 * FromEnvironment("SECONDS_EACH", 60) && !Runner().Health().IsDead(); ++frame) {
      player.Think();
      ActivePetSystem* const pet = RunnerGameLifetime::Active()->ActivePet();
      // Tried in each frame but counted just when it succeeds, so calls tells how often the pet
      // began to help.
      if (pet && pet->ActivatePet()) ++calls;
      // Taps every 2 s while the pet helps, since manual shots wait for a tap.
      if (pet && pet->IsActivated() && Time::Now() > nextTap) {
        GameEventSystem::Report(CoreEvents::TapGesture);
        nextTap = Time::Now() + 2;
      }
      // Healing at once keeps a lost heart from being counted again in the next frame.
      if (const int missing = hearts - Runner().Health().HitPointsRemaining(); missing > 0) {
        lost += missing;
        Runner().PawnHealth().FullHeal();
      }
      Service<ICoinMeter>().SetFillAmountToEmpty(false);  // perks would add more chance than the pet's effect
      Game.Step(1 / 60.0);
      // Looks after the step, when pet and runner have moved. It counts frames, so a second inside
      // a wall adds 60.
      if (pet && pet->ActivePet() && !IsWhereItShouldBe(*pet->ActivePet(), Runner())) ++astray;
    }
    score += Runner().GetScore();
    metres += IRunnerGameLifetime::CurrentRunMeters();
  }
  std::printf("%s: score %d over %d m, %d hearts lost, helped %d times, astray in %d frames\n", kind ? kind : "nobody",
              score, metres, lost, calls, astray);
}

}  // namespace
}  // namespace Vantor::Pets
