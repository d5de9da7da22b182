/*
 * Turns pairs of key and text into field values of a record that is known only by its type
 * description. Deserialize looks up each key among the described fields and passes the match to
 * TryDeserializeValue, which checks the field's kind and lets SetField do the writing. SetField
 * wraps the text as JSON so that the field's own reader does the conversion.
 */
#include "game/powers/deserialize_key_value_config.h"

#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/data/kinds.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Vantor::Powers {

// Throws FormatError if the text does not fit.
static void SetField(const engine::Field& field, void* record, const std::string& text) {
  struct Place {
    const engine::Field& Field;
    void* Value;
  } place{field, static_cast<char*>(record) + field.Offset};
  // Captures nothing; the field and the address to write reach it through the pointer to place
  // that ParseJson gets.
  const auto read = [](void* to, const engine::DataNode& data, const engine::Reader& reader) {
    const Place& place = *static_cast<Place*>(to);
    place.Field.Read(place.Value, data, reader);
  };
  const std::string kind = field.Kind();
  // Only the two number kinds are parsed, so "12" for a text field stays a text. If parsing fails,
  // the text itself goes to the field's reader.
  const auto number = kind == "number" || kind == "whole number" ? ParseNumber<double>(text) : std::nullopt;
  engine::ParseJson(number ? engine::ToJson(*number) : engine::ToJson(text), read, &place);
}

// Texts, numbers and enumerations, whose kind lists their names: "Poison | Ice | Fire".
static bool IsSupported(const std::string& kind) {
  // "Poison | Ice" shrinks to "PoisonIce" and passes, while a kind that still has a space is
  // refused. "whole number" has one too and is therefore named.
  return !kind.empty() && (kind == "whole number" || !Contains(Replace(kind, " | ", ""), " "));
}

bool DeserializeKeyValueConfig::TryDeserializeValue(const engine::Field& field, void* target, const std::string& text) {
  const std::string kind = field.Kind();
  if (!IsSupported(kind)) {
    LogError("[DeserializeKeyValueConfig] fields with type '" + kind + "' are not supported");
    return false;
  }
  try {
    SetField(field, target, text);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

void DeserializeKeyValueConfig::Deserialize(const engine::TypeInfo& type, void* target, const KeyValueText& config) {
  for (const auto& [key, text] : config.All()) {
    const auto field = std::ranges::find(type.Fields, key, &engine::Field::Name);
    if (field == type.Fields.end()) {
      // Entries before this one stay applied; nothing is rolled back.
      return LogError(Format("[DeserializeKeyValueConfig] ERR: No match found for key '{0}' in '{1}'", key,
                             engine::TextOfRecord(type)));
    }
    if (!TryDeserializeValue(*field, target, text)) {
      return LogError(Format("[DeserializeKeyValueConfig] ERR: Unable to set value '{0}' in '{1}'.'{2}' ({3})", text,
                             engine::TextOfRecord(type), key, field->Kind()));
    }
  }
}

}  // namespace Vantor::Powers
