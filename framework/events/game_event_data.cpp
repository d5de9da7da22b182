/*
 * Holds an event's number with its two values, and reads these from loosely typed arguments if
 * needed.
 */
#include "framework/events/game_event_data.h"

#include "framework/events/game_event_system.h"

namespace Ostrel::Nembra::GameCore {

// rawData_ is declared last and so initialized last; moving rawData any earlier would leave
// nothing to read the values from.
GenericGameEventData::GenericGameEventData(int eventID, EventArguments rawData)
    : eventID_(eventID),
      valueChange_(GetValueForIndex(rawData, 0)),
      currentValue_(GetValueForIndex(rawData, 1)),
      rawData_(std::make_shared<const EventArguments>(std::move(rawData))) {}

EventArguments GenericGameEventData::RawData() const {
  return rawData_ ? *rawData_ : EventArguments{valueChange_, currentValue_};
}

std::string GenericGameEventData::EventName() const { return GameEventSystem::GetEventName(eventID_); }

float GenericGameEventData::GetValueForIndex(const EventArguments& source, int index) {
  if (index < 0 || index >= static_cast<int>(source.size())) return 0;
  // The types must match exactly: a double or a bool counts as 0.
  if (const auto* whole = std::any_cast<int>(&source[index])) return static_cast<float>(*whole);
  if (const auto* real = std::any_cast<float>(&source[index])) return *real;
  return 0;
}

}  // namespace Ostrel::Nembra::GameCore
