/*
 * Tests the layout, a tree of planned stretches, and the classes that work on it: the finder of
 * the runner's node, the traverser for building and the trigger that asks for more road. The
 * fixture grows small trees from plain stretches of 40 m and forks, and it is itself the game
 * state that tells which segment the runner was on last. Planning a node and building its segment
 * are separate steps here, so a test decides which nodes have a segment.
 */
#include "game/track/planning/layout/track_layout.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/planning/build_track_trigger.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"
#include "game/track/planning/layout/track_layout_breadth_traverser.h"
#include "game/track/themes/segment_theme.h"
#include "stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using Node = std::shared_ptr<TrackLayoutNode>;
using testing::ElementsAre;

// A layout made by hand, with a runner on it.
class TrackLayoutTest : public testing::Test, public ITrackSystemGameStateProvider {
 protected:
  TrackLayoutTest() { ServiceLocator::Initialize(); }

  // Gives each node its own instance of the shared template, placed at the origin, and an Id that
  // counts up from 0 within a test. The node is not part of the layout yet.
  Node Make(TrackBlueprintTemplate& stretch) {
    const auto copy = std::make_shared<TrackBlueprintInstance>(&stretch);
    copy->Initialize(Vec3{0});
    const Node node = TrackLayoutNode::WithBlueprint(copy);
    node->Id = count++;
    return node;
  }
  Node Start() {
    const Node node = Make(plain);
    layout->StartLayout(node);
    return node;
  }
  // Adds so many plain stretches in a row and returns the last one.
  Node Grow(Node from, int stretches = 1) {
    // Chains the new nodes first and hands over all links in one call, so listeners hear of one
    // expansion however many stretches are added. With 0 stretches, `from` itself comes back.
    std::vector<TrackLayoutNodeConnection> links;
    while (stretches-- > 0) {
      links.push_back({from, Make(plain)});
      from = links.back().Child;
    }
    layout->ExpandLayout(links);
    return from;
  }
  // Adds the junction in a call of its own, before the ways that hang on it. The ways come back in
  // the order of their index, from left to right.
  std::vector<Node> GrowFork(const Node& from, int ways) {
    const Node junction = Make(ways == 2 ? fork : threeWays);
    layout->ExpandLayout({{from, junction}});
    std::vector<TrackLayoutNodeConnection> links;
    for (int i = 0; i < ways; ++i) links.push_back({junction, Make(plain)});
    layout->ExpandLayout(links);
    return junction->Next();
  }
  // Links the segment back to its blueprint as well, so that each can be reached from the other.
  void Build(const Node& node) {
    node->Segment = node->SegmentBlueprint->GetOrCreateTrackSegment();
    node->Segment->Blueprint = node->SegmentBlueprint;
  }
  // Builds the node first, because the runner's place is known by its segment and not by its node.
  void StepOn(const Node& node) { Build(node), under = node->Segment; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return under; }

  TestGame game;
  TrackBlueprintTemplate& plain = WriteStretch("plain", 40);
  TrackBlueprintTemplate& fork = WriteFork("fork", {"Bezier", "Bezier"});
  TrackBlueprintTemplate& threeWays = WriteFork("three", {"Bezier", "Linear", "Bezier"});
  std::shared_ptr<TrackLayout> layout = std::make_shared<TrackLayout>();
  Ref<TrackSegment> under;
  int count = 0;
};

TEST_F(TrackLayoutTest, AWayKeepsItsPlaceAmongTheEndsWhileItGrows) {
  std::vector<std::size_t> added;
  layout->LayoutWasExpanded.Add([&](TrackLayout&, const TrackLayout::Nodes& nodes) { added.push_back(nodes.size()); });
  const std::vector<Node> ways = GrowFork(Grow(Start()), 3);
  EXPECT_EQ(layout->CurrentLeaves(), ways);
  EXPECT_FALSE(layout->CanExpand());
  const Node end = Grow(ways[1], 4);
  // The end of the middle way takes the place of ways[1] instead of moving to the back of the
  // list.
  EXPECT_THAT(layout->CurrentLeaves(), ElementsAre(ways[0], end, ways[2]));
  EXPECT_EQ(layout->NumberOfNodes(), 10);
  // One entry for each expansion: the root, the stretch after it, the junction, the three ways
  // together and the four stretches together. That makes the ten nodes counted above.
  EXPECT_THAT(added, ElementsAre(1u, 1u, 1u, 3u, 4u));
  EXPECT_EQ(ways[0]->Parent()->GetNumberOfNextNodesToBuild(), 0);
}

