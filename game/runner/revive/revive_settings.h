#pragma once
#include "framework/tags/layer_mask_asset.h"

namespace Ostrel::Nembra::RunnerMode {

// Where and how a runner gets up again.
class ReviveSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ReviveSettings>& type);

  float MinSearchDistance = 10, MaxSearchDistance = 60;  // metres ahead of where it fell
  Ref<LayerMaskAsset> HazardMask;  // what is cleared away there
};

}  // namespace Ostrel::Nembra::RunnerMode
