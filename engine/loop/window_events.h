#pragma once

namespace engine {

// Brings the window before whatever else the player has open. From any thread.
void ComeForward();

}  // namespace engine
