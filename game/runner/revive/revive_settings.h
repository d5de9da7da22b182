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

  float MinSearchDistance = 2, MaxSearchDistance = 90;  // metres between where it fell and where it gets up
  float MetresWithoutHoles = 0;  // after that place, where the road has such a stretch: nothing protects from a fall
  Ref<LayerMaskAsset> HazardMask;  // what is cleared away there

  bool ShowCountdown = true;  // else the game comes back to speed slowly
  float ResumeInSeconds = 2;  // that this takes, whatever the game's speed
  float TimeScaleDuringCountdown = 0.6f;  // the game's speed until then
  bool PauseRunnerAnimationDuringCountdown = true;
  // Nothing is taken from a runner that stands still.
  bool AllowPlayerInputDuringCountdown() const {
    return !PauseRunnerAnimationDuringCountdown && AllowPlayerInputDuringCountdown_;
  }

  bool ActivatePowerBeforeCountdown() const { return PowerTiming_ == PowerActivationTiming::BeforeCountdown; }
  std::shared_ptr<Power> PostSaveMePower() const;  // a new one each time, for whoever just got up

  bool DrawRespawnPoints = false;  // for developers: lines stand where one could get up, and red ones where not

 private:
  bool AllowPlayerInputDuringCountdown_ = false;
  PowerActivationTiming PowerTiming_ = PowerActivationTiming::BeforeCountdown;
  PowersTableEntryHandle PostSaveMePower_;
};
EnumNames<ReviveSettings::PowerActivationTiming> NamesOf(ReviveSettings::PowerActivationTiming);

}  // namespace Ostrel::Nembra::RunnerMode
