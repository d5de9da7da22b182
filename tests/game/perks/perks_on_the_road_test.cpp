/*
 * Runs the perks that lie on the track: how a pickup chooses which power it offers, how time
 * speeds up when the runner drops out of a choice, and whether one of three gifts is caught at
 * different speeds. Small prefabs are written as JSON and instantiated, so that their components
 * run in the real frame loop. The last test takes the game's own choice prefab from a pool
 * instead, and plays it over and over in one run.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/effects/time_scale_manager.h"
#include "game/perks/on_the_road/perk_choice_jump.h"
#include "game/perks/on_the_road/perk_randomizer.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "powers/run_with_powers.h"

namespace Vantor::PerkChoice {
namespace {

class PerksOnTheRoad : public testing::Test {
 protected:
  SceneObject& Make(const std::string& components) {
    // The counter gives each prefab an address of its own, so a later call in the same test
    // doesn't get an earlier prefab.
    const std::string address = Format("test/{0}", ++count);
    assets->AddText(address, R"({"type": "Template", "root": {"children": [{"name": "Body"}], "components": [)" +
                                 components + "]}}");
    SceneObject& made = Instantiate(*assets->Find<SceneObject>(address));
    // The components need a frame to do their work; Chosen reads the power only after it.
    run.World.Frames(1);
    return made;
  }
  int Chosen(const std::string& settings) {
    return Make(R"({"type": "PowerPickup", "Body": "#Body"}, {"type": "PerkRandomizer", "PowerPickup": "#", )" +
                settings + "}")
        .Find<PowerPickup>()
        ->PowersEntryID();
  }
  RunWithPowers run;
  int count = 0;
};

TEST_F(PerksOnTheRoad, FitTheirPlaceAndAreOfUse) {
  EXPECT_EQ(Chosen(R"("PerkType": "Glide")"), 29);
  EXPECT_EQ(Chosen(R"("PerkType": "Stackable")"), 24);
  EXPECT_EQ(Chosen(R"("PerkType": "ForcePerkWithID", "ForcePerkID": 5)"), 5);
  // The huge weights make a wrong pick show: if 7 or 3 were allowed in the first draw, 5 would
  // hardly ever win. Once a heart is missing, 7 is of use and takes over.
  const std::string list =
      R"("PerksIDsWithSettings": [{"ID": 7, "Weight": 1000000}, {"ID": 3, "Weight": 1000000, "IsPetRelated": true}, {"ID": 5}])";
  EXPECT_EQ(Chosen(list), 5);  // the other perks would only heal, or help a pet
  run.Runner().PawnHealth().AddHealth(-1);
  EXPECT_EQ(Chosen(list), 7);
  // The filter gives way when it would leave nothing: a perk for pets is offered without a pet if
  // it is the only one.
  EXPECT_EQ(Chosen(R"("PerksIDsWithSettings": [{"ID": 3, "IsPetRelated": true}])"), 3);
}

TEST_F(PerksOnTheRoad, ADropOutOfThemPassesFourTimesAsFast) {
  Services().Register<ITimeScaleManager>(&run.World.game.Add<TimeScaleManager>("Time"));
  // Big enough that the runner stays inside during the jump and the drop.
  SceneObject& volume =
      Make(R"({"type": "BoxCollider", "Size": [9, 40, 900], "IsTrigger": true}, {"type": "CheckRunnerState"})");
  run.World.Step(Seconds{0.2});
  run.Runner().ForceJump(12);
  run.World.Step(Seconds{0.3});
  run.Runner().OnFastFallDetected();
  run.World.Frames(1);
  EXPECT_EQ(Time::Scale(), 4);
  // Normal speed must also return when the volume vanishes around a runner who is still in it.
  Destroy(&volume);
  run.World.Frames(1);
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(PerksOnTheRoad, HangInTheAirSoThatOneOfThreeIsCaughtAtAnySpeedAlsoByAJumpTowardsThem) {
  GameObjectPoolCollection pools(false);
  SceneObject& choice = *assets->Find<SceneObject>("track/gifts/choice");
  std::set<int> offered;
  for (const float speed : {11.f, 15.f, 20.f, 25.f, 30.f}) {
    // At 20 m/s and 0.4 s the jump starts 8 m early, 32 m after the start.
    for (const float jump : {0.f, 0.2f, 0.4f, 0.6f}) {  // seconds before the pads; 0: no jump
      SCOPED_TRACE(testing::Message() << speed << " m/s, jumps " << jump << " s before the pads");
      run.World.motor().SetNaturalRunnerSpeed(speed);
      const float start = run.Runner().Position().z;
      SceneObject& ahead = pools.GetInstanceOf(choice, {0, 0, start + 40}, NoRotation);
      run.World.Frames(2);
      std::set<int> gifts;
      for (const PowerPickup* gift : ahead.FindAllInChildren<PowerPickup>()) gifts.insert(gift->PowersEntryID());
      EXPECT_EQ(gifts.size(), 3);
      // Must follow the size check, because merge moves the numbers out of gifts.
      offered.merge(gifts);
      while (run.Runner().Position().z < start + 40 - speed * jump) run.World.Frames(1);
      if (jump > 0) run.World.Do(StandardRunnerAction::Jump);
      run.World.Step(Seconds{3});
      // A gift counts as caught when its Body has been switched off.
      int caught = 0;
      for (const PowerPickup* gift : ahead.FindAllInChildren<PowerPickup>(Which::All))
        caught += !gift->Owner().Child("Body")->ActiveItself();
      EXPECT_EQ(caught, 1);
      EXPECT_TRUE(run.Runner().IsGrounded());
      run.Lose();
      // Handing the copy back lets the pool use it again, and a reused copy has to draw new gifts:
      // over the 20 rounds more than 3 different ones must turn up.
      pools.Release(ahead);
    }
  }
  EXPECT_GT(offered.size(), 3) << "its copies offer the same each time";
}

}  // namespace
}  // namespace Vantor::PerkChoice