TEST_F(TrackLayoutTest, ARoadPutTogetherInCodeIsTakenOver) {
  const Node junction = Make(fork), left = Make(plain), right = Make(plain);
  const auto copy = std::make_shared<TrackBlueprintInstance>(&plain);
  copy->Initialize({0, 0, 30});
  const Node root = TrackLayoutNode::WithBlueprintAndTheme(copy, assets->Find<SegmentTheme>("track/themes/sands"));
  EXPECT_EQ(root->Position.z, 30);
  EXPECT_EQ(root->Theme()->Name(), "sands");
  // The nodes are joined before the layout knows any of them, so SetLayoutRoot has to find the
  // ends and the number of nodes by walking the tree.
  root->AddNextNode(junction);
  for (const Node& way : {left, right}) junction->AddNextNode(way);
  layout->SetLayoutRoot(root);
  EXPECT_THAT(layout->CurrentLeaves(), ElementsAre(left, right));
  EXPECT_EQ(layout->NumberOfNodes(), 4);
  layout->CullUpTo(left);
  EXPECT_EQ(layout->NumberOfNodes(), 1);
}

TEST_F(TrackLayoutTest, StretchesBehindTheRunnerAndOnOtherWaysGo) {
  const Node root = Start();
  const std::vector<Node> ways = GrowFork(root, 2);
  const Node notTaken = Grow(ways[0], 3);
  // Taken before the cull, which clears the node's SegmentBlueprint. The object has to go even
  // though no segment was ever built for this node.
  const Ref<SceneObject> neverBuilt = notTaken->SegmentBlueprint->BlueprintRoot();
  Build(root);

  layout->CullUpTo(ways[1]);
  EXPECT_EQ(layout->Root(), ways[1]);
  EXPECT_EQ(ways[1]->Parent(), nullptr);
  EXPECT_EQ(layout->NumberOfNodes(), 1);
  EXPECT_THAT(layout->CurrentLeaves(), ElementsAre(ways[1]));
  EXPECT_FALSE(neverBuilt);
  // The test's own pointer keeps the node alive, but the node has let go of its blueprint.
  EXPECT_EQ(notTaken->SegmentBlueprint, nullptr);
  // ways[1] is the root by now, and there is nothing before it to cull.
  EXPECT_THROW(layout->CullUpTo(ways[1]), InvalidArgument);
  EXPECT_THROW(layout->CullUpTo(nullptr), NullArgument);
}

TEST_F(TrackLayoutTest, TheWayTakenIsToldOnce) {
  PlayerTrackLayoutNodeFinder finder(*this, layout);
  std::vector<int> taken;
  finder.OnBranchChosen.Add([&](int way) { taken.push_back(way); });
  const Node root = Start();
  // No segment has been stepped on yet, so the finder answers with the root.
  EXPECT_EQ(finder.FindCurrentTrackLayoutNode(), root);
  const std::vector<Node> ways = GrowFork(root, 3);
  StepOn(ways[0]->Parent());
  EXPECT_EQ(finder.FindCurrentTrackLayoutNode(), ways[0]->Parent());
  StepOn(ways[2]);
  // Asks twice on the same way: the event comes with the first answer and not with the second.
  // Stepping on the junction before did not raise it either.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(finder.FindCurrentTrackLayoutNode(), ways[2]);
  EXPECT_THAT(taken, ElementsAre(2));
}

TEST_F(TrackLayoutTest, ABendMeasuresItsEndInTheWorld) {
  const Node bend = Make(plain);
  bend->Position = {100, 0, 50};
  // The turn makes the local end 40 m ahead lie at (140, 0, 50) in the world.
  bend->Rotation = AngleAxis(90, Up);  // the road goes to the right
  bend->EndingNodePosition = {0, 0, 40};
  bend->EndingNodeForward = Forward;
  // On a straight stretch the distance along the road counts: from x = 110 it is 30 m, and the 3 m
  // to the side are left out. The direct line would be about 30.15 m, far outside the tolerance.
  EXPECT_NEAR(bend->DistanceToEnd({110, 0, 53}), 30, 1e-3);
  bend->SegmentShape = TrackSegmentShape::PerpendicularTurn;
  // For a bend the 3 m to the side do count, though the point is level with the end along the
  // road.
  EXPECT_NEAR(bend->DistanceToEnd({140, 0, 53}), 3, 1e-3);
}

