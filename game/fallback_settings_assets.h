#pragma once
#include <typeinfo>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// Default settings for objects without their own, one asset for each class.
//   settings_ = FallbackSettingsAssets::Or(settings);
class FallbackSettingsAssets final : public DataAsset {
 public:
  static constexpr const char* ResourcePath = "FallbackAssets";

  static void Describe(TypeBuilder<FallbackSettingsAssets>& type) {
    type.Field("PerTypeFallbackAssets", &FallbackSettingsAssets::PerTypeFallbackAssets_);
  }
  void CheckContent(const Reader& reader) const;  // complains about two assets of one class

  template <class T>
  static Ref<T> ForType() {  // needs exactly this class; if missing: logs an error and returns null
    return static_cast<T*>(Find(typeid(T), NameOf<T>()));
  }
  template <class T>
  static Ref<T> Or(Ref<T> asset) {
    return asset ? asset : ForType<T>();
  }

 private:
  static DataAsset* Find(const std::type_info& type, std::string_view name);

  std::vector<Ref<DataAsset>> PerTypeFallbackAssets_;
};

}  // namespace Vantor
