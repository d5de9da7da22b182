#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/math/curve.h"
#include "engine/math/gradient.h"
#include "engine/rendering/shader_values.h"
#include "engine/rendering/texture.h"
#include "game/names.h"

namespace Vantor::Sky {

// Colours over a day, by which those of a land are multiplied. Keys run from midnight, 0, over noon, 0.5, to the next
// midnight, 1. Further values replace those of the painted sky, or lay pictures over it.
class LightingPropertiesTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LightingPropertiesTable>& type);

  struct Light {
    Colour Sun, Shade, Air, Sky;
    float Stars = 0;  // visibility of the stars, from 0 to 1
    // What replaces each of PaintedSky, multiplied by its share, which is w. 0 leaves the painted sky.
    std::array<Vec4, 8> InPlaceOfPainted{};
    bool FogEnabled = false;
    float FogStart = 0, FogEnd = 0;  // metres

    friend Light Lerp(const Light& a, const Light& b, float t);  // the fog is switched at the end
  };
  Light At(float hour) const;
  // Global values that the optional fields below set, in their order.
  static constexpr ValueId PaintedSky[] = {"_TopColor",  "_BottomColor", "_MidColor",  "_ForegroundColor",
                                           "_SkyHeight", "_SkyFalloff",  "_FogHeight", "_FogFalloff"};
  const std::optional<Gradient>& SkyTopColor() const { return TopColor_; }
  const std::optional<Gradient>& SkyBottomColor() const { return BottomColor_; }
  const std::optional<Gradient>& SkyMidColor() const { return MidColor_; }
  const std::optional<Gradient>& SkyForegroundColor() const { return ForegroundColor_; }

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
  std::optional<Gradient> TopColor_, BottomColor_;  // of the painted sky, high up and at the horizon
  std::optional<Gradient> MidColor_, ForegroundColor_;  // what Horizon and Foreground take by their SkyBlend
  std::optional<float> SkyHeight_;  // 0.1 to 100: the larger, the nearer to the horizon TopColor begins
  std::optional<float> SkyFalloff_;  // 0.1 to 10: the larger, the higher BottomColor reaches
  std::optional<float> FogHeight_;  // where the mist below the sky ends: 0.5 is the horizon, 1 straight up
  std::optional<float> FogFalloff_;  // 0 to 0.1: height within which that mist thins out
  bool FogEnabled_ = false;
  Curve FogStartCurve_ = Curve::Line(0, 10, 1, 80), FogEndCurve_ = Curve::Line(0, 100, 1, 100);  // metres, by the hour
  Layer Background_, Horizon_{.SkyBlend = 0.5f}, Foreground_{.SkyBlend = 0.5f};  // drawn in this order
};

}  // namespace Vantor::Sky
