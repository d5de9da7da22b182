/*
 * Registers LayerMaskAsset under its text name for this folder.
 */
#include "engine/data/register.h"
#include "framework/core/physics/layer_mask_asset.h"

template <>
void engine::RegisterFolder<"framework/core/physics">() {
  Register<Ostrel::Nembra::GameCore::LayerMaskAsset>("LayerMaskAsset");
}
