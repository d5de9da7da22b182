#pragma once

namespace Vantor {

// Set at each start by the developers' tools, which a player's build does not contain.
inline constinit bool isDeveloper = false;

// True if the game may show the developers' tools.
inline bool IsDeveloper() { return isDeveloper; }

// Set by the developers' tools while they measure a run.
inline constinit bool isAutomatedTesting = false;

// True if a run has to go on without its player: a choice of perks then takes the whole hand at once.
inline bool IsAutomatedTesting() { return isAutomatedTesting; }

}  // namespace Vantor
