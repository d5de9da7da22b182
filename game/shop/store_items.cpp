/*
 * Reads a ware's text properties as typed values and answers questions about its kind and
 * schedule. The number readers share one template on top of TryGetStringProperty, and the schedule
 * is measured against the server's clock.
 */
#include "game/shop/store_items.h"

#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/server_clock.h"

namespace Vantor::Shop {

using Progression::ServerClock;

std::optional<std::string> TryGetStringProperty(const Ware& ware, std::string_view key) {
  const std::string* const value = Lookup(ware.Properties, key);
  return value ? std::optional(*value) : std::nullopt;
}
template <class T>
static std::optional<T> TryGetNumber(const Ware& ware, std::string_view key) {
  return ParseNumber<T>(TryGetStringProperty(ware, key).value_or(""));
}
std::optional<int> TryGetIntProperty(const Ware& ware, std::string_view key) { return TryGetNumber<int>(ware, key); }
std::optional<float> TryGetFloatProperty(const Ware& ware, std::string_view key) {
  return TryGetNumber<float>(ware, key);
}
// Only "true" counts, in any case of letters; "1" or "yes" gives false.
bool TryGetBoolProperty(const Ware& ware, std::string_view key) {
  return EqualsIgnoringCase(TryGetStringProperty(ware, key).value_or(""), "true");
}

int PriorityOf(const Ware& ware) {
  return TryGetIntProperty(ware, ShopConstants::AdditionalPropertyPriority).value_or(0);
}

// Other wares in the same category differ only by their priority, so giving one of them priority 1
// makes it the cumulative chest.
bool IsCumulativeChest(const Ware& ware) { return ware.Category == "Chests" && PriorityOf(ware) == 1; }

std::int64_t GetRemainingTime(const Ware& ware) { return ware.Ends > 0 ? ware.Ends - ServerClock::CurrentTime() : 0; }
bool ValidateSchedule(const Ware& ware) {
  // A ware without an end has 0 left and passes. The last second still counts: with Ends at 1000
  // it is valid at 1000 and no longer at 1001.
  return ware.Begins <= ServerClock::CurrentTime() && GetRemainingTime(ware) >= 0;
}

}  // namespace Vantor::Shop
