#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "framework/names.h"

// The name tables of animator controllers are made of these: names with their hashes, so that no text is hashed while
// the game runs.
namespace Ostrel::Nembra::GameCore {

struct AnimatorHashedString {
  explicit AnimatorHashedString(std::string name) : Name(std::move(name)), NameHash(Animator::StringToHash(Name)) {}
  std::string Name;
  int NameHash;
  friend bool operator==(const AnimatorHashedString&, const AnimatorHashedString&) = default;
};

struct AnimatorControllerParameterBool {
  explicit AnimatorControllerParameterBool(std::string name) : HashValue(std::move(name)) {}
  AnimatorHashedString HashValue;
};
struct AnimatorControllerParameterInt {
  explicit AnimatorControllerParameterInt(std::string name) : HashValue(std::move(name)) {}
  AnimatorHashedString HashValue;
};
struct AnimatorControllerParameterFloat {
  explicit AnimatorControllerParameterFloat(std::string name) : HashValue(std::move(name)) {}
  AnimatorHashedString HashValue;
};
struct AnimatorControllerParameterTrigger {
  explicit AnimatorControllerParameterTrigger(std::string name) : HashValue(std::move(name)) {}
  AnimatorHashedString HashValue;
};

struct AnimatorControllerLayer {
  std::string Name;
  int Index;
};

class AnimatorControllerState {
 public:
  // `fullName` is the path "BaseLayer.Jump.Fall". `transitionToThisState`: paths of the states with a transition to
  // this one.
  explicit AnimatorControllerState(std::string fullName, std::vector<std::string> transitionToThisState = {});

  std::string LayerName;  // the path's first part
  AnimatorHashedString HashValue;
  std::vector<AnimatorHashedString> TransitionsToThisState;

  bool MatchesAnimatorStateInfo(const AnimatorStateInfo& info) const { return info.FullPathHash == HashValue.NameHash; }
  bool HasTransitionFrom(const AnimatorStateInfo& info) const;
  friend bool operator==(const AnimatorControllerState&, const AnimatorControllerState&) = default;
  int GetHashCode() const { return HashValue.NameHash; }
};

// The name of a trigger, as a data file gives it.
class SerializedAnimatorTrigger {
 public:
  static void Describe(TypeBuilder<SerializedAnimatorTrigger>& type);
  SerializedAnimatorTrigger() = default;
  explicit SerializedAnimatorTrigger(std::string name) : Name(std::move(name)) {}

  std::string Name;
  int Hash() const;  // the hash of the name, computed at the first call
  void Trigger(Animator& animator) const { animator.SetTrigger(Hash()); }

 private:
  mutable std::optional<int> hash_;
};

}  // namespace Ostrel::Nembra::GameCore

template <>
struct std::hash<Ostrel::Nembra::GameCore::AnimatorControllerState> {
  std::size_t operator()(const Ostrel::Nembra::GameCore::AnimatorControllerState& state) const {
    return static_cast<std::uint32_t>(state.GetHashCode());
  }
};
