/*
 * Puts obstacles on short pieces of road, lets a runner loose on them and checks what they cost
 * him, how they move and when they act. Most tests put parts into a stretch, build it, and then
 * step the world until the runner has reached some z; he starts with three hearts, so the count
 * tells how often he was hurt. Parts and their data have to be in place before Build. The lanes
 * are at x = -3, 0 and 3. Beam timing and sleeping surfaces are checked without a road, in a bare
 * runner world.
 */
#include <gtest/gtest.h>

#include "engine/physics/rigid_body.h"
#include "framework/events/static_functions.h"
#include "framework/values/global_game_values.h"
#include "game/runner/revive/clear_ground.h"
#include "game/runner/strikes/player_damage_component.h"
#include "game/track/obstacles/activate_on_pawn_proximity.h"
#include "game/track/obstacles/beam_obstacle.h"
#include "game/track/obstacles/ethereal/ethereal_surface.h"
#include "game/track/obstacles/gharrow_obstacle.h"
#include "game/track/obstacles/invisible_trigger.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/obstacles/ping_pong_obstacle.h"
#include "game/track/obstacles/poison_obstacle.h"
#include "track/parts/built_stretch.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum StandardRunnerAction;

// Two hundred metres of road, with obstacles that the test puts there.
struct Hazards : testing::Test {
  // Sixteen rows of three pieces, 12 m apart, the last row at z = 180.
  Hazards() {
    for (int i = 0; i < 16; ++i) {
      for (const float x : {-3.0f, 0.0f, 3.0f}) stretch.Put("surface_3", {x, 0, 12 * i});
    }
  }
  // Goes on frame by frame and stops after 3000 frames at the latest, so a runner who is held up
  // does not hang the test. Whether he arrived is for the caller to check. It does nothing if he
  // is already past z.
  void RunTo(float z) {
    for (int i = 0; i < 3000 && world.runner().Position().z < z; ++i) world.Frames(1);
  }
  int Hearts() const { return world.runner().Health().HitPointsRemaining(); }

  BuiltStretch stretch;
  // Bound to the world inside the stretch, so the stretch must stay declared before it.
  RunnerWorld& world = stretch.World;
};

struct EachHazard : Hazards, testing::WithParamInterface<const char*> {};
// He touches the obstacle for more than a moment, yet between z = 25 and z = 40 just one heart may
// go.
TEST_P(EachHazard, CostsAHeartOnce) {
  stretch.Put(GetParam(), {0, 0, 30});
  stretch.Build();
  RunTo(25);
  EXPECT_EQ(Hearts(), 3);
  RunTo(40);
  EXPECT_EQ(Hearts(), 2);
  EXPECT_GE(world.runner().Position().z, 40) << "nothing holds the runner for ever";
}
// The obstacle stands on the very spot that would be chosen first, so the clear ground has to lie
// at least 2 m behind it, at z = 12 or more.
TEST_P(EachHazard, IsNotWhereARunnerGetsUp) {
  constexpr float Nearest = 10;  // metres ahead at which he may get up
  stretch.Put(GetParam(), {0, 0, Nearest});
  stretch.Build();
  EXPECT_GE(FindClearGround(world.runner()).z, Nearest + 2);
}
// The part name becomes the name of the test, so it may hold only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, EachHazard,
                         testing::Values("hurdle", "teeth", "block", "ledge", "ember_post", "young_gharrow"),
                         [](const auto& info) { return std::string(info.param); });

TEST_F(Hazards, FillAMeterOfARunnerInsideThem) {
  stretch.Put("puddle_1", {0, 0, 30});
  stretch.Build();
  RunTo(28);
  // Kept as a reference, so the second check reads what the meters hold by then.
  const auto& meters = world.runner().PawnHealth().Meters;
  const auto fills = [](const auto& meter) { return meter.second.FillPercent > 0; };
  EXPECT_TRUE(std::ranges::none_of(meters, fills));
  RunTo(32);
  EXPECT_TRUE(std::ranges::any_of(meters, fills));
}

