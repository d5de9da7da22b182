/*
 * Two components that play pictures and clips over time by means of routines. One changes the
 * sprite of an image in an endless loop; the other plays two rows of animations, all at once or
 * one after the other within each row. The waiting happens inside the routines, so the methods
 * that start them do not block.
 */
#include "framework/actors/animation_players.h"

#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::Utilities {

void AnimateUISprites::Describe(TypeBuilder<AnimateUISprites>& type) {
  type.Field("Sprites", &AnimateUISprites::Sprites_)
      .Field("DelayBetweenFrames", &AnimateUISprites::DelayBetweenFrames_);
}

void AnimateUISprites::OnStart() {
  // Animate needs at least one sprite: it divides by their number.
  if (!Sprites_.empty()) StartRoutine(Animate());
}

Routine AnimateUISprites::Animate() {
  Image* image = Owner().Find<Image>();
  // Three sprites appear in the order 0, 1, 2, 0 and so on.
  for (std::size_t frame = 0;; frame = (frame + 1) % Sprites_.size()) {
    co_await Seconds(DelayBetweenFrames_);
    if (!Enabled()) co_return;
    image->SetSprite(Sprites_[frame]);
  }
}

void LegacyAnimationPlay::Describe(TypeBuilder<LegacyAnimationPlay>& type) {
  type.Field("PrimaryAnimations", &LegacyAnimationPlay::PrimaryAnimations_);
  type.Field("SecondaryAnimations", &LegacyAnimationPlay::SecondaryAnimations_);
  type.Field("PlayOneShot", &LegacyAnimationPlay::PlayOneShot_);
  type.Field("RewindAfterPlay", &LegacyAnimationPlay::RewindAfterPlay_);
  type.Field("RewindOnAwake", &LegacyAnimationPlay::RewindOnAwake_);
  type.Operation("PlayAnimationsInGO", &LegacyAnimationPlay::PlayAnimationsInGO);
}

void LegacyAnimationPlay::OnCreate() {
  if (!RewindOnAwake_) return;
  for (const auto& animation : PrimaryAnimations_) animation->Rewind();
  for (const auto& animation : SecondaryAnimations_) animation->Rewind();
}

void LegacyAnimationPlay::PlayAnimationsInGO() {
  if (PlayOneShot_) {
    for (const auto& animation : PrimaryAnimations_) animation->Play();
    for (const auto& animation : SecondaryAnimations_) animation->Play();
  } else {
    StartRoutine(PlayInTurn(PrimaryAnimations_));
    StartRoutine(PlayInTurn(SecondaryAnimations_));
  }
}

// The list is taken by value, since the routine still reads it after its caller has returned.
// Clips of 2 and 3 seconds begin at 0 and 2, and the row ends at 5. An animation that does not
// play is skipped without a wait.
Routine LegacyAnimationPlay::PlayInTurn(std::vector<Ref<AnimationPlayer>> animations) {
  for (const auto& animation : animations) {
    if (!animation->Play()) continue;
    co_await Seconds(animation->Clip->Length);
    if (RewindAfterPlay_) animation->Rewind();
  }
}

}  // namespace Ostrel::Nembra::Utilities
