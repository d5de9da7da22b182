#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"
#include "engine/math/vector.h"

namespace engine {

class Texture;

// The hashed name of a value that shaders read. Made from a literal it costs nothing; one made from other text should
// be kept.
struct ValueId {
  std::uint32_t Hash = 2166136261u;
  constexpr ValueId(std::string_view name) {
    for (const char c : name) Hash = (Hash ^ static_cast<unsigned char>(c)) * 16777619u;
  }
  constexpr ValueId(const char* name) : ValueId(std::string_view(name)) {}
  friend constexpr bool operator==(ValueId, ValueId) = default;
};

// Values and keywords by name: those of one material, or the global ones (renderer->Globals). Values that were never
// set read as zero, null or off.
class ShaderValues {
 public:
  void SetFloat(ValueId id, float value) { SetVector(id, {value, 0, 0, 0}); }
  void SetVector(ValueId id, Vec4 value);
  void SetColour(ValueId id, Colour value) { SetVector(id, {value.R, value.G, value.B, value.A}); }
  void SetTexture(ValueId id, const Texture* texture);
  void SetKeyword(ValueId id, bool on) { SetFloat(id, on ? 1.f : 0.f); }

  float Float(ValueId id) const { return Vector(id).x; }
  Vec4 Vector(ValueId id) const;
  engine::Colour Colour(ValueId id) const;
  const engine::Texture* Texture(ValueId id) const;
  bool Keyword(ValueId id) const { return Float(id) != 0; }
  bool Has(ValueId id) const;

  std::uint32_t Version() const { return version_; }  // grows with every change

 private:
  struct Entry {
    ValueId Id;
    Vec4 Value{0};
    const engine::Texture* Texture = nullptr;
  };
  const Entry* Find(ValueId id) const;
  Entry& At(ValueId id);

  std::vector<Entry> entries_;  // few: searched from the front
  std::uint32_t version_ = 0;
};

}  // namespace engine
