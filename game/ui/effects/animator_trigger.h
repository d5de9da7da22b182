#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class Animator;
}  // namespace engine

namespace Vantor::UI {

// Puts an animator into a state whenever this component is enabled.
class AnimatorTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<AnimatorTrigger>& type);
  Ref<Animator> animator;
  std::string targetStateName, idleStateName;  // states; each plays the clip of the same name
  void OnEnable() override;
  void OnDisable() override;
};

struct AnimatorExtensions {
  static bool HasAnimation(const Animator* animator, std::string_view clipName);
};

}  // namespace Vantor::UI
