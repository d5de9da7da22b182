#pragma once
#include "game/account/session/auth_provider.h"

namespace Vantor {

enum class LinkOutcome { Linked, NotLinked, SwitchAtNextStart };

// Links the player's account to the platform's, and shows errors. If the platform's account already has another
// player's account, the player may switch to that one; the switch happens at the next start.
Task<LinkOutcome> LinkAccount(Ref<IAuthProvider> provider);

}  // namespace Vantor
