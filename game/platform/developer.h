#pragma once

namespace Vantor {

// Found out at each start by the developers' tools. A player's build has none: nobody is a developer there.
inline constinit bool isDeveloper = false;

// Whether whoever plays may see and change what players cannot.
inline bool IsDeveloper() { return isDeveloper; }

}  // namespace Vantor
