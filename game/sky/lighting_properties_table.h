#pragma once
#include "engine/data/data_asset.h"
#include "engine/math/curve.h"
#include "engine/math/gradient.h"
#include "game/names.h"

namespace Vantor::Sky {

// What the hours of a day do to the light of a land. Its colours multiply those of the land, so that every land stays
// itself. All of it runs from midnight, 0, over noon, 0.5, to the next midnight, 1.
class LightingPropertiesTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LightingPropertiesTable>& type);

  struct Light {
    Colour Sun, Shade, Air, Sky;
    float Stars = 0;  // 0 to 1

    friend Light Lerp(const Light& a, const Light& b, float t);
  };
  Light At(float hour) const;

 private:
  Gradient DirectionalLightColor_, EnvAmbientColor_, FogColor_, SkyColor_;
  Curve StarsCurve_;
};

}  // namespace Vantor::Sky
