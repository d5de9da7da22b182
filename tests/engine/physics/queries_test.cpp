/*
 * Checks ray, sphere, box and capsule queries against positions, normals and distances worked out
 * by hand or by formula. Tests build a scene with the helpers of PhysicsScene and query it without
 * stepping the game, so changes must be visible immediately. The fixture's two arrays hold eight
 * results each, which is also the most that a query returns here. Casts order their hits by
 * distance, then by age of the collider, and begin with whatever the shape already overlaps.
 */
#include "engine/physics/queries.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "engine/physics/collision_mesh.h"
#include "physics_scene.h"

namespace engine {
namespace {

constexpr float Endless = INFINITY;

struct Queries : testing::Test, PhysicsScene {
  Hit hits[8];
  ColliderRef found[8];
};

TEST_F(Queries, ARayFindsTheGroundExactlyHoweverFarTheRunHasCome) {
  for (const float z : {0.f, 20'000.f}) {
    Collider& ground = Box({0, -0.5f, z}, {12, 1, 400});
    // The direction has length 3, yet the distance is 5 in world units, so it must be normalised
    // first. The ray begins at y = 5 and the top of the ground is at 0.
    const Hit hit = RayCast({1.5f, 5, z + 100}, {0, -3, 0}, Endless);
    EXPECT_EQ(hit.Collider.Get(), &ground);
    EXPECT_EQ(hit.Point, Vec3(1.5f, 0, z + 100));
    EXPECT_EQ(hit.Normal, Up);
    EXPECT_FLOAT_EQ(hit.Distance, 5);
    EXPECT_FALSE(RayCast({1.5f, 5, z + 100}, -Up, 4.9f).Collider);
  }
}

TEST_F(Queries, ARayDoesNotReportTheColliderItStartsIn) {
  Sphere({0, 1, 0}, 1);  // the ray starts inside, as it does in the runner's own collider
  Collider& ground = Box({0, -0.5f, 0}, {10, 1, 10});
  const auto all = RayCastAll({0, 1, 0}, -Up, 10, hits);
  ASSERT_EQ(all.size(), 1u);
  EXPECT_EQ(all[0].Collider.Get(), &ground);
}

TEST_F(Queries, NormalsOfTurnedBoxesAreExact) {
  for (const float turn : {0.f, 90.f, 180.f, 270.f}) {
    SceneObject& road = game.Create("Road");
    // Earlier roads stay in the scene. Their z grows by 90 m with each turn, out of reach of a 20
    // m cast.
    road.SetLocalPose({100, 0, turn}, AngleAxis(turn, Up));
    Collider& crate = Box({0, 1, 8}, {2, 2, 2}, &road);
    const Vec3 ahead = road.Forward();
    const auto all = CapsuleCast(road.Position() + Up * 1.4f, road.Position() + Up * 0.6f, 0.4f, ahead, 20, hits);
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0].Collider.Get(), &crate);
    // The turned direction carries rounding errors, and rounding it gives the pure axis that the
    // normal must equal exactly.
    EXPECT_EQ(all[0].Normal, -glm::round(ahead));
    // The crate's near face is at 8 - 1 = 7, less the radius of 0.4.
    EXPECT_NEAR(all[0].Distance, 6.6f, 1e-5f);
  }
}

// Casts fail most often at edges and corners, and runners brush past them all the time.
TEST_F(Queries, ACapsuleMeetsEdgesAndCornersWhereGeometrySaysSo) {
  std::mt19937 random(7);
  std::uniform_real_distribution<float> any(-2, 2), size(0.2f, 4);
  const float radius = 0.4f;
  int met = 0;
  for (int i = 0; i < 500; ++i) {
    const Vec3 centre{any(random), any(random), 10}, extents = Vec3(size(random), size(random), size(random)) / 2.f;
    Collider& box = Box(centre, extents * 2.f);
    // Sideways gaps between the box and the capsule's inner segment, seen along the cast. The
    // segment reaches 0.5 up and down, which is taken off the gap in y. A gap of 0 means that they
    // overlap on that axis.
    const float x = std::max(0.f, std::abs(centre.x) - extents.x),
                y = std::max(0.f, std::abs(centre.y) - extents.y - 0.5f);
    const float aside = std::sqrt(x * x + y * y);
    const auto all = CapsuleCast(Up * 0.5f, Up * -0.5f, radius, Forward, 20, hits);
    // Within 1 mm of a graze either answer is accepted.
    if (std::abs(aside - radius) > 1e-3f) {
      ASSERT_EQ(all.size(), aside < radius ? 1u : 0u) << i;
    }
    if (aside < radius - 1e-3f) {
      // The round side arrives later the further the box is off centre. With aside = 0.24 the
      // capsule reaches sqrt(0.16 - 0.0576) = 0.32 ahead, so a near face at z = 9 is met after
      // 8.68.
      EXPECT_NEAR(all[0].Distance, centre.z - extents.z - std::sqrt(radius * radius - aside * aside), 2e-5f) << i;
      ++met;
    }
    DestroyNow(&box.Owner());
  }
  // Keeps the test from passing with boxes that are nearly all missed.
  EXPECT_GT(met, 100);
}

TEST_F(Queries, CastsStartWithTheHitsOfAnOverlap) {
  const Vec3 top{0, 1.5f, 0}, bottom{0, 0.5f, 0};
  Collider& wall = Box({0, 1, 0.9f}, {4, 2, 1});  // 0.1 m inside the capsule
  Collider& ceiling = Box({0, 2.5f, 0}, {4, 1, 4});  // touches the capsule
  Collider& ground = Box({0, -0.49995f, 0}, {4, 1, 4});  // overlaps by 0.05 mm, which counts as touching
  Collider& deep = Sphere({0.1f, 1.2f, 0}, 0.2f);  // completely inside the capsule
  const auto overlaps = OverlapCapsule(top, bottom, 0.5f, found);
  // Ceiling and ground are merely touched, so they do not count as overlaps.
  ASSERT_EQ(overlaps.size(), 2u);
  EXPECT_EQ(overlaps[0].Get(), &wall);
  EXPECT_EQ(overlaps[1].Get(), &deep);

  for (const Vec3 direction : {Up, -Up, Forward, -Forward}) {
    const auto all = CapsuleCast(top, bottom, 0.5f, direction, 3, hits);
    // Up or down adds the ceiling or the ground as a third hit, because the capsule moves into
    // that surface.
    ASSERT_EQ(all.size(), direction.y == 0 ? 2u : 3u);  // a cast along a surface does not hit that surface
    for (int i = 0; i < 2; ++i) {
      EXPECT_EQ(all[i].Collider, overlaps[i]);
      EXPECT_EQ(all[i].Distance, 0);
      EXPECT_EQ(all[i].Normal, -direction);
    }
    EXPECT_TRUE(Approximately(all[0].Point.z, 0.4f) && all[0].Point.y >= 0.5f && all[0].Point.y <= 1.5f);
    if (direction.y == 0) continue;
    EXPECT_EQ(all[2].Collider.Get(), direction.y > 0 ? &ceiling : &ground);
    // A surface that is touched has a tiny positive distance, which tells it apart from an overlap
    // at exactly 0.
    EXPECT_GT(all[2].Distance, 0);
    EXPECT_LT(all[2].Distance, 1e-5f);
  }
}

TEST_F(Queries, NothingIsMetAlongFlushFloors) {
  // The floors lie edge to edge and differ in height by 0.02 mm, so every seam is a possible false
  // hit.
  for (int i = 0; i < 10; ++i) Box({0, -0.5f + (i % 2) * 2e-5f, i * 2.f}, {4, 1, 2});
  EXPECT_TRUE(CapsuleCast({0, 1.5f, 0}, {0, 0.5f, 0}, 0.5f, Forward, 15, hits).empty());
  EXPECT_TRUE(BoxCast({0, 0.5f, 0}, {0.5f, 0.5f, 0.5f}, NoRotation, Forward, 15, hits).empty());
}

TEST_F(Queries, HitsComeByDistanceThenByAgeAndTheFarOnesAreDropped) {
  Collider* all[12];
  // Created from far to near, so that the order of age is opposite to that of distance. The twin
  // shares the nearest place but is younger, and so comes second.
  for (int i = 11; i >= 0; --i) all[i] = &Box({0, 0, 2.f + i}, {1, 1, 0.5f});
  Collider& twin = Box({0, 0, 2}, {1, 1, 0.5f});
  const auto nearest = SphereCast(Zero, 0.2f, Forward, 100, hits);
  ASSERT_EQ(nearest.size(), 8u);
  EXPECT_EQ(nearest[0].Collider.Get(), all[0]);
  EXPECT_EQ(nearest[1].Collider.Get(), &twin);
  // Eight places hold all[0], the twin and all[1] to all[6]. The other five boxes are dropped.
  for (int i = 1; i < 7; ++i) EXPECT_EQ(nearest[i + 1].Collider.Get(), all[i]);
  EXPECT_EQ(RayCast(Zero, Forward, 100).Collider.Get(), all[0]);
}

TEST_F(Queries, NoWayGivesNoHits) {
  Box({0, 0, 0.7f}, {1, 1, 1});
  // The sphere overlaps the box from the start, and still a way of this length gives nothing. NAN
  // compares false with everything, so a check such as distance <= limit would let it through.
  for (const float distance : {0.f, 0.9e-5f, -1.f, -Endless, NAN}) {
    EXPECT_TRUE(SphereCast(Zero, 0.5f, Forward, distance, hits).empty()) << distance;
  }
  EXPECT_TRUE(SphereCast(Zero, 0.5f, Zero, 1, hits).empty());
  EXPECT_EQ(SphereCast(Zero, 0.5f, Forward, 1.1e-5f, hits).size(), 1u);
}

TEST_F(Queries, SeeEveryChangeAtOnce) {
  const auto seen = [&] { return OverlapSphere(Zero, 1, found).size(); };
  SceneObject& parent = game.Create("Magnet");
  SphereCollider& coin = Sphere({0, 0, 5}, 0.5f, &parent);
  EXPECT_EQ(seen(), 0u);
  parent.SetLocalPosition({0, 0, -5});
  EXPECT_EQ(seen(), 1u);
  coin.SetCentre({0, 3, 0});
  EXPECT_EQ(seen(), 0u);
  coin.SetRadius(2.5f);
  // The centre is 3 away, less than the two radii together: 1 + 2.5.
  EXPECT_EQ(seen(), 1u);
  coin.SetEnabled(false);
  EXPECT_EQ(seen(), 0u);
  coin.SetEnabled(true);
  EXPECT_EQ(seen(), 1u);
  parent.SetActive(false);
  EXPECT_EQ(seen(), 0u);
  parent.SetActive(true);
  EXPECT_EQ(seen(), 1u);
  parent.SetLocalScale(Vec3(0.1f));  // the scaled child now lies near its parent
  // The coin is now at (0, 0.3, -4.5) with a radius of 0.25. With the parent at the origin it lies
  // at (0, 0.3, 0.5), within reach again.
  EXPECT_EQ(seen(), 0u);
  parent.SetLocalPosition(Zero);
  EXPECT_EQ(seen(), 1u);
  Destroy(&parent);
  EXPECT_EQ(seen(), 0u);
}

TEST_F(Queries, LayersAndTriggersAreLeftOutOnRequest) {
  Collider& obstacle = Box(Zero, One);
  obstacle.Owner().SetLayer(Layer::Obstacle);
  Collider& hidden = Box(Zero, One);
  hidden.Owner().SetLayer(Layer::IgnoreRaycast);
  Collider& pickup = Box(Zero, One);
  pickup.SetTrigger(true);
  pickup.Owner().SetLayer(LayerNamed("Pickup"));
  // The default layers leave out IgnoreRaycast but include triggers.
  EXPECT_EQ(OverlapBox(Zero, One, NoRotation, found).size(), 2u);
  EXPECT_EQ(OverlapBox(Zero, One, NoRotation, found, AllLayers).size(), 3u);
  EXPECT_EQ(OverlapBox(Zero, One, NoRotation, found, AllLayers, Triggers::Ignore).size(), 2u);
  const auto pickups = OverlapBox(Zero, One, NoRotation, found, 1u << Layer::Pickup);
  ASSERT_EQ(pickups.size(), 1u);
  EXPECT_EQ(pickups[0].Get(), &pickup);
}

TEST_F(Queries, ARampOfTrianglesIsMetOnItsSlope) {
  const auto ramp = Make<CollisionMesh>("Incline");
  // The order 0, 2, 1 gives the edge product (0, 2, -2), which faces up and towards the casts. The
  // second triangle faces the same way.
  ramp->Set({{-1, 0, 0}, {1, 0, 0}, {1, 1, 1}, {-1, 1, 1}}, {0, 2, 1, 0, 3, 2});
  SceneObject& o = game.Create("Ramp");
  o.SetLocalPosition({0, 0, 10});
  o.SetLocalScale({2, 2, 2});
  MeshCollider& collider = o.Add<MeshCollider>();
  // A collider without a mesh is not hit.
  EXPECT_FALSE(RayCast({0, 5, 11}, -Up, 10).Collider);
  for (const bool convex : {false, true}) {
    collider.SetMesh(ramp.get());
    collider.SetConvex(convex);
    const Hit hit = RayCast({0.5f, 5, 11}, -Up, 10);
    // Scaled by 2 and moved, the slope rises from y = 0 at z = 10 to y = 2 at z = 12, so z = 11
    // lies at height 1.
    EXPECT_TRUE(Approximately(hit.Point, Vec3(0.5f, 1, 11)));
    EXPECT_TRUE(Approximately(hit.Normal, Normalized({0, 1, -1})));
    // The sphere meets two triangles along their shared edge, but the collider is reported once.
    EXPECT_EQ(SphereCast({0, 0.5f, 0}, 0.4f, Forward, 20, hits).size(), 1u);
    EXPECT_TRUE(Approximately(collider.WorldBounds().Max(), Vec3(2, 2, 12)));
  }
}

TEST_F(Queries, TheClosestPointOfAColliderIsOnItsSurfaceOrThePointItself) {
  Collider& box = Box({0, 0, 5}, {2, 2, 2});
  EXPECT_EQ(box.ClosestPoint({0.5f, 0, 0}), Vec3(0.5f, 0, 4));
  // A point inside is returned unchanged, not moved to the nearest face.
  EXPECT_EQ(box.ClosestPoint({0.5f, 0, 5}), Vec3(0.5f, 0, 5));
  EXPECT_TRUE(Approximately(Sphere(Zero, 2).ClosestPoint({0, 10, 0}), Vec3(0, 2, 0)));
}

}  // namespace
}  // namespace engine
