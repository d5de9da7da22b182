/*
 * Gives access to the placeholder inventory through the service locator, registering one if no
 * inventory is there yet.
 */
#include "game/coins/inventory_system_placeholder.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::RunnerMode {

InventorySystemPlaceholder& InventorySystemPlaceholder::TryGet() {
  ServiceLocator& services = Services();
  if (!services.Contains<IInventorySystem>()) {
    services.Register<IInventorySystem>(std::make_shared<InventorySystemPlaceholder>());
  }
  // An inventory registered earlier is kept. If it is of another type, the cast gives null and the
  // call logs an error and throws, so callers get a usable reference or an exception.
  if (auto* placeholder = dynamic_cast<InventorySystemPlaceholder*>(&services.Resolve<IInventorySystem>())) {
    return *placeholder;
  }
  constexpr const char* message =
      "[IInventorySystem] Override this function to use an alternate inventory system implementation";
  LogError(message);
  throw NotImplemented(message);
}

}  // namespace Ostrel::Nembra::RunnerMode
