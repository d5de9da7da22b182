#include "framework/events/game_event_system.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/events/game_event_tallies.h"
#include "framework/events/name_set.h"

namespace Ostrel::Nembra::GameCore {

namespace {

// Outlives the bus. Number 0, which an event field holds before it is registered, must mean no real event.
class EventNames final : public NameSet, public Singleton<EventNames> {
 public:
  EventNames() { Define("Default"); }
};

}  // namespace

EventDescription::EventDescription(int eventID, Callback callback, Predicate predicate)
    : eventID_(eventID), callback_(std::move(callback)), predicate_(std::move(predicate)), owner_(this) {}

bool EventDescription::Callable() const {
  if (tie_ == Tie::Engine && !life_) return false;
  return callback_ && !(tie_ == Tie::Plain && removed_);
}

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
  unprocessedEvents_.push_back({.Id = eventId, .Generic = std::move(generic)});
}

void GameEventSystem::Queue(int eventId, std::unique_ptr<IGameEventData> other) {
  if (!EventNames::Instance().ValidateIndex(eventId, true)) return;
  unprocessedEvents_.push_back({.Id = eventId, .Other = std::move(other)});
}

EventDescription& GameEventSystem::ListenFor(int eventId, EventDescription::Callback callback,
                                             EventDescription::Predicate predicate) {
  auto listener = std::make_shared<EventDescription>(eventId, std::move(callback), std::move(predicate));
  return *Instance().registeredListeners_.emplace_back(std::move(listener));
}

void GameEventSystem::Remove(int eventId, const void* owner) {
  for (std::size_t i = registeredListeners_.size(); i-- > 0;) {
    EventDescription& listener = *registeredListeners_[i];
    if (listener.eventID_ != eventId || listener.owner_ != owner) continue;
    listener.removed_ = true;
    registeredListeners_.erase(registeredListeners_.begin() + static_cast<std::ptrdiff_t>(i));
    return;
  }
}

void GameEventSystem::Tally() const {
  for (const Event& event : unprocessedEvents_) {
    GameEventTallies::AddToLifetimeOccurrences(event.Id);
    if (event.Generic) {
      GameEventTallies::AddToLifetimeValue(event.Id, event.Generic->ValueChange());
    } else if (const auto* value = dynamic_cast<const IGameEventData::IValueProvider*>(event.Other.get())) {
      GameEventTallies::AddToLifetimeValue(event.Id, value->ValueChange());
    }
  }
}

void GameEventSystem::EndFrame() {
  Tally();  // listeners read totals that include the whole batch
  batch_.swap(unprocessedEvents_);
  listenersNow_ = registeredListeners_;

  for (int i = static_cast<int>(batch_.size()) - 1; i >= 0; --i) {
    const std::size_t id = batch_[i].Id;
    if (id >= firstOfId_.size()) firstOfId_.resize(id + 1, -1);
    batch_[i].Next = std::exchange(firstOfId_[id], i);
  }
  for (const auto& listener : listenersNow_) {
    const std::size_t id = listener->eventID_;
    try {
      for (int i = id < firstOfId_.size() ? firstOfId_[id] : -1; i >= 0; i = batch_[i].Next) {
        const IGameEventData* const data = batch_[i].Data();
        if (!listener->Callable()) break;
        if (!listener->predicate_ || listener->predicate_(data)) listener->callback_(data);
      }
    } catch (...) {  // costs this listener the rest of its events, and nobody else anything
      LogException(std::current_exception(), "A listener for the game event " + GetEventName(listener->eventID_));
    }
  }
  for (const Event& event : batch_) firstOfId_[event.Id] = -1;
  batch_.clear();
  listenersNow_.clear();
}

}  // namespace Ostrel::Nembra::GameCore