// Tries ten starts, from 3 m to 7.5 m before the block, each in a new world with full hearts.
TEST(Blocks, AreTooHighForAJumpFromWhereverItStarts) {
  for (float before = 3; before < 8; before += 0.5f) {
    BuiltStretch stretch;
    RunnerWorld& world = stretch.World;
    for (int i = 0; i < 6; ++i) stretch.Put("surface_3", {0, 0, 12 * i});
    stretch.Put("block", {0, 0, 30});
    stretch.Build();
    world.motor().SetNaturalRunnerSpeed(21);
    while (world.RunnerOnRoad().z < 30 - before) world.Frames(1);
    world.Do(Jump);
    // At 21 m/s even the farthest start, 7.5 m away, reaches the block after about 0.36 s, so a
    // second is ample.
    world.Step(Seconds{1});
    EXPECT_EQ(world.runner().Health().HitPointsRemaining(), 2) << before << " m before it";
  }
}

// ---- beams ----

TEST(Beams, GlowBurnAndRest) {
  // By default a beam warns, burns and rests for one second each, which makes two letters apiece.
  // A starting delay of 1.5 s puts three resting letters in front, and a constant beam burns from
  // the first moment without a warning.
  const struct {
    BeamSettings Settings;
    const char* States;  // state in every half second: warning, burning or resting
  } cases[] = {
      {{}, "wwBB--wwBB--"},
      {{.ActivatingTime = 1, .Duration = 2, .Cooldown = 1}, "wwBBBB--wwBB"},
      {{.StartingDelay = 1.5f}, "---wwBB--wwB"},
      {{.ConstantBeam = true}, "BBBBBBBBBBBB"},
  };
  for (const auto& [settings, expected] : cases) {
    RunnerWorld world;
    auto& beam = *Instantiate(*assets->Find<SceneObject>("track/obstacles/ember_beam")).Find<BeamObstacle>();
    beam.FinishSetup(settings);
    std::string states;
    for (int i = 0; i < 12; ++i) {
      // The state is read in the middle of each half second, at 0.25, 0.75 and so on, so that no
      // change falls on the moment of reading.
      world.Step(Seconds{0.25});
      states += beam.Owner().Child("Warning")->ActiveItself() ? 'w'
                : beam.Owner().Child("Beam")->ActiveItself()  ? 'B'
                                                              : '-';
      world.Step(Seconds{0.25});
    }
    EXPECT_EQ(states, expected);
  }
}

// The post stands in the left lane and the runner keeps to the middle one, so a beam to the right
// meets him and one to the left does not. The top beam of a post of height 3 passes over him,
// while that of a post of height 2 is low enough to hit.
TEST(Beams, ReachTheLaneBesideThePostAtTheirHeight) {
  const struct {
    int Height, Level;
    BeamDirection Direction;
    int Hearts;
  } cases[] = {{3, 0, BeamDirection::Right, 2}, {3, 1, BeamDirection::Right, 2},
               {3, 2, BeamDirection::Right, 3},  // above the runner's head
               {2, 2, BeamDirection::Right, 2}, {4, 1, BeamDirection::Right, 2},  // no post is higher than its model
               {3, 0, BeamDirection::Left, 3}};
  for (const auto& [height, level, direction, hearts] : cases) {
    BuiltStretch stretch;
    for (int i = 0; i < 4; ++i) stretch.Put("surface_3", {0, 0, 12 * i});
    auto data = std::make_shared<BeamObstaclePartInitializationData>();
    data->Height = height;
    BeamSettings* const levels[] = {&data->BottomBeamSettings, &data->MiddleBeamSettings, &data->TopBeamSettings};
    // Switches off all three; the next assignment replaces one of them whole, which puts its
    // Enabled back to the default.
    for (BeamSettings* beam : levels) beam->Enabled = false;
    *levels[level] = {.Direction = direction, .ConstantBeam = true};
    stretch.Put("ember_post", {-3, 0, 20}).InitData.PartSpecificInitData = data;
    stretch.Build();
    stretch.World.Step(Seconds{2.5});
    EXPECT_EQ(stretch.World.runner().Health().HitPointsRemaining(), hearts) << height << ' ' << level;
  }
}

