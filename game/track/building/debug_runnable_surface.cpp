/*
 * Links pieces of road in both directions: a piece that has another in Previous is in that one's
 * Next. Attaching and detaching therefore change the lists of both pieces.
 */
#include "game/track/building/debug_runnable_surface.h"

#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

void DebugRunnableSurface::AttachTo(IRunnableSurface& other) {
  const auto addOnce = [](std::vector<Ref<IRunnableSurface>>& to, IRunnableSurface& surface) {
    if (std::ranges::find(to, Ref(&surface)) == to.end()) to.push_back(&surface);
  };
  addOnce(Previous, other);
  addOnce(other.Next, *this);
}

void DebugRunnableSurface::Detatch() {
  const Ref<IRunnableSurface> self = this;
  for (const auto& surface : Previous) {
    if (surface) std::erase(surface->Next, self);
  }
  for (const auto& surface : Next) {
    if (surface) std::erase(surface->Previous, self);
  }
  // The own lists are cleared last, since the loops above need them to reach the neighbours.
  Previous.clear();
  Next.clear();
}

void DebugRunnableSurface::CleanUp() {
  // Must come before the destruction, so that no neighbour keeps a link to this piece.
  Detatch();
  Destroy(&Owner());
}

}  // namespace Ostrel::Nembra::RunnerMode
