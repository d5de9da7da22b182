#pragma once

namespace engine {

// Restores the game's window and brings it in front of all others. May be called from any thread.
void ComeForward();

}  // namespace engine