// A lane is 3 m wide. From x = 4.5 to the left, one lane reaches x = 1.5 and spares the runner in
// the middle; two lanes reach x = -1.5 and hit him. From x = 1.5 only the direction decides.
TEST(Beams, FromAWallCoverTheLanesOnTheirSide) {
  const struct {
    float X;  // place of the beam, in metres from the middle lane
    BeamDirection Direction;
    int Lanes, Hearts;
  } cases[] = {{1.5f, BeamDirection::Left, 1, 2},
               {1.5f, BeamDirection::Right, 1, 3},
               {-1.5f, BeamDirection::Right, 1, 2},
               {4.5f, BeamDirection::Left, 1, 3},
               {4.5f, BeamDirection::Left, 2, 2}};
  for (const auto& [x, direction, lanes, hearts] : cases) {
    BuiltStretch stretch;
    for (int i = 0; i < 4; ++i) stretch.Put("surface_3", {0, 0, 12 * i});
    auto data = std::make_shared<WallBeamObstaclePartInitializationData>();
    data->BeamSettings = {.Direction = direction, .BeamLength = lanes, .ConstantBeam = true};
    stretch.Put("flames", {x, 0.25f, 20}).InitData.PartSpecificInitData = data;
    stretch.Build();
    stretch.World.Step(Seconds{2.5});
    EXPECT_EQ(stretch.World.runner().Health().HitPointsRemaining(), hearts) << x << ' ' << lanes;
  }
}

// ---- what moves ----

TEST_F(Hazards, APacingBlockRestsOnEachLaneAndNeverMovesOntoSomebody) {
  PartInstance& part = stretch.Put("pacing_block", {-3, 0, 150});
  stretch.Build();
  const auto* block = part.LookInstance->FindInChildren<PingPongObstacle>();
  // A letter is added only when it differs from the one before, so a long rest still gives one L.
  std::string places;  // place in every fifth of a second: L and M are lanes, a dot is between them
  while (world.runner().Position().z < 140) {
    world.Step(Seconds{0.2});
    const float x = block->Owner().Position().x;
    // Within 0.15 m of a lane's middle the block counts as being on that lane.
    const char place = x < -2.85f ? 'L' : x > -0.15f ? 'M' : '.';
    if (places.empty() || places.back() != place) places += place;
    ASSERT_GE(x, -3);
    ASSERT_LE(x, 0);
  }
  EXPECT_NE(places.find("L.M.L.M"), std::string::npos) << places;
  // The runner is now half a metre before the block. In the next two seconds it may finish a small
  // movement, but a whole change of lane would be 3 m.
  RunTo(149.5f);
  const Vec3 place = block->Owner().Position();
  world.Step(Seconds{2});
  EXPECT_LT(Distance(block->Owner().Position(), place), 3);
}

// The piece is tilted by 40 degrees and the block in it by another 50, so the block's own up
// direction lies level. It must still rise straight up in the world, with x staying at 0.
TEST_F(Hazards, PacingUpwardsIsVerticalHoweverTheObstacleLies) {
  assets->AddText("Lift", R"({"type": "PingPongObstaclePartTemplate", "StartMoveDirection": "Up",
    "MoveDurationInSeconds": 0.3, "WaitDurationInSeconds": 0.1})");
  stretch.Build();
  SceneObject& piece = world.game.Create("Piece");
  piece.SetPose({0, 5, 50}, AngleAxis(40, Forward));
  auto& block = world.game.Create("Block", &piece).Add<PingPongObstacle>();
  block.Owner().SetLocalRotation(AngleAxis(50, Forward));
  block.FinishSetup(*assets->Find<PingPongObstaclePartTemplate>("Lift"));
  float highest = 0;
  // Ends 2 m before the piece, so the runner never reaches the block.
  while (world.runner().Position().z < 48) {
    world.Frames(1);
    const Vec3 place = block.Owner().Position();
    ASSERT_NEAR(place.x, 0, 1e-4f);
    highest = std::max(highest, place.y);
  }
  // It starts at a height of 5 and rises by 2. The place is read once a frame and may miss the
  // very top, hence the tolerance.
  EXPECT_NEAR(highest, 7, 0.11f);
}

