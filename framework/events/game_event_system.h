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

// One registered listener. Copies refer to the same one.
class EventDescription {
 public:
  using Callback = std::function<void(const IGameEventData*)>;  // the data may be null
  using Predicate = std::function<bool(const IGameEventData*)>;

  // StopListening finds the listener by its owner. It is no longer called once its owner is destroyed.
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
      return dynamic_cast<const void*>(owner);  // the same address for all of its base classes
    } else {
      return owner;
    }
  }

  std::shared_ptr<Listener> listener_;
};

// The bus of gameplay events. Reported events wait for the next delivery, once a frame. Each listener in turn then gets
// all events of its id, in the order in which they were reported. If a build defines VERBOSE_EVENT_LOGGING, each
// delivered event is logged.
class GameEventSystem final : public Singleton<GameEventSystem> {
 public:
  static GameEventSystem& Inst() { return Instance(); }
  static bool IsAvailable() { return InstanceExists(); }

  // Events are known by their names, in any letter case. A new name gets the next free number.
  static int GetEventId(std::string_view name);
  static std::string GetEventName(int eventID);
  using NamedId = std::pair<std::string_view, int*>;
  static void RegisterAll(std::initializer_list<NamedId> fields);

  static void Report(int eventId, float deltaValue, float totalValue);
  static void Report(int eventId, EventArguments arguments = {});  // without arguments listeners get null
  // The event is delivered under `eventId`, whatever id the data has.
  template <std::derived_from<IGameEventData> T>
  static void Report(int eventId, T eventData) {
    Instance().Queue(eventId, std::make_unique<T>(std::move(eventData)));
  }

  // Components stop listening when they are disabled or destroyed, by one call for each registration.
  static EventDescription ListenFor(int eventId, EventDescription::Callback callback,
                                    EventDescription::Predicate predicate = {});
  template <class T, class C>
  static EventDescription ListenFor(int eventId, T* owner, void (C::*method)(const IGameEventData*)) {
    return ListenFor(eventId, [owner, method](const IGameEventData* data) { (owner->*method)(data); }).SetOwner(owner);
  }

  // Removes the latest listener of this id and owner, or the given one if it has no owner. Within the batch that is
  // being delivered it still gets its events, unless its owner is no engine object, which may be freed already.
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
  static void StopListening(const T* owner) {  // removes all listeners of this owner
    const auto isOwn = [key = EventDescription::KeyOf(owner)](const Listener& l) {
      return l.Tie != EventDescription::Tie::None && l.Owner == key;
    };
    while (Remove(isOwn)) continue;
  }

  // Delivers the waiting events. ApplicationLifetime calls it once a frame; code that needs totals at once may call it,
  // too.
  void EndFrame();
  void DeliverAll();  // like EndFrame, but also delivers what the listeners report meanwhile

  static void DropInstance() { Singleton::DropInstance(); }

 private:
  using Listener = EventDescription::Listener;
  struct Event {
    int Id = 0;
    std::optional<GenericGameEventData> Generic;  // the usual data, stored without an allocation
    std::unique_ptr<IGameEventData> Other;
    int InstanceID = 0;  // number of the report, from 1 on
    int Next = -1;  // index of the next event with this id in the batch; -1: none

    const IGameEventData* Data() const { return Other ? Other.get() : Generic ? &*Generic : nullptr; }
  };

  void Queue(int eventId, std::optional<GenericGameEventData> generic);
  void Queue(int eventId, std::unique_ptr<IGameEventData> other);
  // Removes the latest listener that fits; false when there is none.
  static bool Remove(const std::function<bool(const Listener&)>& fits);
  void Tally() const;

  int numEventsOccured_ = 0;
  std::vector<Event> unprocessedEvents_, batch_;
  std::vector<std::shared_ptr<Listener>> registeredListeners_, listenersNow_;
  std::vector<int> firstOfId_;  // for each event id the index of its first event in the batch; -1: none
};

}  // namespace Ostrel::Nembra::GameCore
