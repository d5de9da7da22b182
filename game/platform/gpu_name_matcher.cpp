#include "game/platform/gpu_name_matcher.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/text/text.h"

namespace Vantor {

std::string GPUNameMatcher::NormalizeName(std::string_view gpuName) {
  std::string name = engine::Replace(engine::Replace(engine::ToLower(gpuName), "(tm)", ""), "mali-", "mali");
  std::erase_if(name, [](char c) { return std::string_view(" \t\r\n\f\v").find(c) != std::string_view::npos; });
  return name;
}

int GPUNameMatcher::LevenshteinDistance(std::string_view source, std::string_view target) {
  std::vector<int> row(target.size() + 1);  // distances of the read part of `source` to each prefix of `target`
  std::iota(row.begin(), row.end(), 0);
  for (std::size_t i = 0; i < source.size(); ++i) {
    int diagonal = row[0]++;
    for (std::size_t j = 0; j < target.size(); ++j) {
      const int replaced = diagonal + (source[i] != target[j]);
      diagonal = row[j + 1];
      row[j + 1] = std::min({replaced, row[j] + 1, diagonal + 1});
    }
  }
  return row.back();
}

float GPUNameMatcher::Similarity(std::string_view a, std::string_view b) {
  const std::size_t longer = std::max(a.size(), b.size());
  return longer == 0 ? 1 : 1 - static_cast<float>(LevenshteinDistance(a, b)) / static_cast<float>(longer);
}
float GPUNameMatcher::GPUMatchScore(std::string_view currentGPU, std::string_view otherGPU) {
  return Similarity(NormalizeName(currentGPU), NormalizeName(otherGPU));
}

}  // namespace Vantor
