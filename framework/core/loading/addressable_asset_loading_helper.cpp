/*
 * Loads an asset by address and reports the outcome through callbacks: `deliver` receives the
 * object, and `fail` receives a message if the asset is missing, null or refused.
 */
#include "framework/core/loading/addressable_asset_loading_helper.h"

#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

// Anything that is not a DataAsset is reported as a scene object.
static std::string_view ClassOf(const Object& object) {
  const auto* asset = dynamic_cast<const DataAsset*>(&object);
  return asset ? std::string_view(asset->Type().Name) : NameOf<SceneObject>();
}

void AddressableAssetLoadingHelper::Load(const std::string& address, const std::string& wanted, Failure fail,
                                         std::function<bool(Object&)> deliver) {
  if (!fail) fail = [](const std::string&) {};
  if (!AssetExists(address)) return fail("Expected '" + wanted + "' at '" + address + "' but none found");
  // Captures by value, because the callback may run after Load has returned.
  engine::Load<Object>(address).WhenDone([=](const Handle<Object>& handle) {
    Object* found = handle.Result();
    if (!found) return fail("Load '" + address + "' error occured, loaded asset is null");
    try {
      // False means that the object is not of the wanted class.
      if (!deliver(*found)) {
        fail(Format("Load '{0}' error: '{1}' is not '{2}' val {3}", address, ClassOf(*found), wanted, found->Name()));
      }
    } catch (const std::exception& error) {
      fail(error.what());
      LogException(std::current_exception(), "After loading " + address);
    }
  });
}

}  // namespace Ostrel::Nembra::GameCore
