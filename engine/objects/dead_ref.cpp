#include <algorithm>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/scenes/scenes.h"

namespace engine {

// Name of the field of `object` that lies at `place`, such as ".RedCoin". Empty when no field begins there.
static std::string FieldAt(Object& object, const TypeInfo& type, const void* place) {
  const auto offset = static_cast<const char*>(place) - static_cast<const char*>(type.Self(object));
  const auto field = std::ranges::find(type.Fields, offset, &Field::Offset);
  return field == type.Fields.end() ? "" : "." + field->Name;
}

// The reference's object and field, such as "coins/coins, coins:TrackCoins.RedCoin". Empty when `ref` is no field of a
// component or asset.
static std::string NameOf(const void* ref) {
  if (!scenes || !assets) return "";
  for (Component* const component : scenes->FindAll<Component>(Which::All)) {
    const std::string field = FieldAt(*component, component->Type(), ref);
    if (!field.empty()) return component->Owner().Origin() + ":" + component->Type().Name + field;
  }
  std::string name;
  assets->EachLoaded([&](const std::string& address, Object& object) {
    const auto* const asset = dynamic_cast<const DataAsset*>(&object);
    const std::string field = asset ? FieldAt(object, asset->Type(), ref) : "";
    if (!field.empty()) name = address + field;
  });
  return name;
}

// Searches everything that lives, which is slow, so that the log names the field and its file.
void ThrowDeadRef(const void* ref) {
  const std::string name = NameOf(ref);
  throw InvalidOperation((name.empty() ? "The object" : name) + " was never set or has been destroyed.");
}

}  // namespace engine
