/*
 * Indexes the JSON files below the assets folder and turns a file into an object when it is first
 * asked for. The constructor and AddText feed Index, which fills files_ and addresses_; Find gets
 * an entry from Resolve and calls Load unless loaded_ already has the address. Load expands
 * templates and scenes with TemplateText and builds them with TreeReader, while other types are
 * made from their TypeInfo and filled by ReadFields. Faults gather in complaints_, and
 * loggedComplaints_ marks how many of them are logged. Check loads the remaining files, tries
 * copies of the trees and then tests the noted links.
 */
#include "engine/data/assets.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/data/event.h"
#include "engine/data/json_parser.h"
#include "engine/data/template_text.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace engine {

using Json = nlohmann::ordered_json;

// ---- the index: the first lines of each file hold its GUID, type, labels and aliases ----

namespace {

// Reads "guid", "type", "labels" and "aliases", and stops at the first other member.
struct IdentityReader : nlohmann::json_sax<Json> {
  std::string Guid, Type, Member;
  std::vector<std::string> Labels, Aliases;
  // Counts the objects opened so far and is not lowered when one ends, so start_object accepts the
  // root and stops the parse at the first nested object.
  int Depth = 0;

  // Returning false ends the parse. In a file with the order "guid", "name", "type", Guid is
  // filled and Type stays empty.
  bool key(string_t& name) override {
    Member = name;
    return name == "guid" || name == "type" || name == "labels" || name == "aliases";
  }
  // Also called for the elements of an array, while Member still holds the array's key: "labels":
  // ["a", "b"] adds two labels, and a plain "labels": "a" adds one.
  bool string(string_t& value) override {
    if (Member == "guid") Guid = value;
    if (Member == "type") Type = value;
    if (Member == "labels") Labels.push_back(value);
    if (Member == "aliases") Aliases.push_back(value);
    return true;
  }
  bool start_object(std::size_t) override { return ++Depth == 1; }
  bool end_object() override { return true; }
  bool start_array(std::size_t) override { return true; }
  bool end_array() override { return true; }
  bool null() override { return true; }
  bool boolean(bool) override { return true; }
  bool number_integer(number_integer_t) override { return true; }
  bool number_unsigned(number_unsigned_t) override { return true; }
  bool number_float(number_float_t, const string_t&) override { return true; }
  bool binary(binary_t&) override { return true; }
  // Broken text ends the parse without an exception, and what was read before the fault is kept.
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception&) override { return false; }
};

}  // namespace

Assets::Assets() {
  const std::filesystem::path folder = AssetsFolder();
  // With an error_code, a folder that cannot be opened gives an empty range instead of an
  // exception.
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (entry.path().extension() != ".json") continue;
    // The file ui/menu.json below the folder gets the address "ui/menu", with forward slashes on
    // Windows too, which the prefix test below relies on.
    std::string address = entry.path().lexically_relative(folder).replace_extension().generic_string();
    if (address.starts_with("services/")) continue;  // data of the backend, no assets
    // An unreadable file is indexed with empty text, so it has no type and is logged below.
    Index({.Address = address, .Path = address + ".json"}, ReadFile(entry.path()).value_or(""));
    // Without a type in its first lines, searches by GUID or label miss the file.
    if (files_[address].Type.empty()) LogError(address + ": nothing in its first lines says its \"type\"");
  }
}

Assets::~Assets() {
  for (auto& [address, object] : loaded_) {  // all are retired before the first is freed: they may refer to each other
    // The entry of a file that could not be loaded holds null.
    if (object) Retire(*object);
  }
}

// Parses just the identity members, then registers the names. The last two arguments of sax_parse
// allow text after the value and ignore comments.
void Assets::Index(File file, const std::string& text) {
  IdentityReader identity;
  Json::sax_parse(text, &identity, Json::input_format_t::json, false, true);
  file.Guid = identity.Guid;
  file.Type = identity.Type;
  file.Labels = identity.Labels;
  file.Aliases = identity.Aliases;
  // A copy, because file is moved from in the last line while its address is still needed as the
  // key.
  const std::string address = file.Address;
  const auto point = [&](const std::string& name) {
    // emplace leaves an existing entry alone, so the first file keeps a disputed name. Indexing
    // the same address again, as AddText may do, is no clash.
    const auto [place, added] = addresses_.emplace(name, address);
    if (!added && place->second != address) LogError(address + ": \"" + name + "\" already means " + place->second);
  };
  // An empty GUID is not registered, or all files without one would clash over the same empty
  // name.
  if (!file.Guid.empty()) point(file.Guid);
  for (const std::string& alias : file.Aliases) point(alias);
  // Replaces an earlier entry of this address but not an object already made from it: Find looks
  // in loaded_ first, so new text must come before the first Find.
  files_[address] = std::move(file);
}