// The runner's distance drives the animal: 22 m away it is still off to the side, 10 m away it
// stands in his lane and is ready, and 6 m away it swipes.
TEST_F(Hazards, TheYoungGharrowTrotsInAndSwipes) {
  PartInstance& part = stretch.Put("young_gharrow", {0, 0, 60});
  stretch.Build();
  auto& calf = *part.LookInstance->Find<GharrowObstacle>();
  const SceneObject& body = *calf.Owner().Child("Character");
  RunTo(38);
  EXPECT_GT(body.Position().x, 4);
  RunTo(50);
  EXPECT_EQ(body.Position().x, 0);
  EXPECT_EQ(calf.SubState(), AnimatorControllerObstacle::SubStateCategory::Ready);
  RunTo(54);
  EXPECT_EQ(calf.SubState(), AnimatorControllerObstacle::SubStateCategory::Active);
}

// The slide starts 4 m before the animal. A knocked out one costs no heart, is shrunk to nothing
// within 0.6 s, and stays harmless if it is touched again.
TEST_F(Hazards, ASlideKnocksTheYoungGharrowOver) {
  PartInstance& part = stretch.Put("young_gharrow", {0, 0, 60});
  stretch.Build();
  auto& calf = *part.LookInstance->Find<GharrowObstacle>();
  RunTo(56);
  world.Do(Slide);
  RunTo(65);
  EXPECT_TRUE(calf.IsKnockedOut());
  EXPECT_EQ(Hearts(), 3);
  world.Step(Seconds{0.6});
  EXPECT_EQ(calf.Owner().Child("Character")->LocalScale(), Vec3(0));
  calf.HandlePawnColliderEntered(world.runner(), {});  // a lesson or a second chance has put the runner back
  EXPECT_EQ(Hearts(), 3);
  // Completing the look a second time has to undo the knockout and the shrinking, or the next user
  // would get an animal that is invisible and does nothing.
  part.LookInstanceComplete(*part.LookInstance, nullptr, *stretch.Node->Segment);  // the look is used again
  EXPECT_FALSE(calf.IsKnockedOut());
  EXPECT_EQ(calf.Owner().Child("Character")->LocalScale(), Vec3(1));
}

// With a sliding damage of 0 the slide no longer knocks the animal over, so its strength comes
// from the same value that the strikes use.
TEST_F(Hazards, ASlideHurtsTheYoungGharrowAsMuchAsItHurtsGuards) {
  auto& strikes = world.runner().Owner().Add<Vantor::PlayerDamageComponent>([](Vantor::PlayerDamageComponent& added) {
    added.DamageSettings = assets->Find<Vantor::PlayerDamageSettings>("tables/player_damage");
  });
  EXPECT_EQ(strikes.GetSlidingAttackDamage().RawValue(), 1);
  GlobalGameValues::Get<float>("RunnerSlidingAttackDamage").SetBaseValue(0);
  PartInstance& part = stretch.Put("young_gharrow", {0, 0, 60});
  stretch.Build();
  RunTo(56);
  world.Do(Slide);
  RunTo(65);
  EXPECT_FALSE(part.LookInstance->Find<GharrowObstacle>()->IsKnockedOut());
}

// The roller is at z = 100 and wakes at a distance of 30 m, so the runner sets it off at z = 70:
// at 69 it has not moved, at 71 it rolls.
TEST_F(Hazards, AdvancingObstaclesWaitForTheRunner) {
  assets->AddText("Roller", R"({"type": "Template", "root": {"components": [{"type": "ActivateOnPawnProximity"}],
    "children": [{"name": "Barrel", "components": [{"type": "MoveForwardsIndefinitely"}, {"type": "BoxCollider"}]}]}})");
  assets->AddText("track/parts/roller", R"({"type": "AdvancingObstaclePartTemplate", "Speed": 4,
    "ActivationDistance": 30, "EditorVisualReference": "Roller", "CollisionDamageHandle": {"ID": 2},
    "CollidersCreators": [{"type": "BoxColliderCreator", "Size": [2, 2, 2]}]})");
  PartInstance& part = stretch.Put("roller", {3, 0, 100});
  stretch.Build();
  const SceneObject& barrel = *part.LookInstance->Child("Barrel");
  // The component that moves sits on the barrel, so the collider has to be there as well.
  EXPECT_EQ(part.LookInstance->FindInChildren<engine::Collider>()->Owner().Name(), "Barrel") << "else it stays behind";
  RunTo(69);
  EXPECT_EQ(barrel.Position().z, 100);
  RunTo(71);
  // Read only now, since the barrel has already rolled a little. At a speed of 4 it comes 4 m
  // nearer in a second.
  const float z = barrel.Position().z;
  world.Step(Seconds{1});
  EXPECT_NEAR(barrel.Position().z, z - 4, 0.05f);
}

