/*
 * Checks the orders by which a stretch of road gets its visible objects bit by bit. An order is
 * made for a piece and a stretch, waits in a queue, and when it runs takes an object from a pool,
 * places it and tells the piece; it may put further orders into the queue. The stretch counts the
 * orders that it waits for, and that count has to come back to zero even when orders are dropped.
 * The fixture shares one stretch, one piece, the pools and the queue among the helpers.
 */
#include "game/track/themes/look_orders.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/detail_group.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/objects/service_locator.h"
#include "framework/pools/game_object_pool.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/styled_object_proxy.h"
#include "game/track/themes/nembra_default_assets.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Differs from a plain part in lying beside the road, which is what the switch for hiding gutters
// looks at.
struct Gutter final : PartTemplate {
  bool IsBesideTheRoad() const override { return true; }
};

struct Piece final : PartInstance {  // records the orders that it gets
  using PartInstance::PartInstance;
  std::vector<Ref<SceneObject>> Looks;
  void LookInstanceComplete(SceneObject& look, const std::vector<PartColliderCreator*>*, TrackSegment&) override {
    Looks.push_back(&look);
  }
};

struct LookOrders : testing::Test {
  static void SetUpTestSuite() { Register<Gutter>("Gutter"); }
  LookOrders() {
    ServiceLocator::Initialize();
    Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    // With this turn the stretch's z points along the world's x and its x along -z. The piece at
    // (3, 0, 8) therefore stands at (100 + 8, 0, -3), and its own turn of 90 degrees makes it face
    // (0, 0, -1).
    segment.Owner().SetPose({100, 0, 0}, Euler({0, 90, 0}));  // the road leads east
    // The look called unknown gets no pool on purpose, so that an order for it can't be carried
    // out.
    for (const auto& look : {rock, moss}) {
      pools.RegisterPoolFor(*look, std::make_unique<LookPool>(*look, false, 4, 4, 0));
    }
  }
  static Ref<SceneObject> Look(const std::string& name) {
    assets->AddText(name, R"({"type": "Template", "root": {"components": [{"type": "MeshRenderer"}]}})");
    return assets->Find<SceneObject>(name);
  }
  std::unique_ptr<ILookInstantiationOrder> Order(Piece& piece, Ref<SceneObject> deco = nullptr) {
    return std::make_unique<BasePartLookInstantiationOrder>(piece, segment, Style::StyleSelection{rock, deco},
                                                            Style::StyleSpecification(style.get()));
  }
  Ref<SceneObject> Run(ILookInstantiationOrder& order) { return order.Instance(pools, queue); }

  TestGame game;
  const Ref<SceneObject> rock = Look("rock"), moss = Look("moss"), unknown = Look("unknown");
  TrackSegment& segment = game.Add<TrackSegment>("Stretch");
  GameObjectPoolCollection pools{false};
  LookInstantiationOrders queue;
  Owned<PartTemplate> floor = Make<PartTemplate>();
  Owned<Style> style = Make<Style>("rocks");
  Piece piece{{.Part = floor.get(), .Position = {3, 0, 8}, .Rotation = Euler({0, 90, 0})}, segment.Owner()};
};

TEST_F(LookOrders, AStretchWaitsForItsLooksAndForNothingElse) {
  queue.push_back(Order(piece, moss));
  queue.push_back(Order(piece));
  queue.push_back(std::make_unique<SimpleLookInstantiationOrder>(unknown, segment, LookPose{}));
  queue.push_back(std::make_unique<LaneDividerLookInstantiationOrder>(moss, segment, Vec3(0), Vec3(1, 0, 0)));
  EXPECT_EQ(segment.QueuedInstanceOrderCount(), 3);
  int steps = 0;
  while (!queue.empty()) {  // orders without a pool are dropped, as the builder does
    // The order leaves the queue before it runs, because running it may add another one.
    const auto order = std::move(queue.front());
    queue.pop_front();
    if (order->CanBeInstanced(pools)) Run(*order);
    ++steps;
  }
  // Four orders were queued, and the first rock adds a fifth for its moss. The unknown look is
  // dropped, which leaves four objects: two rocks, the moss on the first, and the divider.
  EXPECT_EQ(steps, 5);  // the moss on the first rock has the lowest priority
  EXPECT_EQ(segment.QueuedInstanceOrderCount(), 0);
  EXPECT_EQ(segment.GetLookGameObjects().size(), 4u);
}

TEST_F(LookOrders, ALookStandsWhereItsPieceDoes) {
  const Ref<SceneObject> look = Run(*Order(piece));
  EXPECT_TRUE(Approximately(look->Position(), Vec3(108, 0, -3)));
  EXPECT_TRUE(Approximately(look->Forward(), Vec3(0, 0, -1)));
  EXPECT_EQ(piece.Looks, std::vector{look});
}

TEST_F(LookOrders, ALookWearsTheLandOfItsStretch) {
  auto& zone = segment.Owner().Add<ThemeZone>();
  for (const std::string land : {"mossvale", "sands"}) {
    zone.Theme = assets->Find<Theme>("themes/" + land);
    // The order is made and run anew for each land, so the look has to take the theme that the
    // zone has at that moment.
    EXPECT_EQ(Run(*Order(piece))->Find<MeshRenderer>()->EffectiveTheme(), zone.Theme.Get());
  }
}

