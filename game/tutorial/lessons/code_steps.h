#pragma once
#include "game/damage/damageable.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/track/runner/runner_pawn_actions.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_sequence_data.h"

// Steps of lessons that run code instead of waiting for an action. Used only from data.
namespace Vantor::FTUE {

// ---- time and words ----

class StallForSecondsCodeStep final : public ICustomCodeStep {
 public:
  static void Describe(TypeBuilder<StallForSecondsCodeStep>& type);
  Routine Execute() override;

 private:
  float TimeToWait_ = 0;  // seconds of real time, which also pass during a pause
  CSharpBooleanExpression Until_;  // ends the waiting sooner; conditions that listen for events never hold here
};

// The lesson continues during the change. The new scale also lasts after the lesson.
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
  std::string Message_;  // key of the text, which is shown until the next step; empty: only the gesture
  FTUEHighlightMessagePosition MessagePosition_ = FTUEHighlightMessagePosition::Center;
  // Gesture that the finger shows. TapInput points at the step's button, but the player may press another one.
  FTUEHighlightStyle Gesture_ = FTUEHighlightStyle::None;
  bool DimScreen_ = false;
  bool DismissOnFullscreenClick_ = false;  // the lesson continues after a tap
};

// Shows the text "Tutorial_" + name of the pet's core power.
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
  bool FTUERewindEnabled_ = false;  // true: instead of dying, the runner repeats the stretch of road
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
  void Do() override;
  void PutBack() override;
  bool PauseButtonEnabled_ = true;
  bool PlayerInfoEnabled_ = true;  // has no effect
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

// Limits how far coins fill the meter that brings the keystone, until a lesson has explained the meter.
class LetCoinMeterFillFtueStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<LetCoinMeterFillFtueStep>& type);

 private:
  void Do() override { Set(UpTo_); }
  void PutBack() override { Set(1); }
  static void Set(float upTo);
  float UpTo_ = 1;  // share of the full meter
};

class TogglePlayerInvulnerabilityCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<TogglePlayerInvulnerabilityCodeStep>& type);

 private:
  void Do() override;
  void PutBack() override;
  bool PlayerInvincible_ = false;  // false ends all protection of the runner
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
  std::vector<int> Perks_;  // ids of the powers on the cards of the next choice
};

class OverrideTrackConfigurationCodeStep final : public QuickCodeStep {  // used in the hub, for the next run
 public:
  static void Describe(TypeBuilder<OverrideTrackConfigurationCodeStep>& type);

 private:
  void Do() override;
  void PutBack() override;
  bool StartRunAutomatically_ = true;  // hides the hub's screen; a StartRunCodeStep starts the run
  Ref<TrackSystemConfiguration> SystemOverride_;  // null: the default configuration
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

// ---- control of the lesson ----

// The lesson continues, but is never offered again.
class MarkSequenceAsCompletedCodeStep final : public QuickCodeStep {
  void Do() override;
};

class ExitSequenceCodeStep final : public ICustomCodeStep {  // the lesson may start again later
 public:
  Routine Execute() override;
};

class ToggleEjectOnDeathCodeStep final : public QuickCodeStep {
 public:
  static void Describe(TypeBuilder<ToggleEjectOnDeathCodeStep>& type);

 private:
  void Do() override;
  bool Toggle_ = false;  // true: the end of the run stops the lesson
};

}  // namespace Vantor::FTUE
