/*
 * Loads assets by key and remembers, under the GUID of each one, the handles of its loads and the
 * IDs of its awake copies. A finished load goes through Succeeded, which makes the entry;
 * InstanceAwake and InstanceOnDestroy then add and remove IDs, and the last removal can release
 * the handles and drop the entry. A copy that wakes before its asset has an entry is not counted,
 * so the load must come first.
 */
#include "framework/files/addressables_proxy.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

AddressablesProxy& AddressablesProxy::TryGetInstance() {
  // The constructor sets instance_ itself. made_ only remembers which proxy has to be deleted
  // later.
  if (!instance_) made_ = new AddressablesProxy;
  return *instance_;
}

void AddressablesProxy::SubsystemRegistrationInit() {
  instance_ = nullptr;
  // A proxy that was constructed elsewhere is forgotten here but not deleted, because made_ never
  // points to it.
  delete std::exchange(made_, nullptr);
}

AddressablesProxy::AssetHandle AddressablesProxy::LoadAssetAsync(const std::string& addressableKey,
                                                                 LoadSucceeded onLoadSucceeded) {
  if (addressableKey.empty()) throw NullArgument("An asset needs a key to be loaded.", "addressableKey");
  const AssetHandle started = Load<Object>(addressableKey);
  started.WhenDone([addressableKey, onLoadSucceeded](const AssetHandle& handle) {
    if (!HandleSucceeded(handle)) return;
    // Asks for the current proxy instead of capturing this one, which may have been deleted by
    // SubsystemRegistrationInit before the load ends.
    TryGetInstance().Succeeded(handle, addressableKey);
    if (onLoadSucceeded) onLoadSucceeded(handle, addressableKey);
  });
  return started;
}

Task<Ref<Object>> AddressablesProxy::LoadAssetAwait(std::string addressableKey, LoadSucceeded onLoadSucceeded) {
  const AssetHandle handle = TryGetInstance().LoadAssetAsync(addressableKey, onLoadSucceeded);
  try {
    co_await handle.Finished();
  } catch (const NotFound&) {
    // An unknown key becomes null here, so callers need not catch NotFound.
    co_return nullptr;
  }
  co_return handle.Result();
}

Task<std::vector<std::string>> AddressablesProxy::LoadResourceLocationsAsync(std::string key) {
  std::vector<std::string> addresses = assets->WithLabel(key), locations;
  if (assets->Exists(key)) addresses.push_back(assets->AddressOf(key));
  std::vector<AssetHandle> handles;
  // Starts all loads before waiting for the first, so that they can run side by side. handles[i]
  // belongs to addresses[i], and the loop below relies on this.
  for (const std::string& address : addresses) handles.push_back(Load<Object>(address));
  for (std::size_t i = 0; i < handles.size(); ++i) {
    while (!handles[i].Done()) co_await NextFrame();
    const Object* object = handles[i].Result();
    if (object && ObjectToAddressablesProxyAsset(*object)) locations.push_back(addresses[i]);
  }
  co_return locations;
}

void AddressablesProxy::Succeeded(const AssetHandle& handle, const std::string& key) {
  const Object& object = *handle.Result();
  const IAddressablesProxyAsset* asset = ObjectToAddressablesProxyAsset(object);
  // Assets without the interface have no GUID to be counted under. They get no entry here, so this
  // class does not release them on its own.
  if (!asset) {
    Log(Format("[AddressablesProxy2] Loaded {0}. addressableKey={1}. Does not implement IAddressablesProxyAsset.",
               object.Name(), key));
    return;
  }
  const Guid& guid = GetAssetIdentifier(object, *asset);
  // Makes the entry at the first load of this GUID; later loads add their handles to the same one.
  std::vector<AssetHandle>& handles = loaded_[guid].Handles;
  // Drops released handles: an endless run loads its themes again and again.
  std::erase_if(handles, [](const AssetHandle& h) { return !h.Valid(); });
  handles.push_back(handle);
  Log(
      Format("[AddressablesProxy2] Loaded {0}. addressableKey={1}. GetAssetIdentifier()={2}. FILE "
             "IAddressablesProxyAsset.InstanceID={3}. Implements IAddressablesProxyAsset.",
             object.Name(), key, guid, asset->InstanceID()));
}

