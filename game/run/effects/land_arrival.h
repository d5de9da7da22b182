#pragma once
#include "framework/effects/fx.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

// What flies towards the runner when he enters a land.
struct SegmentThemeArrivalExtension final : ISegmentThemeExtension {
  Ref<FX> Effect;
  static void Describe(TypeBuilder<SegmentThemeArrivalExtension>& type) {
    type.Field("Effect", &SegmentThemeArrivalExtension::Effect);
  }
};

// Plays it, below the runner.
class LandArrival final : public Component {
 public:
  static void Describe(TypeBuilder<LandArrival>&) {}
  void OnStart() override;

 private:
  void OnThemeChanged(Ref<SegmentTheme> theme);
  bool isSomewhere_ = false;  // where the road begins nobody arrives
};

}  // namespace Vantor
