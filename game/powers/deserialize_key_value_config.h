#pragma once
#include "engine/data/describe.h"
#include "game/powers/key_value_text.h"

namespace Vantor::Powers {

// Sets the fields of a record from the text of an effect: "ShieldStrength=2,AutomaticRechargeRate=0.5". Fields go by
// the names in the record's Describe, and hold a text, a number or an enumeration.
struct DeserializeKeyValueConfig {
  // Stops at the first entry that names no field or does not fit, and logs it.
  template <class T>
  static void Deserialize(T& target, const KeyValueText& config) {
    Deserialize(engine::Value<T>::Type(), &target, config);
  }
  // Sets one field of the record. Returns false if the text does not fit.
  static bool TryDeserializeValue(const engine::Field& field, void* target, const std::string& text);

 private:
  static void Deserialize(const engine::TypeInfo& type, void* target, const KeyValueText& config);
};

}  // namespace Vantor::Powers
