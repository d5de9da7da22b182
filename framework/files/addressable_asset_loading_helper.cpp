/*
 * Loads an asset by its address and hands it to a callback that checks its class. A missing key, a
 * failed load, an exception or a wrong class becomes a message for the failure callback.
 */
#include "framework/files/addressable_asset_loading_helper.h"

#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

static std::string_view ClassOf(const Object& object) {
  const auto* asset = dynamic_cast<const DataAsset*>(&object);
  return asset ? std::string_view(asset->Type().Name) : NameOf<SceneObject>();
}

void AddressableAssetLoadingHelper::Load(const std::string& address, const std::string& wanted, Failure fail,
                                         std::function<bool(Object&)> deliver) {
  if (!fail) fail = [](const std::string&) {};
  if (!AssetExists(address)) return fail("Expected '" + wanted + "' at '" + address + "' but none found");
  // Copies the strings and callbacks, since the load may finish after this function has returned.
  engine::Load<Object>(address).WhenDone([=](const Handle<Object>& handle) {
    Object* found = handle.Result();
    if (!found) return fail("Load '" + address + "' error occured, loaded asset is null");
    bool fits = false;
    try {
      fits = deliver(*found);
    } catch (const std::exception& error) {
      // The success callback runs inside deliver, so its exceptions end here, too. That means fail
      // may follow a success callback that has already begun.
      LogException(std::current_exception(), "After loading " + address);
      return fail(error.what());
    }
    if (!fits)
      fail(Format("Load '{0}' error: '{1}' is not '{2}' val {3}", address, ClassOf(*found), wanted, found->Name()));
  });
}

}  // namespace Ostrel::Nembra::GameCore
