#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/rendering/shader_values.h"

namespace engine {

// How a surface is drawn. Each has a name in data, the one written here.
enum class Shader : std::uint8_t {
  Lit,      // the world: sun, ambient light, baked shade, fog, bend
  Road,     // the same, with the road shadow sheet "_ShadowSheet" over it
  Figure,   // jointed bodies; "_TintColor" and "_FresnelColor" mix in by their alpha
  Glass,    // lit and see-through by "_Alpha"
  Plain,    // texture "_MainTex" times colour, no light: particles, pictures in the world and on the screen
  Grey,     // the same without its colours
  Outline,  // a thin shell in "_OutlineColor" around the mesh
};
std::optional<Shader> FindShader(std::string_view name);  // none when there is no such shader
std::string_view NameOf(Shader shader);

enum class Blend : std::uint8_t { Solid, Alpha, Add, Multiply };

// Shared by everything that names it: a change is seen on all of them. Copy it for one renderer's own.
class Material {
 public:
  Material() = default;
  explicit Material(Shader shader, Blend blend = Blend::Solid) : shader_(shader), blend_(blend) {}

  engine::Shader Shader() const { return shader_; }
  void SetShader(engine::Shader shader) { shader_ = shader; }
  engine::Blend Blend() const { return blend_; }
  void SetBlend(engine::Blend blend) { blend_ = blend; }

  ShaderValues Values;

 private:
  engine::Shader shader_ = engine::Shader::Lit;
  engine::Blend blend_ = engine::Blend::Solid;
};

}  // namespace engine
