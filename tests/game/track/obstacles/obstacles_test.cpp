/*
 * Places obstacle parts on a small built stretch and checks what they do to a runner and where
 * their colliders end up. Most tests describe one part as JSON, let the fixture complete it and
 * create the instance, then read the positions of the Obstacle components as one line of text.
 * That reading also builds the stretch, so the part has to be put down first. The last test needs
 * no road: it drives an obstacle's states by frames alone.
 */
#include <gtest/gtest.h>

#include "game/track/obstacles/animator_controller_obstacle.h"
#include "game/track/obstacles/pieced_obstacles.h"
#include "said.h"
#include "track/parts/built_stretch.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct Obstacles : testing::Test {
  Obstacles() {
    for (const std::string look : {"Wide Look", "Tall Look"}) {
      assets->AddText(look, R"({"type": "Template", "root": {}})");
    }
  }
  // The text is the inside of a JSON object without its outer braces; the damage handle and a box
  // 2 wide and 2 high are added here. The template is stored under the one name "kind", so each
  // test describes a single part.
  PartInstance& Put(const std::string& text, std::shared_ptr<const PartSpecificInitializationData> data = nullptr) {
    assets->AddText("kind", "{" + text + R"(, "CollisionDamageHandle": {"ID": 2},
        "CollidersCreators": [{"type": "BoxColliderCreator", "Size": [2, 2, 1]}]})");
    const Ref<PartTemplate> kind = assets->Find<PartTemplate>("kind");
    const PartInitializationData init{.Part = kind, .Position = {0, 0, 20}, .PartSpecificInitData = data};
    return *stretch.Parts.emplace_back(kind->CreatePartInstance(init, stretch.Node->Segment->Owner()));
  }
  // Places of all colliders that hurt, from left to right and from below.
  std::string Places() {
    // Adds the floor and builds, so it is called once, after Put.
    stretch.Put("surface_3", {0, 0, 0});
    stretch.Build();
    std::vector<Vec3> places;
    for (const Obstacle* obstacle : stretch.Node->Segment->Owner().FindAllInChildren<Obstacle>()) {
      places.push_back(obstacle->Owner().LocalPosition());
    }
    // The search order is not part of what is tested, so the places are sorted by x and then by y.
    std::ranges::sort(places, {}, [](Vec3 p) { return std::pair(p.x, p.y); });
    std::string text;
    for (const Vec3 p : places) text += Format("({0}, {1}) ", p.x, p.y);
    return text;
  }

  BuiltStretch stretch;
};

TEST_F(Obstacles, AHurdleHurtsAsItsRowSays) {
  // The look exists only after Build, which is why the traits are read through LookInstance below
  // it.
  PartInstance& hurdle = stretch.Put("hurdle", {0, 0, 8});
  stretch.Put("surface_3", {0, 0, 0});
  stretch.Build();
  const ObstacleTraits& traits = hurdle.LookInstance->Find<Obstacle>()->Traits();
  EXPECT_EQ(traits.GetDamage(false).DamageSource(), "Obstacles");
  EXPECT_EQ(traits.GetDamage(false).ModifiedValue, 1);
  EXPECT_EQ(traits.GetDamage(true).ModifiedValue, 0);
}

TEST_F(Obstacles, AColumnIsAsHighAsItsStretchSays) {
  auto data = std::make_shared<ColumnPartSpecificInitializationData>();
  data->BodySegmentCount = 2;
  Put(R"("type": "ColumnObstaclePartTemplate", "ColumnBase": {"Tags": "lane_blocker"},
         "ColumnBody": {"Tags": "ice", "EditorVisualReference": "Tall Look"}, "ColumnCap": {"Tags": "jump_over"})",
      data);
  // One base, two body segments and one cap make four pieces. They stand 2 apart, the height of
  // the box that Put gives them.
  EXPECT_EQ(Places(), "(0, 0) (0, 2) (0, 4) (0, 6) ");
}

TEST_F(Obstacles, OneOverSeveralLanesMayBeMadeOfOthers) {
  Put(R"("type": "MultilaneObstaclePartTemplate", "Tags": "ice", "AlternatePartSpecifications": [
        {"TagsSource": "track/parts/block", "Position": [-3, 0, 0]}, {"TagsSource": "track/parts/hurdle"}])");
  // The first piece keeps its own offset of -3; the second names no position and lies at 0.
  EXPECT_EQ(Places(), "(-3, 0) (0, 0) ");
}

TEST_F(Obstacles, OneWithoutAStyleIsSeenAllTheSame) {
  Put(R"("type": "MultilaneObstaclePartTemplate", "Tags": "ice", "EditorVisualReference": "Wide Look")");
  EXPECT_EQ(Places(), "(0, 0) ");
}

// Lets the test decide when the obstacle may leave Ready, and answers every category with the same
// animator state, so the animation has no say.
struct Sleeper final : AnimatorControllerObstacle {
  bool Wakes = false;
  mutable AnimatorControllerState Any{"BaseLayer.Any"};
  const AnimatorControllerState& GetAnimatorControllerStateByCategory(SubStateCategory) const override { return Any; }
  bool ShouldTransitionFromReady(float) override { return Wakes; }
};

TEST_F(Obstacles, AnAnimatedOneWaitsForItsMoment) {
  Register<Sleeper>("Sleeper");
  auto& sleeper = stretch.World.game.Add<Sleeper>();
  using enum AnimatorControllerObstacle::SubStateCategory;
  // Before SetUp even a willing obstacle stays in None.
  sleeper.Wakes = true;
  stretch.World.Frames(2);
  EXPECT_EQ(sleeper.SubState(), None);
  // Must be false again before SetUp, or the obstacle could pass through Ready within the two
  // frames and the check would miss it.
  sleeper.Wakes = false;
  sleeper.SetUp({}, nullptr);
  stretch.World.Frames(2);
  EXPECT_EQ(sleeper.SubState(), Ready);
  sleeper.Wakes = true;
  stretch.World.Frames(2);
  EXPECT_EQ(sleeper.SubState(), Active);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
