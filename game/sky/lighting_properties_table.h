#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/math/curve.h"
#include "engine/math/gradient.h"
#include "engine/rendering/texture.h"
#include "game/names.h"

namespace Vantor::Sky {

// Colours over a day, by which those of a land are multiplied. Keys run from midnight, 0, over noon, 0.5, to the next
// midnight, 1. A place may also have its own fog, and pictures that pass over the painted sky.
class LightingPropertiesTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LightingPropertiesTable>& type);

  struct Light {
    Colour Sun, Shade, Air, Sky;
    float Stars = 0;  // visibility of the stars, from 0 to 1
    // Where the fog begins and ends, in metres, each multiplied by FogShare. A share of 0 leaves the land's own fog.
    float FogStart = 0, FogEnd = 0, FogShare = 0;

    friend Light Lerp(const Light& a, const Light& b, float t);
  };
  Light At(float hour) const;

  // A picture over the sky, repeated four times around the camera.
  struct Layer {
    std::string Texture;  // file below assets/, with its extension; empty: no layer
    float Opacity = 1;  // 0 to 1
    float SkyBlend = 0;  // how much it takes the colour of the horizon, 0 to 1
    float Speed = -0.01f;  // widths of the picture in a second
    float PanMultiplier = 1;  // how far it turns in a bend, as a multiple of the painted far world's turn
    Vec2 Offset{0};  // shares of the picture
    float VerticalParallax = 0;  // shares of its height by which it sinks for each metre that the camera climbs
    std::shared_ptr<const engine::Texture> Picture;  // not in data

    static void Describe(TypeBuilder<Layer>& type);
  };
  const Layer& Background() const { return Background_; }
  const Layer& Horizon() const { return Horizon_; }
  const Layer& Foreground() const { return Foreground_; }
  void OnLoad() override;

 private:
  Gradient DirectionalLightColor_, EnvAmbientColor_, FogColor_, SkyColor_;
  Curve StarsCurve_;
  // Metres by the hour; both or none. With them neither the land nor a storm changes where the fog begins and ends.
  std::optional<Curve> FogStartCurve_, FogEndCurve_;
  Layer Background_, Horizon_{.SkyBlend = 0.5f}, Foreground_{.SkyBlend = 0.5f};  // drawn in this order
};

}  // namespace Vantor::Sky
