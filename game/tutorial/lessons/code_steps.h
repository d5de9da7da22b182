#pragma once
#include "game/damage/damageable.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/track/runner/runner_pawn_actions.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_sequence_data.h"

// What lessons do besides waiting for the player. Only data names these classes.
namespace Vantor::FTUE {

// ---- time and words ----

class StallForSecondsCodeStep final : public ICustomCodeStep {
 public:
  static void Describe(TypeBuilder<StallForSecondsCodeStep>& type);
  Routine Execute() override;

 private:
  float TimeToWait_ = 0;  // seconds of real time, without those of a pause
  CSharpBooleanExpression Until_;  // ends it sooner; those conditions that listen never hold here
};

// The lesson goes on meanwhile. Slower than full speed lasts until another such step, or the lesson's end.
class ChangeTimeScaleCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<ChangeTimeScaleCodeStep>& type);

 private:
  void Do() override;
  void PutBack() override;
  float TargetTimeScale_ = 1;
  float TimeToChangeTimescale_ = 0;  // seconds of real time
};

class FTUENoteCodeStep final : public ICustomCodeStep {
 public:
  static void Describe(TypeBuilder<FTUENoteCodeStep>& type);
  Routine Execute() override;

 private:
  std::string Message_;  // key of a text; it stays until its step is done
  FTUEHighlightMessagePosition MessagePosition_ = FTUEHighlightMessagePosition::Center;
  FTUEHighlightStyle Gesture_ = FTUEHighlightStyle::None;  // that a finger shows meanwhile
  bool DimScreen_ = false;
  bool DismissOnFullscreenClick_ = false;  // the lesson waits for a tap
};

class CallPetCodeStep final : public QuickCodeStep {  // unless it helps already, or cannot
  void Do() override;
};

// In few words: the text "Tutorial_" and its core power's name.
class TellHowPetHelpsCodeStep final : public QuickCodeStep {
  void Do() override;
};

class ToggleBlockUIInputCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<ToggleBlockUIInputCodeStep>& type);

 private:
  void Do() override;
  bool BlockInputs_ = false;
};

// ---- the run ----

class StartRunCodeStep final : public ICustomCodeStep {
 public:
  Routine Execute() override;
  void PutBack() override;
};

class TooglePlayerFTUERewindCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<TooglePlayerFTUERewindCodeStep>& type);

 private:
  void Do() override { Set(FTUERewindEnabled_); }
  void PutBack() override { Set(false); }
  static void Set(bool on);
  bool FTUERewindEnabled_ = false;  // instead of dying the runner tries that stretch again
};

class FTUEHidePauseEndRunCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<FTUEHidePauseEndRunCodeStep>& type);

 private:
  void Do() override;
  bool Hide_ = false;
};

class SimplifyRunnerHudCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<SimplifyRunnerHudCodeStep>& type);

 private:
  void Do() override { Set(PauseButtonEnabled_); }
  void PutBack() override { Set(true); }
  static void Set(bool shown);
  bool PauseButtonEnabled_ = true;
};

class RestrictPlayerMovementCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<RestrictPlayerMovementCodeStep>& type);

 private:
  void Do() override;
  void PutBack() override;
  std::vector<StandardRunnerAction> AllowedActions_;
};

class RestorePlayerMovementOptionsCodeStep final : public QuickCodeStep {
  void Do() override;
};

// Coins fill the meter that brings the keystone only once somebody has told what for.
class LetCoinMeterFillFtueStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<LetCoinMeterFillFtueStep>& type);

 private:
  void Do() override { Set(UpTo_); }
  void PutBack() override { Set(1); }
  static void Set(float upTo);
  float UpTo_ = 1;  // share; 1 for as full as it gets
};

class TogglePlayerInvulnerabilityCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<TogglePlayerInvulnerabilityCodeStep>& type);

 private:
  void Do() override;
  void PutBack() override;
  bool PlayerInvincible_ = false;  // off: nothing protects the runner any more
  Vantor::InvincibilityType InvincibilityType_ = Vantor::InvincibilityType::NoDamage;
};

class DamagePlayerCodeStep final : public QuickCodeStep {
  void Do() override;
};

class DisableSaveMeTimerCodeStep final : public QuickCodeStep {
  void Do() override;
};

class OverridePerkChoiceMomentCardsCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<OverridePerkChoiceMomentCardsCodeStep>& type);

 private:
  void Do() override;
  std::vector<int> Perks_;  // ids of powers: the next choice deals these
};

class OverrideTrackConfigurationCodeStep final : public QuickCodeStep {  // in the hub, for the next run
 public:
  static void Describe(TypeBuilder<OverrideTrackConfigurationCodeStep>& type);

 private:
  void Do() override;
  void PutBack() override;
  bool StartRunAutomatically_ = true;  // the hub's screen stays away: a StartRunCodeStep starts it
  Ref<TrackSystemConfiguration> SystemOverride_;  // null: the usual one
  Ref<TrackOrchestratorConfiguration> OrchestratorOverride_;
};

class SetPetFoodAllowedFtueStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<SetPetFoodAllowedFtueStep>& type);

 private:
  void Do() override { Set(Allow_); }
  void PutBack() override { Set(true); }
  static void Set(bool allow);
  bool Allow_ = false;
};

// ---- the lesson itself ----

class MarkSequenceAsCompletedCodeStep final : public QuickCodeStep {  // it goes on, but never comes again
  void Do() override;
};

class ExitSequenceCodeStep final : public ICustomCodeStep {  // it may come again
 public:
  Routine Execute() override;
};

class ToggleEjectOnDeathCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<ToggleEjectOnDeathCodeStep>& type);

 private:
  void Do() override;
  bool Toggle_ = false;  // on: the end of the run ends it
};

}  // namespace Vantor::FTUE
