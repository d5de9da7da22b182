/*
 * Renders the registered classes as readable text, with the kind and default of each field and the
 * operations that events can call. TextOfTypes creates a fresh object of each component, data
 * asset and concrete part, since defaults are obtained by running the field writers on a real
 * object. It keeps the entries that contain the wanted word and joins them in order of name.
 */
#include "engine/data/types_text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/data/register.h"
#include "engine/objects/scene_object.h"
#include "engine/text/text.h"

namespace engine {

using Json = nlohmann::ordered_json;

std::string NameOfClass(const std::type_info& type) {
  for (const TypeInfo* known : AllTypes()) {
    if (*known->Class == type) return known->Name;
  }
  return "component";  // an interface that is not registered
}

std::string TextOfRecord(const TypeInfo& type) {
  static int depth = 0;  // records may hold lists of themselves
  // Three nested levels are written out, and the fourth is shortened, which ends the recursion.
  if (depth > 2) return "{…}";
  ++depth;
  std::string text;
  for (const Field& field : type.Fields) {
    const std::string kind = field.Kind();
    text.append(text.empty() ? "{" : ", ").append(field.Name).append(kind.empty() ? "" : ": ").append(kind);
  }
  --depth;
  return text.empty() ? "{}" : text + "}";
}

std::string TextOfParts(bool (*fits)(Part& part)) {
  std::string text;
  for (const PartType* type : AllParts()) {
    // Fitting is tested on a temporary instance, so abstract parts, which have no Create, are
    // passed over first.
    if (type->Create && fits(*type->Create())) text.append(text.empty() ? "" : " | ").append(type->Type.Name);
  }
  return "{\"type\": " + (text.empty() ? "none yet" : text) + "}";
}

static std::string DefaultOf(const Field& field, const void* object) {
  Json value;
  try {
    DataWriter writer(&value);
    field.Write(static_cast<const char*>(object) + field.Offset, writer);
  } catch (const std::exception&) {  // some values can only be written from an object in a scene
    return "";
  }
  // Null and empty text are shown as no default, while 0 and false do appear. The replace handler
  // keeps dump from throwing on invalid UTF-8.
  const bool empty = value.is_null() || (value.is_string() && value.get_ref<const std::string&>().empty());
  return empty ? "" : " = " + value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

static std::string KindOf(const Field& field) {
  const std::string kind = field.Kind();
  return kind == "list of " ? "list" : kind;  // the elements have no description
}

static std::string TextOf(const TypeInfo& type, const char* what, const void* object) {
  std::string text = type.Name + "  (" + what + ")\n";
  for (const Field& field : type.Fields) {
    // Pads names to 22 characters plus one space: a name of 4 gets 19 spaces, one of 30 gets 1.
    // The max keeps the unsigned subtraction from wrapping.
    text += "  " + field.Name + std::string(std::max<std::size_t>(field.Name.size(), 22) - field.Name.size() + 1, ' ') +
            KindOf(field) + (object ? DefaultOf(field, object) : "") + "\n";
  }
  std::string operations;
  for (const Operation& operation : type.Operations) {
    operations += (operations.empty() ? "" : ", ") + operation.Name + (operation.ReadArgument ? "(…)" : "()");
  }
  return text + (operations.empty() ? "" : "  calls: " + operations + "\n") + "\n";
}

std::string TextOfTypes(std::string_view word) {
  std::vector<std::pair<std::string, std::string>> found;
  const auto add = [&](const TypeInfo& type, const char* what, const void* object) {
    const std::string text = TextOf(type, what, object);
    if (Contains(ToLower(text), ToLower(word))) found.emplace_back(type.Name, text);
  };
  SceneObject bench("Bench");  // inactive, so that no callback runs
  for (const TypeInfo* type : AllTypes()) {
    if (!type->Create) continue;
    if (type->IsComponent) {
      add(*type, "component", type->Self(bench.Add(*type)));
    } else if (const Owned<Object> asset(type->Create()); dynamic_cast<DataAsset*>(asset.get())) {
      // Other creatable objects fail the cast above and are destroyed without an entry.
      add(*type, "asset", type->Self(*asset));
    }
  }
  for (const PartType* type : AllParts()) {
    if (!type->Create) continue;
    const std::unique_ptr<Part> part = type->Create();
    add(type->Type, "part of a list", type->Self(*part));
  }
  // Types and parts were collected one after the other, each by name; this puts them into one
  // order.
  std::stable_sort(found.begin(), found.end());
  std::string all;
  for (const auto& [name, text] : found) all += text;
  return all;
}

}  // namespace engine
