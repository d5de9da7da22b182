#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/animation/animated.h"
#include "engine/text/text_hash.h"

namespace engine {

class AnimatorController;
class StateBehaviour;

// The state that a layer is in. Hashes are those of StringToHash.
struct AnimatorStateInfo {
  int FullPathHash = 0;  // hash of "Layer.SubMachine.State"; 0 when there is no state
  int ShortNameHash = 0;  // hash of "State" alone
  float NormalizedTime = 0;  // 1 is the end of the first pass; it goes on rising
  float Length = 0;  // seconds of one pass
  bool Loops = false;
};
struct AnimatorTransitionInfo {
  int FromHash = 0, ToHash = 0;  // full paths; 0 outside of a transition
  float NormalizedTime = 0;
};

// Moves the joints below its object through the states of a controller. Unknown states, parameters and layers do
// nothing.
class Animator final : public Animated {
 public:
  static void Describe(TypeBuilder<Animator>& type);
  static int StringToHash(std::string_view text) { return TextHash(text); }
  Animator();
  ~Animator() override;

  float Speed = 1;  // 1 is normal
  bool FiresEvents = true;  // clip events call the operations of that name on the components of this object

  const Ref<AnimatorController>& Controller() const { return controller_; }
  void SetController(Ref<AnimatorController> controller);  // starts with the first state of each layer
  // Shows the clips that another controller has for the same states, blended in by `weight`, which is clamped to 0…1.
  // Null, or a controller with other states, ends it.
  void SetOverlay(Ref<AnimatorController> overlay, float weight);

  int LayerIndex(std::string_view name) const;  // -1: unknown
  void SetLayerWeight(int layer, float weight);
  AnimatorStateInfo CurrentState(int layer = 0) const;  // during a transition its source
  AnimatorStateInfo NextState(int layer = 0) const;  // during a transition its target
  bool InTransition(int layer = 0) const;
  AnimatorTransitionInfo CurrentTransition(int layer = 0) const;
  bool HasState(int state, int layer = 0) const;

  // `state` is the hash of its full path or of its last part. Play switches at once, CrossFade blends over so many
  // seconds. `normalizedTime` is where the clip begins, in passes.
  void Play(int state, int layer = 0, float normalizedTime = 0);
  void Play(std::string_view state, int layer = 0, float normalizedTime = 0) {
    Play(TextHash(state), layer, normalizedTime);
  }
  void CrossFade(int state, float seconds, int layer = 0, float normalizedTime = 0);

  bool GetBool(int parameter) const;
  int GetInteger(int parameter) const;
  float GetFloat(int parameter) const;
  void SetBool(int parameter, bool value);
  void SetInteger(int parameter, int value);
  void SetFloat(int parameter, float value);
  void SetTrigger(int parameter);  // stays set until a transition uses it
  void ResetTrigger(int parameter);
  void SetTrigger(std::string_view parameter) { SetTrigger(TextHash(parameter)); }
  void SetBool(std::string_view parameter, bool value) { SetBool(TextHash(parameter), value); }
  void SetInteger(std::string_view parameter, int value) { SetInteger(TextHash(parameter), value); }
  void SetFloat(std::string_view parameter, float value) { SetFloat(TextHash(parameter), value); }

  // This animator's own behaviours, for all states in the controller's order.
  const std::vector<std::unique_ptr<StateBehaviour>>& Behaviours() const;
  // By name anywhere below its object, or by path; null when there is none.
  SceneObject* Joint(std::string_view name) const;

  void OnEnable() override;  // restarts from the first states if its object was inactive
  void OnDisable() override;
  void OnRenew(const Component& original) override;
  void Advance(float seconds) override;
  void RaiseEvents() override;

 private:
  struct Body;
  Body* Ready() const;  // null without a controller
  void PlayNamed(std::string state) { Play(TextHash(state)); }  // called by events that a file wires
  void SetNamedTrigger(std::string parameter) { SetTrigger(TextHash(parameter)); }
  double Get(int parameter) const;
  void Set(int parameter, double to);

  Ref<AnimatorController> controller_, overlay_;
  mutable std::unique_ptr<Body> body_;  // made at the first call, which may come before OnCreate
  bool startsAnew_ = false;
};

// Code on a state of a controller, listed in the controller's file. Each animator has its own copy.
class StateBehaviour : public Part {
 public:
  virtual void OnStateEnter(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
  virtual void OnStateUpdate(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
  virtual void OnStateExit(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
};

}  // namespace engine
