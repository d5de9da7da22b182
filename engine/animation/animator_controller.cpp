/*
 * Describes an authored graph of animation states to the type system and turns its texts into the
 * hashes and indices that are read while it runs. OnLoad does the turning: parameters and states
 * get hashes, and transitions get their target, sources and conditions as indices. What cannot be
 * resolved is kept as a fault text, which CheckContent hands to the reader, so OnLoad has to run
 * first. A controller with a Base takes its structure from there and exchanges clips.
 */
#include "engine/animation/animator_controller.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/text_hash.h"

namespace engine {

static constexpr std::pair<std::string_view, ParameterKind> ParameterKinds[] = {{"Bool", ParameterKind::Bool},
                                                                                {"Integer", ParameterKind::Integer},
                                                                                {"Float", ParameterKind::Float},
                                                                                {"Trigger", ParameterKind::Trigger}};
static EnumNames<ParameterKind> NamesOf(ParameterKind) { return ParameterKinds; }

void AnimatorController::Parameter::Describe(TypeBuilder<Parameter>& type) {
  type.Field("Name", &Parameter::Name).Field("Kind", &Parameter::Kind).Field("Value", &Parameter::Value);
}
void AnimatorController::State::Describe(TypeBuilder<State>& type) {
  type.Field("Name", &State::Name)
      .Field("Clip", &State::Clip)
      .Field("Speed", &State::Speed)
      .Field("SpeedParameter", &State::SpeedParameter)
      .Field("Pace", &State::Pace)
      .Field("FadeIn", &State::FadeIn)
      .Field("Behaviours", &State::Behaviours);
}
void AnimatorController::Transition::Describe(TypeBuilder<Transition>& type) {
  type.Field("From", &Transition::From)
      .Field("To", &Transition::To)
      .Field("When", &Transition::When)
      .Field("OnRequest", &Transition::OnRequest)
      .Field("After", &Transition::After)
      .Field("Seconds", &Transition::Seconds);
}
void AnimatorController::Layer::Describe(TypeBuilder<Layer>& type) {
  type.Field("Name", &Layer::Name)
      .Field("Weight", &Layer::Weight)
      .Field("States", &Layer::States)
      .Field("Transitions", &Layer::Transitions);
}
void AnimatorController::Exchange::Describe(TypeBuilder<Exchange>& type) {
  type.Field("Instead", &Exchange::Instead).Field("Clip", &Exchange::Clip);
}
void AnimatorController::Describe(TypeBuilder<AnimatorController>& type) {
  type.Field("Parameters", &AnimatorController::Parameters)
      .Field("Layers", &AnimatorController::Layers)
      .Field("RequestParameter", &AnimatorController::RequestParameter)
      .Field("Base", &AnimatorController::Base)
      .Field("Clips", &AnimatorController::Clips);
}

// The base answers first and this controller exchanges what it answered, so Instead has to be the
// clip that the base shows, not the one in the state. If the base turns clip A into B, an entry
// here for A no longer matches, but one for B does. The first match decides, and a null Clip in it
// leaves the state without a clip.
AnimationClip* AnimatorController::ClipOf(const State& state) const {
  AnimationClip* clip = Base ? Base->ClipOf(state) : state.Clip.Get();
  for (const Exchange& exchange : Clips) {
    if (clip && exchange.Instead.Get() == clip) return exchange.Clip.Get();
  }
  return clip;
}

bool AnimatorController::HasClip(std::string_view name) const {
  for (const Layer& layer : Structure().Layers) {
    for (const State& state : layer.States) {
      const AnimationClip* clip = ClipOf(state);
      if (clip && clip->Name() == name) return true;
    }
  }
  return false;
}

// ---- parsing ----

namespace {

// Gives the index of the first item with the name, or -1, so a later duplicate is never found.
int PlaceOf(const auto& named, std::string_view name) {
  const auto found = std::find_if(named.begin(), named.end(), [&](const auto& one) { return one.Name == name; });
  return found == named.end() ? -1 : static_cast<int>(found - named.begin());
}

// "RunSpeed > 0.5", "Frozen", "!Frozen"
std::optional<AnimatorController::Condition> ReadCondition(
    std::string_view text, const std::vector<AnimatorController::Parameter>& parameters) {
  using enum AnimatorController::Condition::Test;
  AnimatorController::Condition condition;
  static constexpr std::pair<std::string_view, AnimatorController::Condition::Test> signs[] = {
      {" = ", Equals}, {" != ", Differs}, {" > ", Above}, {" < ", Below}};
  // The spaces belong to the sign: "Speed>1" has none and is looked up whole as a parameter name.
  // "RunSpeed > 0.5" gives Above with 0.5 and leaves "RunSpeed" for the lookup. With no sign, What
  // stays Is.
  for (const auto& [sign, test] : signs) {
    const std::size_t at = text.find(sign);
    if (at == text.npos) continue;
    const auto than = ParseNumber<double>(text.substr(at + sign.size()));
    if (!than) return {};
    condition.What = test;
    condition.Than = *than;
    text = text.substr(0, at);
  }
  if (text.starts_with('!')) {
    condition.What = IsNot;
    text.remove_prefix(1);
  }
  condition.Parameter = PlaceOf(parameters, text);
  if (condition.Parameter < 0) return {};
  return condition;
}

}  // namespace

void AnimatorController::OnLoad() {
  // Cleared, like Sources and Conditions below, so that loading again does not add to the former
  // results.
  faults_.clear();
  for (Parameter& parameter : Parameters) parameter.Hash = TextHash(parameter.Name);
  for (Layer& layer : Layers) {
    for (State& state : layer.States) {
      state.FullPathHash = TextHash(layer.Name + "." + state.Name);
      // Without a dot, rfind gives npos and adding 1 wraps to 0, so the whole name is hashed.
      // "Jump.Fall" gives the hash of "Fall".
      state.ShortNameHash = TextHash(std::string_view(state.Name).substr(state.Name.rfind('.') + 1));
      // 0 stands for no parameter; SpeedOf then uses Speed alone.
      state.SpeedHash = state.SpeedParameter.empty() ? 0 : TextHash(state.SpeedParameter);
      if (state.SpeedHash && PlaceOf(Parameters, state.SpeedParameter) < 0) {
        faults_.push_back("no such parameter: " + state.SpeedParameter);
      }
    }
    for (Transition& transition : layer.Transitions) {
      transition.Sources.clear();
      transition.Conditions.clear();
      const auto place = [&](const std::string& name) {
        const int found = PlaceOf(layer.States, name);
        if (found < 0) faults_.push_back("no such state in layer " + layer.Name + ": " + name);
        return found;
      };
      transition.Target = place(transition.To);
      // An unknown source is stored as -1, which matches no state index, so the other sources
      // still work.
      for (const std::string& from : transition.From) transition.Sources.push_back(place(from));
      for (const std::string& text : transition.When) {
        const auto condition = ReadCondition(text, Parameters);
        if (condition) {
          transition.Conditions.push_back(*condition);
        } else {
          faults_.push_back("a transition to " + transition.To + " asks for what there is not: " + text);
          // Dropping just the condition would let the transition happen too easily. With a target
          // of -1, TakeTransition skips it altogether.
          transition.Target = -1;
        }
      }
    }
  }
}

void AnimatorController::CheckContent(const Reader& reader) const {
  for (const std::string& fault : faults_) reader.Complain(fault);
  // The request parameter has to exist only if some transition has OnRequest.
  const bool asks = std::any_of(Layers.begin(), Layers.end(), [](const Layer& layer) {
    return std::any_of(layer.Transitions.begin(), layer.Transitions.end(), [](const auto& t) { return t.OnRequest; });
  });
  if (asks && PlaceOf(Parameters, RequestParameter) < 0)
    reader.Complain("no such request parameter: " + RequestParameter);
}

}  // namespace engine
