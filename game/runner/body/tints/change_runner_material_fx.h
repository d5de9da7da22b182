#pragma once
#include <string>

#include "engine/rendering/material.h"
#include "framework/effects/fx_extension.h"
#include "game/names.h"

namespace Vantor {

// Colours the runner's body while the effect on the same object plays.
class ChangeRunnerMaterialFX final : public FXExtension {
 public:
  static void Describe(TypeBuilder<ChangeRunnerMaterialFX>& type);
  void Play() override;
  void Stop() override;

 private:
  std::string MaterialTransitionName_, ExitTransitionName_;  // names of transitions in the body's collection
  bool UseDefaultActivateDuration_ = true, UseDefaultStopDuration_ = true;
  float ActivateDurationOverride_ = 0, StopDurationOverride_ = 0;  // seconds, unless the default is used
};

// Covers the runner's body with one material, for older effects. Use ChangeRunnerMaterialFX instead.
class LegacySwapRunnerPawnMaterial final : public FXExtension {
 public:
  static void Describe(TypeBuilder<LegacySwapRunnerPawnMaterial>& type);
  void Play() override;
  void Stop() override;

 private:
  Ref<Material> Material_;
};

}  // namespace Vantor
