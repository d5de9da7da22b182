#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "framework/actors/state_machine.h"
#include "framework/effects/fx_sub_state.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// A visual effect: stages that follow each other, each with its particles, and an end in which live particles may
// finish.
//   FX::SpawnAndPlayAt(*Sparkle_, coin.Position());
class FX final : public Component, public IPoolableObject {
 public:
  static void Describe(TypeBuilder<FX>& type);

  // Takes the effect from its template's pool, to which it returns when it has finished.
  static FX& Spawn(const FX& fxTemplate);
  static FX& SpawnAndPlay(const FX& fxTemplate);
  static FX& SpawnAndPlayAt(const FX& fxTemplate, Vec3 worldPosition);

  // Each call works only in certain states: an effect that is stopping can be neither played nor stopped.
  void Play();
  void Stop();
  void StopImmediately();
  bool ReadyToPlay() const;
  bool IsPlaying() const;
  bool IsStopping() const;

  void GoToFirstState();
  void GoToLastState(float duration = 0);  // `duration` in seconds; 0 keeps the stage's own end condition
  void PlaySubStateAtIndex(int index);
  FXSubState& ActiveSubState() const;
  void SetActiveSubState(const FXSubState& subState);
  // A stage has the name of its scene object.
  void SetConditionToAdvance(std::string_view subStateName, std::function<bool()> condition);
  bool HasSubstate(std::string_view stateName) const;
  const std::vector<Ref<FXSubState>>& RuntimeGetSubStates() const { return fxSubStates_; }

  bool ClearParticlesOnStop() const { return ClearParticlesOnStop_; }
  void SetClearParticlesOnStop(bool on) { ClearParticlesOnStop_ = on; }
  void Cleanup() { shouldStopImmediately_ = false; }

  Event<>& Finished() override { return finished_; }  // raised when the effect has ended and can be played again

  void OnCreate() override;
  void OnStart() override;
  void OnRenew(const Component& original) override;
  void OnUpdate() override;

 private:
  class FXState;
  class FXWaitingState;
  class FXPlayingState;
  class FXStoppingState;
  struct States;
  static States& AllStates();
  FXState* Current() const;  // null while the effect is stopping
  // Listeners and extensions may stop the effect, whose pool may then have lent it out again already. `play` is the
  // value of play_ when the caller began.
  bool StillPlays(int play) const { return play == play_ && IsPlaying(); }
  void EndPlay(bool immediately);

  bool PlayOnStart_ = false;
  bool ClearParticlesOnStop_ = false;  // true: its particles vanish when it stops
  std::vector<Ref<ParticleSystem>> PlayOnStop_;  // played when it stops
  bool RestartOnFinished_ = false;  // begins again after its last stage

  std::vector<Ref<FXSubState>> fxSubStates_;
  Ref<FXSubState> stoppingStage_;  // created at the first stop
  // Kept between calls to avoid allocations, since effects stop all the time.
  std::vector<ParticleSystem*> particleSystems_;
  FXExtensionCollection extensionCollection_;
  int activeSubStateIndex_ = 0;
  std::unique_ptr<StateMachine<FX>> stateMachine_;
  bool shouldStopImmediately_ = false;
  bool ending_ = false;  // the active stage is being stopped, and may call Stop itself
  int play_ = 0;  // counts how often it was played
  bool skipFinished_ = false;  // the next entry into the waiting state must not raise finished_
  Event<> finished_;
};

}  // namespace Ostrel::Nembra::GameCore
