/*
 * Moves a character capsule through small scenes of boxes and checks where it comes to rest and
 * whether it counts as grounded. The fixture lays a floor whose top is at y = 0 and presses the
 * runner onto it once, so tests begin grounded. Go then repeats one displacement, usually with a
 * little downward motion to keep contact.
 */
#include "engine/physics/character_capsule.h"

#include <gtest/gtest.h>

#include "physics_scene.h"

namespace engine {
namespace {

struct Walking : testing::Test, PhysicsScene {
  Walking() {
    Box({0, -0.5f, 0}, {20, 1, 100});
    runner = &game.Create("Runner").Add<CharacterCapsule>([](CharacterCapsule& c) {
      c.SetHeight(1.8f);
      c.SetRadius(0.4f);
      c.SetCentre({0, 0.9f, 0});
    });
    runner->Move({0, -1, 0});
  }
  // The object rests one skin width above the surface, which is taken off here so that tests can
  // compare with the height of the ground.
  Vec3 Feet() const { return runner->Owner().Position() - Up * runner->SkinWidth(); }
  void Go(Vec3 each, int times) {
    while (times-- > 0) runner->Move(each);
  }
  CharacterCapsule* runner;
};

TEST_F(Walking, StandsOnTheGroundUntilItJumps) {
  EXPECT_TRUE(runner->Grounded());
  EXPECT_NEAR(Feet().y, 0, 1e-4f);
  for (const Vec3 rest : {Zero, Vec3(0, -1e-6f, 0), Vec3(0, -0.05f, 0), Vec3(0, 0, 0.2f)}) {
    runner->Move(rest);
    EXPECT_TRUE(runner->Grounded());
  }
  runner->Move({0, 1e-4f, 0});  // leaving the ground does not count as landing
  EXPECT_FALSE(runner->Grounded());
  runner->Move({0, 1, 0});
  runner->Move(Zero);
  EXPECT_FALSE(runner->Grounded());
  runner->Move({0, -5, 0});
  EXPECT_TRUE(runner->Grounded());
  EXPECT_NEAR(Feet().y, 0, 1e-4f);
}

TEST_F(Walking, SlidesAlongWallsAndStopsInCorners) {
  Box({2, 1, 0}, {1, 2, 100});
  Go({0.2f, -0.01f, 0.2f}, 20);
  // The wall's face is at 2 - 0.5 = 1.5, and the axis stops 0.41 before it: the radius of 0.4 plus
  // a gap of 0.01. Sliding costs no pace along z: 20 * 0.2 = 4.
  EXPECT_NEAR(Feet().x, 1.5f - 0.41f, 1e-3f);
  EXPECT_NEAR(Feet().z, 4, 1e-3f);
  Box({0, 1, 8}, {20, 2, 1});
  Go({0.2f, -0.01f, 0.2f}, 50);
  EXPECT_NEAR(Feet().x, 1.5f - 0.41f, 1e-3f);
  EXPECT_NEAR(Feet().z, 7.5f - 0.41f, 1e-3f);
  EXPECT_TRUE(runner->Grounded());
}

TEST_F(Walking, NeverGetsThroughAWallByPushing) {
  Box({0, 2, 5}, {20, 4, 1});
  Go({0, -0.01f, 0.4f}, 3000);
  EXPECT_NEAR(Feet().z, 4.5f - 0.41f, 1e-3f);
}

TEST_F(Walking, ClimbsLedgesAndSlopesAtFullPaceButNoWalls) {
  Box({0, 0.125f, 5}, {4, 0.25f, 2});
  Go({0, -0.01f, 0.2f}, 25);
  EXPECT_NEAR(Feet().z, 5, 1e-2f);
  EXPECT_NEAR(Feet().y, 0.25f, 1e-2f);
  EXPECT_TRUE(runner->Grounded());
  SceneObject& ramp = Box({0, 0, 12}, {4, 0.2f, 10}).Owner();
  ramp.SetLocalRotation(Euler({-20, 0, 0}));
  Go({0, -0.1f, 0.2f}, 35);
  EXPECT_NEAR(Feet().z, 12, 1e-2f);
  // The ramp turns about its centre at z = 12, where its top is 0.1 / cos 20°, about 0.106 m,
  // above the floor.
  EXPECT_GT(Feet().y, 0.1f);
  EXPECT_TRUE(runner->Grounded());
  Box({0, 2, 14}, {4, 4, 1});
  Go({0, -0.1f, 0.2f}, 35);
  EXPECT_NEAR(Feet().z, 13.5f - 0.41f, 2e-2f);
}

TEST_F(Walking, FallsPastAnEdgeThatItHasMissed) {
  // Starts 0.2 m past the floor's edge with a radius of 0.4, so it still overhangs. After two
  // moves it is down at floor level but 0.5 m out, and must not be lifted back.
  runner->Owner().SetPosition({0, 0.5f, 50.2f});
  Go({0, -0.25f, 0.15f}, 8);
  EXPECT_LT(Feet().y, -1);
}

TEST_F(Walking, PassesTriggersAndIsPushedOutOfMovingWalls) {
  Box({0, 1, 2}, {4, 2, 1}).SetTrigger(true);
  Go({0, 0, 0.2f}, 20);
  EXPECT_NEAR(Feet().z, 4, 1e-3f);
  Box({0, 1, 4.8f}, {4, 2, 1});  // overlaps the capsule by 0.1 m
  runner->Move(Zero);
  EXPECT_NEAR(Feet().z, 4.3f - 0.41f, 1e-3f);
  EXPECT_TRUE(runner->Grounded());
}

TEST_F(Walking, FindsItsWayFarFromTheStart) {
  Box({0, -0.5f, 20'000}, {20, 1, 100});
  Box({1, 1, 20'000}, {1, 2, 100});
  runner->Owner().SetPosition({0, 0.01f, 19'990});
  // Floats near 20,000 are about 0.002 apart, so the small steps get rounded, hence the wider
  // tolerances.
  Go({0.05f, -0.01f, 0.2f}, 50);
  EXPECT_NEAR(Feet().z, 20'000, 0.1f);
  EXPECT_NEAR(Feet().x, 0.09f, 1e-2f);
  EXPECT_TRUE(runner->Grounded());
}

}  // namespace
}  // namespace engine
