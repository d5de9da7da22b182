#pragma once
#include <string>
#include <vector>

#include "game/track/themes/theme_lighting_config.h"

namespace Ostrel::Nembra::RunnerMode {

// Several configurations that work together, one of each kind.
class ThemeLightingConfigGroup final : public IThemeLightingConfig, public IInterpolatableLightingConfig {
 public:
  static void Describe(TypeBuilder<ThemeLightingConfigGroup>& type);

  void Apply() const override;
  void MatchActiveScene() override;
  void CopyFrom(const IThemeLightingConfig& other) override;
  std::unique_ptr<IThemeLightingConfig> Clone() const override;
  // Groups of other kinds are merged: what only one of them has is there as it is.
  void FromLerp(const IThemeLightingConfig& a, const IThemeLightingConfig& b, float t) override;

  template <class T>
  T* TryGet() const {  // the first one of that class, or null
    for (const auto& config : Configs) {
      if (T* const found = dynamic_cast<T*>(config.get())) return found;
    }
    return nullptr;
  }

  std::vector<std::unique_ptr<IThemeLightingConfig>> Configs;

 private:
  std::string GroupName_;  // for messages
};

}  // namespace Ostrel::Nembra::RunnerMode
