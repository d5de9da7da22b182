#include "framework/events/game_event_system.h"

#include "engine/log/log.h"
#include "engine/objects/take_out.h"
#include "engine/text/format.h"
#include "framework/events/game_event_tallies.h"
#include "framework/events/name_set.h"

namespace Ostrel::Nembra::GameCore {

#ifdef VERBOSE_EVENT_LOGGING
static constexpr bool LogsEvents = true;
#else
static constexpr bool LogsEvents = false;
#endif

namespace {

// The names stay when the bus is destroyed. The number 0 must belong to no real event: event fields hold it before they
// are registered.
class EventNames final : public NameSet, public Singleton<EventNames> {
 public:
  EventNames() { Define("Default"); }
};

}  // namespace

bool EventDescription::Listener::Callable() const { return Callback && !Orphaned() && !(Tie == Tie::Plain && Removed); }

int GameEventSystem::GetEventId(std::string_view name) { return EventNames::Instance().GetIndex(name); }

std::string GameEventSystem::GetEventName(int eventID) {
  const EventNames& names = EventNames::Instance();
  return names.ValidateIndex(eventID, true) ? names.GetKeywordAtIndex(eventID) : Format("Event({0})", eventID);
}

void GameEventSystem::RegisterAll(std::initializer_list<NamedId> fields) {
  for (const auto& [name, id] : fields) *id = GetEventId(name);
}

void GameEventSystem::Report(int eventId, float deltaValue, float totalValue) {
  Instance().Queue(eventId, GenericGameEventData(eventId, deltaValue, totalValue));
}

void GameEventSystem::Report(int eventId, EventArguments arguments) {
  if (arguments.empty()) return Instance().Queue(eventId, std::nullopt);
  Instance().Queue(eventId, GenericGameEventData(eventId, std::move(arguments)));
}

void GameEventSystem::Queue(int eventId, std::optional<GenericGameEventData> generic) {
  if (!EventNames::Instance().ValidateIndex(eventId, true)) return;
  unprocessedEvents_.push_back({.Id = eventId, .Generic = std::move(generic), .InstanceID = ++numEventsOccured_});
}

void GameEventSystem::Queue(int eventId, std::unique_ptr<IGameEventData> other) {
  if (!EventNames::Instance().ValidateIndex(eventId, true)) return;
  unprocessedEvents_.push_back({.Id = eventId, .Other = std::move(other), .InstanceID = ++numEventsOccured_});
}

EventDescription GameEventSystem::ListenFor(int eventId, EventDescription::Callback callback,
                                            EventDescription::Predicate predicate) {
  auto listener = std::make_shared<Listener>(eventId, std::move(callback), std::move(predicate));
  Instance().registeredListeners_.push_back(listener);
  return EventDescription(std::move(listener));
}

bool GameEventSystem::Remove(const std::function<bool(const Listener&)>& fits) {
  GameEventSystem* const bus = TryGetInstance();
  if (!bus) return false;  // the bus is being destroyed, and all listeners with it
  auto& all = bus->registeredListeners_;
  for (std::size_t i = all.size(); i-- > 0;) {
    if (!fits(*all[i])) continue;
    const auto gone = std::move(all[i]);  // its destructor may remove further listeners
    gone->Removed = true;
    all.erase(all.begin() + static_cast<std::ptrdiff_t>(i));
    return true;
  }
  return false;
}

void GameEventSystem::Tally() const {
  for (const Event& event : unprocessedEvents_) {
    GameEventTallies::AddToLifetimeOccurrences(event.Id);
    if (event.Generic) {
      GameEventTallies::AddToLifetimeValue(event.Id, event.Generic->ValueChange());
    } else if (const auto* value = dynamic_cast<const IGameEventData::IValueProvider*>(event.Other.get())) {
      GameEventTallies::AddToLifetimeValue(event.Id, value->ValueChange());
    }
    if constexpr (LogsEvents) {
      Log(Format("[GameEventSystem] #{0} {1}: {2} times, {3} in all", event.InstanceID, GetEventName(event.Id),
                 GameEventTallies::GetLifetimeCount(event.Id), GameEventTallies::GetLifetimeValue(event.Id)));
    }
  }
}

void GameEventSystem::EndFrame() {
  if (!batch_.empty()) return;  // a listener has called EndFrame while events are delivered
  Tally();  // first, since listeners read totals that include the whole batch
  batch_.swap(unprocessedEvents_);
  {
    // Destroyed at the end of this block: their destructors may change the list.
    const auto gone = TakeOut(registeredListeners_, [](const auto& listener) { return listener->Orphaned(); });
  }
  listenersNow_ = registeredListeners_;

  for (int i = static_cast<int>(batch_.size()) - 1; i >= 0; --i) {
    const std::size_t id = batch_[i].Id;
    if (id >= firstOfId_.size()) firstOfId_.resize(id + 1, -1);
    batch_[i].Next = std::exchange(firstOfId_[id], i);
  }
  for (const auto& listener : listenersNow_) {
    const std::size_t id = listener->EventID;
    try {
      for (int i = id < firstOfId_.size() ? firstOfId_[id] : -1; i >= 0; i = batch_[i].Next) {
        const IGameEventData* const data = batch_[i].Data();
        if (!listener->Callable()) break;
        if (!listener->Predicate || listener->Predicate(data)) listener->Callback(data);
      }
    } catch (...) {  // this listener misses its other events of the frame; all other listeners still get theirs
      LogException(std::current_exception(), "A listener for the game event " + GetEventName(listener->EventID));
    }
  }
  for (const Event& event : batch_) firstOfId_[event.Id] = -1;
  batch_.clear();
  listenersNow_.clear();
}

void GameEventSystem::DeliverAll() {
  constexpr int Most = 10;  // listeners that go on and on answering each other wait for the next frame
  for (int rounds = 0; rounds < Most && !unprocessedEvents_.empty(); ++rounds) EndFrame();
}

}  // namespace Ostrel::Nembra::GameCore
