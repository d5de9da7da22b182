#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animation_clip.h"
#include "engine/animation/animator.h"

namespace engine {

enum class ParameterKind : std::uint8_t { Bool, Integer, Float, Trigger };

// The states that an Animator goes through, as authored. AnimatorMachine runs them.
class AnimatorController final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AnimatorController>& type);

  struct Parameter {
    static void Describe(TypeBuilder<Parameter>& type);
    std::string Name;
    ParameterKind Kind = ParameterKind::Bool;
    float Value = 0;  // the initial value; 1 is true
    int Hash = 0;
  };

  struct State {
    static void Describe(TypeBuilder<State>& type);
    std::string Name;  // name with those of the sub-machines around the state: "Jump.Fall"
    Ref<AnimationClip> Clip;  // null: the state leaves the joints to the layers below
    float Speed = 1;  // times as fast
    std::string SpeedParameter;  // multiplies Speed; may be empty
    Curve Pace;  // the factor for each value of SpeedParameter; empty: the value itself
    float FadeIn = 0;  // seconds in which the former pose fades when the state is played directly
    std::vector<std::unique_ptr<StateBehaviour>> Behaviours;
    int FullPathHash = 0, ShortNameHash = 0, SpeedHash = 0;
  };

  // "RunSpeed > 0.5", "RandomIdle = 2", "Frozen", "!Frozen". A trigger is named alone.
  struct Condition {
    enum class Test : std::uint8_t { Is, IsNot, Equals, Differs, Above, Below };
    int Parameter = 0;  // index in Parameters
    Test What = Test::Is;
    double Than = 0;
  };

  struct Transition {
    static void Describe(TypeBuilder<Transition>& type);
    std::vector<std::string> From;  // states of this layer; empty: any
    std::string To;
    std::vector<std::string> When;  // conditions that must all hold
    bool OnRequest = false;  // true: happens only while the request parameter holds the hash of state To
    float After = -1;  // passes of the state's clip before it may happen; below 0: any time
    float Seconds = 0.1f;  // duration of the blend
    int Target = -1;
    std::vector<int> Sources;
    std::vector<Condition> Conditions;
  };

  struct Layer {
    static void Describe(TypeBuilder<Layer>& type);
    std::string Name;
    float Weight = 1;  // how much the layer covers those below it, until SetLayerWeight changes it
    std::vector<State> States;  // the layer starts in the first one
    std::vector<Transition> Transitions;
  };

  std::vector<Parameter> Parameters;
  std::vector<Layer> Layers;
  // Name of an integer parameter that requests a state by its hash, see OnRequest. The transition resets it to 0.
  std::string RequestParameter;

  // For an override controller, which has the states of its base with other clips.
  struct Exchange {
    static void Describe(TypeBuilder<Exchange>& type);
    Ref<AnimationClip> Instead;  // the clip of the base
    Ref<AnimationClip> Clip;  // shown in its place
  };
  Ref<AnimatorController> Base;
  std::vector<Exchange> Clips;

  const AnimatorController& Structure() const { return Base ? Base->Structure() : *this; }
  AnimationClip* ClipOf(const State& state) const;
  bool HasClip(std::string_view name) const;  // whether it shows a clip of that name

  void OnLoad() override;
  void CheckContent(const Reader& reader) const;

 private:
  std::vector<std::string> faults_;
};

}  // namespace engine
