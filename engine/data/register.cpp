/*
 * Keeps the process-wide tables of classes that data can name, and moves field values between
 * objects and data by walking the field lists in those tables. Registration fills the tables; the
 * read, write and copy functions then work from a type description and a raw object address, to
 * which they add each field's offset. A Reader carries the current place down through nested
 * reads, so that a fault becomes a complaint and the remaining fields are still read. References
 * and event listeners are resolved through the same descriptions.
 */
#include "engine/data/register.h"

#include <algorithm>
#include <map>
#include <memory>
#include <typeindex>

#include "engine/data/assets.h"
#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"
#include "engine/text/text.h"

namespace engine {

// ---- the classes that data may name ----

namespace {
struct Known {
  std::map<std::string, std::unique_ptr<TypeInfo>, std::less<>> Types;
  std::map<std::string, std::unique_ptr<PartType>, std::less<>> Parts;
  std::map<std::type_index, const PartType*> PartOfClass;
};
Known& All() {
  // Made on first use, so registration does not depend on the order of static initialisation. It
  // is not deleted, so pointers to its entries hold until the process ends.
  static Known& known = *new Known;
  return known;
}
}  // namespace

TypeInfo& AddType(std::string_view name, const std::type_info& type) {
  // A new name gets an empty slot here, so a filled one means that the name is taken. Types and
  // parts have separate maps: a name used in one does not block it in the other.
  auto& info = All().Types[std::string(name)];
  if (info) throw InvalidOperation("Two classes are registered as \"" + std::string(name) + "\".");
  info = std::make_unique<TypeInfo>();
  info->Name = name;
  info->Class = &type;
  return *info;
}

PartType& AddPart(std::string_view name, const std::type_info& type) {
  auto& part = All().Parts[std::string(name)];
  if (part) throw InvalidOperation("Two classes are registered as \"" + std::string(name) + "\".");
  part = std::make_unique<PartType>();
  part->Type.Name = name;
  part->Type.Class = &type;
  All().PartOfClass[type] = part.get();
  return *part;
}

const TypeInfo* FindType(std::string_view name) {
  const auto found = All().Types.find(name);
  return found == All().Types.end() ? nullptr : found->second.get();
}
const PartType* FindPart(std::string_view name) {
  const auto found = All().Parts.find(name);
  // Register sets Create only for concrete parts, so an abstract one is treated like an unknown
  // name. AllParts does list it, and its callers have to test Create.
  return found == All().Parts.end() || !found->second->Create ? nullptr : found->second.get();
}
template <class T>
static std::vector<const T*> Listed(const std::map<std::string, std::unique_ptr<T>, std::less<>>& known) {
  std::vector<const T*> all;
  for (const auto& [name, type] : known) all.push_back(type.get());
  return all;
}
std::vector<const TypeInfo*> AllTypes() { return Listed(All().Types); }
std::vector<const PartType*> AllParts() { return Listed(All().Parts); }
const PartType& PartTypeOf(const Part& part) {
  // Looks up the most derived class of the object. A class that merely inherits from a registered
  // part is not found and throws.
  const auto found = All().PartOfClass.find(typeid(part));
  if (found == All().PartOfClass.end()) ThrowUnregistered();
  return *found->second;
}
void WritePart(const Part* part, DataWriter& data) {
  if (!part) return data.SetNull();
  const PartType& type = PartTypeOf(*part);
  data.SetRecord();
  data.Member("type").SetText(type.Type.Name);
  // Field offsets count from the start of the full class, which need not be the address of its
  // Part base. Self makes that conversion; the const_cast only satisfies its signature, as
  // WriteFields changes nothing.
  WriteFields(type.Type, type.Self(const_cast<Part&>(*part)), data);
}
void ThrowUnregistered() { throw InvalidOperation("This class is in no register_types list."); }

// ---- fields ----

void CopyFields(const TypeInfo& type, void* to, const void* from, const Copier& copier) {
  for (const Field& f : type.Fields) {
    f.Copy(static_cast<char*>(to) + f.Offset, static_cast<const char*>(from) + f.Offset, copier);
  }
}

void WriteFields(const TypeInfo& type, const void* object, DataWriter& data) {
  for (const Field& f : type.Fields) {
    DataWriter member = data.Member(f.Name);
    f.Write(static_cast<const char*>(object) + f.Offset, member);
  }
}

// Walks the members of the data, not the fields of the class, so a field that the data leaves out
// keeps its value. Messages are read leniently: case may differ, and null or unknown members are
// skipped. Other data gets a complaint for an unknown member.
void ReadFields(const TypeInfo& type, void* object, const DataNode& data, const Reader& reader) {
  static constexpr std::string_view NotFields[] = {"type", "guid", "name", "labels", "aliases", "enabled"};
  const auto named = [&type](std::string_view wanted) {
    return std::find_if(type.Fields.begin(), type.Fields.end(), [&](const Field& f) { return f.Name == wanted; });
  };
  const auto read = [object](const Field& field, const DataNode& value, const Reader& inside) {
    try {
      field.Read(static_cast<char*>(object) + field.Offset, value, inside);
    } catch (const std::exception& error) {
      inside.Complain(error.what());
    }
  };
  for (const auto& [name, value] : data.Members()) {
    auto field = named(name);
    // One former name may belong to several fields, and to a newer field as its own.
    bool isFormerName = false;
    // If "Speed" is the former name of both "MinSpeed" and "MaxSpeed", a lone "Speed" sets both;
    // when the data also has "MaxSpeed", it sets only "MinSpeed". The current name must be a field
    // of the type, as the result of the search is dereferenced directly.
    for (const auto& [former, now] : type.FormerNames) {
      if (former != name) continue;
      isFormerName = true;
      if (!data.Has(now) && !(reader.OfMessage && value.IsNull())) read(*named(now), value, reader.Inside(name, value));
    }
    if (isFormerName && field == type.Fields.end()) continue;
    if (reader.OfMessage) {
      if (field == type.Fields.end()) {
        field = std::find_if(type.Fields.begin(), type.Fields.end(),
                             [&](const Field& f) { return EqualsIgnoringCase(f.Name, name); });
      }
      if (field == type.Fields.end() || value.IsNull()) continue;
    } else if (field == type.Fields.end()) {
      // Reached only when no field has this name, so a class may still have a field called "name"
      // or "enabled" and get it read.
      if (name.starts_with('$') || std::find(std::begin(NotFields), std::end(NotFields), name) != std::end(NotFields))
        continue;
    }
    const Reader inside = reader.Inside(name, value);
    if (field == type.Fields.end()) {
      inside.Complain("unknown field");
      continue;
    }
    read(*field, value, inside);
  }
}

Reader Reader::Inside(std::string_view member) const {
  Reader inside = *this;
  // A comma sets off the first member and dots the deeper ones: "ui/menu" becomes "ui/menu, Clips"
  // and then "ui/menu, Clips.2".
  inside.Where.append(Where.find(", ") == std::string::npos ? ", " : ".").append(member);
  return inside;
}

Reader Reader::Inside(std::string_view member, const DataNode& value) const {
  Reader inside = Inside(member);
  // A value that came from another file is reported under that file: "ui/menu, Text" becomes
  // "ui/kit/button, Text". The call above guarantees that there is a comma to find.
  if (value.File()) inside.Where.replace(0, inside.Where.find(", "), *value.File());
  return inside;
}

// A fault in a template turns up again in everything that uses it, and is reported once.
void Reader::Complain(const std::string& what) const {
  std::string complaint = Where + ": " + what;
  if (std::ranges::find(*complaints_, complaint) == complaints_->end()) complaints_->push_back(std::move(complaint));
}

// ---- references ----

Object* Reader::Find(const DataNode& reference) const {
  const std::string text = reference.Text();
  Object* found = nullptr;
  if (!text.starts_with('#')) {
    found = assets->Find(text);
    if (!found && assets->Exists(text)) {
      Complain(assets->AddressOf(text) + " cannot be read");
      return nullptr;
    }
  } else if (Roots && (*Roots)[reference.Scope()]) {
    // In "#Body/Hips:Animator" the colon is at 10, so the object path is the 9 characters
    // "Body/Hips" and the component is "Animator". "#" alone means the root, and "#:Animator" a
    // component on it.
    const std::size_t colon = std::min(text.find(':'), text.size());
    SceneObject* object = (*Roots)[reference.Scope()];
    if (colon > 1) object = object->Child(std::string_view(text).substr(1, colon - 1));
    found = object;
    if (object && colon < text.size()) {
      // Cleared so that a missing component is reported instead of yielding its object. The first
      // component of the type wins.
      found = nullptr;
      for (Component* c : object->Components()) {
        if (!found && c->Type().Name == text.substr(colon + 1)) found = c;
      }
    }
  }
  if (!found) Complain("no such target: " + text);
  return found;
}

// The object itself is preferred, then its own components in order; child objects are not
// searched. The cast has to return null for an object that does not fit.
void* FindAs(Object& object, void* (*cast)(Object&)) {
  if (void* itself = cast(object)) return itself;
  if (const auto* tree = dynamic_cast<const SceneObject*>(&object)) {
    for (Component* c : tree->Components()) {
      if (void* found = c->Destroyed() ? nullptr : cast(*c)) return found;
    }
  }
  return nullptr;
}

// ---- wired events ----

static WiredCall FindWiredCall(const DataNode& data, const std::type_info& arguments, const Reader& reader) {
  Object* target = reader.Find(data.Member("target"));
  const std::string name = data.Member("call").Text();
  const bool fixed = data.Has("with");
  if (!target) return {};
  const auto on = [&](Object& object, const TypeInfo& type) -> WiredCall {
    for (const Operation& o : type.Operations) {
      // With a fixed argument the operation must be able to read one from data. Without it, the
      // operation must take exactly what the event passes, or nothing at all.
      if (o.Name != name || (fixed ? !o.ReadArgument : *o.Arguments != arguments && *o.Arguments != typeid(void())))
        continue;
      return {&object, &o, fixed ? o.ReadArgument(data.Member("with"), reader.Inside("with")) : nullptr};
    }
    return {};
  };
  WiredCall call;
  if (auto* component = dynamic_cast<Component*>(target)) {
    call = on(*component, component->Type());
  } else if (auto* asset = dynamic_cast<DataAsset*>(target)) {
    call = on(*asset, asset->Type());
  } else if (auto* object = dynamic_cast<SceneObject*>(target)) {
    call = on(*object, TypeOf<SceneObject>());
    // The object's own operations come first; a component is asked only while nothing has fitted.
    for (Component* c : object->Components()) {
      if (!call.Method) call = on(*c, c->Type());
    }
  }
  if (!call.Method) reader.Complain("no operation \"" + name + "\" that fits on " + data.Member("target").Text());
  return call;
}

// Each failure leaves a complaint and returns a call without a Method, so callers have to test for
// that.
WiredCall ReadWiredCall(const DataNode& data, const std::type_info& arguments, const Reader& reader) {
  try {
    return FindWiredCall(data, arguments, reader);
  } catch (const std::exception& error) {  // the other listeners stay
    reader.Complain(error.what());
    return {};
  }
}

}  // namespace engine
