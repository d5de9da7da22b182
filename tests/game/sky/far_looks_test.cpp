/*
 * Places a bridge on a built road, moves the camera away along the z axis and checks which
 * material the bridge wears at each distance.
 */
#include <gtest/gtest.h>

#include "game/runner/camera/main_camera.h"
#include "game/sky/multi_material_distance_manager.h"
#include "track/building/built_road.h"

namespace Vantor::Sky {
namespace {

TEST(FarLooks, WearTheirOwnMaterialOnceTheCameraIsNear) {
  Ostrel::Nembra::RunnerMode::BuiltRoad road;
  TestGame& game = road.World.game;
  Instantiate(*assets->Find<SceneObject>("sky/sky"));
  SceneObject& eye = game.Add<MainCamera>("Eye").Owner();
  game.Frames(1);

  auto& bridge = game.Add<MeshRenderer>("Bridge");
  const Ref<Material> own = assets->Find<Material>("track/obstacles/ethereal");
  // The first slot is left null, and the checks look at the second alone.
  bridge.SetMaterials({nullptr, own});
  const auto wearsItsOwn = [&](float distance) {
    eye.SetPosition({0, 0, -distance});
    // Each distance gets six frames before the material is read, so a swap need not happen in the
    // frame of the move.
    game.Frames(6);
    return bridge.Materials()[1] == own;
  };
  const auto place = [&] { road.Road->Objects().ObjectCreatedDelegateHack(bridge.Owner()); };
  place();
  EXPECT_TRUE(wearsItsOwn(50));
  EXPECT_FALSE(wearsItsOwn(90));
  EXPECT_TRUE(wearsItsOwn(55));
  // Having gone far and come back at 55, the bridge keeps its own material at 90 until it is
  // placed again.
  EXPECT_TRUE(wearsItsOwn(90)) << "flickers";
  place();
  EXPECT_FALSE(wearsItsOwn(90));
  place();  // built in again at once
  EXPECT_TRUE(wearsItsOwn(50));
  EXPECT_FALSE(wearsItsOwn(90));
  // At 90 it wore the far look, so switching it off must give its own material back.
  bridge.Owner().SetActive(false);  // released to its pool
  EXPECT_TRUE(wearsItsOwn(90));
}

}  // namespace
}  // namespace Vantor::Sky
