/*
 * Runs one stage of an effect: it starts and stops the stage's particle systems and extensions and
 * tells whether the stage is over. OnCreate collects both from the object, Play starts them and
 * sets the clock to zero, and CheckIfEndConditionIsMet moves that clock on before it tests the end
 * condition. Call the check once per time step, since each call adds its deltaTime.
 */
#include "framework/effects/fx_sub_state.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::GameCore {

// A new end condition needs a row here and a case in CheckIfEndConditionIsMet, which throws for a
// value without one.
static constexpr std::pair<std::string_view, FXStateEndCondition> EndConditions[] = {
    {"Time", FXStateEndCondition::Time},
    {"StoppedEmitting", FXStateEndCondition::StoppedEmitting},
    {"ParticleCountZero", FXStateEndCondition::ParticleCountZero},
    {"Custom", FXStateEndCondition::Custom}};
static EnumNames<FXStateEndCondition> NamesOf(FXStateEndCondition) { return EndConditions; }

AdvanceConditions::Token AdvanceConditions::Add(std::function<bool()> condition) {
  // Tokens start at 1, so a token field that still holds 0 matches no condition.
  conditions_.emplace_back(++last_, std::make_shared<const std::function<bool()>>(std::move(condition)));
  return last_;
}
void AdvanceConditions::Remove(Token token) {
  std::erase_if(conditions_, [=](const auto& condition) { return condition.first == token; });
}
bool AdvanceConditions::operator()() const {
  if (conditions_.empty()) return false;
  // Add during the call may move the vector's elements; this copy of the pointer stays valid.
  const Condition ask = conditions_.back().second;
  return (*ask)();
}

void FXSubState::Describe(TypeBuilder<FXSubState>& type) {
  type.Field("StopOnPlay", &FXSubState::StopOnPlay_)
      .Field("StopOnExit", &FXSubState::StopOnExit_)
      .Field("EndCondition", &FXSubState::EndCondition_)
      .Field("Duration", &FXSubState::Duration_)
      .Field("ClearParticlesOnPlay", &FXSubState::ClearParticlesOnPlay);
}

void FXSubState::OnCreate() {
  play_.clear();
  for (ParticleSystem* system : Owner().FindAllInChildren<ParticleSystem>()) play_.emplace_back(system);
  extensionCollection_.GatherFXExtensions(Owner());
}

void FXSubState::OnRenew(const Component& original) {
  // Undoes what SetCustomDuration or SetEndCondition changed in these fields during the former
  // use. The cast needs the original to be an FXSubState too.
  const auto& first = static_cast<const FXSubState&>(original);
  EndCondition_ = first.EndCondition_;
  Duration_ = first.Duration_;
  ClearParticlesOnPlay = first.ClearParticlesOnPlay;
  AdvanceNextSubState.RemoveAll();
}

void FXSubState::Play() {
  for (const auto& system : StopOnPlay_) {
    if (system) system->Stop(ClearParticlesOnPlay ? ParticleStop::Clear : ParticleStop::Emission);
  }
  for (const auto& system : play_) {
    if (system) system->Play();
  }
  fxPlayTime_ = 0;
  extensionCollection_.PlayExtensions();
}

void FXSubState::Stop() {
  for (const auto& system : StopOnExit_) {
    if (system) system->Stop();
  }
  extensionCollection_.StopExtensions();
}

void FXSubState::SetCustomDuration(float newDuration) {
  EndCondition_ = FXStateEndCondition::Time;
  Duration_ = newDuration;
  for (const auto& system : play_) {
    if (!system) continue;
    system->Stop();
    system->SetDuration(newDuration);
    system->SetLifetime(newDuration);
  }
}

bool FXSubState::CheckIfEndConditionIsMet(float deltaTime) {
  fxPlayTime_ += deltaTime;
  // Null systems count as done, so with an empty list StoppedEmitting holds at the first check.
  const auto none = [](const Systems& systems, auto is) {
    return std::none_of(systems.begin(), systems.end(), [&](const auto& system) { return system && is(*system); });
  };
  switch (EndCondition_) {
    // With a Duration of 1 and steps of 0.4 the third call ends the stage, at 1.2.
    case FXStateEndCondition::Time: return fxPlayTime_ >= Duration_;
    case FXStateEndCondition::StoppedEmitting: return none(play_, [](auto& s) { return s.IsEmitting(); });
    case FXStateEndCondition::ParticleCountZero:
      // A PlaybackTime of 0: it has not begun yet.
      return none(play_, [](auto& s) { return s.IsPlaying() || s.PlaybackTime() == 0; }) &&
             none(StopOnPlay_, [](auto& s) { return s.IsPlaying(); });
    case FXStateEndCondition::Custom: return AdvanceNextSubState();
  }
  throw NotImplemented("End condition case does not exist");
}

}  // namespace Ostrel::Nembra::GameCore
