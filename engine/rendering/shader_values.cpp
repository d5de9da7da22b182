/*
 * Stores values in a list searched by id: setters go through At, which adds a missing entry,
 * getters through Find, which adds none. A vector and a texture under one id share an entry.
 */
#include "engine/rendering/shader_values.h"

namespace engine {

const ShaderValues::Entry* ShaderValues::Find(ValueId id) const {
  for (const Entry& entry : entries_) {
    if (entry.Id == id) return &entry;
  }
  return nullptr;
}

ShaderValues::Entry& ShaderValues::At(ValueId id) {
  // Counts writes, not differences: setting the same value twice adds 2.
  ++version_;
  if (const Entry* found = Find(id)) return const_cast<Entry&>(*found);
  // The reference holds only until the vector grows, so setters write through it at once.
  return entries_.emplace_back(Entry{id});
}

void ShaderValues::SetVector(ValueId id, Vec4 value) { At(id).Value = value; }
void ShaderValues::SetTexture(ValueId id, const engine::Texture* texture) { At(id).Texture = texture; }

Vec4 ShaderValues::Vector(ValueId id) const {
  const Entry* const entry = Find(id);
  return entry ? entry->Value : Vec4(0);
}
Colour ShaderValues::Colour(ValueId id) const {
  const Vec4 value = Vector(id);
  return {value.x, value.y, value.z, value.w};
}
const Texture* ShaderValues::Texture(ValueId id) const {
  const Entry* const entry = Find(id);
  return entry ? entry->Texture : nullptr;
}
// Stays true for a keyword switched off or a texture set to null.
bool ShaderValues::Has(ValueId id) const { return Find(id) != nullptr; }

}  // namespace engine
