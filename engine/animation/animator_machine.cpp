/*
 * Runs the states of a controller over time and collects what happens on the way. Each layer holds
 * a stack of voices, in which the first has share 1 and later ones cover those before them.
 * Advance moves times and shares, records events, ends a finished transition, drops covered voices
 * and then looks for a transition to take. Transitions, Play and CrossFade all go through Enter,
 * which adds the voice. Occurrences gather until TakeOccurrences hands them over. States,
 * parameters and transitions are read from the lowest base, but clips are asked of the controller
 * itself.
 */
#include "engine/animation/animator_machine.h"

#include <algorithm>
#include <cmath>

namespace engine {

using Kind = AnimatorMachine::Occurrence::Kind;

AnimatorMachine::AnimatorMachine(const AnimatorController& controller)
    : controller_(&controller), structure_(&controller.Structure()) {
  for (std::size_t i = 0; i < structure_->Parameters.size(); ++i) {
    if (structure_->Parameters[i].Name == structure_->RequestParameter) requestParameter_ = static_cast<int>(i);
  }
  Restart();
}

void AnimatorMachine::Restart() {
  values_.clear();
  for (const auto& parameter : structure_->Parameters) values_.push_back(parameter.Value);
  occurrences_.clear();
  layers_.resize(structure_->Layers.size());  // keeps the capacity of the voices: pooled figures restart all the time
  for (std::size_t i = 0; i < layers_.size(); ++i) {
    layers_[i].Weight = structure_->Layers[i].Weight;
    layers_[i].InTransition = false;
    // With no voices and InTransition false, Enter below records no Exit for the states shown
    // before. Occurrences not yet taken are dropped too.
    layers_[i].Voices.clear();
    layers_[i].Voices.reserve(4);
  }
  for (std::size_t i = 0; i < layers_.size(); ++i) {
    if (!structure_->Layers[i].States.empty()) Enter(static_cast<int>(i), 0, 0, 0, false);
  }
}

const double* AnimatorMachine::Value(int parameter) const {
  for (std::size_t i = 0; i < values_.size(); ++i) {
    if (structure_->Parameters[i].Hash == parameter) return &values_[i];
  }
  return nullptr;
}

void AnimatorMachine::SetWeight(int layer, float weight) {
  if (layer >= 0 && layer < static_cast<int>(layers_.size())) layers_[layer].Weight = weight;
}

// ---- states ----

int AnimatorMachine::FindState(int layer, int hash) const {
  if (layer < 0 || layer >= static_cast<int>(layers_.size())) return -1;
  const auto& states = structure_->Layers[layer].States;
  const auto found = std::find_if(states.begin(), states.end(), [=](const State& state) {
    // Two states can share a last part, such as "Jump.Fall" and "Swim.Fall"; the first in the list
    // is found then.
    return state.FullPathHash == hash || state.ShortNameHash == hash;
  });
  return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

void AnimatorMachine::Play(int layer, int state, float normalizedTime) {
  Enter(layer, state, StateOf(layer, state).FadeIn, normalizedTime, false);
}
void AnimatorMachine::CrossFade(int layer, int state, float seconds, float normalizedTime) {
  // Without a duration there is nothing to blend, so the state becomes the current one at once.
  Enter(layer, state, seconds, normalizedTime, seconds > 0);
}

// In a transition, the new state counts as the next one until it has blended in. Played directly, it is the current one
// at once.
void AnimatorMachine::Enter(int layer, int state, float fadeSeconds, float normalizedTime, bool asTransition) {
  Layer& l = layers_[layer];
  // Exits are recorded while the voices still exist. A transition that replaces another ends the
  // old source, and the old target becomes the new source. Playing a state directly ends both.
  if (l.InTransition) AddOccurrence(Kind::Exit, layer, l.Voices[l.Voices.size() - 2]);
  if (!asTransition && !l.Voices.empty()) AddOccurrence(Kind::Exit, layer, l.Voices.back());
  if (fadeSeconds <= 0) l.Voices.clear();
  if (l.Voices.size() == 4) {  // the oldest is hardly visible any more
    l.Voices.erase(l.Voices.begin());
    // Nothing is left below this voice, so it has to cover fully.
    l.Voices.front().Share = 1;
  }
  l.Voices.push_back({state, normalizedTime, l.Voices.empty() ? 1.f : 0.f, fadeSeconds});
  l.InTransition = asTransition;
  AddOccurrence(Kind::Enter, layer, l.Voices.back());
}

// ---- time ----

void AnimatorMachine::Advance(float seconds) {
  for (std::size_t i = 0; i < layers_.size(); ++i) {
    if (!layers_[i].Voices.empty()) Advance(static_cast<int>(i), seconds);
  }
}

void AnimatorMachine::Advance(int layer, float seconds) {
  Layer& l = layers_[layer];
  const std::size_t current = l.Voices.size() - 1 - l.InTransition;  // older ones only fade out
  float before[2] = {};
  for (std::size_t i = 0; i < l.Voices.size(); ++i) {
    Voice& voice = l.Voices[i];
    const State& state = StateOf(layer, voice.State);
    const float was = voice.Time;
    // Time counts passes, not seconds: 0.5 seconds at speed 2 on a clip of 4 seconds add 0.25. It
    // runs on beyond 1 in later passes.
    voice.Time += seconds * SpeedOf(state) / LengthOf(state);
    // A share below 1 comes from an Enter with a duration above 0, so FadeSeconds is not 0 here.
    if (i > 0 && voice.Share < 1) voice.Share = std::min(1.f, voice.Share + seconds / voice.FadeSeconds);
    // Older voices have had their Exit already, so they move on but record nothing more.
    if (i < current) continue;
    // Holds needs the time before the step as well. Index 0 is for the current state, 1 for the
    // target.
    before[i - current] = was;
    AddPassedEvents(layer, voice, was);
    AddOccurrence(Kind::Update, layer, voice);
  }

  const bool arrived = l.InTransition && l.Voices.back().Share >= 1;
  if (arrived) {
    AddOccurrence(Kind::Exit, layer, l.Voices[current]);
    l.InTransition = false;
    // The target is the current state now, so its former time moves along.
    before[0] = before[1];
  }
  const auto covering = std::find_if(l.Voices.rbegin(), l.Voices.rend(), [](const Voice& v) { return v.Share >= 1; });
  // base() points behind the voice that was found, so one less keeps it: of the shares 1, 0.5, 1,
  // 0.3 the first two go.
  if (covering != l.Voices.rend()) l.Voices.erase(l.Voices.begin(), covering.base() - 1);

  // While a transition runs, only transitions with OnRequest can replace it: first those of the new state, then those
  // of the old one.
  const Voice from = l.Voices[l.Voices.size() - 1 - l.InTransition];
  // The voices are passed as copies, since taking a transition changes Voices and a reference into
  // it could become invalid.
  if (!l.InTransition) {
    TakeTransition(layer, from, before[0], false);
  } else if (!TakeTransition(layer, Voice(l.Voices.back()), before[1], true)) {
    TakeTransition(layer, from, before[0], true);
  }
}

void AnimatorMachine::AddPassedEvents(int layer, const Voice& voice, float before) {
  const AnimationClip* clip = controller_->ClipOf(StateOf(layer, voice.State));
  if (!clip) return;
  clip->EachPassed(before, voice.Time,
                   [&](const auto& event) { AddOccurrence(Kind::ClipEvent, layer, voice, &event.Call); });
}

// ---- transitions ----

bool AnimatorMachine::Holds(const AnimatorController::Transition& transition, const State& target, const Voice& voice,
                            float before, bool looping) const {
  if (transition.OnRequest && (requestParameter_ < 0 || values_[requestParameter_] != target.FullPathHash))
    return false;
  if (transition.After >= 0) {
    const float after = transition.After;
    const bool comesAgain = looping && after <= 1;  // once a pass
    // In a repeating clip, the step itself must cross the mark: with After 0.75, a step from 1.7
    // to 1.8 raises the floor from 0 to 1 and passes, but the next one to 1.9 does not. Conditions
    // that come true later wait for the next pass. Otherwise it is enough that the mark has been
    // reached.
    if (comesAgain ? std::floor(voice.Time - after) <= std::floor(before - after) : voice.Time < after) return false;
  }
  return std::all_of(transition.Conditions.begin(), transition.Conditions.end(), [&](const auto& condition) {
    const double value = values_[condition.Parameter];
    switch (condition.What) {
      using enum AnimatorController::Condition::Test;
      case Is: return value != 0;
      case IsNot: return value == 0;
      case Equals: return value == condition.Than;
      case Differs: return value != condition.Than;
      case Above: return value > condition.Than;
      case Below: return value < condition.Than;
    }
    return false;
  });
}

bool AnimatorMachine::TakeTransition(int layer, const Voice& voice, float before, bool requestsOnly) {
  const AnimationClip* clip = controller_->ClipOf(StateOf(layer, voice.State));
  const bool looping = clip && clip->Loops;
  for (const auto& transition : structure_->Layers[layer].Transitions) {
    if (transition.Target < 0 || (requestsOnly && !transition.OnRequest)) continue;
    const auto& sources = transition.Sources;
    // An empty From leaves out the target itself, so a state can restart itself only through a
    // transition that lists it as a source. The first transition that fits, in authored order, is
    // taken.
    const bool leadsOn = transition.From.empty()
                             ? transition.Target != voice.State
                             : std::find(sources.begin(), sources.end(), voice.State) != sources.end();
    if (!leadsOn || !Holds(transition, StateOf(layer, transition.Target), voice, before, looping)) continue;
    if (transition.OnRequest) values_[requestParameter_] = 0;
    const Layer& l = layers_[layer];
    // The target is blending in already: the request is used up and changes nothing.
    if (l.InTransition && l.Voices.back().State == transition.Target) return true;
    for (const auto& condition : transition.Conditions) {
      // Only the triggers that this transition asked for are used up; others stay set.
      if (structure_->Parameters[condition.Parameter].Kind == ParameterKind::Trigger) values_[condition.Parameter] = 0;
    }
    CrossFade(layer, transition.Target, transition.Seconds, 0);
    return true;
  }
  return false;
}

// ---- answers ----

float AnimatorMachine::SpeedOf(const State& state) const {
  const double* parameter = state.SpeedHash ? Value(state.SpeedHash) : nullptr;
  if (!parameter) return std::max(0.f, state.Speed);
  const auto value = static_cast<float>(*parameter);
  // With Speed 2 and a parameter of 0.5, an empty Pace gives 1. A product below 0 stops the clip
  // instead of running it backwards.
  return std::max(0.f, state.Speed * (state.Pace.Empty() ? value : state.Pace.At(value)));
}

float AnimatorMachine::LengthOf(const State& state) const {
  const AnimationClip* clip = controller_->ClipOf(state);
  // Without a clip or a length, a pass lasts 1 second, which keeps Advance from dividing by 0.
  return clip && clip->Length > 0 ? clip->Length : 1;
}

AnimatorStateInfo AnimatorMachine::Info(int layer, const Voice& voice) const {
  const State& state = StateOf(layer, voice.State);
  const AnimationClip* clip = controller_->ClipOf(state);
  return {state.FullPathHash, state.ShortNameHash, voice.Time, LengthOf(state), clip && clip->Loops};
}

AnimatorStateInfo AnimatorMachine::Current(int layer) const {
  if (layer < 0 || layer >= static_cast<int>(layers_.size()) || layers_[layer].Voices.empty()) return {};
  const Layer& l = layers_[layer];
  return Info(layer, l.Voices[l.Voices.size() - 1 - l.InTransition]);
}
AnimatorStateInfo AnimatorMachine::Next(int layer) const {
  if (layer < 0 || layer >= static_cast<int>(layers_.size()) || !layers_[layer].InTransition) return {};
  return Info(layer, layers_[layer].Voices.back());
}
AnimatorTransitionInfo AnimatorMachine::Transition(int layer) const {
  const AnimatorStateInfo next = Next(layer);
  if (!next.FullPathHash) return {};
  return {Current(layer).FullPathHash, next.FullPathHash, layers_[layer].Voices.back().Share};
}

void AnimatorMachine::AddOccurrence(Kind what, int layer, const Voice& voice, const std::string* call) {
  const State& state = StateOf(layer, voice.State);
  // Updates arise in each step, so they are not stored for states without behaviours. Clip events
  // are kept regardless, as they have other listeners.
  if (!call && state.Behaviours.empty()) return;
  occurrences_.push_back({what, layer, voice.State, Info(layer, voice), call});
}
std::vector<AnimatorMachine::Occurrence> AnimatorMachine::TakeOccurrences() { return std::exchange(occurrences_, {}); }

}  // namespace engine
