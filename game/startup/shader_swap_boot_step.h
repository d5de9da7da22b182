#pragma once
#include <vector>

#include "engine/rendering/material.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Replaces shaders that some graphics chips draw wrongly or too slowly, until the game ends.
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
    std::vector<std::string> TargetGPUHardareIDSubstrings;  // the chip's name contains one of these; ignores case
    std::vector<Ref<Material>> MaterialsToModify;
    std::vector<ShaderReplacementEntry> Mappings;  // applied in order: a later one may replace a replacement
    static void Describe(TypeBuilder<ReplacementGroup>& type);
  };
  std::vector<ReplacementGroup> ReplacementConfigs_;
};

}  // namespace Vantor
