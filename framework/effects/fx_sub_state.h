#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/rendering/particle_system.h"
#include "framework/effects/fx_extension.h"

namespace Ostrel::Nembra::GameCore {

enum class FXStateEndCondition : std::uint8_t { Time, StoppedEmitting, ParticleCountZero, Custom };

// Conditions that end a stage, added by code. Only the latest one counts.
class AdvanceConditions {
 public:
  using Token = int;
  Token Add(std::function<bool()> condition);
  void Remove(Token token);
  void RemoveAll() { conditions_.clear(); }
  bool operator()() const;  // false without a condition

 private:
  // Shared, since a condition may remove itself while it runs.
  using Condition = std::shared_ptr<const std::function<bool()>>;
  std::vector<std::pair<Token, Condition>> conditions_;
  Token last_ = 0;
};

// One stage of an effect: the particle systems on its object and below, and the condition that ends it.
class FXSubState final : public Component {
 public:
  static void Describe(TypeBuilder<FXSubState>& type);

  void Play();
  void Stop();
  void SetCustomDuration(float newDuration);  // seconds of the stage and of each particle's life
  bool CheckIfEndConditionIsMet(float deltaTime);

  FXStateEndCondition EndCondition() const { return EndCondition_; }
  void SetEndCondition(FXStateEndCondition condition) { EndCondition_ = condition; }
  void AddParticleSystemToStopOnPlay(ParticleSystem& system) { StopOnPlay_.emplace_back(&system); }
  void ForgetParticleSystems() { StopOnPlay_.clear(), play_.clear(); }
  void AddParticleSystemToPlay(ParticleSystem& system) { play_.emplace_back(&system); }

  AdvanceConditions AdvanceNextSubState;  // ends a Custom stage
  bool ClearParticlesOnPlay = false;  // true: the particles of systems that it stops vanish at once

  void OnCreate() override;
  void OnRenew(const Component& original) override;

 private:
  using Systems = std::vector<Ref<ParticleSystem>>;

  Systems StopOnPlay_, StopOnExit_;
  FXStateEndCondition EndCondition_ = FXStateEndCondition::Time;
  float Duration_ = 1;  // duration of a Time stage in seconds
  FXExtensionCollection extensionCollection_;
  Systems play_;
  float fxPlayTime_ = 0;  // seconds
};

}  // namespace Ostrel::Nembra::GameCore
