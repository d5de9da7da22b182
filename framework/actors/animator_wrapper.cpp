/*
 * Stands between the name tables and an Animator. Play either requests a transition, by writing
 * the state's hash into an integer parameter that the controller reads, or jumps to the state
 * directly. The parameter methods pass stored hashes on to the animator, which Internal looks up
 * when it is first needed; without one, setters do nothing and getters give false or 0. Events of
 * state behaviours are passed on through handlers, added at the start and removed at destruction.
 */
#include "framework/actors/animator_wrapper.h"

#include "engine/objects/scene_object.h"
#include "framework/actors/animator_state_events.h"

namespace Ostrel::Nembra::GameCore {

void AnimatorWrapper::Describe(TypeBuilder<AnimatorWrapper>& type) {
  type.Field("Animator", &AnimatorWrapper::Animator_);
}

int AnimatorWrapper::TransitionVariableHash() {
  static const int hash = Animator::StringToHash(TransitionVariable);
  return hash;
}

Animator* AnimatorWrapper::Internal() const {
  // The result is kept, so the search is repeated only while no animator is known.
  if (!Animator_) Animator_ = Owner().FindInChildren<Animator>(Which::All);
  return Animator_.Get();
}

void AnimatorWrapper::Play(const AnimatorControllerState& state, float normalizedTime) {
  Animator* animator = Internal();
  if (!animator) return;
  // One parameter requests the transitions of all layers, so a request of another layer in this frame must stand.
  const int request = TransitionVariableHash();
  // Say "Base" has requested a state with hash 77. Playing a state of "Arms" then finds another
  // layer's name and a parameter that is not 0, so 77 stays and the "Arms" state is played
  // directly. A further state of "Base" may replace the 77.
  const bool isTaken = requestedLayer_ != state.LayerName && animator->GetInteger(request) != 0;
  const bool asks = !isTaken && ShouldTransition(state);
  // The 0 withdraws an older request, which could otherwise still lead away from the state that is
  // played below.
  if (!isTaken) animator->SetInteger(request, asks ? state.HashValue.NameHash : 0);
  if (asks) {
    requestedLayer_ = state.LayerName;
    return;
  }
  animator->Play(state.HashValue.NameHash, animator->LayerIndex(state.LayerName), normalizedTime);
}

bool AnimatorWrapper::ShouldTransition(const AnimatorControllerState& state) const {
  const Animator* animator = Internal();
  // Only the current state of the state's own layer matters, so the answer can change as the
  // animator moves on.
  return animator && state.HasTransitionFrom(animator->CurrentState(animator->LayerIndex(state.LayerName)));
}

AnimatorStateInfo AnimatorWrapper::GetCurrentStateInfoInLayer(int layerIndex) const {
  return Internal() ? Internal()->CurrentState(layerIndex) : AnimatorStateInfo();
}
bool AnimatorWrapper::IsInTransition(std::string_view layerName) const {
  // A target hash of 0 stands for no transition.
  return GetCurrentTransitionInfoInLayer(layerName).ToHash != 0;
}
AnimatorTransitionInfo AnimatorWrapper::GetCurrentTransitionInfoInLayer(std::string_view layerName) const {
  const Animator* animator = Internal();
  return animator ? animator->CurrentTransition(animator->LayerIndex(layerName)) : AnimatorTransitionInfo();
}

// ---- parameters ----

void AnimatorWrapper::SetBooleanParameter(const AnimatorControllerParameterBool& parameter, bool value) {
  if (Animator* animator = Internal()) animator->SetBool(parameter.HashValue.NameHash, value);
}
bool AnimatorWrapper::GetBooleanParameter(const AnimatorControllerParameterBool& parameter) const {
  return Internal() && Internal()->GetBool(parameter.HashValue.NameHash);
}
void AnimatorWrapper::SetTriggerParameter(const AnimatorControllerParameterTrigger& parameter) {
  if (Animator* animator = Internal()) animator->SetTrigger(parameter.HashValue.NameHash);
}
void AnimatorWrapper::SetFloatParameter(const AnimatorControllerParameterFloat& parameter, float value) {
  if (Animator* animator = Internal()) animator->SetFloat(parameter.HashValue.NameHash, value);
}
float AnimatorWrapper::GetFloatParameter(const AnimatorControllerParameterFloat& parameter) const {
  return Internal() ? Internal()->GetFloat(parameter.HashValue.NameHash) : 0;
}
void AnimatorWrapper::SetIntParameter(const AnimatorControllerParameterInt& parameter, int value) {
  if (Animator* animator = Internal()) animator->SetInteger(parameter.HashValue.NameHash, value);
}
int AnimatorWrapper::GetIntParameter(const AnimatorControllerParameterInt& parameter) const {
  return Internal() ? Internal()->GetInteger(parameter.HashValue.NameHash) : 0;
}
void AnimatorWrapper::SetLayerWeight(const AnimatorControllerLayer& layer, float weight) {
  if (Animator* animator = Internal()) animator->SetLayerWeight(layer.Index, weight);
}
void AnimatorWrapper::SetLayerWeight(const AnimatorControllerState& state, float weight) {
  if (Animator* animator = Internal()) animator->SetLayerWeight(animator->LayerIndex(state.LayerName), weight);
}

// ---- events ----

template <class F>
void AnimatorWrapper::EachEvent(F change) {
  // Reads the Ref directly, since Internal could search and find a different animator. On
  // destruction the handlers must come off the one they were added to, even if it is destroyed
  // already.
  const Animator* animator = Animator_.EvenDestroyed();
  if (!animator) return;
  for (const auto& behaviour : animator->Behaviours()) {
    if (auto* time = dynamic_cast<AnimatorStateTimeEvent*>(behaviour.get())) {
      // Events and handlers are paired only here, for adding and removing alike, so what is
      // removed matches what was added.
      change(time->StateTimeElapsed, &AnimatorWrapper::HandleTime);
    } else if (auto* enter = dynamic_cast<AnimatorStateEnterEvent*>(behaviour.get())) {
      change(enter->StateEntered, &AnimatorWrapper::HandleEntered);
    } else if (auto* exit = dynamic_cast<AnimatorStateExitEvent*>(behaviour.get())) {
      change(exit->StateExited, &AnimatorWrapper::HandleExited);
    }
  }
}
void AnimatorWrapper::RegisterForStateEvents() {
  // Internal also fills Animator_, which EachEvent reads without a search, so it must be called
  // first. Unregistering leaves FiresEvents on.
  if (Animator* animator = Internal()) animator->FiresEvents = true;
  EachEvent([this](auto& event, auto handler) { event.Add(this, handler); });
}
void AnimatorWrapper::UnregisterForStateEvents() {
  EachEvent([this](auto& event, auto handler) { event.Remove(this, handler); });
}

}  // namespace Ostrel::Nembra::GameCore
