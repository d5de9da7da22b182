#pragma once
#include <functional>
#include <string>

#include "engine/data/loading.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Loads one asset, and describes an error in words: for icons and other assets that a screen can do without.
class AddressableAssetLoadingHelper {
 public:
  using Failure = std::function<void(const std::string&)>;

  // Calls exactly one of the two callbacks, some frames later; either may be empty. The asset stays in memory. Never
  // throws.
  template <class T>
  static void LoadAs(const std::string& address, std::function<void(T&)> loadSuccessCallback,
                     Failure loadFailureCallback = {}) {
    Load(address, std::string(NameOf<T>()), std::move(loadFailureCallback),
         [call = std::move(loadSuccessCallback)](Object& found) {
           T* asset = static_cast<T*>(FindAs(found, [](Object& o) -> void* { return dynamic_cast<T*>(&o); }));
           if (asset && call) call(*asset);
           return asset != nullptr;
         });
  }
  static bool AssetExists(const std::string& key) { return assets->Exists(key); }

 private:
  // `deliver` returns false when the asset has another class.
  static void Load(const std::string& address, const std::string& wanted, Failure fail,
                   std::function<bool(Object&)> deliver);
};

}  // namespace Ostrel::Nembra::GameCore
