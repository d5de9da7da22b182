#pragma once
#include "framework/effects/fx.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

// An effect that flies towards the runner when he enters the land of this theme.
struct SegmentThemeArrivalExtension final : ISegmentThemeExtension {
  Ref<FX> Effect;
  static void Describe(TypeBuilder<SegmentThemeArrivalExtension>& type) {
    type.Field("Effect", &SegmentThemeArrivalExtension::Effect);
  }
};

// Plays the arrival effect of each new land. A child of the runner.
class LandArrival final : public Component {
 public:
  static void Describe(TypeBuilder<LandArrival>&) {}
  void OnStart() override;

 private:
  void OnThemeChanged(Ref<SegmentTheme> theme);
  bool hasFirstLand_ = false;  // false until the first theme, in which the run begins and which gets no effect
};

}  // namespace Vantor
