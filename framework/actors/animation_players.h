#pragma once
#include <vector>

#include "engine/animation/animation_player.h"
#include "engine/ui/image.h"
#include "engine/ui/sprite.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Shows sprites in turn on the image beside it. Disabling it stops the change for good.
class AnimateUISprites final : public Component {
 public:
  static void Describe(TypeBuilder<AnimateUISprites>& type);
  void OnStart() override;

 private:
  Routine Animate();

  std::vector<Ref<Sprite>> Sprites_;
  float DelayBetweenFrames_ = 0.1f;  // seconds before each change of the sprite, the first one included
};

class LegacyAnimationPlay final : public Component {
 public:
  static void Describe(TypeBuilder<LegacyAnimationPlay>& type);
  void PlayAnimationsInGO();
  void OnCreate() override;

 private:
  Routine PlayInTurn(std::vector<Ref<AnimationPlayer>> animations);

  // Two rows of animations that run side by side; within a row they play one after the other.
  std::vector<Ref<AnimationPlayer>> PrimaryAnimations_, SecondaryAnimations_;
  bool PlayOneShot_ = false;  // true: plays all animations at the same time instead
  bool RewindAfterPlay_ = false;  // true: each animation returns to its start when it is over
  bool RewindOnAwake_ = false;  // true: all animations show their start when the object is created
};

}  // namespace Ostrel::Nembra::Utilities
