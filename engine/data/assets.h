#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/errors/errors.h"

namespace engine {

// All that is authored under assets/: one object per file, found by its address, an alias or its GUID.
// A file's address is its path without assets/ and .json.
class Assets {
 public:
  Assets();
  ~Assets();

  // Finds an asset by its address, alias or GUID, and loads it at the first call. Null when there is none. Null, too,
  // when its file is broken, which is logged as an error.
  Object* Find(std::string_view reference);
  // Null, too, when the asset is no T and has no component that is one.
  template <class T>
  T* Find(std::string_view reference) {
    Object* object = Find(reference);
    return object ? static_cast<T*>(FindAs(*object, [](Object& o) -> void* { return dynamic_cast<T*>(&o); })) : nullptr;
  }
  // For an asset that the caller cannot do without: throws NotFound, which names it, where Find is null.
  template <class T>
  T& Get(std::string_view reference) {
    if (T* const found = Find<T>(reference)) return *found;
    throw NotFound("There is no usable " + std::string(reference));
  }

  bool Exists(std::string_view reference) const { return Resolve(reference) != nullptr; }
  std::string AddressOf(std::string_view reference) const;  // empty when unknown
  std::string GuidOf(std::string_view reference) const;
  std::vector<std::string> Addresses() const;  // sorted
  std::vector<std::string> WithLabel(std::string_view label) const;  // addresses, sorted by GUID
  std::string AddressOf(const Object& object) const;
  template <class F>
  void EachLoaded(F call) const {
    for (const auto& [address, object] : loaded_) {
      if (object) call(address, *object);
    }
  }

  // Adds an asset with this JSON text, or puts the text in place of the file's, until the next start.
  void AddText(std::string address, std::string text);

  // Notes an AssetLink, which loads nothing, for Check: `fits` then tells whether the object there has the right class.
  void NoteLink(const Reader& reader, const std::string& reference, bool (*fits)(Object& object));

  // Loads every file and copies every template. Returns all faults, each with its file and path.
  std::vector<std::string> Check();

 private:
  friend class Scenes;
  friend class TemplateText;
  struct File {
    std::string Address, Guid, Type, Path;
    std::vector<std::string> Labels, Aliases;
    std::optional<std::string> Text;  // text from AddText, used instead of the file's
  };
  const File* Resolve(std::string_view reference) const;
  void Index(File file, const std::string& text);
  std::string TextOf(const File& file) const;
  Object* Load(const File& file);

  std::map<std::string, File, std::less<>> files_;  // by address
  std::unordered_map<std::string, std::string> addresses_;  // by GUID and alias
  std::unordered_map<std::string, Owned<Object>> loaded_;  // by address
  std::unordered_map<const Object*, std::string> addressOfObject_;
  struct Link {
    std::string Where, Reference;
    bool (*Fits)(Object& object);
  };
  std::vector<Link> links_;
  std::vector<std::string> complaints_;  // the faults found in all files loaded so far
  std::size_t loggedComplaints_ = 0;
};
inline constinit Assets* assets = nullptr;

}  // namespace engine
