#pragma once

namespace Vantor {

// Set at each start by the developers' tools, which a player's build does not contain.
inline constinit bool isDeveloper = false;

// True if the game may show the developers' tools.
inline bool IsDeveloper() { return isDeveloper; }

}  // namespace Vantor
