#pragma once
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/data/register.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class IFXPoolCollection;
class IMenuOpener;
class ISceneLoader;
class ITimeScaleManager;

// The registry of long-lived services, with at most one for each type. The type is the one named in the call: a service
// that was registered as an interface is found only by that interface.
class ServiceLocator {
 public:
  static void Initialize();  // called once, by a boot step
  static void Cleanup();
  static bool Exists() { return current_ != nullptr; }
  static ServiceLocator& Current();

  // The caller owns the service and must unregister it. A service that was destroyed without that is replaced by the
  // next.
  template <class T>
  void Register(T* service) {
    Add(PlaceOf<T>(), NameOfService<T>(), service, ObjectOf(service), nullptr);
  }
  // The registry owns the service together with the caller until it is unregistered. At the end, the latest service is
  // released first.
  template <class T>
  void Register(std::shared_ptr<T> service) {
    T* const pointer = service.get();
    Add(PlaceOf<T>(), NameOfService<T>(), pointer, ObjectOf(pointer), std::move(service));
  }
  template <class T>
  T& Resolve() const {
    void* const service = At(PlaceOf<T>());
    if (!service) ThrowMissing(NameOfService<T>());
    return *static_cast<T*>(service);
  }
  template <class T>
  void Unregister() {
    if (!Remove(PlaceOf<T>())) ThrowMissing(NameOfService<T>());
  }
  template <class T>
  bool Contains() const {
    return At(PlaceOf<T>()) != nullptr;
  }
  // For optional services: null when there is none, or no registry.
  template <class T>
  static T* Find() {
    return current_ ? static_cast<T*>(current_->At(PlaceOf<T>())) : nullptr;
  }

  ISceneLoader& SceneLoader() const { return Resolve<ISceneLoader>(); }
  IMenuOpener& MenuOpener() const { return Resolve<IMenuOpener>(); }
  ITimeScaleManager& TimeScaleManager() const { return Resolve<ITimeScaleManager>(); }
  IFXPoolCollection& FXPoolCollection() const { return Resolve<IFXPoolCollection>(); }

 private:
  struct Service {
    void* Pointer = nullptr;
    Ref<Object> Life;  // valid for services that are engine objects
    bool HasLife = false;
    std::shared_ptr<void> Kept;
  };

  // Each type has an index of its own in services_, so that finding a service needs no search.
  static std::size_t NextPlace();
  template <class T>
  static std::size_t PlaceOf() {
    static const std::size_t place = NextPlace();
    return place;
  }
  // For messages: most services are not registered in data, and have no other name there.
  template <class T>
  static std::string_view NameOfService() {
    if (typeOf<T>) return NameOf<T>();
    std::string_view name = __PRETTY_FUNCTION__;  // ends with "[T = Vantor::ScoreKeeper]"
    name = name.substr(name.rfind("[T = ") + 5);
    name.remove_suffix(1);
    const std::size_t colons = name.substr(0, name.find('<')).rfind("::");
    return colons == std::string_view::npos ? name : name.substr(colons + 2);
  }
  template <class T>
  static Object* ObjectOf(T* service) {
    if constexpr (std::derived_from<T, Object>) {
      return service;
    } else if constexpr (std::is_polymorphic_v<T>) {
      return dynamic_cast<Object*>(service);
    } else {
      return nullptr;
    }
  }

  void Add(std::size_t place, std::string_view name, void* service, Object* object, std::shared_ptr<void> kept);
  void* At(std::size_t place) const {
    if (place >= services_.size()) return nullptr;
    const Service& service = services_[place];
    return service.HasLife && !service.Life.EvenDestroyed() ? nullptr : service.Pointer;
  }
  bool Remove(std::size_t place);
  [[noreturn]] static void ThrowMissing(std::string_view name);

  std::vector<Service> services_;  // by the index of their type
  std::vector<std::size_t> order_;  // indices in the order of registration

  inline static constinit ServiceLocator* current_ = nullptr;
};

inline ServiceLocator& Services() { return ServiceLocator::Current(); }

}  // namespace Ostrel::Nembra::GameCore