// Path stays empty, which does no harm because TextOf takes Text first and then needs no file.
void Assets::AddText(std::string address, std::string text) {
  File file{.Address = std::move(address)};
  file.Text = text;
  Index(std::move(file), text);
}

// Addresses are tried first, so an address wins over an equal alias of another file. The pointer
// stays valid when more files are added, since a std::map does not move its entries.
const Assets::File* Assets::Resolve(std::string_view reference) const {
  auto found = files_.find(reference);
  if (found == files_.end()) {
    const auto other = addresses_.find(std::string(reference));
    if (other != addresses_.end()) found = files_.find(other->second);
  }
  return found == files_.end() ? nullptr : &found->second;
}

std::string Assets::TextOf(const File& file) const {
  if (file.Text) return *file.Text;
  auto text = ReadAsset(file.Path);  // ReplaceAsset may have put a newer text in place of the file's
  if (!text) throw NotFound("the file cannot be read");
  return std::move(*text);
}

std::string Assets::AddressOf(std::string_view reference) const {
  const File* file = Resolve(reference);
  return file ? file->Address : "";
}
std::string Assets::GuidOf(std::string_view reference) const {
  const File* file = Resolve(reference);
  return file ? file->Guid : "";
}
std::string Assets::AddressOf(const Object& object) const {
  const auto found = addressOfObject_.find(&object);
  return found == addressOfObject_.end() ? "" : found->second;
}
std::string AddressOf(const Object& object) { return assets ? assets->AddressOf(object) : ""; }

std::vector<std::string> Assets::Addresses() const {
  std::vector<std::string> all;
  for (const auto& [address, file] : files_) all.push_back(address);
  return all;
}

std::vector<std::string> Assets::WithLabel(std::string_view label) const {
  std::vector<const File*> found;
  for (const auto& [address, file] : files_) {
    if (std::find(file.Labels.begin(), file.Labels.end(), label) != file.Labels.end()) found.push_back(&file);
  }
  // Files with equal GUIDs, such as those without one, keep the order of files_, which is by
  // address. The result is thus the same at each start.
  std::stable_sort(found.begin(), found.end(), [](const File* a, const File* b) { return a->Guid < b->Guid; });
  std::vector<std::string> all;
  for (const File* file : found) all.push_back(file->Address);
  return all;
}

// ---- trees of scene objects ----

namespace {

// Objects and components are made first and fields read second: a reference may point to a later one.
class TreeReader {
 public:
  // Call Build for the whole tree first and ReadAllFields after it. `scopes` must be greater than
  // any scope number in the text, because the numbers index roots_ and names_ directly.
  TreeReader(std::vector<std::string>& complaints, int scopes)
      : complaints_(complaints), roots_(scopes), names_(scopes) {}

  void Build(SceneObject& object, const Json& text, int scope) {
    // "$root" makes this object the top of a scope, and "$in" puts it into a scope begun
    // elsewhere; without either it stays in its parent's. The top must be built before others in
    // its scope, because ReaderOf uses its path.
    if (text.contains("$root")) {
      scope = text["$root"];
      roots_[scope] = &object;
      names_[scope] = text["$name"];
    } else if (text.contains("$in")) {
      scope = text["$in"];
    }
    const Reader at = ReaderOf(text, scope, object, "");
    // Defaults for members that are missing or cannot be read. The pose is gathered here and set
    // after the loop, since position and rotation may come in either order.
    Vec3 position{0}, scale{1};
    Quat rotation = NoRotation;
    for (const auto& [name, value] : text.items()) {
      const DataNode data(&value, scope);
      const Reader inside = at.Inside(name, data);
      // One try for each member, so that a faulty one does not keep the others from being read.
      try {
        if (name == "position")
          Value<Vec3>::Read(position, data, inside);
        else if (name == "rotation")
          Value<Quat>::Read(rotation, data, inside);
        else if (name == "scale")
          Value<Vec3>::Read(scale, data, inside);
        else if (name == "active")
          object.SetActive(data.Flag());
        else if (name == "tag")
          object.SetTag(data.Text());
        else if (name == "layer")
          object.SetLayer(LayerFrom(data, inside));
        else if (name == "components")
          AddComponents(object, value, scope, inside);
        else if (name == "children")
          AddChildren(object, value, scope, inside);
        else if (name != "name" && !name.starts_with('$'))
          inside.Complain("unknown member");
      } catch (const std::exception& error) {
        inside.Complain(error.what());
      }
    }
    object.SetLocalPose(position, rotation);
    object.SetLocalScale(scale);
  }

