#pragma once
#include <string>

#include "engine/data/register.h"
#include "engine/objects/object.h"

namespace engine {

// An authored file as an object. All references to the file share it, and it is compared by identity.
class DataAsset : public Object {
 public:
  const std::string& Name() const override { return name_; }  // the file's name, unless the file gives a "name"
  void SetName(std::string name) { name_ = std::move(name); }
  const std::string& Guid() const { return guid_; }  // empty for assets made at run time
  const TypeInfo& Type() const { return *type_; }

  virtual void OnLoad() {}  // once its fields are read or copied

 private:
  friend class Assets;
  friend Owned<DataAsset> CopyAsset(const DataAsset& original);
  friend Owned<DataAsset> MakeAsset(const TypeInfo& type, std::string name);
  std::string name_, guid_;
  const TypeInfo* type_ = nullptr;
};

// Make assets at run time. A copy refers to the same objects as the original.
Owned<DataAsset> CopyAsset(const DataAsset& original);
Owned<DataAsset> MakeAsset(const TypeInfo& type, std::string name);
template <class T>
Owned<T> Copy(const T& original) {
  return Owned<T>(static_cast<T*>(CopyAsset(original).release()));
}
template <class T>
Owned<T> Make(std::string name = {}) {
  return Owned<T>(static_cast<T*>(MakeAsset(TypeOf<T>(), std::move(name)).release()));
}

}  // namespace engine
