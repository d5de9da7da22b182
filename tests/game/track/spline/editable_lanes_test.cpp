/*
 * Checks the curves and lanes that a road is laid along. A spline answers from what its last
 * Refresh worked out, so the tests add or move points, refresh, and then compare lengths, places
 * and handles with values worked out by hand. Lanes are chains of linked nodes over such a spline;
 * they are lengthened, cut and fused here, and their nodes, links and control points have to agree
 * afterwards.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/objects/world.h"
#include "game/track/spline/surface_spline_path.h"
#include "game/track/spline/track_lanes.h"
#include "track/lanes/drawn_road.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {
namespace {

std::vector<std::unique_ptr<TrackLaneNode>> NodesAt(std::initializer_list<float> metres) {
  std::vector<std::unique_ptr<TrackLaneNode>> nodes;
  for (const float z : metres) {
    // The new node is given the one before it, whose Next can be set only once the new node
    // exists. The links are plain pointers to nodes on the heap, so they stay valid while the
    // vector grows.
    TrackLaneNode* const last = nodes.empty() ? nullptr : nodes.back().get();
    nodes.push_back(std::make_unique<TrackLaneNode>(Vec3(0, 0, z), Forward, last, nullptr));
    if (last) last->Next = nodes.back().get();
  }
  return nodes;
}

TEST(SurfaceSpline, ConvertsDistancesAndSharesIntoEachOther) {
  SurfaceSpline spline(PathInterpolation::Linear, nullptr);
  for (const float z : {0.f, 4.f, 16.f}) spline.Add({0, 0, z}, NoRotation, false);
  spline.Refresh();
  EXPECT_EQ(spline.Segments()[0]->CacheSize(), 8);
  EXPECT_EQ(spline.Segments()[1]->CacheSize(), 24);
  EXPECT_FLOAT_EQ(spline.Length(), 16);
  // TF gives both segments an equal share, whatever their length. A distance of 10 is 6 into the
  // 12 of the second segment, so its TF is 0.5 + 0.5 * 6 / 12 = 0.75.
  struct {
    float Distance, TF;
  } const cases[] = {{0, 0}, {2, 0.25f}, {4, 0.5f}, {10, 0.75f}, {16, 1}};
  for (const auto& c : cases) {
    EXPECT_NEAR(spline.DistanceToTF(c.Distance), c.TF, 1e-5f) << c.Distance;
    EXPECT_NEAR(spline.TFToDistance(c.TF), c.Distance, 1e-4f) << c.TF;
    EXPECT_TRUE(Approximately(spline.InterpolateByDistanceFast(c.Distance), {0, 0, c.Distance})) << c.Distance;
  }
}

TEST(SurfaceSpline, FollowsItsRootAndItsMovedPoints) {
  TestGame game;
  SceneObject& root = world->Create("Root");
  root.SetPose({100, 5, 0}, AngleAxis(90, Up));
  SurfaceSpline spline(PathInterpolation::Bezier, &root);
  for (const float x : {0.f, 0.f, 3.f, 3.f}) {
    spline.Add({x, 0, static_cast<float>(spline.ControlPointCount()) * 6}, NoRotation, false);
  }
  spline.Refresh();
  SurfaceSplinePoint& second = *spline.SplinePoints()[1];
  EXPECT_TRUE(Approximately(second.Interpolate(0.5f, Space::World),
                            spline.ToWorldPosition(second.Interpolate(0.5f, Space::Self))));
  // The turn of 90 degrees takes z to x and x to -z, so the last point (3, 0, 18) lands at (100 +
  // 18, 5, -3).
  EXPECT_TRUE(Approximately(spline.GetEndPos(Space::World), {118, 5, -3}));

  const float before = spline.Length();
  second.SetPosition({-3, 0, 6}, Space::Self);
  spline.SetDirty(second);
  EXPECT_EQ(spline.Length(), before);  // until it is refreshed
  spline.Refresh();
  EXPECT_GT(spline.Length(), before + 1);
  Vec3 nearest;
  EXPECT_NEAR(spline.GetNearestPointTF(spline.ToWorldPosition({-4, 0, 6}), nearest), 1 / 3.f, 0.03f);
  EXPECT_LT(Distance(nearest, second.GetPosition(Space::World)), 0.3f);
}

// The corner's direction halves the angle, and each handle is 0.39 of the way to its neighbour.
TEST(SurfaceSpline, RoundsACornerByTheDistanceToEachNeighbour) {
  SurfaceSpline spline(PathInterpolation::Bezier, nullptr);
  for (const Vec3 place : {Vec3(0), Vec3(4, 0, 0), Vec3(4, 0, 12)}) spline.Add(place, NoRotation, false);
  spline.Refresh();
  const SurfaceSplinePoint& corner = *spline.SplinePoints()[1];
  // The neighbours are 4 and 12 away. 4 * 0.39 = 1.56 and 12 * 0.39 = 4.68, and each is divided by
  // the root of 2, as the direction has equal parts of x and z.
  EXPECT_LT(Distance(corner.HandleIn, {-1.1031f, 0, -1.1031f}), 1e-3f);
  EXPECT_LT(Distance(corner.HandleOut, {3.3093f, 0, 3.3093f}), 1e-3f);
  // The first point adds no handle of its own, so the middle of the Bezier curve has x = (3 * (4 -
  // 1.1031) + 4) / 8 = 1.5863.
  EXPECT_LT(Distance(spline.SplinePoints()[0]->Interpolate(0.5f, Space::Self), {1.5863f, 0, -0.4137f}), 1e-3f);
}

TEST(EditableLane, GrowsWithoutRepeatingItsLastNode) {
  SurfaceSplineTrackLane lane(PathInterpolation::Linear, NodesAt({0, 3, 7}));
  // A node answers up to and including the place of the next one, so 3 still gives the first node.
  // Past the end of the lane there is none.
  EXPECT_EQ(lane.GetNodeAtDistance(3), lane.Nodes()[0]);
  EXPECT_EQ(lane.GetNodeAtDistance(3.01f), lane.Nodes()[1]);
  EXPECT_EQ(lane.GetNodeAtDistance(7.01f), nullptr);
  EXPECT_TRUE(lane.CanAppend({0, 5, 7}));  // heights don't count

  std::vector<TrackLaneNode*> added;
  // The path begins on the lane's last node, so that point isn't added again and one node is new.
  lane.Append(SurfaceSplinePath({{0, 0, 7}, {0, 0, 10}}), &added);
  EXPECT_EQ(added.size(), 1u);
  EXPECT_FLOAT_EQ(lane.Length(), 10);
  lane.Append(SurfaceSplinePath({{0, 0, 12}, {0, 0, 15}}), nullptr);  // takes the place of the last node
  EXPECT_EQ(lane.Nodes().size(), 5u);
  lane.RemoveNode(*lane.Nodes()[1]);
  EXPECT_EQ(lane.Nodes()[0]->Next, lane.Nodes()[1]);
  EXPECT_EQ(lane.BackingSpline().ControlPointCount(), 4);
}

TEST(EditableLanes, KnowTheirNeighboursAndTakeInOtherLanes) {
  TrackLanes lanes(StraightLanes(48));
  const TrackLaneNode& middle = *lanes.Lanes()[1]->Nodes().front();
  ASSERT_TRUE(middle.Left && middle.Right);
  EXPECT_EQ(middle.Left->Lane, lanes.Lanes()[0]);
  EXPECT_EQ(middle.Right->Lane, lanes.Lanes()[2]);

  TrackLanes road(nullptr);
  EXPECT_EQ(road.FuseInLaneCopies(lanes).size(), 6u);
  EXPECT_EQ(road.Lanes().size(), 3u);
  road.FuseInLaneCopies(TrackLanes(StraightLanes(48)));  // begins where the first ones do
  EXPECT_EQ(road.Lanes().size(), 3u);

  int shortened = 0;
  road.LanesWereShortened.Add([&] { ++shortened; });
  // The nodes are handed over as a list of their own, not as the lane's list that the removal
  // changes. A lane left without nodes is dropped, and the event comes once for the call, not once
  // for each node.
  road.RemoveNodesFromLanes(std::vector(road.Lanes()[0]->Nodes()));
  EXPECT_EQ(road.Lanes().size(), 2u);
  EXPECT_EQ(shortened, 1);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
