/*
 * Checks track parts by what a runner meets on them: floors, a hole, walls at corners, dividers
 * and gaps that throw him up. The larger tests put parts on a stretch, build it, step the world
 * and then look at the runner's position and health. Others call a part or its handler directly,
 * without a built road, to check one rule at a time. The last ones cover the replacement of
 * scenery and the proxies that reach from a placed part to its look.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/animator.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/values/global_game_values.h"
#include "game/track/parts/auto_movement_action_handler.h"
#include "game/track/parts/gap_part_template.h"
#include "game/track/parts/linked_oob_part_replacement_table.h"
#include "game/track/parts/styled_object_proxy.h"
#include "runner/runner_world.h"
#include "said.h"
#include "track/lanes/drawn_road.h"
#include "track/parts/built_stretch.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum StandardRunnerAction;

struct Parts : testing::Test {
  // Three lanes between low walls, with a hole in the middle one.
  void BuildRoadWithHole() {
    // Each lane covers z from 0 to 24. The outer ones are two floors of 12; the middle one is a
    // floor of 8, the hole from 8 to 12 and a floor of 12 behind it.
    for (const float x : {-3.0f, 3.0f}) stretch.Put("surface_3", {x, 0, 0});
    for (const float x : {-3.0f, 3.0f}) stretch.Put("surface_3", {x, 0, 12});
    stretch.Put("surface_2", {0, 0, 0});
    stretch.Put("hole", {0, 0, 8});
    stretch.Put("surface_3", {0, 0, 12});
    for (float z = 0; z < 24; z += 4) {
      stretch.Put("gutter_left", {-5.25f, 0, z});
      stretch.Put("gutter_right", {5.25f, 0, z});
    }
    stretch.Build();
  }

  BuiltStretch stretch;
  // Refers into stretch, so it has to be declared after it.
  RunnerWorld& world = stretch.World;
};

TEST_F(Parts, AStretchCarriesTheRunnerExceptWhereItHasAHole) {
  BuildRoadWithHole();
  EXPECT_EQ(stretch.Node->Segment->QueuedInstanceOrderCount(), 0);
  // After half a second the runner is still on the floor before the hole; one second later he has
  // fallen into it.
  world.Step(Seconds{0.5});
  EXPECT_NEAR(world.runner().Position().y, 0, 0.05f);
  EXPECT_TRUE(world.motor().IsGrounded());
  world.Step(Seconds{1});
  EXPECT_TRUE(world.runner().Health().IsDead());
  EXPECT_LT(world.runner().Position().y, -0.2f);
}

TEST_F(Parts, AChangeOfLanesLeadsPastTheHole) {
  BuildRoadWithHole();
  world.Frames(5);
  world.Do(ChangeLaneLeft);
  // Goes frame by frame so that even a short dip is noticed. The assertion leaves the test at
  // once, so a runner who falls and never gets to 20 does not keep the loop going.
  while (world.runner().Position().z < 20) {
    world.Frames(1);
    ASSERT_GT(world.runner().Position().y, -0.05f);
  }
  EXPECT_NEAR(world.runner().Position().x, -3, 0.05f);
}

TEST_F(Parts, WallsOfANarrowRoadStandBelowItsGutters) {
  const Ref<TrackBlueprintTemplate> widen = assets->Find<TrackBlueprintTemplate>("track/stretches/widen");
  // The node and the stretch must share the new blueprint, since Build reads both. This replaces
  // the one the constructor set.
  stretch.Node->SegmentBlueprint = stretch.Blueprint = std::make_shared<TrackBlueprintInstance>(widen);
  stretch.Put(*widen);
  for (float z = 0; z < 32; z += 4) {
    // The road is narrow for the first two gutters, at z 0 and 4, and has its full width from 8
    // on.
    const float x = z < 8 ? 2.25f : 5.25f;
    stretch.Put("gutter_left", {-x, 0, z});
    stretch.Put("gutter_right", {x, 0, z});
  }
  stretch.Build();
  int walls = 0;
  for (const MeshRenderer* wall : stretch.Node->Segment->Owner().FindAllInChildren<MeshRenderer>()) {
    const std::string& name = wall->Owner().Name();
    if (!name.starts_with("wall_left") && !name.starts_with("wall_right")) continue;
    // Bounds within 3 of the middle fit the narrow gutters at 2.25 and rule out the wide ones at
    // 5.25.
    EXPECT_GT(wall->WorldBounds().Min().x, -3) << name;
    EXPECT_LT(wall->WorldBounds().Max().x, 3) << name;
    ++walls;
  }
  // Without this the test would also pass if no mesh had a matching name.
  EXPECT_GT(walls, 0);
}

TEST_F(Parts, AWallTurnsARunnerWhoMissesTheCorner) {
  for (const float x : {-3.0f, 0.0f, 3.0f}) {
    stretch.Put("surface_3", {x, 0, 0});
    stretch.Put("surface_3", {x, 0, 12});
  }
  // The straight floor ends at 24 with the wall just before it. The side road leads off to the
  // left, its three lanes at z 15, 18 and 21.
  stretch.Put("turn_wall_left", {0, 0, 22.5f});
  for (const float z : {15.0f, 18.0f, 21.0f}) stretch.Put("surface_3", {-4.5f, 0, z}, -90);
  stretch.Build();
  DrawnRoad road;
  road.Lay(BendLeftLanes());
  road.Lay(StraightLanes());
  // Comes after Build, which puts the runner on a straight road. These lanes are drawn with the
  // same bend as the floor.
  world.runner().SetTrackLaneFollower(std::make_shared<TrackLaneFollower2>(road.Lanes, Vec3(0)));
  int hits = 0;
  // The lambda captures nothing, so it reaches the local counter through a static pointer, which
  // is set anew on each run.
  static int* counted;
  counted = &hits;
  // Counts the collision and then passes it on, because it is HurtAndMove that turns the runner.
  AutoMovementActionHandler::PawnCollisionDelegate = [](const MotorCollisionInfo&, AutoMovementActionHandler& handler,
                                                        IRunnerPawn& pawn) { ++*counted, handler.HurtAndMove(pawn); };
  world.Step(Seconds{3});
  // The delegate is static and would outlive the test, with a pointer to a counter that is gone.
  AutoMovementActionHandler::PawnCollisionDelegate = nullptr;
  EXPECT_EQ(hits, 1);
  // 21 is the side lane nearest to the wall, and an x below -5 shows that he has run on along the
  // side road.
  EXPECT_NEAR(world.runner().Position().z, 21, 0.1f);
  EXPECT_LT(world.runner().Position().x, -5);
  EXPECT_NEAR(world.runner().Position().y, 0, 0.05f);
}

TEST_F(Parts, OneDividerLiesBetweenTwoOpenLanes) {
  BuildRoadWithHole();
  EXPECT_EQ(stretch.PlaceDividers(), 4);  // on both sides of the middle lane, before the hole and behind it
}

TEST_F(Parts, ALookThatLayAtACornerTurnsNobodyElsewhere) {
  PartInstance& wall = stretch.Put("turn_wall_left", {0, 0, 0});
  PartInstance& floor = stretch.Put("surface_1", {0, 0, 0});
  // One look is given to two parts in turn, as happens when a look is used again. The second part
  // must take away the handler that the first one added.
  SceneObject& look = world.game.Create("Look");
  wall.LookInstanceComplete(look, nullptr, *stretch.Node->Segment);
  EXPECT_TRUE(look.Find<AutoMovementActionHandler>());
  floor.LookInstanceComplete(look, nullptr, *stretch.Node->Segment);
  EXPECT_FALSE(look.Find<AutoMovementActionHandler>());
  // The collider now has the width of the floor, so nothing of the wall's box is left.
  EXPECT_EQ(look.Find<BoxCollider>()->Size().x, 3);
}

TEST_F(Parts, TheWallOfAForkTurnsTheRunnerToEitherSide) {
  using enum AutoMovementActionTraits::AutoMoveAction;
  std::set<AutoMovementActionTraits::AutoMoveAction> drawn;
  // The side is drawn when the instance is created, so nothing is built. At even odds, 32 walls
  // would all turn the same way about once in two thousand million runs.
  for (int i = 0; i < 32; ++i) {
    const PartInstance& wall = stretch.Put("turn_wall_fork", {0, 0, 0});
    drawn.insert(wall.InitData.GetPartSpecificInitDataAs<AutoMovementPartInitializationData>()->Traits.MoveAction);
  }
  EXPECT_EQ(drawn, std::set({ForceLaneChangeLeft, ForceLaneChangeRight}));
}

TEST(BounceableGap, ThrowsAsHighAsOneFellWithinItsLimits) {
  // The fall of 0.9 is kept between Min and Max: it is raised to 2 in the first case, cut to 0.5
  // in the second and kept in the third. In the last one the gap is ignored and nobody is thrown.
  const struct {
    float Min, Max, Ignore, Height;
  } cases[] = {{2, 6, 0, 2}, {0, 0.5f, 0, 0.5f}, {0, 6, 0, 0.9f}, {2, 6, 1, 0}};  // 0.9 m: the runner fell meanwhile
  for (const auto& [min, max, ignore, height] : cases) {
    RunnerWorld world;
    world.Frames(5);
    GlobalGameValues::Get<float>("IgnoreBounceableGap").SetBaseValue(ignore);
    auto& gap = world.game.Add<BounceableGapObstacle>();
    gap.SetUp({}, nullptr);
    gap.MinBounceHeight = min;
    gap.MaxBounceHeight = max;
    const Vec3 below = world.runner().Position();
    // The fall begins 0.9 up and the runner is then set back without a frame in between, so the
    // height fallen is exact and he has gained no speed.
    world.runner().Transform().SetPosition(below + Up * 0.9f);
    world.runner().BeginFall();
    world.runner().Transform().SetPosition(below);
    gap.HandlePawnColliderEntered(world.runner(), {});
    float highest = 0;
    // The highest point starts at 0, so a runner who is not thrown gives the 0 that the last case
    // expects.
    for (int i = 0; i < 90; ++i) world.Frames(1), highest = std::max(highest, world.runner().Position().y);
    EXPECT_NEAR(highest, height, 0.1f) << min << " to " << max;
  }
}

TEST(LinkedScenery, IsReplacedByAPieceForEachSide) {
  TestGame game;
  auto watch = LogWatch::Start();
  assets->AddText("both", R"({"type": "OutOfBoundsPartTemplate"})");
  assets->AddText("table", R"({"type": "LinkedOoBPartReplacementTable", "Entries": [
    {"Left": "track/parts/beside_low_left", "Right": "track/parts/beside_low_right", "ReplaceableParts": ["both"]}]})");
  const auto& table = *assets->Find<LinkedOoBPartReplacementTable>("table");
  const auto placed = [](const std::string& part) {
    return PartInitializationData{.Part = assets->Find<PartTemplate>(part), .Position = {0, -1, 8}};
  };
  EXPECT_EQ(table.GetLeftReplacementFor(placed("both"))->Part->Name(), "beside_low_left");
  // Only x changes, to -30 on the left and 6 on the right; the height and the place along the road
  // are those of the replaced part.
  EXPECT_EQ(table.GetLeftReplacementFor(placed("both"))->Position, Vec3(-30, -1, 8));
  EXPECT_EQ(table.GetRightReplacementFor(placed("both"))->Position, Vec3(6, -1, 8));
  // A part missing from the table gives an empty result and a line in the log.
  EXPECT_FALSE(table.GetLeftReplacementFor(placed("track/parts/post")));
  EXPECT_NE(watch->Last().find("table does not contain an entry for post."), std::string::npos);
}

// A part that was placed by hand, whose look has two animators.
TEST_F(Parts, PassEventsOnToTheirLook) {
  // Both animators use the same controller, so only the object's name can tell which of them a
  // trigger is meant for.
  assets->AddText("calves", R"({"type": "Template", "root": {"name": "Calf",
    "components": [{"type": "Animator", "Controller": "animation/hub/calf"}],
    "children": [{"name": "Twin", "components": [{"type": "Animator", "Controller": "animation/hub/calf"}]}]}})");
  assets->AddText("herd", R"({"type": "PartTemplate", "EditorVisualReference": "calves",
    "CollidersCreators": [{"type": "BoxColliderCreator"}]})");
  assets->AddText("placed", R"({"type": "Template", "root": {"components": [
    {"type": "Part", "Template": "herd",
     "PartSpecificInitData": {"type": "ColumnPartSpecificInitializationData", "BodySegmentCount": 4}},
    {"type": "StyledObjectAnimatorProxy", "Part": "#:Part", "AnimatorObjectName": "Twin", "TriggerParameterName": "Wake"},
    {"type": "StyledObjectColliderProxy", "Part": "#:Part", "CollidersStartDisabled": true}]}})");
  SceneObject& placed = Instantiate(*assets->Find<SceneObject>("placed"));
  auto& animators = *placed.Find<StyledObjectAnimatorProxy>();
  // The instance joins the stretch's parts so that Build gives it a look like any other. It takes
  // along the specific data written in the placed object.
  stretch.Parts.push_back(placed.Find<RunnerMode::Part>()->CreatePartInstance(stretch.Node->Segment->Owner()));
  const PartInitializationData& data = stretch.Parts.back()->InitData;
  EXPECT_EQ(data.GetPartSpecificInitDataAs<ColumnPartSpecificInitializationData>()->BodySegmentCount, 4);
  EXPECT_FALSE(animators.StyledObjectIsCreated());
  animators.SetTrigger();  // no error before the part is built
  stretch.Build();

  const SceneObject& calf = *animators.GetStyledObject();
  const auto isAsleep = [](const SceneObject& look) {
    return look.Find<Animator>()->CurrentState().ShortNameHash == Animator::StringToHash("Sleep");
  };
  world.Frames(3);
  EXPECT_FALSE(calf.Find<Collider>()->Enabled());
  EXPECT_TRUE(isAsleep(*calf.Child("Twin")));
  animators.SetTrigger();
  world.Step(Seconds{0.5});
  // The trigger reached the animator named in the proxy and left the one on the root asleep.
  EXPECT_FALSE(isAsleep(*calf.Child("Twin")));
  EXPECT_TRUE(isAsleep(calf));
  placed.Find<StyledObjectColliderProxy>()->EnableColliders();
  EXPECT_TRUE(calf.Find<Collider>()->Enabled());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