void AddressablesProxy::InstanceAwake(const IAddressablesProxyAsset& instance) {
  const auto found = loaded_.find(instance.GetAssetIdentifier());
  if (found == loaded_.end()) return;
  // A set, so an instance that reports itself twice still counts once.
  found->second.Awake.insert(instance.InstanceID());
  // Tells the loaded asset itself (FILE) from a copy made of it (MEMORY) by comparing addresses.
  // This affects only the log.
  const bool isLoadedOne = std::ranges::any_of(found->second.Handles, [&](const AssetHandle& handle) {
    const Object* object = handle.Result();
    return object && ObjectToAddressablesProxyAsset(*object) == &instance;
  });
  Log(
      Format("[AddressablesProxy2] InstanceAwake. GetAssetIdentifier()={0}. {1} "
             "IAddressablesProxyAsset.InstanceID={2}. Number of awake instances for this handle: {3}.",
             found->first, isLoadedOne ? "FILE" : "MEMORY", instance.InstanceID(), found->second.Awake.size()));
}

// With 5 and 7 awake, destroying 5 leaves 7 and keeps the handles. Destroying 7 then empties the
// set, and the handles are released if unloadIfLastInstance is true.
void AddressablesProxy::InstanceOnDestroy(const IAddressablesProxyAsset& instance, bool unloadIfLastInstance) {
  const auto found = loaded_.find(instance.GetAssetIdentifier());
  if (found == loaded_.end()) return;
  const std::string who = Format(
      "[AddressablesProxy2] InstanceOnDestroy. GetAssetIdentifier()={0}. IAddressablesProxyAsset.InstanceID={1}. ",
      found->first, instance.InstanceID());
  std::set<std::int32_t>& awake = found->second.Awake;
  // Must be tested before the erase: afterwards an empty set means that the last copy has gone,
  // not that none was ever awake.
  if (awake.empty()) {
    LogError(who +
             "Called InstanceOnDestroy for a handle loaded with LoadAssetAsync, but InstanceAwake was not called for "
             "this same object.");
    return;
  }
  awake.erase(instance.InstanceID());
  if (!awake.empty()) {
    Log(who + Format("Number of awake instances for this handle: {0}.", awake.size()));
    return;
  }
  // Without unloading, the entry stays with its handles and an empty set, and a copy that wakes
  // later is counted again.
  if (!unloadIfLastInstance) return;
  // Each load has added a handle of its own, so every one is released before the entry that holds
  // them goes.
  for (AssetHandle& handle : found->second.Handles) DerefAssetHandle(handle);
  loaded_.erase(found);
}

// The pointer leads into the entry and is valid only until the entry is erased, so it should not
// be kept across InstanceOnDestroy.
const std::set<std::int32_t>* AddressablesProxy::GetAwakeInstanceIDs(const Guid& asset) const {
  const auto found = loaded_.find(asset);
  return found == loaded_.end() || found->second.Awake.empty() ? nullptr : &found->second.Awake;
}

// Reports an empty GUID but still returns it. The result is the reference passed in, so it lives
// as long as the asset that owns it.
static const Guid& Checked(const Guid& guid, const std::string& end) {
  if (guid.IsEmpty()) LogError("[AddressablesProxy2] asset.GetAssetIdentifier() returned empty guid" + end);
  return guid;
}
const Guid& AddressablesProxy::GetAssetIdentifier(const IAddressablesProxyAsset& asset) {
  return Checked(asset.GetAssetIdentifier(), ".");
}
const Guid& AddressablesProxy::GetAssetIdentifier(const Object& object, const IAddressablesProxyAsset& asset) {
  return Checked(asset.GetAssetIdentifier(), " for " + object.Name());
}

const IAddressablesProxyAsset* AddressablesProxy::ObjectToAddressablesProxyAsset(const Object& object) {
  // A template is not an IAddressablesProxyAsset by itself; one of its components may be, so it is
  // searched instead of cast.
  if (const auto* prefab = dynamic_cast<const SceneObject*>(&object)) return prefab->Find<IAddressablesProxyAsset>();
  return dynamic_cast<const IAddressablesProxyAsset*>(&object);
}

}  // namespace Ostrel::Nembra::GameCore
