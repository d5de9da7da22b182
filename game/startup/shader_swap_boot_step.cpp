/*
 * Compares the name of the graphics chip with the name parts of each configured group and gives
 * the materials of a matching group another shader. Run takes the name from the renderer and ends
 * without waiting, while ReplaceFor does the work for whatever name it is given. The search does
 * not stop at the first match, so one chip can get the replacements of several groups, in list
 * order.
 */
#include "game/startup/shader_swap_boot_step.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/rendering/renderer.h"
#include "engine/text/text.h"

namespace Vantor {

void ShaderSwapBootStep::ShaderReplacementEntry::Describe(TypeBuilder<ShaderReplacementEntry>& type) {
  type.Field("Original", &ShaderReplacementEntry::Original).Field("Replacement", &ShaderReplacementEntry::Replacement);
}
void ShaderSwapBootStep::ReplacementGroup::Describe(TypeBuilder<ReplacementGroup>& type) {
  type.Field("TargetGPUHardareIDSubstrings", &ReplacementGroup::TargetGPUHardareIDSubstrings)
      .Field("MaterialsToModify", &ReplacementGroup::MaterialsToModify)
      .Field("Mappings", &ReplacementGroup::Mappings);
}
void ShaderSwapBootStep::Describe(TypeBuilder<ShaderSwapBootStep>& type) {
  type.Field("ReplacementConfigs", &ShaderSwapBootStep::ReplacementConfigs_);
}

Routine ShaderSwapBootStep::Run() {
  ReplaceFor(renderer->Device().Name);
  co_return;
}

void ShaderSwapBootStep::ReplaceFor(std::string_view chip) const {
  const std::string name = ToLower(chip);
  for (const ReplacementGroup& group : ReplacementConfigs_) {
    // One matching part is enough: "GPU 6" is found in "My gpu 610". A group without parts matches
    // no chip.
    const bool isMeant = std::ranges::any_of(group.TargetGPUHardareIDSubstrings, [&](const std::string& part) {
      return name.find(ToLower(part)) != name.npos;
    });
    Log((isMeant ? "[ShaderSwapBootStep] Replacing shaders because of detected GPU: "
                 : "[ShaderSwapBootStep] detected GPU does not require replacement: ") +
        std::string(chip));
    if (!isMeant) continue;
    for (const Ref<Material>& material : group.MaterialsToModify) {
      for (const auto& [original, replacement] : group.Mappings) {
        const auto other = FindShader(replacement);
        if (!other) LogError("There is no shader \"" + replacement + "\"", this);
        // The shader is read anew for each mapping, so order matters: with A to B before B to C, a
        // material with A ends at C, in reverse order at B. Empty material entries are skipped.
        if (other && material && NameOf(material->Shader()) == original) material->SetShader(*other);
      }
    }
  }
}

}  // namespace Vantor
