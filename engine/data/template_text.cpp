/*
 * Expands an authored template, with the templates it extends and those its children copy, into
 * one JSON tree. Expand finds and parses a file; ExpandFile first expands its base, then lays the
 * file's own root, overrides and exposed members on top, in that order. A child that extends a
 * template is replaced by an expanded copy with a scope number of its own. The steps share the
 * complaint list, the stack of open files and the last scope number, and most faults are reported
 * there while expansion goes on.
 */
#include "engine/data/template_text.h"

#include <algorithm>
#include <charconv>

#include "engine/data/json_parser.h"
#include "engine/errors/errors.h"

namespace engine {

using Json = TemplateText::Json;

static constexpr std::string_view ObjectMembers[] = {"name", "active", "tag", "layer", "position", "rotation", "scale"};

// Also accepts values that are no object or have no text as name, so complaints about malformed
// data can use it.
static std::string NameIn(const Json& object, const std::string& otherwise) {
  const auto name = object.is_object() ? object.find("name") : object.end();
  return name != object.end() && name->is_string() ? name->get<std::string>() : otherwise;
}

static bool HasReference(const Json& value) {
  if (value.is_string()) return value.get_ref<const std::string&>().starts_with('#');
  return value.is_structured() && std::any_of(value.begin(), value.end(), HasReference);
}

// A value that a template's user supplies ends up inside the copy, where "#Door" would be looked
// up in the wrong tree. Given from scope 0 it therefore becomes {"$scope": 0, "$value": "#Door"}.
static Json InScope(const Json& value, int scope) {
  return HasReference(value) ? Json{{"$scope", scope}, {"$value", value}} : value;
}

static Json From(const std::string& file, const Json& value) {
  // A value that InScope has wrapped already keeps that wrapper and its scope, and just gains the
  // file.
  Json marked = value.is_object() && value.contains("$value") ? value : Json{{"$value", value}};
  marked["$file"] = file;
  return marked;
}

Json TemplateText::Root(const std::string& reference) {
  Expanded expanded = Expand(reference, 0);
  // Set here and in ExpandCopy, not in Expand: a base file shares scope and top object with the
  // file that extends it, so it is no root of its own.
  expanded.Root["$root"] = 0;
  expanded.Root["$name"] = expanded.Name;
  return std::move(expanded.Root);
}

TemplateText::Expanded TemplateText::Expand(const std::string& reference, int scope) {
  const Assets::File* file = assets_.Resolve(reference);
  if (!file) throw NotFound("no template \"" + reference + "\"");
  const std::string& address = file->Address;
  // The stack holds only the files on the current path. A template may thus be used twice side by
  // side, while one that reaches itself fails here instead of recursing without end.
  if (std::find(open_.begin(), open_.end(), address) != open_.end()) throw FormatError(address + " extends itself");
  open_.push_back(address);
  const struct Closing {
    // Runs on return and on exceptions alike. A file left on the stack after a fault would look
    // like a cycle at its next use.
    ~Closing() { Open.pop_back(); }
    std::vector<std::string>& Open;
  } closing{open_};
  try {
    const auto complain = [&](const std::string& what) { Complain(address, what); };
    return ExpandFile(address, ParseAuthored(assets_.TextOf(*file), complain), scope);
  } catch (const std::exception& error) {
    if (open_.size() == 1) throw;  // Assets::Load reports it, with the name of this file
    Complain(address, error.what());  // the fault lies in this file, not in the one that uses it
    throw FormatError(address + " cannot be read");
  }
}

TemplateText::Expanded TemplateText::ExpandFile(const std::string& address, const Json& text, int scope) {
  Expanded expanded;
  // The base gets the same scope, so references in both files are looked up in one merged tree.
  if (text.contains("extends")) expanded = Expand(text["extends"], scope);
  const bool isScene = text.contains("type") && text["type"] == "Scene";
  if (isScene && !text.contains("roots")) throw FormatError("a scene without \"roots\" has nothing in it");
  if (isScene) {
    // A scene becomes one object named after the last part of its address: "levels/harbour" gives
    // "harbour". Without a slash the whole address is used, since npos + 1 is 0.
    expanded.Root = {{"name", address.substr(address.rfind('/') + 1)}, {"children", text["roots"]}};
    ExpandObject(expanded.Root, address, scope);
  }
  if (text.contains("root")) AddRoot(expanded, text["root"], address, scope);
  if (text.contains("exposes")) {
    for (const auto& [name, path] : text["exposes"].items()) {
      if (path.is_string()) {
        expanded.Exposed[name] = path;
      } else {
        Complain(address, "exposes \"" + name + "\": expected a text");
      }
    }
  }
  // Comes after AddRoot, so paths can reach the objects that this file adds as well as inherited
  // ones.
  if (text.contains("override")) {
    for (const auto& [path, value] : text["override"].items()) Override(expanded.Root, path, value, address);
  }
  for (const auto& [name, value] : text.items()) {
    static constexpr std::string_view Known[] = {"guid", "type",  "labels",  "aliases", "extends",
                                                 "root", "roots", "exposes", "slot",    "override"};
    if (std::find(std::begin(Known), std::end(Known), name) != std::end(Known)) continue;
    if (const auto exposed = expanded.Exposed.find(name); exposed != expanded.Exposed.end()) {
      Override(expanded.Root, exposed->second, value, address);
    } else {
      Complain(address, "unknown member \"" + name + "\"");
    }
  }
  // Set only now, because AddRoot needs the base's slot to place this file's children. A file that
  // names no slot passes on the inherited one.
  if (text.contains("slot")) expanded.Slot = text["slot"];
  expanded.Name = NameIn(expanded.Root, address.substr(address.rfind('/') + 1));
  return expanded;
}

// The file's own members go on top of those that it extends.
void TemplateText::AddRoot(Expanded& to, Json own, const std::string& address, int scope) {
  if (!own.is_object()) {
    Complain(address, "root: expected an object");
    own = Json::object();
  }
  ExpandObject(own, address, scope);
  // An empty slot path gives the root itself.
  Json* const slot = ObjectAt(to.Root, to.Slot, address, "slot");
  for (const auto& [name, value] : own.items()) {
    if (name == "children" && slot) {
      for (const Json& entry : value) (*slot)[name].push_back(entry);
    } else if (name == "components" && to.Root.contains(name)) {
      for (const Json& entry : value) to.Root[name].push_back(entry);
    } else {
      to.Root[name] = value;
    }
  }
}

void TemplateText::ExpandObject(Json& object, const std::string& file, int scope) {
  object["$file"] = file;
  for (const char* list : {"components", "children"}) {
    // Reported and removed, so that the loops below can rely on arrays.
    if (!object.contains(list) || object[list].is_array()) continue;
    Complain(file, NameIn(object, "root") + ", " + list + ": expected a list");
    object.erase(list);
  }
  if (object.contains("components")) {
    for (Json& component : object["components"]) {
      if (component.is_object()) {
        component["$file"] = file;
      } else {
        component = From(file, component);  // no record: reported when the tree is built
      }
    }
  }
  if (!object.contains("children")) return;
  for (Json& child : object["children"]) {
    // ExpandObject sets members on the child, which a bare text or number would refuse with an
    // exception.
    if (!child.is_object()) child = From(file, child);
    try {
      ExpandObject(child, file, scope);
      // The child's own lists are expanded first, in this file's scope, because ExpandCopy only
      // moves their entries into the copy.
      if (child.contains("extends")) ExpandCopy(child, file, scope);
    } catch (const std::exception& error) {
      Complain(file, NameIn(child, "child") + ": " + error.what());
    }
  }
}

// A child may be a copy of a template: {"extends": "ui/kit/button", "name": "Play", "text": "Play", "override": {}}.
void TemplateText::ExpandCopy(Json& child, const std::string& file, int scope) {
  // Two copies of one template get different numbers, which keeps their references apart. The
  // number is taken before expanding, so copies nested in this one get higher numbers.
  const int inner = ++lastScope_;
  Expanded base;
  bool found = true;
  try {
    base = Expand(child["extends"], inner);
  } catch (const std::exception& error) {
    // The child stays in the tree as a bare object with its name. With no exposed names known,
    // each short name would count as unknown, so those complaints are held back.
    found = false;
    Complain(file, NameIn(child, "child") + ": " + error.what());
    base.Root = {{"name", NameIn(child, "child")}};
  }
  base.Root["$root"] = inner;
  base.Root["$name"] = base.Name;
  for (const auto& [name, value] : child.items()) {
    if (name == "extends" || name == "$file") continue;
    if (std::find(std::begin(ObjectMembers), std::end(ObjectMembers), name) != std::end(ObjectMembers)) {
      // The name stays unwrapped because NameIn accepts only a plain string, and paths find
      // objects through it.
      base.Root[name] = name == "name" ? value : From(file, value);
    } else if (name == "components" || name == "children") {
      Json* const to = name == "children" ? ObjectAt(base.Root, base.Slot, file, "slot") : &base.Root;
      for (Json entry : value) {
        // The entry sits below the copy but belongs to the user's tree, so it is marked with the
        // user's scope. An entry with "$root" starts a scope itself.
        if (entry.is_object() && !entry.contains("$root")) entry["$in"] = scope;
        if (to) (*to)[name].push_back(std::move(entry));
      }
    } else if (name == "override") {
      for (const auto& [path, to] : value.items()) Override(base.Root, path, InScope(to, scope), file);
    } else if (const auto exposed = base.Exposed.find(name); exposed != base.Exposed.end()) {
      Override(base.Root, exposed->second, InScope(value, scope), file);
    } else if (found) {
      Complain(file, NameIn(child, "child") + ": unknown member \"" + name + "\"");
    }
  }
  child = std::move(base.Root);
}

// Paths are written without regard to wrappers. After an override has replaced a list, a later
// path can still step into its elements.
static Json& Unwrapped(Json& node) { return node.is_object() && node.contains("$value") ? node["$value"] : node; }

// Goes down by child names, "Body/Hips" taking "Body" and then its child "Hips"; an empty path
// gives the root. Among children of the same name the last one is taken.
Json* TemplateText::ObjectAt(Json& root, std::string_view path, const std::string& file, const std::string& purpose) {
  Json* at = &root;
  for (std::size_t begin = 0; begin < path.size();) {
    const std::size_t end = std::min(path.find('/', begin), path.size());
    const std::string_view name = path.substr(begin, end - begin);
    Json* child = nullptr;
    if (at->contains("children")) {
      for (Json& c : (*at)["children"]) {
        if (NameIn(c, "") == name) child = &c;
      }
    }
    if (!child) {
      Complain(file, purpose + ": no object \"" + std::string(name) + "\"");
      return nullptr;
    }
    at = child;
    begin = end + 1;
  }
  return at;
}

// "Body/Hips:Animator.Clips.2": a path of objects, then a component with its fields, or a member of the object itself.
void TemplateText::Override(Json& root, const std::string& path, const Json& value, const std::string& file) {
  const auto fail = [&](const std::string& why) { Complain(file, "override \"" + path + "\": " + why); };
  const std::size_t colon = path.find(':');
  if (colon == std::string::npos) return fail("needs a colon before the component or member");

  // Nothing before the colon means the root, so ":position" moves the top object.
  Json* at = ObjectAt(root, std::string_view(path).substr(0, colon), file, "override \"" + path + "\"");
  if (!at) return;

  std::string rest = path.substr(colon + 1);
  if (std::find(std::begin(ObjectMembers), std::end(ObjectMembers), rest) != std::end(ObjectMembers)) {
    (*at)[rest] = rest == "name" ? value : From(file, value);
    return;
  }
  const std::string type = rest.substr(0, rest.find('.'));
  Json* component = nullptr;
  if (at->contains("components")) {
    for (Json& c : (*at)["components"]) {
      if (!component && c.is_object() && c.contains("type") && c["type"] == type) component = &c;
    }
  }
  if (!component) return fail("no component \"" + type + "\"");
  if (rest == type) return fail("names no field");
  at = component;
  // For "Animator.Clips.2" this leaves "Clips.2", and the loop takes "Clips", then "2". Erasing
  // one character too many at the last name is harmless, as erase stops at the end.
  rest.erase(0, type.size() + 1);
  while (!rest.empty()) {
    const std::string name = rest.substr(0, rest.find('.'));
    rest.erase(0, name.size() + 1);
    at = &Unwrapped(*at);
    if (at->is_array()) {
      // Starts out of range, and from_chars leaves it so when the text is no number. "Clips.x"
      // therefore fails like an index that is too high, and an override cannot append.
      std::size_t index = at->size();
      std::from_chars(name.data(), name.data() + name.size(), index);
      if (index >= at->size()) return fail("no element " + name);
      at = &(*at)[index];
    } else if (at->is_object() || at->is_null()) {
      // Creates a missing member, so a field that the template does not mention can be overridden
      // too.
      at = &(*at)[name];
    } else {
      return fail("nothing inside \"" + name + "\"");
    }
  }
  *at = From(file, value);
}

}  // namespace engine
