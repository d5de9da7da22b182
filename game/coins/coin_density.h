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

// Selects the pattern in place of the coin manager's own choice.
class ICoinDensityOverride {
 public:
  virtual ~ICoinDensityOverride() = default;
  virtual int DensityIndex() const = 0;  // index in CoinDensityPatterns
  virtual Ref<CoinDensitySettings> DensitySettings() const { return nullptr; }  // null: those that hold without it
};

// Selects the pattern for one experience.
class CoinDensityExperienceExtension final : public IExperienceExtension, public ICoinDensityOverride {
 public:
  static void Describe(TypeBuilder<CoinDensityExperienceExtension>& type) {
    type.Field("DensityIndex", &CoinDensityExperienceExtension::DensityIndex_);
  }
  int DensityIndex() const override { return DensityIndex_; }

 private:
  int DensityIndex_ = 0;
};

// Selects the pattern for a whole road.
class CoinDensityOrchestratorExtension final : public IOrchestratorExtensionData, public ICoinDensityOverride {
 public:
  static void Describe(TypeBuilder<CoinDensityOrchestratorExtension>& type) {
    type.Field("DensityIndex", &CoinDensityOrchestratorExtension::DensityIndex_)
        .Field("OverrideDensitySettings", &CoinDensityOrchestratorExtension::OverrideDensitySettings_);
  }
  int DensityIndex() const override { return DensityIndex_; }
  Ref<CoinDensitySettings> DensitySettings() const override { return OverrideDensitySettings_; }

 private:
  int DensityIndex_ = 0;
  Ref<CoinDensitySettings> OverrideDensitySettings_;
};

}  // namespace Vantor
