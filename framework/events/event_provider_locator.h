#pragma once
#include <memory>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "engine/data/event.h"
#include "engine/data/register.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Base of what providers pass to their listeners.
struct ProviderEventArgs {
  virtual ~ProviderEventArgs() = default;
};

// Watches one thing during the whole game, and tells when it changes.
class EventProvider {
 public:
  virtual ~EventProvider() = default;
  virtual void Reset() = 0;  // back to its first state, for a new run

  Event<EventProvider&, const ProviderEventArgs&> Changed;
  void NotifyChange(const ProviderEventArgs& args) { Changed(*this, args); }
};

// A service that has one provider of each type.
class EventProviderLocator {
 public:
  // A second provider of a type, or null, is ignored and logged as an error.
  template <class T>
  void RegisterEventProvider(std::shared_ptr<T> eventProvider) {
    Add(typeid(T), NameOf<T>(), std::move(eventProvider));
  }
  template <class T>
  void UnregisterEventProvider() {
    Remove(typeid(T), NameOf<T>());
  }
  template <class T>
  bool Contains() const {
    return providers_.contains(typeid(T));
  }
  template <class T>
  T& GetEventProvider() const {
    return static_cast<T&>(Get(typeid(T), NameOf<T>()));
  }

  // Marks a provider type for RegisterAllMarked. Called from its folder's register_types.cpp.
  template <class T>
  static void AutoRegister(std::string_view name) {
    Register<T>(name);
    AutoRegistered().push_back(
        [](EventProviderLocator& locator) { locator.RegisterEventProvider(std::make_shared<T>()); });
  }
  void RegisterAllMarked() {
    for (const auto registerOne : AutoRegistered()) registerOne(*this);
  }

 private:
  static std::vector<void (*)(EventProviderLocator&)>& AutoRegistered();
  void Add(std::type_index type, std::string_view name, std::shared_ptr<EventProvider> provider);
  void Remove(std::type_index type, std::string_view name);
  EventProvider& Get(std::type_index type, std::string_view name) const;

  std::unordered_map<std::type_index, std::shared_ptr<EventProvider>> providers_;
};

}  // namespace Ostrel::Nembra::GameCore
