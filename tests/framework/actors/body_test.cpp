/*
 * Checks that material overrides on a Body lie on top of each other above its own materials. The
 * latest one fills the renderer's slots, taking off a lower one changes nothing in view, and the
 * body's own materials come back at the end.
 */
#include "framework/actors/body.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/objects/scene_object.h"

using namespace engine;
using Ostrel::Nembra::GameCore::Body;

TEST(Body, ShowsTheLatestPaintAndTheOneBelowWhenItComesOff) {
  TestGame game;
  const auto skin = MakeOwned<Material>(Shader::Figure), flash = MakeOwned<Material>(Shader::Figure),
             ice = MakeOwned<Material>(Shader::Glass);
  SceneObject& object = game.Create("Body");
  // Inactive until the renderer has its materials and Body is added, so both are in place when the
  // object starts.
  object.SetActive(false);
  auto& renderer = object.Add<FigureRenderer>();
  renderer.SetMaterials({skin.get(), skin.get(), skin.get()});
  auto& body = object.Add<Body>();
  object.SetActive(true);
  const auto shows = [&](const Material* material) {
    const auto& all = renderer.Materials();
    return all.size() == 3 && all[0].Get() == material && all[2].Get() == material;
  };
  body.RestoreBaseMaterials();
  const Material* own = renderer.Materials()[0].Get();
  body.OverrideBaseMaterials(flash.get());
  body.OverrideBaseMaterials(ice.get());
  EXPECT_TRUE(shows(ice.get()));
  body.RestoreBaseMaterials(flash.get());
  EXPECT_TRUE(shows(ice.get()));
  // Flash is already gone from below, so taking off ice uncovers the body's own material and not
  // flash.
  body.RestoreBaseMaterials();
  EXPECT_EQ(renderer.Materials()[0].Get(), own);
  EXPECT_NE(own, skin.get());  // this body has its own copy of the material
}
