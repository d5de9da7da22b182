/*
 * Plays the life of a pet beside its runner: food fills a meter, a full meter lets a tap or button
 * call the pet, and a hit or the end of its time sends it off with an empty meter. PetRun builds a
 * run with a pet of a given kind and hands it to the game through ActivePet. HubWithPet does the
 * same for the menu, where the pet idles near a spot. The turtle tests cover the kind that brings
 * shells, whose charges TurtleGameplayManager counts. Much here depends on time, so the tests step
 * frames between an input and its check.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "engine/input/controls.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/game_events.h"
#include "game/guards/shells/turtle_shell_actor.h"
#include "game/pets/pet_controller.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/track/runner/runner_pawn_action_controller.h"
#include "pets/pet_of.h"
#include "powers/run_with_powers.h"
#include "said.h"

namespace Vantor::Pets {
namespace {

// The order matters. RunWithPowers comes first, since PetOf needs its game; the shell manager gets
// its settings before a frame runs, and the pet is initialized only after two frames, once the
// objects have started.
struct PetRun : RunWithPowers {
  explicit PetRun(const std::string& kind = "pet_lanternfly") : Pet(PetOf(World.game, kind)) {
    Pet.Owner().Add<TurtleGameplayManager>().Initialize(assets->Find<AdditionalTurtleSettings>("account/shells"));
    World.Frames(2);
    Pet.InitializeActivePet();
  }
  // Can hand out a mutable pointer from a const method because Pet is a reference, and const
  // doesn't extend to what it refers to.
  ActivePetSystem* ActivePet() const override { return &Pet; }
  static void LoadPowers() {  // those of the game
    // A missing powers file ends the test here, as value() throws when there is no content.
    Powers::PowerStatsImporter::Populate(
        Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value()),
        *PowersTable::Current());
  }
  void Bump() { Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test")); }
  int HeartsLeft() const { return Runner().Health().HitPointsRemaining(); }

  ActivePetSystem& Pet;
};

TEST(ActivePet, HelpsOnceItHasEatenEnoughAndTheRunnerTaps) {
  PetRun run;
  // Full lies above 8 and at 12 or less, as other tests feed 12. So the first tap does nothing,
  // and 8 + 5 = 13 is cut to a fill of exactly 1.
  run.Pet.AddPetFood(8);
  run.World.Play("0 tap 50 50");
  run.World.Step(Seconds{0.5});
  EXPECT_FALSE(run.Pet.IsActivated());
  run.Pet.AddPetFood(5);
  EXPECT_EQ(run.Pet.CurrentFillPercent(), 1);
  run.World.Play("0 tap 50 50");
  run.World.Step(Seconds{0.5});
  ASSERT_TRUE(run.Pet.IsActivated());
  run.Pet.AddPetFood(5);  // an active pet takes no food
  // Longer than the pet stays. The food it refused must leave no trace: the meter is at 0 and was
  // filled once, not twice.
  run.World.Step(Seconds{10});
  EXPECT_FALSE(run.Pet.IsActivated());
  EXPECT_EQ(run.Pet.CurrentFillPercent(), 0);
  EXPECT_TRUE(run.Runner().Shields.AllShields().empty());
  EXPECT_EQ(run.Pet.AmountOfTimesBarIsFilled, 1);
  EXPECT_EQ(run.Pet.AmountOfTimesPetIsActivated, 1);
}

TEST(ActivePet, ComesWhenAnyDeviceCallsIt) {
  for (const std::string_view button : {"<Keyboard>/shift", "<Gamepad>/buttonWest"}) {
    PetRun run;
    run.Pet.AddPetFood(12);
    // Sends the raw control at full value, so the key bindings are part of what is checked.
    input->Send(engine::ControlsAt(button)[0].Control, 1, Time::Real());
    run.World.Frames(2);
    EXPECT_TRUE(run.Pet.IsActivated()) << button;
  }
}

TEST(ActivePet, ComesWithTheTapThatCallsTheCoins) {
  PetRun run;
  // A power that widens the reach for coins by 6 for 6 seconds; the gesture listener below grants
  // it on a tap. One tap has to serve both, so neither the pet nor the listener may use it up.
  Powers::PowerStatsImporter::Populate({{.ID = "314",
                                         .Name = "Whistle",
                                         .ActivationType = "time",
                                         .Duration = "6",
                                         .Stats = {{"$input + 6", "MOD_CoinPickupRadius"}}}},
                                       *PowersTable::Current());
  run.Get("ListenForGesture", R"({"GestureType": "Tap", "Power": "Whistle"})");
  run.Pet.AddPetFood(12);
  const float usualReach = VNVars::CoinPickupRadius->Value();
  run.World.Play("0 tap 50 50");
  run.World.Step(Seconds{0.5});
  EXPECT_TRUE(run.Pet.IsActivated());
  EXPECT_GT(VNVars::CoinPickupRadius->Value(), usualReach);
}

TEST(ActivePet, ComesByATapInTheFrameInWhichTheRoadSteersTheRunner) {
  PetRun run;
  run.Pet.AddPetFood(16);
  // Pushes a lane change from within the handling of the tap, so both actions fall into one frame.
  // The steering must not swallow the tap.
  run.Runner().ShouldPerformAction.Add([&](StandardRunnerAction action) {
    if (action != StandardRunnerAction::Tap) return;
    RunnerPawnActionController::PushTo(run.Runner(), StandardRunnerAction::ForceChangeLaneLeft);
  });
  run.World.Play("0 tap 50 50");
  run.World.Step(Seconds{0.5});
  EXPECT_TRUE(run.Pet.IsActivated());
}

TEST(ActivePet, OfEachKindIsSeenOnlyWhenItCanHelp) {
  for (const auto& [kind, trait] : TraitsOfPets()) {
    PetRun run(kind);
    const PetController& pet = *run.Pet.ActivePet();
    run.World.Step(Seconds{1.5});
    EXPECT_FALSE(pet.Visible()) << kind << " is hungry";
    run.Pet.AddPetFood(12);
    EXPECT_TRUE(pet.Visible()) << kind;
    ASSERT_TRUE(run.Pet.ActivatePet());
    run.World.Step(Seconds{2});
    // The turtle is the exception: it shows itself while it waits, but not while it helps.
    EXPECT_EQ(pet.Visible(), kind != "pet_pebbleback") << kind << ": only its shells are seen";
    run.World.Step(Seconds{10});
    EXPECT_FALSE(pet.Visible()) << kind << " has helped";
  }
}

TEST(ActivePet, TakesOneHitAndHidesUntilItHasEatenAgain) {
  PetRun run;
  run.Pet.AddPetFood(12);
  ASSERT_TRUE(run.Pet.ActivatePet());
  const int hearts = run.HeartsLeft();
  run.Bump();
  // The pet takes the blow for the runner, so no heart is lost.
  EXPECT_EQ(run.HeartsLeft(), hearts);
  run.Pet.BanishPet(false);  // called when its time has run out
  EXPECT_FALSE(run.Pet.ActivePet()->Visible());
  run.Pet.AddPetFood(12);
  EXPECT_TRUE(run.Pet.ActivePet()->Visible());
}

TEST(ActivePet, MayFlyOffAfterAHitInsteadOfVanishing) {
  PetRun run;
  // Changes this one controller only; the default, checked in the test before, is to vanish at
  // once.
  OverwriteFromJson(R"({"PlayExitAnimWhenBanishedByDamage": true})", *run.Pet.ActivePet());
  run.Pet.AddPetFood(12);
  ASSERT_TRUE(run.Pet.ActivatePet());
  run.Pet.BanishPet(false);
  // The help ends immediately, while the body stays in sight until it has flown off. Whoever asks
  // whether the pet is active must not go by its visibility.
  EXPECT_FALSE(run.Pet.IsActivated());
  EXPECT_TRUE(run.Pet.ActivePet()->Visible());
  run.World.Step(Seconds{2});
  EXPECT_FALSE(run.Pet.ActivePet()->Visible());
}

TEST(ActivePet, CanBeSentOffFromAFallenRunnerWhileItOnlyWaits) {
  PetRun run;
  run.Pet.AddPetFood(12);
  run.Pet.BanishPet(false);
  // With a living runner a pet that merely waits ignores being sent off and keeps its full meter.
  // Only after the deadly hit below does the same call empty it.
  EXPECT_EQ(run.Pet.CurrentFillPercent(), 1);
  run.Runner().TakeDamage(Damage(100, {DamageTags::ObstacleTag}, "Test"));
  run.Pet.BanishPet(false);
  EXPECT_EQ(run.Pet.CurrentFillPercent(), 0);
  EXPECT_FALSE(run.Pet.ActivePet()->Visible());
}

TEST(ActivePet, AddsUpPartsOfBerriesFromABonus) {
  PetRun run;
  // Four berries at 1.5 make 6. Rounding each berry would give 4 or 8, so the fractions have to be
  // carried along.
  run.Get("MOD_PetChargeFillSpeedMultiplier", "$input * 1.5");
  for (int berry = 0; berry < 4; ++berry) run.Pet.AddPetFood(1);
  EXPECT_EQ(run.Pet.CollectedPetFoodThisRun(), 6);
}

TEST(ActivePet, GetsMoreOutOfBerriesWithEachCardForIt) {
  PetRun run;
  run.LoadPowers();
  const auto growsWith = [&](const char* card) {
    run.Get(*PowersTable::Current()->GetEntryByName(card));
    // Read after the card is taken, so that food which the card itself may bring doesn't count as
    // growth.
    const int before = run.Pet.CollectedPetFoodThisRun();
    run.Pet.AddPetFood(1000);
    return run.Pet.CollectedPetFoodThisRun() - before;
  };
  run.Pet.SetAmount(1000);  // a pet that is ready gains from the snack, too
  // The cards multiply rather than add: 1000 berries give 1250, then 1562.5, then 3125. The
  // tolerance of 1 allows for the count being a whole number.
  EXPECT_NEAR(growsWith("Power_Perk_PetInstantCharge"), 1250, 1);
  EXPECT_NEAR(growsWith("Power_Perk_PetInstantCharge"), 1250 * 1.25, 1);
  EXPECT_NEAR(growsWith("Power_Perk_Treats"), 1250 * 1.25 * 2, 1);
}

TEST(ActivePet, EatsAlsoWhenAListenerOfItsMeterFails) {
  const auto log = LogWatch::Start();
  PetRun run;
  // Neither the meter's value nor the event for other listeners may suffer from this throw; it
  // ends up in the log instead.
  run.Pet.OnFillPercentChanged.Add([](float) { throw std::runtime_error("no meter"); });
  GameEvents::Listen(
      GameEvents::CollectPetFood, [](float berries) { Say(std::to_string(berries)); }, &run.Pet);
  run.Pet.AddPetFood(2);
  run.World.Frames(2);
  EXPECT_EQ(run.Pet.CurrentFillValue(), 2);
  EXPECT_EQ(Said(), "2.000000 ");
  EXPECT_THAT(log->Last(), testing::HasSubstr("no meter"));
}

TEST(ActivePet, ComesWhenItsMeterIsSetToFull) {
  PetRun run;
  // Far above what is needed, but the fill stops at 1. Setting the meter is not eating, so the
  // count of collected food stays 0.
  run.Pet.SetAmount(1000);
  EXPECT_EQ(run.Pet.CurrentFillPercent(), 1);
  EXPECT_TRUE(run.Pet.ActivatePet());
  EXPECT_EQ(run.Pet.CollectedPetFoodThisRun(), 0) << "nothing was collected";
  // Emptying the meter of an active pet also ends its help.
  run.Pet.SetAmount(0);
  run.World.Frames(2);
  EXPECT_FALSE(run.Pet.IsActivated());
}

TEST(ActivePet, BringsEachOfItsTraitsOnceAlsoWhileGiftsCountTwice) {
  PetRun run;
  // Makes gifts from the track work twice. Traits are granted another way and must not be doubled,
  // hence a stack level of 1 below.
  VNVars::TrackPickupEffectActivationCount->SetBaseValue(2);
  PowersTable::Current()->AddRuntimePower(Vantor::Powers::PowerStatsImporter::Deserialize(
      {.ID = "7", .Name = "Power_Trait_Hearts", .ActivationType = "permanent"}));
  // The trait is listed without the prefix "Power_" that its power has in the table.
  const Entries<std::string> strings{{"Traits", "Trait_Hearts"}};
  const PetData kind;
  const Pet pet(std::make_shared<InventoryItem>(ItemData{.Id = "pet", .Properties = {strings, {}}}), kind);
  pet.ApplyTraits(run.Runner());
  ASSERT_TRUE(run.Powers().GetActivePowerByID(7));
  EXPECT_EQ(run.Powers().GetActivePowerByID(7)->CurrentStackLevel(), 1);
}

TEST(ActivePet, OfEachKindStaysBesideItsRunner) {
  for (const auto& [kind, trait] : TraitsOfPets()) {
    PetRun run(kind);
    run.World.Step(Seconds{1});
    // Lane changes, a jump and a roll within the first 3.4 seconds, each checked frame by frame:
    // the pet may neither fall behind nor end up inside the runner.
    run.World.Play("0.2 swipe left\n1 swipe up\n2 swipe right\n2.6 swipe down\n3.4 swipe right");
    for (int frame = 0; frame < 300; ++frame) {
      run.World.Frames(1);
      const float away = Distance(run.Pet.ActivePet()->Owner().Position(), run.Runner().Position());
      ASSERT_LT(away, 4.5f) << kind;
      ASSERT_GT(away, 0.5f) << kind;
    }
  }
}

TEST(ActivePet, FollowsAndHidesAsItsPrefabSays) {
  RunWithPowers run;
  // A lanternfly that differs only in what it hides. Template and settings must be in place before
  // PetOf creates the pet, which is why PetRun, whose constructor does that at once, is not used
  // here.
  assets->AddText("test/pet", R"({"type": "Template", "extends": "actors/pets/lanternfly",
      "override": {":PetController.ObjectsToHideWhenInvisible": ["#Focus"]}})");
  OverwriteFromJson(R"({"LegacyFlyingPetOffset": [2, 1, 0], "AllPets": [
      {"Name": "pet_lanternfly", "ControllerTemplate": "test/pet", "IsFlying": true}]})",
                    *assets->Find<PetsSystemSettings>("account/pets"));
  ActivePetSystem& system = PetOf(run.World.game, "pet_lanternfly");
  run.World.Frames(2);
  const SceneObject& pet = system.ActivePet()->Owner();
  EXPECT_TRUE(pet.Child("Focus")->ActiveItself());
  // Until this call the hungry pet is still shown; from here on it hides the listed objects.
  system.InitializeActivePet();
  run.World.Step(Seconds{2});
  EXPECT_FALSE(pet.Child("Focus")->ActiveItself());
  // Measured in the runner's own space, since the runner keeps moving while the pet follows.
  EXPECT_LT(Distance(run.Runner().Owner().LocalPoint(pet.Position()), Vec3(2, 1, 0)), 0.1f);
}

// The pet is not made until Comes is called, so a test can first change the settings and turn the
// runner.
struct HubWithPet : RunWithPowers {
  HubWithPet() {
    Spot.SetPosition({3, 1, 4});
    Places.HubPetIdlePoint = &Spot;
  }
  UI::MenuActorPositions* MenuActorPositions() const override { return &Places; }
  PetController& Comes() { return *PetOf(World.game, "pet_lanternfly").ActivePet(); }

  SceneObject& Spot = World.game.Create("Spot");
  UI::MenuActorPositions& Places = World.game.Add<UI::MenuActorPositions>("Places");
};

TEST(PetInTheHub, WaitsAsFarFromItsSpotAsTheSettingsSay) {
  HubWithPet hub;
  const auto settings = Make<UI::MenuActorSettings>();
  settings->FlyingPetHubOffset = {1, 0.5f, 2};  // to the runner's left, up, behind him
  hub.Places.ActorSettings = settings.get();
  // Turned by a quarter so that the runner's axes differ from those of the world; an offset
  // applied along the wrong ones would miss the spot.
  hub.Runner().Owner().SetRotation(Euler({0, 90, 0}));
  const SceneObject& runner = hub.Runner().Owner();
  const Vec3 wanted = hub.Spot.Position() - runner.Right() + Up * 0.5f - runner.Forward() * 2.f;
  PetController& pet = hub.Comes();
  EXPECT_LT(Distance(pet.Owner().Position(), wanted), 0.01f);
  // A visit to another screen and back must not add the offset a second time.
  hub.Places.OnViewCharacterScreen();
  hub.Places.OnViewHubScreen();
  hub.World.Frames(2);
  EXPECT_LT(Distance(pet.Owner().Position(), wanted), 0.01f);
}

TEST(PetInTheHub, HoldsStillForAPortraitAlsoIfItWasAboutToMove) {
  HubWithPet hub;
  PetController& pet = hub.Comes();
  const auto looksRound = [&pet] {
    return pet.Owner().FindInChildren<Animator>()->CurrentState().ShortNameHash == Animator::StringToHash("LookRound");
  };
  hub.World.Frames(30);
  // The pause follows before a frame has run, so the requested break is still pending and has to
  // be dropped.
  pet.ChangeHubIdle(2);
  pet.SetPauseIdleBreaksInHub(true);
  hub.World.Frames(20);
  EXPECT_FALSE(looksRound());
  // The pause holds back only what was due before it: a break asked for outright still plays while
  // it lasts.
  pet.ChangeHubIdle(2);
  hub.World.Frames(20);
  EXPECT_TRUE(looksRound());
}

TEST(PetInTheHub, RestsAgainAfterItHasCelebrated) {
  HubWithPet hub;
  PetController& pet = hub.Comes();
  // The pause must not keep the pet from celebrating, nor from returning to its idle pose
  // afterwards.
  pet.SetPauseIdleBreaksInHub(true);
  hub.World.Frames(30);
  pet.DoALilCelebrate();
  hub.World.Step(Seconds{3});
  EXPECT_EQ(pet.Owner().FindInChildren<Animator>()->CurrentState().ShortNameHash, Animator::StringToHash("HubIdle"));
}

TEST(TurtlePet, HasThreeShellsToThrowOrToLose) {
  for (const std::string tap : {"tap 50 50", "key leftShift"}) {
    PetRun run("pet_pebbleback");
    const auto& shells = *TurtleGameplayManager::ActiveInstance();
    // Two taps are planned, at 0 and 0.5 seconds, and the pet is called at about 0.1. The first
    // must not throw a shell, the second, reached by the 0.8 seconds below, throws one: 3 becomes
    // 2.
    run.World.Play("0 " + tap + "\n0.5 " + tap);
    run.World.Step(Seconds{0.1});
    run.Get("ActivateTurtlePet", "3");
    run.World.Frames(2);
    EXPECT_EQ(shells.TurtleCharges(), 3) << "the tap that has called it throws nothing";
    run.World.Step(Seconds{0.8});
    EXPECT_EQ(shells.TurtleCharges(), 2) << tap;
    EXPECT_EQ(scenes->FindAll<Enemies::TurtleShellActor>().size(), 1);
    const int hearts = run.HeartsLeft();
    // A shell is spent in place of a heart. Two bumps use up the last two, which also ends the
    // help and removes the shield.
    run.Bump();
    EXPECT_EQ(shells.TurtleCharges(), 1);
    run.World.Step(Seconds{3});  // waits until the runner can be hurt again
    run.Bump();
    EXPECT_FALSE(shells.IsActive());
    EXPECT_EQ(run.HeartsLeft(), hearts);
    EXPECT_TRUE(run.Runner().Shields.AllShields().empty());
  }
}

TEST(TurtlePet, HasOneShellMoreWithEachTalentForLongerHelp) {
  PetRun run("pet_pebbleback");
  run.LoadPowers();
  int shells = 3;
  // Each step is worth one shell whatever its size: 1 gives 3, 1.2 gives 4, and so on up to 7 at
  // 2.4.
  for (const float longer : {1.f, 1.2f, 1.5f, 1.9f, 2.4f}) {  // without talents, then with each learnt in turn
    VNVars::PetActiveDurationMultiplier->SetBaseValue(longer);
    run.Get(*PowersTable::Current()->GetEntryByName("Power_Trait_Turtle"));
    EXPECT_EQ(TurtleGameplayManager::ActiveInstance()->TurtleCharges(), shells++) << longer;
    // Clears the run's powers, so the next round counts its shells afresh.
    run.Lose();
  }
}

TEST(TurtlePet, HasThreeShellsAlsoIfTheirFormulaFails) {
  // The first formula can be read but has no number as its result, the second can't be read at
  // all. Both end in the usual three shells.
  for (const char* const formula : {"0 / 0", "2 * / 3"}) {
    PetRun run("pet_pebbleback");
    run.Get("ActivateTurtlePet", formula);
    EXPECT_EQ(TurtleGameplayManager::ActiveInstance()->TurtleCharges(), 3) << formula;
  }
}

}  // namespace
}  // namespace Vantor::Pets
