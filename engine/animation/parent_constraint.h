#pragma once
#include <vector>

#include "engine/animation/animated.h"

namespace engine {

// Moves its object with another one as if it were its child: a relic in a hand. Of several sources it takes the
// weighted mean.
class ParentConstraint final : public Animated {
 public:
  static void Describe(TypeBuilder<ParentConstraint>& type);

  struct Source {
    static void Describe(TypeBuilder<Source>& type);
    Ref<SceneObject> Object;
    float Weight = 1;
  };
  std::vector<Source> Sources;
  Vec3 Offset{0};  // metres in the source's axes
  Quat RotationOffset{1, 0, 0, 0};

  bool ComesLast() const override { return true; }
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }
  void Advance(float seconds) override;
};

}  // namespace engine
