/*
 * Creates one level service at boot and registers the same object twice, under its own class and
 * under the AccountLevelService interface.
 */
#include "game/level/initialize_account_level_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/level/backend_account_level_service.h"

namespace Vantor::AccountLevel {

Routine InitializeAccountLevelBootStep::Run() {
  const std::shared_ptr<BackendAccountLevelService> levels = MakeOwned<BackendAccountLevelService>();
  Services().Register(levels);
  Services().Register<AccountLevelService>(levels);
  co_return;
}

}  // namespace Vantor::AccountLevel
