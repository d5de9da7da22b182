/*
 * Follows the lands and plays the arrival effect of the theme under this object.
 */
#include "game/run/effects/land_arrival.h"

#include "game/track/follow_lands.h"

namespace Vantor {

void LandArrival::OnStart() { StartRoutine(FollowLands(this, &LandArrival::OnThemeChanged)); }

void LandArrival::OnThemeChanged(Ref<SegmentTheme> theme) {
  const auto* const arrival = theme ? theme->TryGetExtension<SegmentThemeArrivalExtension>() : nullptr;
  // The exchange comes first, so the first call counts even when its theme is null.
  if (!std::exchange(hasFirstLand_, true) || !arrival || !arrival->Effect) return;
  FX& effect = FX::Spawn(*arrival->Effect);
  effect.Owner().SetParent(&Owner(), Keep::LocalPose);
  effect.Play();
}

}  // namespace Vantor
