#pragma once
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/objects/object.h"
#include "framework/events/game_event_data.h"
#include "framework/names.h"
#include "framework/objects/singleton.h"

namespace Ostrel::Nembra::GameCore {

// One registered listener. Copies mean the same one.
class EventDescription {
 public:
  using Callback = std::function<void(const IGameEventData*)>;  // the data may be null
  using Predicate = std::function<bool(const IGameEventData*)>;

  // Whoever removes it later. A listener whose owner was destroyed is no longer called.
  template <class T>
  EventDescription& SetOwner(T* owner) {
    listener_->Owner = KeyOf(owner);
    if constexpr (std::derived_from<T, Object>) {
      listener_->Life = static_cast<Object*>(owner);
      listener_->Tie = Tie::Engine;
    } else {
      listener_->Tie = Tie::Plain;
    }
    return *this;
  }

 private:
  friend class GameEventSystem;
  enum class Tie { None, Engine, Plain };
  struct Listener {
    int EventID;
    EventDescription::Callback Callback;
    EventDescription::Predicate Predicate;
    const void* Owner = nullptr;
    Ref<Object> Life;
    EventDescription::Tie Tie = Tie::None;
    bool Removed = false;

    bool Callable() const;
    bool Orphaned() const { return Tie == Tie::Engine && !Life; }
  };
  explicit EventDescription(std::shared_ptr<Listener> listener) : listener_(std::move(listener)) {}

  template <class T>
  static const void* KeyOf(const T* owner) {
    if constexpr (std::is_polymorphic_v<T>) {
      return dynamic_cast<const void*>(owner);  // the same for all its bases
    } else {
      return owner;
    }
  }

  std::shared_ptr<Listener> listener_;
};

// The bus of gameplay events. What is reported waits for the next delivery, once a frame; then each listener in turn
// gets all events of its id, in the order they were reported.
class GameEventSystem final : public Singleton<GameEventSystem> {
 public:
  static GameEventSystem& Inst() { return Instance(); }
  static bool IsAvailable() { return InstanceExists(); }

  // Events are known by name, in any letter case. A new name gets the next number.
  static int GetEventId(std::string_view name);
  static std::string GetEventName(int eventID);
  using NamedId = std::pair<std::string_view, int*>;
  static void RegisterAll(std::initializer_list<NamedId> fields);

  static void Report(int eventId, float deltaValue, float totalValue);
  static void Report(int eventId, EventArguments arguments = {});  // without arguments the listeners get null
  template <std::derived_from<IGameEventData> T>
  static void Report(int eventId, T eventData) {  // delivered under this id, whatever the data says
    Instance().Queue(eventId, std::make_unique<T>(std::move(eventData)));
  }

  // Components stop listening when they are disabled or destroyed, once for each registration.
  static EventDescription ListenFor(int eventId, EventDescription::Callback callback,
                                    EventDescription::Predicate predicate = {});
  template <class T, class C>
  static EventDescription ListenFor(int eventId, T* owner, void (C::*method)(const IGameEventData*)) {
    return ListenFor(eventId, [owner, method](const IGameEventData* data) { (owner->*method)(data); }).SetOwner(owner);
  }

  // Removes the latest listener of that id and owner, or the one that ListenFor gave and nobody owns. In the batch that
  // is being delivered it still gets its events, unless its owner is no engine object and may be gone.
  template <class T>
  static void StopListening(int eventId, const T* owner) {
    const void* const key = EventDescription::KeyOf(owner);
    Remove([=](const Listener& l) {
      return l.EventID == eventId && l.Tie != EventDescription::Tie::None && l.Owner == key;
    });
  }
  static void StopListening(int eventId, const EventDescription& listener) {
    Remove([&](const Listener& l) {
      return l.EventID == eventId && l.Tie == EventDescription::Tie::None && &l == listener.listener_.get();
    });
  }
  template <class T>
  static void StopListening(const T* owner) {  // all of its listeners
    const auto isOwn = [key = EventDescription::KeyOf(owner)](const Listener& l) {
      return l.Tie != EventDescription::Tie::None && l.Owner == key;
    };
    while (Remove(isOwn)) continue;
  }

  // Delivers the queue. Called once a frame by the application's lifetime, and by whoever sums up what was reported.
  void EndFrame();

  static void DropInstance() { Singleton::DropInstance(); }

 private:
  using Listener = EventDescription::Listener;
  struct Event {
    int Id = 0;
    std::optional<GenericGameEventData> Generic;  // the usual data, without an allocation
    std::unique_ptr<IGameEventData> Other;
    int Next = -1;  // event of the same id in the batch

    const IGameEventData* Data() const { return Other ? Other.get() : Generic ? &*Generic : nullptr; }
  };

  void Queue(int eventId, std::optional<GenericGameEventData> generic);
  void Queue(int eventId, std::unique_ptr<IGameEventData> other);
  static bool Remove(const std::function<bool(const Listener&)>& fits);  // the latest that fits; false: there is none
  void Tally() const;

  std::vector<Event> unprocessedEvents_, batch_;
  std::vector<std::shared_ptr<Listener>> registeredListeners_, listenersNow_;
  std::vector<int> firstOfId_;  // in the batch, by event id; -1 for none
};

}  // namespace Ostrel::Nembra::GameCore
