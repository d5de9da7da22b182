/*
 * Looks up the track in the current service locator and returns the theme of the current node, or
 * of the layout's root node while there is none; a missing service, node or theme gives null.
 */
#include "game/sky/land_underfoot.h"

#include "framework/objects/service_locator.h"
#include "game/names.h"
#include "game/track/planning/track_system.h"

namespace Vantor::Sky {

SegmentTheme* LandUnderfoot() {
  if (!ServiceLocator::Exists() || !ServiceLocator::Current().Contains<TrackSystem>()) return nullptr;
  const auto& road = ServiceLocator::Current().Resolve<TrackSystem>();
  const auto current = road.GetCurrentTrackNode();
  const auto here = current ? current : road.GetRootLayoutNode();
  return here && here->ThemeWasLoaded() ? here->Theme().Get() : nullptr;
}

}  // namespace Vantor::Sky
