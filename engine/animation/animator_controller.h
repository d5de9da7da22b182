#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animation_clip.h"
#include "engine/animation/animator.h"

namespace engine {

enum class ParameterKind : std::uint8_t { Bool, Integer, Float, Trigger };

// The states that an Animator goes through, as authored. What runs is the AnimatorMachine.
class AnimatorController final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AnimatorController>& type);

  struct Parameter {
    static void Describe(TypeBuilder<Parameter>& type);
    std::string Name;
    ParameterKind Kind = ParameterKind::Bool;
    float Value = 0;  // at first; 1 is true
    int Hash = 0;
  };

  struct State {
    static void Describe(TypeBuilder<State>& type);
    std::string Name;  // with the sub-machines it lies in: "Jump.Fall"
    Ref<AnimationClip> Clip;  // none: leaves the joints to the layers below
    float Speed = 1;  // times as fast
    std::string SpeedParameter;  // multiplies it; may be empty
    Curve Pace;  // over that parameter: what it multiplies with. None: the parameter itself
    float FadeIn = 0;  // seconds in which the former pose fades when the state is played directly
    std::vector<std::unique_ptr<StateBehaviour>> Behaviours;
    int FullPathHash = 0, ShortNameHash = 0, SpeedHash = 0;
  };

  // "RunSpeed > 0.5", "RandomIdle = 2", "Frozen", "!Frozen". A trigger is named alone.
  struct Condition {
    enum class Test : std::uint8_t { Is, IsNot, Equals, Differs, Above, Below };
    int Parameter = 0;  // by its place
    Test What = Test::Is;
    double Than = 0;
  };

  struct Transition {
    static void Describe(TypeBuilder<Transition>& type);
    std::vector<std::string> From;  // states of this layer; empty: any
    std::string To;
    std::vector<std::string> When;  // all must hold
    bool OnRequest = false;  // holds while the request parameter has the hash of the state it leads to
    float After = -1;  // passes of the state's clip before it may happen; below 0: any time
    float Seconds = 0.1f;  // in which it fades over
    int Target = -1;
    std::vector<int> Sources;
    std::vector<Condition> Conditions;
  };

  struct Layer {
    static void Describe(TypeBuilder<Layer>& type);
    std::string Name;
    float Weight = 1;  // at first
    std::vector<State> States;  // it starts in the first one
    std::vector<Transition> Transitions;
  };

  std::vector<Parameter> Parameters;
  std::vector<Layer> Layers;
  std::string
      RequestParameter;  // an integer that asks for a state by its hash; see OnRequest. Used up by the transition

  // An override controller: the states of its base, with other clips.
  struct Exchange {
    static void Describe(TypeBuilder<Exchange>& type);
    Ref<AnimationClip> Instead;  // of this one
    Ref<AnimationClip> Clip;
  };
  Ref<AnimatorController> Base;
  std::vector<Exchange> Clips;

  const AnimatorController& Structure() const { return Base ? Base->Structure() : *this; }
  AnimationClip* ClipOf(const State& state) const;
  bool HasClip(std::string_view name) const;  // among those it shows

  void OnLoad() override;
  void CheckContent(const Reader& reader) const;

 private:
  std::vector<std::string> faults_;
};

}  // namespace engine
