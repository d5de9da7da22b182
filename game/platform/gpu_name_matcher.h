#pragma once
#include <string>
#include <string_view>

namespace Vantor {

// Compares names of graphics chips, which drivers spell differently.
struct GPUNameMatcher {
  static float GPUMatchScore(std::string_view currentGPU, std::string_view otherGPU);  // returns 1 for equal names
  static float Similarity(std::string_view a, std::string_view b);
  static std::string NormalizeName(std::string_view gpuName);  // "Adreno (TM) 650" is "adreno650"
  static int LevenshteinDistance(std::string_view source, std::string_view target);  // letters to change, add or delete
};

}  // namespace Vantor
