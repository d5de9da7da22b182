#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"
#include "game/runner/hurt/poison_damage_settings.h"

namespace engine {
class Animator;
}

namespace Vantor {
class RunnerPawnExtension;
}  // namespace Vantor

namespace Vantor::UI {

// Shows the hazard that has built up most in the runner. Hidden while no hazard affects him. A template's events may
// call its operations.
class PoisonMeterController final : public Component {
 public:
  static void Describe(TypeBuilder<PoisonMeterController>& type);
  void OnEnable() override;
  void OnUpdate() override;

 private:
  void UpdatePoisonContact(bool) { ShowLevel(); }
  void UpdatePoisonAlert(bool on);  // while the hazard builds up
  void UpdatePoisonResistance(float) { ShowLevel(); }
  void ShakeMeter();  // called when a move of the runner cracks the ice around him
  void ShowLevel();
  void Explain(HazardTypes hazard);  // in a player's first runs a note says what the full meter does
  void ActiveKillAnim();  // for a runner who lost his last heart to a full meter
  void UpdateMeterVisibility(bool visible);

  Ref<Ostrel::Nembra::RunnerMode::PoisonDamageSettings> PoisonDamageSettings_;
  Ref<CanvasGroup> PoisonMeter_;
  Ref<Image> PoisonMeterFill_, SkullIcon_;
  Ref<RectTransform> MeterContainer_, ArrowIndicator_;  // ArrowIndicator_ marks the current height of the bar
  Ref<SceneObject> SkullPoison_, SkullNeutral_;  // SkullNeutral_ stands for an empty meter
  Ref<SceneObject> SkullRecover_, SkullResistance_, BarIndicatorResistance_;  // always hidden; may be null
  Ref<SceneObject> AlertBar_;
  Ref<Animator> Animator_;  // gets "AlertState" and "Kill"; may be null
  float StackSize_ = 180;  // pixels of height for each stack of the hazard that the runner can take
  HazardTypes shown_ = HazardTypes::Hearts;  // Hearts stands for no hazard
  bool isExplained_ = false;  // whether the player could read what the full meter does
  bool visible_ = false;
  Tween fading_;
  Ref<RunnerPawnExtension> runner_;
};

}  // namespace Vantor::UI