TEST_F(TrackLayoutTest, ABuilderWalksAllWaysAndStopsWhenEnoughStands) {
  const std::vector<Node> ways = GrowFork(Grow(Start()), 2);
  const Node ends[] = {Grow(ways[0], 2), Grow(ways[1], 2)};
  // Goes from the end of the first way back to the root, whose parent is null.
  for (Node node = ends[0]; node; node = node->Parent()) Build(node);
  StepOn(layout->Root());

  TrackBuilderLayoutBreadthTraverser enough(*this, 1, 30), more(*this, 3, 1000);
  for (auto* traverser : {&enough, &more}) traverser->Reset(layout->Root());
  // More rounds than the tree is deep, so both traversers have come to rest before they are
  // checked.
  for (int i = 0; i < 9; ++i) enough.Advance(), more.Advance();
  EXPECT_FALSE(enough.CanBuildMore());
  EXPECT_EQ(enough.CurrentNodes().size(), 2u);
  EXPECT_THAT(more.CurrentNodes(), ElementsAre(ends[0], ends[1]));
  EXPECT_FALSE(more.CanBuildMore());  // everything is built already
  layout->CullUpTo(ways[0]);
  // The cull has taken the second way out of the layout, so its cursor has to go before the
  // traverser moves on.
  more.CleanUpCursors();
  more.Advance();
  EXPECT_THAT(more.CurrentNodes(), ElementsAre(ends[0]));
}

// ---- when to plan ----

struct Ask {
  const char* What;
  int StretchesAhead;  // stretches of 40 m ahead of the runner
  float Ensure, Plan;  // metres
  bool Expected;
};

TEST_F(TrackLayoutTest, TheTriggerAsksWhenTheRoadGetsTooShort) {
  BuildTrackTrigger empty(*this, layout, 2, 400, 400);
  // An empty layout needs road, yet has no node to build from.
  EXPECT_TRUE(empty.TrackShouldBeBuilt());
  EXPECT_TRUE(empty.NodesToBuildFrom().empty());
  StepOn(Start());
  Node end = layout->Root();
  int ahead = 0;
  // The runner's own stretch counts too, so 8 stretches ahead make 360 m, too few for 400 m, and 9
  // make exactly 400 m, which is enough. In the first row 40 m exceed both distances, so it is the
  // number of stretches that asks for more.
  for (const Ask& ask : {Ask{"too few stretches", 0, 10, 10, true}, Ask{"as many as are ensured", 2, 10, 100, false},
                         Ask{"118 m", 2, 10, 121, true}, Ask{"400 m are too few", 8, 10, 400, true},
                         Ask{"400 m stand", 9, 10, 400, false}}) {
    // The layout is kept from row to row and grows by the difference, so the rows must not go down
    // in StretchesAhead.
    if (ask.StretchesAhead > ahead) end = Grow(end, ask.StretchesAhead - ahead);
    ahead = ask.StretchesAhead;
    BuildTrackTrigger trigger(*this, layout, 2, ask.Ensure, ask.Plan);
    EXPECT_EQ(trigger.TrackShouldBeBuilt(), ask.Expected) << ask.What;
    ASSERT_EQ(trigger.NodesToBuildFrom().size(), 1u) << ask.What;
    EXPECT_EQ(trigger.NodesToBuildFrom()[0].NodeToBuildFrom, end);
  }
}

TEST_F(TrackLayoutTest, EachWayOutOfAForkIsPlannedFarEnough) {
  StepOn(Start());
  const std::vector<Node> ways = GrowFork(layout->Root(), 2);
  const Node left = Grow(ways[0], 2);  // 120 m
  BuildTrackTrigger trigger(*this, layout, 2, 100, 100);
  for (int i = 0; i < 2; ++i) EXPECT_TRUE(trigger.TrackShouldBeBuilt());  // asking has no effect on the answer
  // The left way has 120 m and the right one 40 m, so with 100 m asked for, just the right one is
  // named, with its index at the fork.
  ASSERT_EQ(trigger.NodesToBuildFrom().size(), 1u);
  EXPECT_EQ(trigger.NodesToBuildFrom()[0].NodeToBuildFrom, ways[1]);
  EXPECT_EQ(trigger.NodesToBuildFrom()[0].BranchIndex, 1);
  // Brings the right way to 120 m as well, after which neither way asks for more.
  Grow(ways[1], 2);
  EXPECT_FALSE(trigger.TrackShouldBeBuilt());
  EXPECT_TRUE(trigger.HasEnoughDistanceFromNodeToJunction(*left));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
