/*
 * Applies one replacement rule, written as data, for two chip names and reads the shader the
 * material ends up with.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/startup/shader_swap_boot_step.h"

namespace Vantor {
namespace {

TEST(ShaderSwap, HelpsTheChipsThatNeedItAndNoOther) {
  const TestGame game;
  assets->AddText("ghost", R"({"type": "Material", "Shader": "Ethereal"})");
  assets->AddText("swap", R"({"type": "ShaderSwapBootStep", "ReplacementConfigs": [{
    "TargetGPUHardareIDSubstrings": ["weakling 3"], "MaterialsToModify": ["ghost"],
    "Mappings": [{"Original": "Ethereal", "Replacement": "Glass"}, {"Original": "Glass", "Replacement": "Lit"}]}]})");
  const Ref<Material> ghost = assets->Find<Material>("ghost");
  const Ref<ShaderSwapBootStep> step = assets->Find<ShaderSwapBootStep>("swap");
  step->ReplaceFor("Strong 9000");
  EXPECT_EQ(ghost->Shader(), Shader::Ethereal);
  // "Some WeakLing 315" contains "weakling 3" once case is ignored. The mappings then apply in
  // order to the same material: Ethereal becomes Glass, and the next one turns Glass into Lit.
  step->ReplaceFor("Some WeakLing 315");
  EXPECT_EQ(ghost->Shader(), Shader::Lit);
}

}  // namespace
}  // namespace Vantor
