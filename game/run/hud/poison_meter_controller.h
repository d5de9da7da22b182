#pragma once
#include <array>

#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "game/damage/poison_damage_settings.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}  // namespace Vantor

namespace Vantor::UI {

// How full the runner is of the hazard that has most of it. Away while there is none.
class PoisonMeterController final : public Component {
 public:
  static void Describe(TypeBuilder<PoisonMeterController>& type);
  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Show(HazardTypes hazard);
  void ShakeMeter();  // a move has cracked the ice
  void UpdateMeterVisibility(bool visible);

  Ref<Ostrel::Nembra::RunnerMode::PoisonDamageSettings> PoisonDamageSettings_;
  Ref<CanvasGroup> PoisonMeter_;
  Ref<Image> PoisonMeterFill_, SkullIcon_;
  Ref<RectTransform> MeterContainer_;
  float StackSize_ = 180;  // pixels of height for each stack that the runner can take
  Ref<Sprite> PoisonIcon_, IceIcon_, FireIcon_;
  HazardTypes shown_ = HazardTypes::Hearts;  // none yet
  bool visible_ = false;
  Tween fading_, shaking_;
  Ref<RunnerPawnExtension> runner_;
};

}  // namespace Vantor::UI
