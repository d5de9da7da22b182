#pragma once
#include "game/account/session/auth_provider.h"

namespace Vantor {

enum class LinkOutcome { Linked, NotLinked, SwitchAtNextStart };

// Links the player's account to the platform's one, and tells him what goes wrong. When that one has an account
// already, he may continue with it: from the next start of the game on.
Task<LinkOutcome> LinkAccount(Ref<IAuthProvider> provider);

}  // namespace Vantor
