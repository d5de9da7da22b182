/*
 * Declares a component that carries the references and tuning values of a danger bar with its
 * warning icons and cooldown ring. Its own code only registers them by name, so that they can be
 * filled in from outside.
 */
#pragma once
#include <vector>

#include "engine/math/curve.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"
#include "game/run/hud/chaser_cooldown_ui_widget.h"

namespace Vantor::Projectiles {

// Holds the parts of a bar that shows the danger, and does nothing with them.
class ChaseDangerUIController final : public Component {
 public:
  enum class ChaseUIAnimation { None, FadeIn, FadeOut };

  static void Describe(TypeBuilder<ChaseDangerUIController>& type) {
    using Self = ChaseDangerUIController;
    // The registered names are strings of their own, without the trailing underscore; renaming a
    // member leaves them as they are, and a new field stays unregistered until it is added here.
    type.Field("BarSegmentColors", &Self::BarSegmentColors_)
        .Field("ChaseBarFill", &Self::ChaseBarFill_)
        .Field("ChaseBarRect", &Self::ChaseBarRect_)
        .Field("Notch", &Self::Notch_)
        .Field("FadeOutSeconds", &Self::FadeOutSeconds_)
        .Field("ChaseUIFadeController", &Self::ChaseUIFadeController_)
        .Field("WarningUIScaleMultiplier", &Self::WarningUIScaleMultiplier_)
        .Field("WarningIconRotationAnimMotion", &Self::WarningIconRotationAnimMotion_)
        .Field("ChaserIcon", &Self::ChaserIcon_)
        .Field("ChaserAttackWarningIcon", &Self::ChaserAttackWarningIcon_)
        .Field("ChaserCooldownUI", &Self::ChaserCooldownUI_);
  }

 private:
  std::vector<Colour> BarSegmentColors_;
  Ref<Image> ChaseBarFill_;
  Ref<RectTransform> ChaseBarRect_, Notch_;
  // In seconds.
  float FadeOutSeconds_ = 0.5f;
  Ref<CanvasGroup> ChaseUIFadeController_;
  float WarningUIScaleMultiplier_ = 3;
  Curve WarningIconRotationAnimMotion_;
  Ref<RectTransform> ChaserIcon_, ChaserAttackWarningIcon_;
  // The ring takes its fill as a share from 0 to 1, not as seconds left.
  Ref<UI::ChaserCooldownUIWidget> ChaserCooldownUI_;
};

}  // namespace Vantor::Projectiles
