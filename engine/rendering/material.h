#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/data/data_asset.h"
#include "engine/rendering/shader_values.h"

namespace engine {

// How a surface is drawn. Each has a name in data, the one written here.
enum class Shader : std::uint8_t {
  Lit,  // the world: sun, ambient light, baked shade, fog, bend. "_Dissolve" of 0 to 1 makes it and all bodies vanish
  Figure,  // jointed bodies; "_TintColor" and "_FresnelColor" mix in by their alpha
  Glass,  // lit and see-through by "_Alpha"
  // Lit, and there only for a time. It blinks while the global "TimeLeft_" is below "FlashThreshold_", except under
  // "PlayerPosition_"; the global "_EtherealPlatformAlpha" multiplies its alpha: 10 is a flash.
  Ethereal,
  Plain,  // texture "_MainTex" times colour, no light: particles, pictures in the world and on the screen
  Grey,  // Plain without the texture's colours; "_TintColor" mixes in by its alpha, as for sepia
  // For an image without a sprite: its colour along the edges alone. Solid up to "_FrameSize" from them, then fading
  // over "_FrameFade" by the power "_FrameFadePower"; together with a haze of the strength "_FadeMax" that ends
  // "_FadeSize" from the edges.
  Frame,
  Line,  // Plain, but only up to "_Progress" of the texture's width: a line that grows
  Outline,  // a shell of "_OutlineWidth" metres in "_OutlineColor" around a figure
  Grade,  // the whole picture once more: see Renderer::AddPass
};
std::optional<Shader> FindShader(std::string_view name);  // none when there is no such shader
std::string_view NameOf(Shader shader);

enum class Blend : std::uint8_t { Solid, Alpha, Add, Multiply };

// All renderers that refer to a material share it, and a change shows on all of them. Copy() gives one renderer its
// own.
class Material final : public DataAsset {
 public:
  static void Describe(TypeBuilder<Material>& type);
  Material() = default;
  explicit Material(Shader shader, Blend blend = Blend::Solid) : shader_(shader), blend_(blend) {}
  Owned<Material> Copy() const;

  engine::Shader Shader() const { return shader_; }
  void SetShader(engine::Shader shader) { shader_ = shader; }
  engine::Blend Blend() const { return blend_; }
  void SetBlend(engine::Blend blend) { blend_ = blend; }

  ShaderValues Values;

  void OnLoad() override;

 private:
  struct Authored {  // in data: {"Name": "_TintColor", "Colour": "#FF8A3080"} or {"Name": "_Alpha", "Value": 0.5}
    static void Describe(TypeBuilder<Authored>& type);
    std::string Name;
    std::optional<engine::Colour> Colour;
    float Value = 0;
  };
  std::vector<Authored> authored_;
  engine::Shader shader_ = engine::Shader::Lit;
  engine::Blend blend_ = engine::Blend::Solid;
};

}  // namespace engine
