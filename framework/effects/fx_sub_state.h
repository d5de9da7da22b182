#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/rendering/particle_system.h"
#include "framework/effects/fx_extension.h"

namespace Ostrel::Nembra::GameCore {

enum class FXStateEndCondition : std::uint8_t { Time, StoppedEmitting, ParticleCountZero, Custom };

// Questions that code hangs on a stage: the latest one decides.
class AdvanceConditions {
 public:
  using Token = int;
  Token Add(std::function<bool()> condition);
  void Remove(Token token);
  void RemoveAll() { conditions_.clear(); }
  bool operator()() const;  // false without any

 private:
  using Condition = std::shared_ptr<const std::function<bool()>>;  // whoever asks keeps it: it may remove itself
  std::vector<std::pair<Token, Condition>> conditions_;
  Token last_ = 0;
};

// One stage of an effect: the particle systems on its object and below, and when it is over.
class FXSubState final : public Component {
 public:
  static void Describe(TypeBuilder<FXSubState>& type);

  void Play();
  void Stop();
  void SetCustomDuration(float newDuration);  // seconds, also for each particle
  bool CheckIfEndConditionIsMet(float deltaTime);

  FXStateEndCondition EndCondition() const { return EndCondition_; }
  void SetEndCondition(FXStateEndCondition condition) { EndCondition_ = condition; }
  void AddParticleSystemToStopOnPlay(ParticleSystem& system) { StopOnPlay_.emplace_back(&system); }
  void ForgetParticleSystems() { StopOnPlay_.clear(), play_.clear(); }
  void AddParticleSystemToPlay(ParticleSystem& system) { play_.emplace_back(&system); }

  AdvanceConditions AdvanceNextSubState;  // ends a Custom stage
  bool ClearParticlesOnPlay = false;  // what it stops vanishes at once

  void OnCreate() override;
  void OnRenew(const Component& original) override;

 private:
  using Systems = std::vector<Ref<ParticleSystem>>;

  Systems StopOnPlay_, StopOnExit_;
  FXStateEndCondition EndCondition_ = FXStateEndCondition::Time;
  float Duration_ = 1;  // seconds, of a Time stage
  FXExtensionCollection extensionCollection_;
  Systems play_;
  float fxPlayTime_ = 0;  // seconds
};

}  // namespace Ostrel::Nembra::GameCore
