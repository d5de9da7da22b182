#pragma once
#include <string>
#include <vector>

#include "game/names.h"
#include "game/track/experiences/experience.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor {

// Which coins follow each other along a string, from poor to rich: "YYYYYR" is five gold ones and a red one, again and
// again. B is blue.
class CoinDensitySettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CoinDensitySettings>& type) {
    type.Field("CoinDensityPatterns", &CoinDensitySettings::CoinDensityPatterns_);
  }
  void CheckContent(const Reader& reader) const;
  const std::vector<std::string>& CoinDensityPatterns() const { return CoinDensityPatterns_; }

 private:
  std::vector<std::string> CoinDensityPatterns_;
};

// The patterns of one experience …
struct CoinDensityExperienceExtension final : IExperienceExtension {
  int DensityIndex = 0;  // of the pattern

  static void Describe(TypeBuilder<CoinDensityExperienceExtension>& type) {
    type.Field("DensityIndex", &CoinDensityExperienceExtension::DensityIndex);
  }
};

// … and of a whole road.
struct CoinDensityOrchestratorExtension final : IOrchestratorExtensionData {
  int DensityIndex = 0;
  Ref<CoinDensitySettings> OverrideDensitySettings;  // null: the manager's own

  static void Describe(TypeBuilder<CoinDensityOrchestratorExtension>& type) {
    type.Field("DensityIndex", &CoinDensityOrchestratorExtension::DensityIndex)
        .Field("OverrideDensitySettings", &CoinDensityOrchestratorExtension::OverrideDensitySettings);
  }
};

}  // namespace Vantor
