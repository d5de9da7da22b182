#include "game/run/effects/land_arrival.h"

#include "framework/objects/service_locator.h"
#include "game/track/planning/track_system.h"

namespace Vantor {

Routine LandArrival::FollowTheRoad() {
  co_await Until([] { return ServiceLocator::Exists() && ServiceLocator::Current().Contains<TrackSystem>(); });
  ServiceLocator::Current().Resolve<TrackSystem>().OnThemeTransitioned.Add(this, &LandArrival::OnThemeChanged);
}

void LandArrival::OnThemeChanged(Ref<SegmentTheme> theme) {
  const auto* const arrival = theme ? theme->TryGetExtension<SegmentThemeArrivalExtension>() : nullptr;
  if (!arrival || !arrival->Effect) return;
  FX& effect = FX::Spawn(*arrival->Effect);
  effect.Owner().SetParent(&Owner(), Keep::LocalPose);
  effect.Play();
}

}  // namespace Vantor
