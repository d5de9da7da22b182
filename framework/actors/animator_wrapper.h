#pragma once
#include "engine/data/event.h"
#include "framework/actors/animator_names.h"

namespace Ostrel::Nembra::GameCore {

// Plays the states that name tables list: through a transition of the controller where there is one, else at once.
// Without an animator nothing happens.
class AnimatorWrapper final : public Component {
 public:
  static void Describe(TypeBuilder<AnimatorWrapper>& type);
  static constexpr const char* TransitionVariable = "STATE_TRANSITION";  // the integer that requests a transition
  static int TransitionVariableHash();
  static int StringToHash(std::string_view text) { return Animator::StringToHash(text); }

  Animator* Internal() const;

  // `normalizedTime` is where the clip begins if the controller has no transition.
  void Play(const AnimatorControllerState& state, float normalizedTime = 0);
  bool ShouldTransition(const AnimatorControllerState& state) const;

  AnimatorStateInfo GetCurrentStateInfoInLayer(int layerIndex) const;
  bool IsInTransition(std::string_view layerName) const;
  AnimatorTransitionInfo GetCurrentTransitionInfoInLayer(std::string_view layerName) const;

  void SetBooleanParameter(const AnimatorControllerParameterBool& parameter, bool value);
  bool GetBooleanParameter(const AnimatorControllerParameterBool& parameter) const;
  void SetTriggerParameter(const AnimatorControllerParameterTrigger& parameter);
  void SetFloatParameter(const AnimatorControllerParameterFloat& parameter, float value);
  float GetFloatParameter(const AnimatorControllerParameterFloat& parameter) const;
  void SetIntParameter(const AnimatorControllerParameterInt& parameter, int value);
  int GetIntParameter(const AnimatorControllerParameterInt& parameter) const;
  void SetLayerWeight(const AnimatorControllerLayer& layer, float weight);
  void SetLayerWeight(const AnimatorControllerState& state, float weight);  // for the layer that holds the state

  // Raised by states with an AnimatorState…Event.
  Event<const AnimatorStateInfo&> AnimatorEnteredState, AnimatorExitedState, AnimatorStateNormalizedTimeElapsed;
  void RegisterForStateEvents();
  void UnregisterForStateEvents();

  void OnStart() override { RegisterForStateEvents(); }
  void OnDestroy() override { UnregisterForStateEvents(); }

 private:
  void HandleEntered(const AnimatorStateInfo& state) { AnimatorEnteredState(state); }
  void HandleExited(const AnimatorStateInfo& state) { AnimatorExitedState(state); }
  void HandleTime(const AnimatorStateInfo& state) { AnimatorStateNormalizedTimeElapsed(state); }
  template <class F>
  void EachEvent(F change);

  mutable Ref<engine::Animator> Animator_;  // null: the first animator on this object or below it
  std::string requestedLayer_;  // the layer of the state that was requested last
};

}  // namespace Ostrel::Nembra::GameCore
