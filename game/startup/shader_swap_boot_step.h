#pragma once
#include <vector>

#include "engine/rendering/material.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Some graphics chips draw a shader wrongly, or too slowly. On these, materials get another one for as long as the game
// runs.
class ShaderSwapBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<ShaderSwapBootStep>& type);
  Routine Run() override;
  void ReplaceFor(std::string_view chip) const;

 private:
  struct ShaderReplacementEntry {
    std::string Original, Replacement;  // names of shaders
    static void Describe(TypeBuilder<ShaderReplacementEntry>& type);
  };
  struct ReplacementGroup {
    std::vector<std::string> TargetGPUHardareIDSubstrings;  // one of these is in the chip's name, in any letter case
    std::vector<Ref<Material>> MaterialsToModify;
    std::vector<ShaderReplacementEntry> Mappings;  // in this order: a later one may replace a replacement
    static void Describe(TypeBuilder<ReplacementGroup>& type);
  };
  std::vector<ReplacementGroup> ReplacementConfigs_;
};

}  // namespace Vantor
