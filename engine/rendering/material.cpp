/*
 * Turns material data into the values that shaders read, and maps shaders and blends to their
 * names in data. Loading fills authored_, then OnLoad moves its content on to Values, which
 * drawing code uses.
 */
#include "engine/rendering/material.h"

namespace engine {

// The unnamed argument serves only to pick the overload for the enum.
static EnumNames<Shader> NamesOf(Shader) {
  static constexpr std::pair<std::string_view, Shader> names[] = {
      {"Lit", Shader::Lit},           {"Figure", Shader::Figure}, {"Glass", Shader::Glass},
      {"Ethereal", Shader::Ethereal}, {"Plain", Shader::Plain},   {"Grey", Shader::Grey},
      {"Frame", Shader::Frame},       {"Line", Shader::Line},     {"Outline", Shader::Outline},
      {"Grade", Shader::Grade}};
  return names;
}
static EnumNames<Blend> NamesOf(Blend) {
  static constexpr std::pair<std::string_view, Blend> names[] = {
      {"Solid", Blend::Solid}, {"Alpha", Blend::Alpha}, {"Add", Blend::Add}, {"Multiply", Blend::Multiply}};
  return names;
}

std::optional<Shader> FindShader(std::string_view name) { return EnumFrom<Shader>(name); }
std::string_view NameOf(Shader shader) { return NameOfEnum(shader); }

void Material::Authored::Describe(TypeBuilder<Authored>& type) {
  type.Field("Name", &Authored::Name).Field("Colour", &Authored::Colour).Field("Value", &Authored::Value);
}

void Material::Describe(TypeBuilder<Material>& type) {
  type.Field("Shader", &Material::shader_).Field("Blend", &Material::blend_).Field("Values", &Material::authored_);
}

void Material::OnLoad() {
  for (const Authored& value : authored_) {
    const ValueId id{std::string_view(value.Name)};
    // A colour takes precedence; an entry with neither colour nor value sets the float 0.
    if (value.Colour) {
      Values.SetColour(id, *value.Colour);
    } else {
      Values.SetFloat(id, value.Value);
    }
  }
}

// authored_ is not copied, since Values already holds what OnLoad took from it, along with changes
// made since.
Owned<Material> Material::Copy() const {
  auto copy = MakeOwned<Material>(shader_, blend_);
  copy->SetName(Name());
  copy->Values = Values;
  return copy;
}

}  // namespace engine
