/*
 * Builds the states of the name tables, working out layer and hashes once from the full paths, and
 * compares them with a running animator by hash alone.
 */
#include "framework/actors/animator_names.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::GameCore {

AnimatorControllerState::AnimatorControllerState(std::string fullName, std::vector<std::string> transitionToThisState)
    : HashValue(std::move(fullName)) {
  // Reads HashValue.Name, since `fullName` has been moved from. "BaseLayer.Jump.Fall" gives the
  // layer "BaseLayer", while the hash covers the whole path.
  const std::size_t dot = HashValue.Name.find('.');
  if (dot == std::string::npos)
    throw OutOfRange("An animator state's full name begins with its layer: " + HashValue.Name);
  LayerName = HashValue.Name.substr(0, dot);
  for (std::string& name : transitionToThisState) TransitionsToThisState.emplace_back(std::move(name));
}

bool AnimatorControllerState::HasTransitionFrom(const AnimatorStateInfo& info) const {
  return std::any_of(TransitionsToThisState.begin(), TransitionsToThisState.end(),
                     [&](const AnimatorHashedString& state) { return state.NameHash == info.FullPathHash; });
}

void SerializedAnimatorTrigger::Describe(TypeBuilder<SerializedAnimatorTrigger>& type) {
  type.Field("Name", &SerializedAnimatorTrigger::Name);
}
int SerializedAnimatorTrigger::Hash() const {
  // Name must be final before the first call: a later change would leave the old hash in place.
  if (!hash_) hash_ = Animator::StringToHash(Name);
  return *hash_;
}

}  // namespace Ostrel::Nembra::GameCore
