#pragma once
#include "engine/objects/scene_object.h"
#include "framework/tags/layer_mask_asset.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// Where and how a runner gets up again.
class ReviveSettings final : public DataAsset {
 public:
  enum class PowerActivationTiming { BeforeCountdown, AfterCountdown };
  static void Describe(TypeBuilder<ReviveSettings>& type);

  float MinSearchDistance = 2, MaxSearchDistance = 90;  // metres from the fall to the place of the revive
  Ref<LayerMaskAsset> HazardMask;  // layers of the obstacles and guards that are removed from that place

  bool ShowCountdown = true;  // false: the game speeds up again without numbers
  float ResumeInSeconds = 2;  // real seconds until the game has its usual speed again
  float TimeScaleDuringCountdown = 0.6f;  // 1 is the usual speed
  bool PauseRunnerAnimationDuringCountdown = true;
  // A runner whose animation is paused takes no input either.
  bool AllowPlayerInputDuringCountdown() const {
    return !PauseRunnerAnimationDuringCountdown && AllowPlayerInputDuringCountdown_;
  }

  bool ActivatePowerBeforeCountdown() const { return PowerTiming_ == PowerActivationTiming::BeforeCountdown; }
  // The power that protects the runner after the revive; each call creates a new one.
  std::shared_ptr<Power> PostSaveMePower() const;

  bool DrawRespawnPoints = false;  // for developers: adds SpawnPointDrawer to the runner
  Ref<SceneObject> SpawnPointDrawer;  // template with a SaveMeRespawnPointDrawer

 private:
  bool AllowPlayerInputDuringCountdown_ = false;
  PowerActivationTiming PowerTiming_ = PowerActivationTiming::BeforeCountdown;
  PowersTableEntryHandle PostSaveMePower_;
};
EnumNames<ReviveSettings::PowerActivationTiming> NamesOf(ReviveSettings::PowerActivationTiming);

}  // namespace Ostrel::Nembra::RunnerMode
