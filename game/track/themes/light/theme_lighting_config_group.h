#pragma once
#include <string>
#include <vector>

#include "framework/objects/try_find.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Ostrel::Nembra::RunnerMode {

// Several lighting configurations of different classes, applied together.
class ThemeLightingConfigGroup final : public IThemeLightingConfig, public IInterpolatableLightingConfig {
 public:
  static void Describe(TypeBuilder<ThemeLightingConfigGroup>& type);

  void Apply() const override;
  void MatchActiveScene() override;
  void CopyFrom(const IThemeLightingConfig& other) override;
  std::unique_ptr<IThemeLightingConfig> Clone() const override;
  // Blends the configurations of the same class. Those that only one group has are taken over unchanged.
  void FromLerp(const IThemeLightingConfig& a, const IThemeLightingConfig& b, float t) override;
  void LerpTo(const IThemeLightingConfig& other, float t, IThemeLightingConfig& output) const;  // all must be groups

  template <class T>
  T* TryGet() const {  // the first configuration of that class, or null
    return TryFind<T>(Configs);
  }

  std::vector<std::unique_ptr<IThemeLightingConfig>> Configs;

 private:
  std::string GroupName_;  // name of the group in log messages
};

}  // namespace Ostrel::Nembra::RunnerMode
