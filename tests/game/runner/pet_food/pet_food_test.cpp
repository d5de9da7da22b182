/*
 * Checks that berries replace coins on the road and count for the pet, and that the pet's meter
 * tells the player what is going on. Tests share no run: each builds its own world with a runner,
 * road coins, a berry manager and a meter. Coins are laid through the track coin service, so a
 * test meets whichever manager holds that service at the time. The meter tests feed the pet
 * directly and then read which signs are shown after some frames.
 */
#include <gtest/gtest.h>

#include "coins/coin_world.h"
#include "engine/input/controls.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "framework/random/random_utilities.h"
#include "game/pets/meter/active_pet_meter.h"
#include "game/runner/pet_food/pet_food_manager.h"
#include "game/track/blueprints/pet_food_string.h"
#include "pets/pet_of.h"
#include "powers/run_with_powers.h"

namespace Vantor {
namespace {

using Coins::PetFood;
using Coins::PetFoodManager;

// Members are initialised in the order written: World comes with the base, the coins are laid out
// for its runner, and then the food manager is looked up. The result of FindAny is dereferenced at
// once, so a food manager must be in the scenes by then.
struct RunWithPet final : RunWithPowers {
  Pets::ActivePetSystem& Pet = PetOf(World.game, "pet_lanternfly");
  Pets::ActivePetSystem* ActivePet() const override { return &Pet; }

  VNTTrackCoinManager& RoadCoins = LayCoinsFor(World.runner());
  PetFoodManager& Food = *scenes->FindAny<PetFoodManager>();
  UI::ActivePetMeter& Meter =
      *Instantiate(*assets->Find<SceneObject>("ui/widgets/pet_meter"), &World.game.Add<engine::Canvas>().Owner())
           .Find<UI::ActivePetMeter>();
  RunWithPet() {
    World.game.Add<Camera>().Owner().SetTag("MainCamera");
    World.Frames(3);
    Pet.InitializeActivePet();
  }

