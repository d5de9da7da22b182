/*
 * Creates a menu from its template inside the call to Run, so result_ is set before the returned
 * routine is awaited.
 */
#include "framework/boot/spawn_menu.h"

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::GameCore {

void SpawnMenuCoroutine::Describe(TypeBuilder<SpawnMenuCoroutine>& type) {
  type.Field("MenuAsset", &SpawnMenuCoroutine::MenuAsset_);
}

// Without a co_await or co_return this is a plain function, so the exception leaves the call
// itself.
Routine SpawnMenuCoroutine::Run() {
  if (!MenuAsset_) {
    throw InvalidOperation(
        "SpawnMenuCoroutine is trying to spawn a Menu but Menu Asset is null. Did you forget to assign a Menu to the "
        "operation?");
  }
  result_ = &Instantiate(*MenuAsset_);
  return NothingLeft();
}

void BootableSpawnMenu::Describe(TypeBuilder<BootableSpawnMenu>& type) {
  type.Field("SpawnMenuCoroutine", &BootableSpawnMenu::SpawnMenuCoroutine_);
}

}  // namespace Ostrel::Nembra::GameCore
