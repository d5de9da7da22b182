#include <malloc.h>

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/scenes/scenes.h"

namespace engine {

// Which field of the object it is: ".RedCoin", or ", something in it" for what data does not describe by itself. Empty
// when it lies elsewhere.
static std::string PartAt(Object& object, const TypeInfo& type, const void* place) {
  const auto distance = [place](const void* start) {
    return static_cast<const char*>(place) - static_cast<const char*>(start);
  };
  void* const start = dynamic_cast<void*>(&object);
  if (distance(start) < 0 || distance(start) >= static_cast<std::ptrdiff_t>(malloc_usable_size(start))) return "";
  const auto field = std::ranges::find(type.Fields, distance(type.Self(object)), &Field::Offset);
  return field == type.Fields.end() ? ", something in it" : "." + field->Name;
}

// "coins/coins, coins:TrackCoins.RedCoin". Empty for what belongs to no component or asset, such as a copy.
static std::string NameOf(const void* ref) {
  if (!scenes || !assets) return "";
  for (Component* const component : scenes->FindAll<Component>(Which::All)) {
    const std::string part = PartAt(*component, component->Type(), ref);
    if (!part.empty()) return component->Owner().Origin() + ":" + component->Type().Name + part;
  }
  std::string name;
  assets->EachLoaded([&](const std::string& address, Object& object) {
    const auto* const asset = dynamic_cast<const DataAsset*>(&object);
    const std::string part = asset ? PartAt(object, asset->Type(), ref) : "";
    if (!part.empty()) name = address + part;
  });
  return name;
}

// Costs a search through everything that lives: whoever reads the log has to know which field of which file it is.
void ThrowDeadRef(const void* ref) {
  const std::string name = NameOf(ref);
  throw InvalidOperation((name.empty() ? "The object" : name) + " was never set or has been destroyed.");
}

}  // namespace engine
