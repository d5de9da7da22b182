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

// Loads what is not part of a scene, by key, and lets go of it when the last live copy of it is gone.
class AddressablesProxy {
 public:
  using AssetHandle = Handle<Object>;
  using LoadSucceeded = std::function<void(const AssetHandle& handle, const std::string& key)>;

  static AddressablesProxy& TryGetInstance();
  static AddressablesProxy* Instance() { return instance_; }  // null until somebody needs one
  static void SubsystemRegistrationInit();  // forgets it, with each start of the game

  // The callback comes only when the load succeeds, and never after the handle was released.
  AssetHandle LoadAssetAsync(const std::string& addressableKey, LoadSucceeded onLoadSucceeded = {});
  // Null when it fails.
  static Task<Ref<Object>> LoadAssetAwait(std::string addressableKey, LoadSucceeded onLoadSucceeded = {});
  // The addresses that the key stands for, as a label too, where an asset with an identity lies.
  static Task<std::vector<std::string>> LoadResourceLocationsAsync(std::string key);
  static bool AddressableResourceExists(const std::string& key) { return assets->Exists(key); }

  // For copies of loaded assets. Copies of what did not come through here are not counted.
  void InstanceAwake(const IAddressablesProxyAsset& instance);
  void InstanceOnDestroy(const IAddressablesProxyAsset& instance, bool unloadIfLastInstance);
  const std::set<std::int32_t>* GetAwakeInstanceIDs(const Guid& asset) const;  // null when there are none

  static void DerefAssetHandle(AssetHandle& handle) { handle.Release(); }
  static bool HandleSucceeded(const AssetHandle& handle) { return handle.State() == LoadState::Succeeded; }
  static bool HandleSucceededOrInProgress(const AssetHandle& handle) {
    return HandleSucceeded(handle) || handle.State() == LoadState::Loading;
  }
  static bool HandleFailed(const AssetHandle& handle) { return !HandleSucceeded(handle); }
  static bool HandleUnloaded(const AssetHandle& handle) { return !HandleSucceeded(handle); }

  // The object itself, or a component of a template.
  static const IAddressablesProxyAsset* ObjectToAddressablesProxyAsset(const Object& object);

 private:
  struct Loaded {
    std::vector<AssetHandle> Handles;  // one for each load of it
    std::set<std::int32_t> Awake;
  };
  void Succeeded(const AssetHandle& handle, const std::string& key);

  inline static constinit AddressablesProxy* instance_ = nullptr;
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

// Bases for assets, and for what templates make, whose live copies are counted.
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
