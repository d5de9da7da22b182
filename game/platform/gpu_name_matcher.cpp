/*
 * Rates how alike two chip names are by normalizing both and setting their edit distance against
 * the longer length.
 */
#include "game/platform/gpu_name_matcher.h"

#include <algorithm>

#include "engine/text/text.h"
#include "framework/values/enumerable_distance.h"
#include "game/names.h"

namespace Vantor {

std::string GPUNameMatcher::NormalizeName(std::string_view gpuName) {
  // Lower case comes first because both replacements look for lower-case text: "Mali-G78" becomes
  // "malig78".
  std::string name = engine::Replace(engine::Replace(engine::ToLower(gpuName), "(tm)", ""), "mali-", "mali");
  std::erase_if(name, [](char c) { return std::string_view(" \t\r\n\f\v").find(c) != std::string_view::npos; });
  return name;
}

int GPUNameMatcher::LevenshteinDistance(std::string_view source, std::string_view target) {
  return EnumerableDistance::LevenshteinEditDistance(source, target);
}

float GPUNameMatcher::Similarity(std::string_view a, std::string_view b) {
  const std::size_t longer = std::max(a.size(), b.size());
  // Two empty names count as equal, which also avoids a division by zero. "adreno650" and
  // "adreno640" differ in 1 of 9 letters, which gives about 0.89.
  return longer == 0 ? 1 : 1 - static_cast<float>(LevenshteinDistance(a, b)) / static_cast<float>(longer);
}
float GPUNameMatcher::GPUMatchScore(std::string_view currentGPU, std::string_view otherGPU) {
  return Similarity(NormalizeName(currentGPU), NormalizeName(otherGPU));
}

}  // namespace Vantor
