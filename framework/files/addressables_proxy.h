#pragma once
#include <functional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/loading.h"
#include "framework/tags/identifiable.h"

namespace Ostrel::Nembra::GameCore {

class IAddressablesProxyAsset {
 public:
  virtual ~IAddressablesProxyAsset() = default;
  virtual const Guid& GetAssetIdentifier() const = 0;
  virtual std::int32_t InstanceID() const = 0;
};

// Loads assets outside of scenes by their keys, and releases them when their last live copy is destroyed.
class AddressablesProxy {
 public:
  using AssetHandle = Handle<Object>;
  using LoadSucceeded = std::function<void(const AssetHandle& handle, const std::string& key)>;

  AddressablesProxy() { SetInstance(this); }
  static AddressablesProxy& TryGetInstance();  // makes one if there is none
  static AddressablesProxy* Instance() { return instance_; }  // the one made last; null before the first
  static void SetInstance(AddressablesProxy* proxy) { instance_ = proxy; }
  static void SubsystemRegistrationInit();  // resets it at each start of the game

  // `onLoadSucceeded` is called only for a successful load whose handle was not released.
  AssetHandle LoadAssetAsync(const std::string& addressableKey, LoadSucceeded onLoadSucceeded = {});
  // Null when the load fails.
  static Task<Ref<Object>> LoadAssetAwait(std::string addressableKey, LoadSucceeded onLoadSucceeded = {});
  // The addresses of all assets with this key or label that are IAddressablesProxyAssets.
  static Task<std::vector<std::string>> LoadResourceLocationsAsync(std::string key);
  static bool AddressableResourceExists(const std::string& key, const TypeInfo& type) {  // loads the asset
    Object* const asset = assets->Find(key);
    return asset && type.Self(*asset);
  }

  // Called by copies of loaded assets. Copies of assets that were not loaded here are ignored.
  void InstanceAwake(const IAddressablesProxyAsset& instance);
  void InstanceOnDestroy(const IAddressablesProxyAsset& instance, bool unloadIfLastInstance);
  const std::set<std::int32_t>* GetAwakeInstanceIDs(const Guid& asset) const;  // null when there are none

  static void DerefAssetHandle(AssetHandle& handle) { handle.Release(); }
  static void AddRefAssetHandle(const AssetHandle&) {}  // uses are not counted: one DerefAssetHandle ends them all
  static bool HandleSucceeded(const AssetHandle& handle) { return handle.State() == LoadState::Succeeded; }
  static bool HandleSucceededOrInProgress(const AssetHandle& handle) {
    return HandleSucceeded(handle) || handle.State() == LoadState::Loading;
  }
  static bool HandleFailed(const AssetHandle& handle) { return !HandleSucceeded(handle); }
  static bool HandleUnloaded(const AssetHandle& handle) { return !HandleSucceeded(handle); }

  // An asset without a GUID is logged as an error, with the object's name if one is given.
  static const Guid& GetAssetIdentifier(const IAddressablesProxyAsset& asset);
  static const Guid& GetAssetIdentifier(const Object& object, const IAddressablesProxyAsset& asset);

  // The object itself or the first component of a template that is one; null when there is none.
  static const IAddressablesProxyAsset* ObjectToAddressablesProxyAsset(const Object& object);

 private:
  struct Loaded {
    std::vector<AssetHandle> Handles;  // one for each load of the asset
    std::set<std::int32_t> Awake;
  };
  void Succeeded(const AssetHandle& handle, const std::string& key);

  inline static constinit AddressablesProxy *instance_ = nullptr, *made_ = nullptr;  // made_: by TryGetInstance
  std::unordered_map<Guid, Loaded> loaded_;
};

template <class IdentifiableBase>
class CountedInstance : public IdentifiableBase, public IAddressablesProxyAsset {
 public:
  const engine::Guid& GetAssetIdentifier() const final { return IdentifiableBase::GetAssetIdentifier(); }
  std::int32_t InstanceID() const final { return this->InstanceId(); }
  void ForceInstanceAwake() {
    if (AddressablesProxy* proxy = AddressablesProxy::Instance()) proxy->InstanceAwake(*this);
  }
  void ForceInstanceOnDestroy() {
    if (AddressablesProxy* proxy = AddressablesProxy::Instance()) proxy->InstanceOnDestroy(*this, true);
  }
};

// Bases for assets and for components of templates whose live copies are counted.
class AddressablesProxySO : public CountedInstance<IdentifiableSO> {
 public:
  ~AddressablesProxySO() override { ForceInstanceOnDestroy(); }
  void OnLoad() override {
    IdentifiableSO::OnLoad();
    ForceInstanceAwake();
  }
};
class AddressablesProxyGO : public CountedInstance<IdentifiableGO> {
 public:
  void OnCreate() override { ForceInstanceAwake(); }
  void OnDestroy() override { ForceInstanceOnDestroy(); }
};

}  // namespace Ostrel::Nembra::GameCore