// ---- sleeping bridges ----

struct Surface final : IEtherealSurface {
  Surface(float z, bool ramp) : Place(0, 0, z), Ramp(ramp) {}
  Vec3 Position() const override { return Place; }
  void Show() override { Shown = true; }
  void Hide() override { Shown = false; }
  bool IsRamp() const override { return Ramp; }
  Vec3 Place;
  bool Ramp, Shown = false;
};

struct Ethereal : testing::Test {
  Ethereal() { manager.Configure(world.runner()); }
  RunnerWorld world;
  // Made from the world, so the world has to be declared first.
  EtherealManager& manager = world.game.Add<EtherealManager>();
};

TEST_F(Ethereal, BridgesAreThereForExactlyTheirTime) {
  Surface bridge(500, false), ramp(500, true);
  manager.RegisterEtherealSurface(bridge);
  manager.RegisterEtherealSurface(ramp);
  manager.ShowEtherealSurfacesOnlyBridges(ExpirationMode::Time, 3, 1);
  // The steps add up: after 2.95 s the bridge is there, after 3.05 s it has gone. The ramp never
  // shows, as only bridges were asked for.
  for (const auto& [seconds, shown] : {std::pair(2.95, true), std::pair(0.1, false)}) {
    world.Step(Seconds{seconds});
    EXPECT_EQ(bridge.Shown, shown);
    EXPECT_FALSE(ramp.Shown);
  }
}

// The powers run for 2 s and 4 s. At 3.9 s the bridge is still there, since the longer time holds
// for both kinds, and a ramp registered that late appears at once. At 4.1 s both have gone.
TEST_F(Ethereal, TwoPowersDoNotUseUpEachOthersTime) {
  Surface bridge(500, false), late(500, true);
  manager.RegisterEtherealSurface(bridge);
  manager.ShowEtherealSurfacesOnlyBridges(ExpirationMode::Time, 2, 1);
  manager.ShowEtherealSurfacesOnlyRamps(ExpirationMode::Time, 4, 1);
  world.Step(Seconds{3.9});
  manager.RegisterEtherealSurface(late);
  EXPECT_TRUE(bridge.Shown && late.Shown);
  world.Step(Seconds{0.2});
  EXPECT_FALSE(bridge.Shown || late.Shown);
}

// When a power ends, a surface near the runner stays. At 40 m it goes if everything is hidden but
// stays if only bridges are; at 50 m it goes even then.
TEST_F(Ethereal, NothingVanishesUnderTheRunnersFeet) {
  const struct {
    float Distance;
    bool OnlyBridges, Stays;
  } cases[] = {{20, false, true}, {40, false, false}, {40, true, true}, {50, true, false}};
  for (const auto& [distance, onlyBridges, stays] : cases) {
    Surface bridge(world.runner().Center().z + distance, false);
    manager.RegisterEtherealSurface(bridge);
    if (onlyBridges) {
      manager.ShowEtherealSurfacesOnlyBridges(ExpirationMode::Endless, 0, 0);
      manager.HideEtherealSurfacesOnlyBridges();
    } else {
      manager.ShowEtherealSurfaces(ExpirationMode::Endless, 0, 0);
      manager.HideEtherealSurfaces();
    }
    EXPECT_EQ(bridge.Shown, stays) << distance;
    // The surface lives for one pass of the loop and the manager for the whole test, so it has to
    // be taken out here.
    manager.UnregisterEtherealSurface(bridge);
  }
}

