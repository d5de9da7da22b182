/*
 * Checks how a LayerMaskAsset folds its list of layers into one bit mask. Layers are applied in
 * list order, each adding its bits or, if subtractive, taking them away, and a layer may use
 * another asset's mask in place of its own. The masks are built in code first and then loaded from
 * JSON assets.
 */
#include "framework/tags/layer_mask_asset.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

using MaskLayer = LayerMaskAsset::LayerMaskLayer;

TEST(LayerMaskAsset, AddsAndTakesAwayInOrder) {
  TestGame game;
  const MaskLayer add12(0b0110, false), take2(0b0100, true), add3(0b1000, false);
  // 0110 without 0100 is 0010, and adding 1000 gives 1010.
  EXPECT_EQ(LayerMaskAsset::CreateInstance({add12, take2, add3})->GetCombinedMask(), 0b1010u);
  // Subtracting first finds nothing to remove, so bit 0100 survives and the result is 1110.
  EXPECT_EQ(LayerMaskAsset::CreateInstance({take2, add12, add3})->GetCombinedMask(), 0b1110u);
  // Bit 31 has no layer name here, so its number stands in.
  EXPECT_EQ(LayerMaskAsset::GetAllLayerNamesInMask(1u | 1u << 31), "Default, 31");
}

TEST(LayerMaskAsset, SharesMasksThroughOverridesAndStopsAtCircles) {
  TestGame game;
  assets->AddText("masks/pawns", R"({"guid": "5b0d7d37-4ff5-4b9c-9d0a-6f4f6a1c0001", "type": "LayerMaskAsset",
    "Layers": [{"Mask": ["Pawn", "PawnChild"]}]})");
  assets->AddText("masks/moves", R"({"guid": "5b0d7d37-4ff5-4b9c-9d0a-6f4f6a1c0002", "type": "LayerMaskAsset",
    "Layers": [{"Mask": ["All"]}, {"MaskOverride": "masks/pawns", "Subtractive": true}]})");
  // The second layer refers to its own asset. Following it must end, and it adds nothing to
  // Pickup.
  assets->AddText("masks/circle", R"({"guid": "5b0d7d37-4ff5-4b9c-9d0a-6f4f6a1c0003", "type": "LayerMaskAsset",
    "Layers": [{"Mask": ["Pickup"]}, {"MaskOverride": "masks/circle"}]})");
  EXPECT_EQ(assets->Find<LayerMaskAsset>("masks/moves")->GetCombinedMask(),
            ~(1u << Layer::Pawn | 1u << Layer::PawnChild));
  EXPECT_EQ(assets->Find<LayerMaskAsset>("masks/circle")->ResultingMask(), "Pickup");
}

}  // namespace
