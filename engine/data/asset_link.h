#pragma once
#include "engine/data/loading.h"

namespace engine {

// Refers to an asset without loading it. Data gives an address, an alias or a GUID; the content check makes sure that a
// T lies there. T is a class of assets, SceneObject for a template, or a component of one.
//   AssetLink<SegmentTheme> Fallback_;
//   const Handle<SegmentTheme> load = Fallback_.Load();
template <class T>
class AssetLink {
 public:
  AssetLink() = default;
  explicit AssetLink(std::string key) : key_(std::move(key)) {}

  explicit operator bool() const { return !key_.empty(); }
  const std::string& Key() const { return key_; }  // as written in the file
  Handle<T> Load() const { return engine::Load<T>(key_); }
  T* LoadNow() const { return key_.empty() ? nullptr : assets->Find<T>(key_); }  // null when there is none

  // Equal when both lead to the same asset, even if one names its address and the other its GUID.
  friend bool operator==(const AssetLink& a, const AssetLink& b) {
    return a.key_ == b.key_ || (a && assets && assets->Exists(a.key_) && a.Address() == b.Address());
  }

 private:
  std::string Address() const { return assets->AddressOf(key_); }
  std::string key_;
};

template <class T>
struct Value<AssetLink<T>> : PlainValue<AssetLink<T>> {
  static void Read(AssetLink<T>& to, const DataNode& data, const Reader& reader) {
    to = AssetLink<T>(data.IsNull() ? "" : data.Text());
    if (!to || reader.OfMessage) return;
    assets->NoteLink(reader, to.Key(), [](Object& object) {
      return FindAs(object, [](Object& o) -> void* { return dynamic_cast<T*>(&o); }) != nullptr;
    });
  }
  static void Write(const AssetLink<T>& from, DataWriter& data) { from ? data.SetText(from.Key()) : data.SetNull(); }
};
template <class T>
struct DataKind<AssetLink<T>> {
  static std::string Text() { return "address of a " + NameOfClass(typeid(T)) + ", loaded when it is needed"; }
};

}  // namespace engine
