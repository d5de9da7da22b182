/*
 * Checks interpolation, projection onto planes, and searches among colliders. The first test needs
 * plain values only. The others take boxes from the fixture, whose TestGame holds the scene that
 * the ground and stack queries look through, while the list queries see just the colliders passed
 * to them.
 */
#include "framework/values/math_utility.h"

#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

TEST(MathUtility, ArrivesInTimeAtAConstantPace) {
  // With 0.5 seconds left, a step of 0.1 covers a fifth of the way: 2 of 10. A step longer than
  // the time left stops at the target.
  EXPECT_FLOAT_EQ(MathUtility::LerpOverTime(0.f, 10.f, 0.5f, 0.1f), 2);
  EXPECT_EQ(MathUtility::LerpOverTime(0.f, 10.f, 0.05f, 0.1f), 10);
  const Quat up = Euler({90, 0, 0});
  EXPECT_EQ(MathUtility::LerpOverTime(NoRotation, up, 0.1f, 0.1f), up);
  // 0.1 of the remaining 0.9 seconds turns a ninth of 90 degrees.
  EXPECT_NEAR(Angle(NoRotation, MathUtility::LerpOverTime(NoRotation, up, 0.9f, 0.1f)), 10, 1e-3f);
  EXPECT_FALSE(MathUtility::Approximately(1, 1.1f, 0.1f));
  // A zero normal describes no plane, so the point comes back unchanged. The normal in the next
  // case has length 5, so it need not be a unit vector.
  EXPECT_EQ(MathUtility::ProjectPointOnPlane({1, 2, 3}, Zero, Zero), Vec3(1, 2, 3));
  EXPECT_EQ(MathUtility::ProjectPointOnPlane({1, 2, 3}, {0, 1, 0}, {0, 5, 0}), Vec3(1, 1, 3));
  EXPECT_THROW(MathUtility::GetExtent({}, 3), OutOfRange);
}

struct Solids : testing::Test {
  BoxCollider& Box(Vec3 at, Vec3 size) {
    SceneObject& o = game.Create("Box");
    o.SetLocalPosition(at);
    return o.Add<BoxCollider>([=](BoxCollider& box) { box.SetSize(size); });
  }
  TestGame game;
};

TEST_F(Solids, AreFoundInAListByPlaceAndByRay) {
  BoxCollider &trigger = Box({0, 0, 0}, {2, 2, 2}), &solid = Box({0, 0, 2}, {2, 2, 2}),
              &far = Box({0, 0, 9}, {2, 2, 2});
  trigger.SetTrigger(true);
  const ColliderRef all[] = {&trigger, &solid, &far};
  // Index 0 would overlap too, but triggers are passed over.
  EXPECT_EQ(MathUtility::GetColliderIntersecting({{0, 0, 0}, {1, 1, 1}}, all, 0), 1);  // sharing a face is enough
  EXPECT_EQ(MathUtility::GetBoundsAtPosition({0, 0, 0.5f}, all, 0), -1);
  EXPECT_EQ(MathUtility::GetBoundsAtPosition({0, 0, 8.5f}, all, 0), 2);
  EXPECT_EQ(MathUtility::GetClosestOnRayByBounds({0, 0, -5}, {0, 0, 7}, 20, all, &trigger), 1);
  // The solid's near face is at z = 1, 6 away from the start, so a reach of 5 misses it. The
  // direction's length of 7 does not stretch the reach.
  EXPECT_EQ(MathUtility::GetClosestOnRayByBounds({0, 0, -5}, {0, 0, 7}, 5, all, &trigger), -1);
  EXPECT_EQ(MathUtility::GetClosest({0, 0, 7}, all), &far);
  EXPECT_EQ(MathUtility::GetClosest({0, 0, 7}, {}), nullptr);
}

TEST_F(Solids, StandOnEachOther) {
  Box({0, 0, 0}, {2, 1, 2});
  Collider& second = Box({0, 1, 0}, {2, 1, 2});
  Box({0, 2, 0}, {1, 1, 1});
  Box({0, 5, 0}, {1, 1, 1});  // hangs above the pile
  // The pile reaches from -0.5 to 2.5. The search starts at the middle box and must stop at the
  // gap below the hanging one, whose underside is at 4.5.
  EXPECT_FLOAT_EQ(MathUtility::GetColliderStackMaxY(&second, AllLayers), 2.5f);
  EXPECT_FLOAT_EQ(MathUtility::GetColliderStackMinY(&second, AllLayers), -0.5f);
  EXPECT_EQ(MathUtility::GetColliderStackMaxY(nullptr, AllLayers), 0);
  EXPECT_FLOAT_EQ(MathUtility::Groundcast({0, 4, 0}, AllLayers, 10).Point.y, 2.5f);
  // A miss is a Hit without a Collider, so callers must test that before they use the point.
  EXPECT_FALSE(MathUtility::Groundcast({9, 4, 0}, AllLayers, 10).Collider);
  const auto hits = MathUtility::GroundcastAll({0, 4, 0}, AllLayers, 10);
  EXPECT_EQ(hits.size(), 3u);
  EXPECT_EQ(MathUtility::GetNearest(hits, [&](const Hit& hit) { return hit.Collider == &second; }).Point.y, 1.5f);
  EXPECT_FALSE(MathUtility::GetNearest(hits, [](const Hit&) { return false; }).Collider);
}

}  // namespace
