#pragma once
#include <array>

#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"
#include "game/runner/hurt/poison_damage_settings.h"

namespace Vantor {
class RunnerPawnExtension;
}  // namespace Vantor

namespace Vantor::UI {

// Shows the hazard that has built up most in the runner. Hidden while no hazard affects him.
class PoisonMeterController final : public Component {
 public:
  static void Describe(TypeBuilder<PoisonMeterController>& type);
  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Show(HazardTypes hazard);  // in a player's first runs a note says what the full meter does
  void ShakeMeter();  // called when a move of the runner cracks the ice around him
  void UpdateMeterVisibility(bool visible);

  Ref<Ostrel::Nembra::RunnerMode::PoisonDamageSettings> PoisonDamageSettings_;
  Ref<CanvasGroup> PoisonMeter_;
  Ref<Image> PoisonMeterFill_, SkullIcon_;
  Ref<RectTransform> MeterContainer_, ArrowIndicator_;  // ArrowIndicator_ marks the current height of the bar
  Ref<SceneObject> AlertBar_;
  float StackSize_ = 180;  // pixels of height for each stack of the hazard that the runner can take
  Ref<Sprite> PoisonIcon_, IceIcon_, FireIcon_;
  HazardTypes shown_ = HazardTypes::Hearts;  // Hearts stands for no hazard
  bool isExplained_ = false;  // whether the player could read what the full meter does
  bool visible_ = false;
  Tween fading_;
  Ref<RunnerPawnExtension> runner_;
};

}  // namespace Vantor::UI
