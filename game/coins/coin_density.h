#pragma once
#include <string>
#include <vector>

#include "game/names.h"
#include "game/track/experiences/experience.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor {

// Patterns of coin colours along a row, from poor to rich. "YYYYYR" repeats five gold coins and a red one; B is blue.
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

// Selects the pattern for one experience.
struct CoinDensityExperienceExtension final : IExperienceExtension {
  int DensityIndex = 0;  // index in CoinDensityPatterns

  static void Describe(TypeBuilder<CoinDensityExperienceExtension>& type) {
    type.Field("DensityIndex", &CoinDensityExperienceExtension::DensityIndex);
  }
};

// Selects the pattern for a whole road.
struct CoinDensityOrchestratorExtension final : IOrchestratorExtensionData {
  int DensityIndex = 0;
  Ref<CoinDensitySettings> OverrideDensitySettings;  // null: the coin manager's settings

  static void Describe(TypeBuilder<CoinDensityOrchestratorExtension>& type) {
    type.Field("DensityIndex", &CoinDensityOrchestratorExtension::DensityIndex)
        .Field("OverrideDensitySettings", &CoinDensityOrchestratorExtension::OverrideDensitySettings);
  }
};

}  // namespace Vantor
