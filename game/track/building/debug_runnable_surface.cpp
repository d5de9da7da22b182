#include "game/track/building/debug_runnable_surface.h"

#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

void DebugRunnableSurface::AttachTo(DebugRunnableSurface& other) {
  const auto addOnce = [](std::vector<Ref<DebugRunnableSurface>>& to, DebugRunnableSurface& surface) {
    if (std::ranges::find(to, Ref(&surface)) == to.end()) to.push_back(&surface);
  };
  addOnce(Previous, other);
  addOnce(other.Next, *this);
}

void DebugRunnableSurface::Detatch() {
  for (const auto& surface : Previous) {
    if (surface) std::erase(surface->Next, Ref(this));
  }
  for (const auto& surface : Next) {
    if (surface) std::erase(surface->Previous, Ref(this));
  }
  Previous.clear();
  Next.clear();
}

void DebugRunnableSurface::CleanUp() {
  Detatch();
  Destroy(&Owner());
}

}  // namespace Ostrel::Nembra::RunnerMode