  // Resolves the service anew at each call, because the manager behind it changes once the food
  // manager's object is destroyed.
  static ITrackCoinManager& Road() { return Services().Resolve<ITrackCoinManager>(); }
  std::string Lay(int count) {  // lays berries ahead of the runner
    std::vector<CoinInitData> row;
    for (int i = 0; i < count; ++i) {
      // The first lies 10 ahead and the others follow 2 apart, so a row of four lies at 10, 12, 14
      // and 16 from the runner.
      row.push_back({.Position = World.runner().Position() + Vec3(0, 0.75f, 10 + 2 * static_cast<float>(i))});
    }
    return Road().CreateCoinGroup(row);
  }
  static std::size_t Berries() { return scenes->FindAll<PetFood>().size(); }
};

TEST(PetFood, TakesThePlaceOfSomeCoins) {
  RunWithPet run;
  ASSERT_EQ(&run.Road(), &run.Food);
  // With a chance of 1 each place gets a berry, so four places give exactly four.
  VNVars::PetFoodPlacementChance->SetBaseValue(1);
  const std::string berries = run.Lay(4);
  EXPECT_EQ(run.Berries(), 4u);
  // This changes what is laid from now on, while the four berries stay where they are. Both groups
  // are then removed through the same service, whichever kind they hold.
  run.Food.Disabled = true;
  const std::string coins = run.Lay(4);
  EXPECT_EQ(CoinsInSight().size(), 4u);
  run.Road().DestroyCoinGroup(coins);
  run.Road().DestroyCoinGroup(berries);
  EXPECT_EQ(CoinsInSight().size() + run.Berries(), 0u);

  // Without the food manager the service must fall back to the plain coins, or later roads would
  // have no manager to lay them.
  Destroy(&run.Food.Owner());
  run.World.Frames(1);
  EXPECT_EQ(&run.Road(), &run.RoadCoins);
}

TEST(PetFood, LiesInTheSamePlacesOnARepeatedRoadWhateverElseIsDrawn) {
  const auto lay = [](int otherDraws) {
    RunWithPet run;
    VNVars::PetFoodPlacementChance->SetBaseValue(0.5f);
    std::vector<std::size_t> berries;
    // No group is removed, so the counts add up and show which strings got a berry: 0, 1, 1, 2
    // means the second and the fourth. Equal lists with and without extra draws show that the
    // choice does not depend on the shared generator.
    for (int string = 0; string < 20; ++string) {
      for (int i = 0; i < otherDraws; ++i) RandomUtilities::sharedRandomNumberGenerator->ValueBetween0And1();
      run.Lay(1);
      berries.push_back(run.Berries());
    }
    return berries;
  };
  EXPECT_EQ(lay(0), lay(1));
}

TEST(PetFood, LiesWhereAStretchHasItAsSoonAsAPetComes) {
  RunWithPet run;
  run.Food.Disabled = true;
  // The line is handed over while the manager is disabled and must still give its two berries
  // later, so the stretch has to keep it and ask again.
  const PetFoodStringInfo line({{.Position = {0, 0, 60}}, {.Position = {0, 0, 64}}});
  SceneObject& stretch = run.World.game.Create("Stretch");
  stretch.Add<TrackBlueprintPetFoodString>().Lay(line);
  run.World.Step(Seconds{1});
  EXPECT_EQ(run.Berries(), 0u);
  run.Food.Disabled = false;
  run.World.Step(Seconds{1});
  EXPECT_EQ(run.Berries(), 2u);
  Destroy(&stretch);
  run.World.Frames(2);
  EXPECT_EQ(run.Berries(), 0u);
}

TEST(PetFood, LiesNowhereOnAStretchWhoseLineIsEmpty) {
  RunWithPet run;
  run.World.game.Create("Stretch").Add<TrackBlueprintPetFoodString>();
  run.World.Step(Seconds{1});
  EXPECT_EQ(run.Berries(), 0u);
}

TEST(PetFood, CountsOnceWhenItReachesTheMeter) {
  RunWithPet run;
  VNVars::PetFoodPlacementChance->SetBaseValue(1);
  const std::string group = run.Lay(3);
  while (run.Berries() > 0) run.World.Frames(1);
  EXPECT_LT(run.Pet.CollectedPetFoodThisRun(), 3);
  run.Road().DestroyCoinGroup(group);  // removed while its last berry flies to the runner
  run.Lay(2);  // reuses the released berries
  // Long enough for the last berry to arrive, yet too short for the two new ones to count. A berry
  // that kept its old flight after being released would spoil the total of 3.
  run.World.Step(Seconds{0.45});
  EXPECT_EQ(run.Pet.CollectedPetFoodThisRun(), 3);
}

TEST(PetMeter, NamesTheKeyOfTheDeviceThatThePlayerUsesNow) {
  RunWithPet run;
  const Label& sign = *run.Meter.Owner().Child("ActivateText/Text")->Find<Label>();
  // Sends 1 and then 0 with a frame after each, which makes a full press and release.
  const auto press = [&run](std::string_view path) {
    for (const float value : {1.f, 0.f}) {
      input->Send(ControlsAt(path)[0].Control, value, Time::Real());
      run.World.Frames(1);
    }
  };
  run.Pet.AddPetFood(100);
  press("<Keyboard>/w");
  EXPECT_EQ(sign.Text(), "Press shift to activate!");
  press("<Gamepad>/buttonSouth");
  EXPECT_EQ(sign.Text(), "Press X to activate!");
}

TEST(PetMeter, SaysOnlyForAWhileHowToCallThePetEachTimeThatItIsReady) {
  RunWithPet run;
  run.Meter.Owner().Child("Widget")->SetActive(true);  // without a chosen runner, no pet is shown
  const SceneObject& sign = *run.Meter.Owner().Child("ActivateText");
  // The sign must be there after 3 seconds and gone after 5. Using and banishing the pet lets it
  // get ready a second time.
  for (int times = 0; times < 2; ++times) {
    run.Pet.AddPetFood(100);
    run.World.Step(Seconds{3});
    EXPECT_TRUE(sign.ActiveInScene()) << times;
    run.World.Step(Seconds{2});
    EXPECT_FALSE(sign.ActiveInScene()) << "the player saves the pet for later";
    ASSERT_TRUE(run.Pet.ActivatePet());
    run.Pet.BanishPet(false);
  }
}

TEST(PetMeter, BanishesThePetWhenTheRunnerIsHurt) {
  RunWithPet run;
  run.Pet.AddPetFood(100);
  ASSERT_TRUE(run.Pet.ActivatePet());
  run.Runner().AddInvincibility(InvincibilityType::NoDamage);
  // This hit does no harm because of the invincibility, so the pet must stay. The later hit on an
  // unprotected runner sends it away.
  run.Runner().TakeDamage(Damage(1, {DamageTags::PoisonTag, DamageTags::DamageOverTime}, "Test"));
  EXPECT_TRUE(run.Pet.IsActivated()) << "a Cloudcalf leaves at the first puddle";
  run.Runner().RemoveInvincibility(InvincibilityType::NoDamage);
  run.World.Step(Seconds{3});  // waits until the runner can be hurt again
  run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  EXPECT_FALSE(run.Pet.IsActivated());
}

TEST(PetMeter, NoLongerSaysThatThePetTookAHitWhenTheNextOneHurts) {
  RunWithPet run;
  const SceneObject& words = *run.Meter.Owner().Child("Widget/AlertText");
  run.Meter.Owner().Child("Widget")->SetActive(true);  // without a chosen runner, no pet is shown
  run.Pet.AddPetFood(100);
  ASSERT_TRUE(run.Pet.ActivatePet());
  run.Runner().CurrentDamageResistance = 1;
  run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  run.World.Step(Seconds{2});
  EXPECT_TRUE(words.ActiveInScene());
  run.Runner().CurrentDamageResistance = 0;
  run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  run.World.Frames(2);
  EXPECT_FALSE(words.ActiveInScene());
}

}  // namespace
}  // namespace Vantor