struct SleepingBridge : testing::TestWithParam<bool> {};
TEST_P(SleepingBridge, CarriesTheRunnerOnlyWhileItIsAwake) {
  const bool comesFromTheSide = GetParam();
  for (const bool awake : {false, true}) {
    BuiltStretch stretch;
    for (const int z : {0, 12, 24}) stretch.Put("surface_3", {-3, 0, z});
    stretch.Put("surface_3", {0, 0, 0});
    // Two holes, each with a bridge over it, fill the middle lane from z = 12 to z = 20. The left
    // lane is solid all along, for the runner who comes from the side.
    for (const int z : {12, 16}) {
      stretch.Put("hole", {0, 0, z});
      stretch.Put("sleeping_bridge", {0, 0, z});
    }
    stretch.Put("surface_3", {0, 0, 20});
    stretch.Build();
    RunnerWorld& world = stretch.World;
    if (awake) world.Bridges.EnableEtherealSurfaceOverride();
    if (comesFromTheSide) {
      const auto road = std::make_shared<StraightRoad>();
      road->LaneIndex = -1;
      world.runner().SetTrackLaneFollower(road);
    }
    float lowest = 0;
    // A runner who falls never gets to z = 18, so his death ends the loop too.
    while (world.runner().Position().z < 18 && !world.runner().Health().IsDead()) {
      world.Frames(1);
      // He moves by whole frames and would hardly ever be at exactly 12.5, hence the range from
      // 12.4 to 12.6.
      if (comesFromTheSide && std::abs(world.runner().Position().z - 12.5f) < 0.1f) world.Do(ChangeLaneRight);
      lowest = std::min(lowest, world.runner().Position().y);
    }
    // Sinking by up to 5 cm counts as being carried. Asleep, the bridge must let him fall below
    // that.
    EXPECT_EQ(lowest > -0.05f, awake) << lowest;
    if (awake) EXPECT_NEAR(world.runner().Position().x, 0, 0.1f);
  }
}
// The parameter tells whether he changes onto the bridge from the left lane or runs straight at
// it.
INSTANTIATE_TEST_SUITE_P(, SleepingBridge, testing::Bool(),
                         [](const auto& info) { return info.param ? "FromTheSide" : "StraightOn"; });

// ---- pads, triggers, puddles ----

TEST_F(Hazards, APadThrowsTheRunnerFiveMetresHigh) {
  JumpPadPlacementData pad({0, 0, 30}, assets->Find<JumpPadSettings>("track/jump_pads/high"));
  // The pad is not put in as a part; it adds its own order for a look, which has to be in the
  // queue before Build.
  pad.EnqueueLookInstanceOrdering(*stretch.Node, stretch.Random, stretch.Orders);
  stretch.Build();
  for (const bool jumpsOntoIt : {false, true}) {
    // A new road takes the runner back to the start for the second pass. Without it he would
    // already be past z = 60.
    world.runner().SetTrackLaneFollower(std::make_shared<StraightRoad>());
    world.Frames(5);
    if (jumpsOntoIt) {
      RunTo(24);
      world.Do(Jump);
    }
    float highest = 0;
    while (world.runner().Position().z < 60) {
      world.Frames(1);
      highest = std::max(highest, world.runner().Position().y);
    }
    // Whoever jumps 6 m before the pad may get only 0.4 m higher than one who runs onto it.
    EXPECT_NEAR(highest, jumpsOntoIt ? 5.4f : 5, 0.15f);
  }
}

TEST_F(Hazards, TheJumpOfAPadLeadsThroughThePointThatIsAskedFor) {
  // The points are 10 m apart, which takes 1 s at 10 m/s. To be back at the same height by then he
  // needs 5 m/s upwards, and 5 * 5 / (2 * 10) = 1.25. The result counts from the start, not from
  // the ground.
  EXPECT_FLOAT_EQ(JumpPad::GetMaxJumpHeightForArcIntersectingPoint({0, 2, 5}, {0, 2, 15}, 10, -10), 1.25f);
  const Vec3 peak = JumpPad::CalculatePeakOfJumpWithPawnBaseAttributes({3, 1, 20}, 5, 2, 12);
  EXPECT_FLOAT_EQ(peak.y, 6);
  // The way back: the arc through the peak just found must give the 5 m it was made from. Gravity
  // is doubled to match the 2 passed above.
  EXPECT_NEAR(JumpPad::GetMaxJumpHeightForArcIntersectingPoint({3, 1, 20}, peak, 12, 2 * Gravity.y), 5, 0.001f);

  auto& pad = world.game.Add<JumpPad>();
  pad.Setup(assets->Find<JumpPadSettings>("track/jump_pads/high"));
  EXPECT_FLOAT_EQ(pad.GetMaxJumpHeight(12, 2, 12), 5.3f);
  // Less time to the same point needs a faster rise, and so a higher arc.
  EXPECT_GT(pad.GetMaxJumpHeight(18, 2, 12), 5.3f) << "who is faster has less time to reach the same point";
}

