#pragma once
#include "framework/effects/fx_extension.h"

namespace Ostrel::Nembra::RunnerMode {

// Makes all ethereal bridges flash for two seconds, when their power begins and shortly before it ends.
class FlashEtherealPlatforms final : public FXExtension {
 public:
  void Play() override { StartRoutine(flashing_, ExpirationFlash()); }
  void Stop() override;

 private:
  static void SetBrightness(float brightness);
  Routine ExpirationFlash();
  RoutineHandle flashing_;

  friend class ResetEtherealPlatformShader;
};

class ResetEtherealPlatformShader final : public FXExtension {
 public:
  void Play() override { FlashEtherealPlatforms::SetBrightness(1); }
};

}  // namespace Ostrel::Nembra::RunnerMode
