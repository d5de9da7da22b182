#pragma once
#include <string>

#include "engine/errors/errors.h"
#include "framework/events/game_event_system.h"

namespace Ostrel::Nembra::GameCore {

// Shorthands for reporting events and for reading their data.
struct GameEventsHelper {
  template <std::derived_from<IGameEventData> T>
  static void Report(T gameEventData) {
    const int id = gameEventData.EventID();
    GameEventSystem::Report(id, std::move(gameEventData));
  }
  static std::string GetEventName(const IGameEventData& gameEventData);

  template <class T>
  static T Cast(const EventArguments& arguments, int index = 0) {
    const T* value = index < static_cast<int>(arguments.size()) ? std::any_cast<T>(&arguments[index]) : nullptr;
    if (!value) throw InvalidCast("An event's argument is missing or of another type.");
    return *value;
  }

  static int FirstParamInt(const EventArguments& arguments);  // 1 without arguments; 0 if the first is no number
  static int GetFirstInt(const EventArguments& arguments) { return FirstParamInt(arguments); }
  static int FirstParamAsMilliseconds(const EventArguments& arguments);
  // The event's value change times 1000; 1 if the event has none.
  static int ConvertToMilliseconds(const IGameEventData* gameEventData);
};

}  // namespace Ostrel::Nembra::GameCore
