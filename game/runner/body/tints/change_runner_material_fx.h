#pragma once
#include <string>

#include "framework/effects/fx_extension.h"
#include "game/names.h"

namespace Vantor {

// Shows an effect on the runner's body, too, for as long as it plays.
class ChangeRunnerMaterialFX final : public FXExtension {
 public:
  static void Describe(TypeBuilder<ChangeRunnerMaterialFX>& type);
  void Play() override;
  void Stop() override;

 private:
  std::string MaterialTransitionName_, ExitTransitionName_;  // of the body's conditions
  bool UseDefaultActivateDuration_ = true, UseDefaultStopDuration_ = true;
  float ActivateDurationOverride_ = 0, StopDurationOverride_ = 0;  // seconds, otherwise
};

}  // namespace Vantor