TEST_F(LookOrders, AMirroredLookKeepsItsColliderWhereThePieceIs) {
  style->LookPositionOffset = {0, 1, 0};
  style->LookScaleMultiplier = {-1, 1, 1};
  const Ref<SceneObject> look = Run(*Order(piece));
  EXPECT_EQ(look->LocalScale(), Vec3(-1, 1, 1));
  // A style with an offset puts a root between the stretch and the look. The root stays at the
  // piece's own place with its usual scale, while the look below it is raised by 1 and mirrored.
  // The piece is told of the root, not of the look.
  ASSERT_EQ(piece.Looks.size(), 1u);
  const Ref<SceneObject> root = piece.Looks[0];
  EXPECT_EQ(root->Name(), "rock Offset Root");
  EXPECT_TRUE(Approximately(root->Position(), Vec3(108, 0, -3)));
  EXPECT_TRUE(Approximately(look->Position(), Vec3(108, 1, -3)));
  Destroy(&segment.Owner());
  EXPECT_FALSE(root);
}

TEST_F(LookOrders, OneSimpleLookStandsForAllGroundLooksOfAPieceInTheDistance) {
  piece.SetSelectedAndLODObject(rock, {{}, moss});
  std::vector<Ref<SceneObject>> looks;
  for (const float height : {0.f, -2.f}) {
    // Both orders belong to the same piece, so the second has to join the group that the first has
    // made. Close by, both rocks are drawn; in the distance a single moss at the piece's place
    // stands for them.
    BakedVoxelLookInstantiationOrder order(rock, segment, {.Position = {3, height, 8}}, &piece);
    looks.push_back(Run(order));
  }
  const Ref<SceneObject> root = segment.PartInstanceToLODObject.at(&piece);
  const std::vector<DetailLevel>& levels = root->Find<DetailGroup>()->Levels();
  EXPECT_EQ(levels[0].Renderers.size(), 2u);
  ASSERT_EQ(levels[1].Renderers.size(), 1u);
  EXPECT_TRUE(Approximately(levels[1].Renderers[0]->Owner().Position(), Vec3(108, 0, -3)));
  EXPECT_TRUE(Approximately(looks[1]->Position(), Vec3(108, -2, -3)));
  EXPECT_EQ(segment.QueuedInstanceOrderCount(), 0);

  EXPECT_EQ(segment.DestroyOneLODObject(), 3);
  EXPECT_FALSE(root);
  // Taking away the group must not take the near looks with it; they stay in the scene and are
  // still active.
  EXPECT_TRUE(std::ranges::all_of(looks, [](const auto& look) { return look->ActiveInScene(); }));
  segment.DestroyLookGameObjects(&pools);
  // The two rocks and the one moss have gone back to their pools.
  EXPECT_EQ(pools.GetPooledObjectCountInactive(), 3);
}

TEST_F(LookOrders, DevelopersCanHideTheGutters) {
  const Owned<Gutter> gutter = Make<Gutter>();
  Piece beside({.Part = gutter.get()}, segment.Owner());
  // The switch is static and holds for all orders, so it is set back below before other tests run.
  // The checks use EXPECT, which doesn't leave the test early and skip that.
  BasePartLookInstantiationOrder::DebugShowGutterOOB = false;
  EXPECT_FALSE(Order(beside)->CanBeInstanced(pools));
  EXPECT_TRUE(Order(piece)->CanBeInstanced(pools));
  BasePartLookInstantiationOrder::DebugShowGutterOOB = true;
  EXPECT_TRUE(Order(beside)->CanBeInstanced(pools));
  // These orders were destroyed without having run, and the stretch must not go on waiting for
  // them.
  EXPECT_EQ(segment.QueuedInstanceOrderCount(), 0);
}

TEST_F(LookOrders, AfterTheEndOfTheirStretchOrdersDoNothing) {
  // The piece is on the heap so that it can be destroyed while its order still exists.
  auto leaving = std::make_unique<Piece>(piece.InitData, segment.Owner());
  const auto order = Order(*leaving);
  Destroy(&segment.Owner());
  leaving.reset();
  game.Frames(1);
  EXPECT_TRUE(order->CanBeInstanced(pools));  // before the stretch has asked for its looks
  // CanBeInstanced has said yes, so it is the order itself that has to notice that its stretch and
  // piece are gone, and give nothing instead of using them.
  EXPECT_FALSE(Run(*order));
}

TEST_F(LookOrders, APieceWithoutStyleIsSeenAndSaysSo) {
  assets->AddText("lever", R"({"type": "Template", "root": {"components": [{"type": "MeshRenderer"}],
    "children": [{"components": [{"type": "StyledObjectColliderProxy"}]}]}})");
  // This order works although no pool was registered for the lever. Its look gets the material for
  // a missing style, and the proxies in its children are removed.
  FallbackLookInstantiationOrder order(assets->Find<SceneObject>("lever"), segment, {.Position = {0, 0, 4}},
                                       FallbackLookInstantiationOrder::Paint::AsMissing, piece);
  ASSERT_TRUE(order.CanBeInstanced(pools));
  const Ref<SceneObject> look = Run(order);
  EXPECT_TRUE(Approximately(look->Position(), Vec3(104, 0, 0)));
  EXPECT_EQ(look->Find<MeshRenderer>()->Materials()[0]->Name(), "missing_style");
  EXPECT_EQ(piece.Looks, std::vector{look});
  EXPECT_FALSE(look->FindInChildren<StyledObjectProxy>(Which::All));
}

TEST_F(LookOrders, DividersLieBetweenTheLanes) {
  LaneDividerLookInstantiationOrder order(moss, segment, {0, 0, 4}, {-1, 0, 0});
  // The divider lies 1.5 from the given point along the given direction, and the place is local to
  // the stretch.
  EXPECT_EQ(Run(order)->LocalPosition(), Vec3(-1.5f, 0, 4));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
