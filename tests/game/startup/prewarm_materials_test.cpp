/*
 * Steps through the prewarming of two materials frame by frame and looks at which one the quad in
 * the scene carries. The same step runs twice, once to its end and once stopped halfway.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "game/startup/prewarm_materials_boot_step.h"

namespace Vantor {
namespace {

TEST(PrewarmMaterials, AreEachShownForAFrameAndLeaveNothingBehind) {
  TestGame game;
  for (const char* name : {"glass", "ghost"}) assets->AddText(name, R"({"type": "Material", "Shader": "Glass"})");
  assets->AddText("warm", R"({"type": "PrewarmMaterialsBootStep", "PrewarmMaterials": ["glass", "ghost"]})");
  auto& camera = game.Add<Camera>();
  camera.Owner().SetTag("MainCamera");
  const auto shown = [] {
    const auto* const quad = scenes->FindAny<MeshRenderer>();
    return quad ? quad->Materials().front().Get() : nullptr;
  };
  for (const bool isStopped : {false, true}) {
    RoutineHandle step;
    camera.StartRoutine(step, assets->Find<PrewarmMaterialsBootStep>("warm")->Run());
    // No frame has passed yet: the routine runs up to its first wait as soon as it is started.
    EXPECT_EQ(shown(), assets->Find<Material>("glass"));
    if (isStopped) {
      // Stopping after the first material must remove the quad too, though the routine never
      // reaches its end.
      step.Stop();
    } else {
      game.Frames(1);
      EXPECT_EQ(shown(), assets->Find<Material>("ghost"));
      game.Frames(1);
    }
    EXPECT_EQ(shown(), nullptr);
  }
}

}  // namespace
}  // namespace Vantor
