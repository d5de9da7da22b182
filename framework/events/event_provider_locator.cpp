/*
 * Keeps one provider per type and looks it up by type; the names passed along here serve only for
 * messages. Add and Remove log a misuse and go on, whereas Get throws, since it returns a
 * reference and has no null to give back.
 */
#include "framework/events/event_provider_locator.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

static std::string NotRegistered(std::string_view name) {
  return Format("[EventProviderLocator] EventProvider of type {0} has not been registered.", name);
}

// A static inside the function exists from the first call on, so AutoRegister may run before there
// is a locator.
std::vector<void (*)(EventProviderLocator&)>& EventProviderLocator::AutoRegistered() {
  static std::vector<void (*)(EventProviderLocator&)> all;
  return all;
}

void EventProviderLocator::Add(std::type_index type, std::string_view name, std::shared_ptr<EventProvider> provider) {
  if (!provider) {
    LogError(Format("[EventProviderLocator] Attempted to register null for {0}.", name));
  } else if (!providers_.emplace(type, std::move(provider)).second) {
    // emplace has left the first provider in place.
    LogError(Format("[EventProviderLocator] Attempted to register event provider {0} more than once", name));
  } else {
    Log(Format("[EventProviderLocator] registered {0}", name));
  }
}

void EventProviderLocator::Remove(std::type_index type, std::string_view name) {
  if (!providers_.erase(type)) LogError(NotRegistered(name));
}

EventProvider& EventProviderLocator::Get(std::type_index type, std::string_view name) const {
  const auto found = providers_.find(type);
  if (found == providers_.end()) throw InvalidOperation(NotRegistered(name));
  return *found->second;
}

}  // namespace Ostrel::Nembra::GameCore
