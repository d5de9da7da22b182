#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "framework/actors/state_machine.h"
#include "framework/effects/fx_sub_state.h"
#include "framework/pools/object_pool.h"

namespace Ostrel::Nembra::GameCore {

// A visual effect: stages one after another, each with its particles, and an end in which those that live may die away.
//   FX::SpawnAndPlayAt(*Sparkle_, coin.Position());
class FX final : public Component, public IPoolableObject {
 public:
  static void Describe(TypeBuilder<FX>& type);

  // From the pool of that template, where it returns when it has finished.
  static FX& Spawn(const FX& fxTemplate);
  static FX& SpawnAndPlay(const FX& fxTemplate);
  static FX& SpawnAndPlayAt(const FX& fxTemplate, Vec3 worldPosition);

  // Only what the present state answers to: one that is stopping can be neither played nor stopped.
  void Play();
  void Stop();
  void StopImmediately();
  bool ReadyToPlay() const;
  bool IsPlaying() const;
  bool IsStopping() const;

  void GoToFirstState();
  void GoToLastState(float duration = 0);  // seconds; 0 leaves the stage's own end
  void PlaySubStateAtIndex(int index);
  FXSubState& ActiveSubState() const;
  void SetActiveSubState(const FXSubState& subState);
  // A stage is named by its scene object.
  void SetConditionToAdvance(std::string_view subStateName, std::function<bool()> condition);
  bool HasSubstate(std::string_view stateName) const;
  const std::vector<Ref<FXSubState>>& RuntimeGetSubStates() const { return fxSubStates_; }

  bool ClearParticlesOnStop() const { return ClearParticlesOnStop_; }
  void SetClearParticlesOnStop(bool on) { ClearParticlesOnStop_ = on; }
  void Cleanup() { shouldStopImmediately_ = false; }

  Event<>& Finished() override { return finished_; }  // ready again after it has played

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
  FXState* Current() const;  // null while stopping
  // Whatever plays with an effect may stop it, and its pool may have lent it to another user by then.
  bool StillPlays(int play) const { return play == play_ && IsPlaying(); }
  void EndPlay(bool immediately);

  bool PlayOnStart_ = false;
  bool ClearParticlesOnStop_ = false;  // stopping leaves nothing to die away
  std::vector<Ref<ParticleSystem>> PlayOnStop_;  // a last puff
  bool RestartOnFinished_ = false;  // begins again after its last stage

  std::vector<Ref<FXSubState>> fxSubStates_;
  Ref<FXSubState> stoppingStage_;  // made at the first stop
  std::vector<ParticleSystem*> particleSystems_;  // scratch: effects stop all the time
  FXExtensionCollection extensionCollection_;
  int activeSubStateIndex_ = 0;
  std::unique_ptr<StateMachine<FX>> stateMachine_;
  bool shouldStopImmediately_ = false;
  bool ending_ = false;  // its active stage is told to stop, and may ask for the same
  int play_ = 0;  // counts how often it was played
  bool skipFinished_ = false;  // it has not played yet
  Event<> finished_;
};

}  // namespace Ostrel::Nembra::GameCore
