/*
 * Reads whole numbers out of event data whose type is known only at run time; a value of an
 * unexpected type gives a default instead of an exception.
 */
#include "framework/events/game_events_helper.h"

#include <cstdint>

#include "engine/text/numbers.h"

namespace Ostrel::Nembra::GameCore {

std::string GameEventsHelper::GetEventName(const IGameEventData& gameEventData) {
  return GameEventSystem::GetEventName(gameEventData.EventID());
}

int GameEventsHelper::FirstParamInt(const EventArguments& arguments) {
  if (arguments.empty()) return 1;
  const std::any& first = arguments[0];
  // std::any_cast needs the exact type, so each one has its own try; a short or a string ends at
  // 0.
  if (const auto* value = std::any_cast<int>(&first)) return *value;
  if (const auto* value = std::any_cast<std::uint32_t>(&first)) return static_cast<int>(*value);
  if (const auto* value = std::any_cast<std::int64_t>(&first)) return static_cast<int>(*value);  // keeps the lower half
  if (const auto* value = std::any_cast<float>(&first)) return ToInt32(*value);
  if (const auto* value = std::any_cast<double>(&first)) return ToInt32(*value);
  if (const auto* value = std::any_cast<bool>(&first)) return *value;
  return 0;
}

int GameEventsHelper::FirstParamAsMilliseconds(const EventArguments& arguments) {
  // An int or a double gives 0 here, since just float is looked for.
  const auto* seconds = arguments.empty() ? nullptr : std::any_cast<float>(&arguments[0]);
  return seconds ? RoundToInt(*seconds * 1000) : 0;
}

int GameEventsHelper::ConvertToMilliseconds(const IGameEventData* gameEventData) {
  const auto* value = dynamic_cast<const IGameEventData::IValueProvider*>(gameEventData);
  // Rounds down: a change of -0.0015 gives about -1.5, then -2. Null data gives 1, as the
  // dynamic_cast of null is null.
  return value ? FloorToInt(value->ValueChange() * 1000) : 1;
}

}  // namespace Ostrel::Nembra::GameCore