  void ReadAllFields() {
    for (const auto& [component, text, scope] : components_) {
      const Reader at = ReaderOf(*text, scope, component->Owner(), ":" + component->Type().Name);
      ReadFields(component->Type(), component->Type().Self(*component), DataNode(text, scope), at);
      // Runs right after the component's own fields, when the components later in the list have
      // not read theirs yet.
      if (component->Type().Check) component->Type().Check(*component, at);
    }
  }

 private:
  // Reports faults with the file that contains them and the path in it, not with the file that uses it as a template.
  Reader ReaderOf(const Json& text, int scope, const SceneObject& object, const std::string& part) const {
    Reader reader(complaints_, text.value("$file", ""));
    reader.Roots = &roots_;
    // Swaps the path of the scope's top for the name in its own file. If the top's path is
    // "Menu/Ok", the object's "Menu/Ok/Label" and the scope's name "Button", the rest "/Label"
    // gives "Button/Label".
    return reader.Inside(names_[scope] + object.Path().substr(roots_[scope]->Path().size()) + part);
  }

  // Accepts a number or a name. An unknown name is reported and gives layer 0.
  static int LayerFrom(const DataNode& data, const Reader& reader) {
    if (data.IsNumber()) return static_cast<int>(data.Integer());
    const int layer = LayerNamed(data.Text());
    if (layer < 0) reader.Complain("no such layer: " + data.Text());
    return std::max(layer, 0);
  }

  // A faulty entry is reported and left out; the others are still read.
  template <class F>
  static void EachEntry(const Json& list, const Reader& at, F add) {
    // Size throws when the value is no list; Build catches that and reports it once for the whole
    // member.
    for (std::size_t i = 0; i < DataNode(&list).Size(); ++i) {
      const Reader inside = at.Inside(std::to_string(i), DataNode(&list[i]));
      try {
        add(list[i], inside);
      } catch (const std::exception& error) {
        inside.Complain(error.what());
      }
    }
  }

  void AddComponents(SceneObject& object, const Json& list, int scope, const Reader& at) {
    EachEntry(list, at, [&](const Json& text, const Reader& inside) {
      const DataNode data(&text);
      const std::string name = data.Member("type").Text();
      const TypeInfo* type = FindType(name);
      if (!type || !type->Create || !type->IsComponent) return inside.Complain("no such component: " + name);
      Component& component = object.Add(*type);
      // Listed before "enabled" is read, so a faulty flag does not keep the component's fields
      // from being read. "$in" lets a component have another scope than its object.
      components_.push_back({&component, &text, text.value("$in", scope)});
      if (data.Has("enabled")) component.SetEnabled(data.Member("enabled").Flag());
    });
  }

  void AddChildren(SceneObject& object, const Json& list, int scope, const Reader& at) {
    EachEntry(list, at, [&](const Json& text, const Reader& inside) {
      const DataNode data(&text);
      const std::string name = data.Has("name") ? data.Member("name").Text() : "Object";
      if (!data.IsRecord()) return inside.Complain("expected an object");
      // This is only reported; the second child is built as well.
      if (object.Child(name)) inside.Complain("two children are called \"" + name + "\"");
      auto* child = new SceneObject(name);
      child->BuildUnder(object);
      Build(*child, text, scope);
    });
  }

  // A component whose fields are still to be read. Text points into the JSON given to Build, which
  // must outlive ReadAllFields.
  struct Pending {
    Component* Made;
    const Json* Text;
    int Scope;
  };
  std::vector<std::string>& complaints_;
  std::vector<SceneObject*> roots_;  // the object at the top of each scope
  std::vector<std::string> names_;  // for each scope the name that its own file gives the object at the top
  std::vector<Pending> components_;
};

}  // namespace

// ---- loading ----

Object* Assets::Find(std::string_view reference) {
  const File* file = Resolve(reference);
  if (!file) return nullptr;
  // May return null: a file that failed has an empty entry, so it is neither read nor reported
  // again.
  if (const auto known = loaded_.find(file->Address); known != loaded_.end()) return known->second.get();
  // Loading may call Find for other files. The counter is shared, so an inner call logs what has
  // gathered and the outer one just the rest.
  Object* object = Load(*file);
  while (loggedComplaints_ < complaints_.size()) LogError(complaints_[loggedComplaints_++]);
  return object;
}