// Lives outside the test because the function is registered by name and captures nothing. It is
// set to 0 again before the run.
int triggered = 0;
TEST_F(Hazards, AnInvisibleTriggerFiresOnceForTheRunnerAndForNobodyElse) {
  NameStaticFunction("Tests", "Hazards", "Count", [] { ++triggered; });
  // The three names must match those given to NameStaticFunction, for that is how the asset finds
  // the function.
  assets->AddText("step", R"({"type": "TriggerFunctionAsset",
    "Wrapper": {"AssemblyName": "Tests", "StaticClassName": "Hazards", "FunctionName": "Count"}})");
  assets->AddText("track/parts/trigger",
                  R"({"type": "InvisibleTriggerPartTemplate", "EditorVisualReference": "track/parts/no_look"})");
  auto data = std::make_shared<InvisibleTriggerPartInstanceData>();
  data->TriggerFunction = assets->Find<TriggerFunctionAsset>("step");
  data->Size = {3, 2, 1};
  data->DelayExecution = true;
  data->Delay = 1;
  PartInstance& part = stretch.Put("trigger", {0, 0, 30});
  part.InitData.PartSpecificInitData = data;
  stretch.Build();
  triggered = 0;
  SceneObject& guard = world.game.Create("Guard");
  // Inside the 3 m wide trigger, whose edge is 1.5 m from its middle. With a body and a collider
  // the guard could set it off, so the count of 0 below speaks for him too.
  guard.SetPosition({1.4f, 0, 30});
  guard.Add<RigidBody>();
  guard.Add<BoxCollider>();
  RunTo(31);
  EXPECT_EQ(triggered, 0);
  Destroy(part.LookInstance.Get());  // the stretch is removed before the runner's step on it
  world.Step(Seconds{1.1});
  // The second of delay ends after the look is destroyed, so the pending call must not depend on
  // that object.
  EXPECT_EQ(triggered, 1);
}

// The poison meter is empty 1 m before the puddle and more than a tenth full 3 m behind its
// middle.
TEST_F(Hazards, APuddlePoisonsTheRunner) {
  stretch.Put("puddle_1", {0, 0, 30});
  stretch.Build();
  const auto& poison = world.runner().PawnHealth().Meters.at(Vantor::HazardTypes::Poison);
  RunTo(29);
  EXPECT_EQ(poison.FillPercent, 0);
  RunTo(33);
  EXPECT_GT(poison.FillPercent, 0.1f);
}

TEST(Puddles, HurtAsTheirLandDoes) {
  for (const auto& [look, source] :
       {std::pair("poison_a", "Poison"), std::pair("fire_b", "Fire"), std::pair("ice_long", "Ice")}) {
    BuiltStretch stretch;
    PartInstance& puddle = stretch.Put("puddle_1", {0, 0, 0});
    // The part stays the same while the look changes, so the source of the damage has to come from
    // the look.
    SceneObject& object = Instantiate(*assets->Find<SceneObject>(std::string("track/hazards/") + look));
    // Completing the same object twice must leave the same traits as doing it once.
    for (int life = 0; life < 2; ++life) {  // looks are used again and again
      puddle.LookInstanceComplete(object, nullptr, *stretch.Node->Segment);
      stretch.World.Frames(2);
      const ObstacleTraits& traits = object.Find<Obstacle>()->Traits();
      const Damage damage = traits.GetDamage(false);
      EXPECT_TRUE(traits.IsVolumetric);
      EXPECT_TRUE(damage.DamageOverTime());
      EXPECT_TRUE(damage.HasTag(DamageTags::GetTagID("avoidableobstacle")));
      EXPECT_EQ(damage.DamageSource(), source);
    }
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
