/*
 * Tests a binding that puts a prop in the place of a cinematic's placeholder and brings it back.
 * Rebind moves the offered prop there, and Release either restores its former parent and place or,
 * if the cinematic says so, moves the parent along. The prop starts at (1, 0, 0) below Home.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/cinematics/transform_sync_binding.h"

namespace Ostrel::Nembra::GameCore {
namespace {

// An object that can be bound, and a cinematic whose placeholder for it stands turned, 10 m to the right.
struct TransformSync : testing::Test {
  static const SceneObject& PropTemplate() {
    assets->AddText("test/prop", R"({"type": "Template", "root": {"name": "Prop", "position": [1, 0, 0], "components": [
        {"type": "CinematicBindingTargetTransform", "CinematicValue": "#"}]}})");
    return *assets->Find<SceneObject>("test/prop");
  }
  TransformSyncBinding& Cinematic(bool keepsPlace) {
    // The placeholder lies at (0, 2, 0) below a cinematic at (10, 0, 0), so in the world at (10,
    // 2, 0); its quarter turn makes forward point right.
    assets->AddText("test/cinematic", R"({"type": "Template", "root": {"name": "Cinematic", "position": [10, 0, 0],
        "components": [{"type": "TransformSyncBinding", "BindingTarget": "#Place", "KeepCurrentLocationOnCinematicEnd": )" +
                                          std::string(keepsPlace ? "true" : "false") + R"(}],
        "children": [{"name": "Place", "position": [0, 2, 0], "rotation": [0, 90, 0]}]}})");
    return *Instantiate(*assets->Find<SceneObject>("test/cinematic")).Find<TransformSyncBinding>();
  }
  // The order of these members counts: the game must exist before objects are made, Home before
  // the prop, and the prop before its offer is looked up.
  TestGame game;
  SceneObject& home = game.Create("Home");
  SceneObject& prop = Instantiate(PropTemplate(), &home);
  CinematicBindingTargetTransform* offer = prop.Find<CinematicBindingTargetTransform>();
};

TEST_F(TransformSync, StandsInForThePlaceholderAndReturns) {
  TransformSyncBinding& binding = Cinematic(false);
  binding.Release();  // nothing is bound yet
  binding.Rebind(offer);
  EXPECT_EQ(prop.Position(), Vec3(10, 2, 0));
  EXPECT_TRUE(Approximately(prop.Forward(), Right));
  binding.Release();
  EXPECT_EQ(prop.Parent(), &home);
  EXPECT_EQ(prop.Position(), Vec3(1, 0, 0));
  EXPECT_TRUE(Approximately(prop.Forward(), Forward));
}

TEST_F(TransformSync, LeavesTheCinematicAlsoWithoutAFormerParent) {
  TransformSyncBinding& binding = Cinematic(false);
  // Having no parent is a state to restore too; the prop must not stay with the cinematic.
  prop.SetParent(nullptr);
  binding.Rebind(offer);
  binding.Release();
  EXPECT_EQ(prop.Parent(), nullptr);
  EXPECT_EQ(prop.Position(), Vec3(1, 0, 0));
}

TEST_F(TransformSync, CanBringItsParentAlong) {
  TransformSyncBinding& binding = Cinematic(true);
  binding.Rebind(offer);
  binding.Release();
  // Home takes the spot where the prop was bound, while the prop keeps its offset of 1 m from
  // Home.
  EXPECT_EQ(home.Position(), Vec3(10, 2, 0));
  EXPECT_EQ(prop.LocalPosition(), Vec3(1, 0, 0));
}

TEST_F(TransformSync, OutlivesACinematicThatIsDestroyedWhileItPlays) {
  TransformSyncBinding& binding = Cinematic(false);
  binding.Rebind(offer);
  // Shows whether the prop still lives. The plain reference cannot tell, and using it after the
  // prop's destruction would be undefined.
  const Ref<SceneObject> runner = &prop;
  Destroy(&binding.Owner());
  game.Frames(2);
  ASSERT_TRUE(runner);
  EXPECT_EQ(prop.Parent(), &home);
  EXPECT_EQ(prop.Position(), Vec3(1, 0, 0));
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