// The object is listed in loaded_ before its fields are read: two files may refer to each other.
Object* Assets::Load(const File& file) {
  const auto keep = [&](Object* object) {
    loaded_[file.Address].reset(object);
    addressOfObject_[object] = file.Address;
    return object;
  };
  try {
    if (file.Type == "Template" || file.Type == "Scene") {
      TemplateText text(*this, complaints_);
      // Declared before `tree`, which keeps pointers into it until ReadAllFields is done.
      const Json json = text.Root(file.Address);
      auto* root = new SceneObject(json["$name"]);
      keep(root);  // hangs in no scene: never active, never found
      TreeReader tree(complaints_, text.Scopes());
      tree.Build(*root, json, 0);
      tree.ReadAllFields();
      return root;
    }
    const Reader reader(complaints_, file.Address);
    const Json json = ParseAuthored(TextOf(file), [&](const std::string& what) { reader.Complain(what); });
    const TypeInfo* type = FindType(file.Type);
    if (!type || !type->Create || type->IsComponent) throw FormatError("no such asset class: " + file.Type);
    // Owned frees the object if the class test below throws; after keep, loaded_ owns it.
    Owned<Object> made(type->Create());
    auto* asset = dynamic_cast<DataAsset*>(made.get());
    if (!asset) throw FormatError(file.Type + " is no asset class");
    keep(made.release());
    asset->type_ = type;
    asset->guid_ = file.Guid;
    // The default is the last part of the address: "ui/Title" gives "Title". Without a slash,
    // rfind gives npos, npos + 1 is 0, and the whole address is the name.
    asset->name_ = json.value("name", file.Address.substr(file.Address.rfind('/') + 1));
    ReadFields(*type, type->Self(*asset), DataNode(&json), reader);
    // OnLoad needs the fields read, and the type's Check sees the asset as OnLoad left it.
    asset->OnLoad();
    if (type->Check) type->Check(*asset, reader);
    return asset;
  } catch (const std::exception& error) {
    Reader(complaints_, file.Address).Complain(error.what());
    // The [] also makes the empty entry by which Find knows that this file was tried.
    return loaded_[file.Address].get();  // null, unless reading failed after the object was made
  }
}

// The type must have a Create that makes a DataAsset, which is not tested here as it is in Load.
// The asset gets no GUID and no entry in loaded_, and OnLoad is left to the caller.
Owned<DataAsset> MakeAsset(const TypeInfo& type, std::string name) {
  Owned<DataAsset> asset(dynamic_cast<DataAsset*>(type.Create()));
  asset->type_ = &type;
  asset->name_ = std::move(name);
  return asset;
}

Owned<DataAsset> CopyAsset(const DataAsset& original) {
  Owned<DataAsset> copy = MakeAsset(*original.type_, original.name_);
  // The const_cast is needed because Self takes a mutable object; CopyFields gets the original as
  // const.
  CopyFields(*original.type_, original.type_->Self(*copy), original.type_->Self(const_cast<DataAsset&>(original)),
             Copier());
  copy->OnLoad();
  return copy;
}

// ---- the content check ----

void Assets::NoteLink(const Reader& reader, const std::string& reference, bool (*fits)(Object& object)) {
  // Existence can be told from the index at once. The class needs the loaded object, so that test
  // waits for Check.
  if (Exists(reference)) {
    links_.push_back({reader.Where, reference, fits});
  } else {
    reader.Complain("no such target: " + reference);
  }
}

std::vector<std::string> Assets::Check() {
  SceneObject bench("Bench");  // inactive, so that the copies below it run no callbacks
  for (const auto& [address, file] : files_) {
    // Also catches a GUID that stands after a foreign member, because IdentityReader did not get
    // that far and left it empty.
    if (file.Guid.size() != 36)
      complaints_.push_back(address + ": its first member must be a \"guid\" of 36 characters");
    if (!loaded_.contains(address)) Load(file);
  }
  for (const auto& [address, object] : loaded_) {
    const auto* tree = dynamic_cast<const SceneObject*>(object.get());
    if (!tree) continue;
    Copier copier;
    copier.Tree(*tree, &bench);
    copier.Fields();
  }
  // By now each file has an entry in loaded_, if only an empty one, so Find loads nothing and
  // links_ does not grow during the loop.
  for (const Link& link : links_) {
    Object* const target = Find(link.Reference);
    // A null target is a file that failed to load, whose fault is already in the list.
    if (target && !link.Fits(*target)) complaints_.push_back(link.Where + ": of another class: " + link.Reference);
  }
  loggedComplaints_ = complaints_.size();  // the caller reports them, so Find must not log them again
  return complaints_;
}

}  // namespace engine
