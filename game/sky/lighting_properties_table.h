#pragma once
#include "engine/data/data_asset.h"
#include "engine/math/curve.h"
#include "engine/math/gradient.h"
#include "game/names.h"

namespace Vantor::Sky {

// Colours over a day, by which those of a land are multiplied. Keys run from midnight, 0, over noon, 0.5, to the next
// midnight, 1.
class LightingPropertiesTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LightingPropertiesTable>& type);

  struct Light {
    Colour Sun, Shade, Air, Sky;
    float Stars = 0;  // visibility of the stars, from 0 to 1

    friend Light Lerp(const Light& a, const Light& b, float t);
  };
  Light At(float hour) const;

 private:
  Gradient DirectionalLightColor_, EnvAmbientColor_, FogColor_, SkyColor_;
  Curve StarsCurve_;
};

}  // namespace Vantor::Sky
