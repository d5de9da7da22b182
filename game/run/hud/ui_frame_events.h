#pragma once
#include "engine/ui/image.h"
#include "game/damage/damage.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::UI {

struct FrameStateSettings {
  Colour FrameColor{1, 1, 1, 0};
  float FrameFade = 0.09f;  // width of the frame as a share of the picture

  static void Describe(TypeBuilder<FrameStateSettings>& type);
};

// A coloured frame around the picture: in the colour of a hazard while the runner is in it, and in another one for a
// moment when he is hit.
class UI_FrameEvents final : public Component {
 public:
  static void Describe(TypeBuilder<UI_FrameEvents>& type);

  void OnIsInsidePoisonZoneChanged(bool inside);  // also for ice and fire

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { StopAllRoutines(); }

 private:
  void OnReceiveDamage(const Damage& damage);
  void OnPawnDeath();
  Routine Flash();
  Routine Leave();
  void ShowState();
  void Apply(const FrameStateSettings& look);

  Ref<Image> FrameImage_;
  FrameStateSettings FrameStateSettingsEmpty_;
  FrameStateSettings FrameStateSettingsPoisonMax_{Colour::Hex(0x8BC34AFF)};
  FrameStateSettings FrameStateSettingsIceDamageMax_{Colour::Hex(0x8FD8F0FF)};
  FrameStateSettings FrameStateSettingsFireMax_{Colour::Hex(0xFF8A30FF)};
  FrameStateSettings FrameStateDamage_{Colour::Hex(0xD9482FFF)}, FrameStateDeath_{Colour::Hex(0x8A1F1AFF)};
  float DamageDuration_ = 0.5f;  // seconds
  float OutsidePoisonZoneTolerance_ = 0.25f;  // seconds for which the colour stays after the runner has left the hazard

  Ref<RunnerPawnExtension> runner_;
  HazardTypes zone_ = HazardTypes::Poison;  // the hazard that the runner is in, or was in last
  bool isHurtByZone_ = false;  // since the last frame
  bool isInside_ = false, isDamaged_ = false, isDead_ = false;
  RoutineHandle leaving_;
};

}  // namespace Vantor::UI
