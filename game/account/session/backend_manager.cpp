/*
 * Describes BackendManager to the type system without data fields.
 */
#include "game/account/session/backend_manager.h"

namespace Vantor {

void BackendManager::Describe(TypeBuilder<BackendManager>&) {}

}  // namespace Vantor
