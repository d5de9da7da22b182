#pragma once
#include <string>

#include "engine/animation/animation_player.h"
#include "engine/animation/animator.h"
#include "engine/data/event.h"
#include "engine/math/curve.h"
#include "engine/rendering/picture_effects.h"
#include "engine/tweens/tween.h"
#include "framework/collections/weighted_list.h"
#include "framework/effects/fx.h"

// Ready-made extensions for effects and their stages.
namespace Ostrel::Nembra::GameCore {

class AnimatorFXExtension final : public FXExtension {
 public:
  static void Describe(TypeBuilder<AnimatorFXExtension>& type);
  void Play() override;
  void Stop() override;

 private:
  Ref<engine::Animator> Animator_;
  std::string PlayAnimatorState_;
};

// Plays a single clip; for more use an animator.
class PlayFXAnimation final : public FXExtension {
 public:
  static void Describe(TypeBuilder<PlayFXAnimation>& type);
  void Play() override;
  void Stop() override;

 private:
  Ref<AnimationPlayer> Animation_;
  std::string ClipName_;
};

// Darkens the picture's edges while it plays.
class CameraVignette final : public FXExtension {
 public:
  static void Describe(TypeBuilder<CameraVignette>& type);
  void OnCreate() override;
  void Play() override { Fade(TargetIntensity_, ActivationTime_); }
  void Stop() override { Fade(0, DeactivationTime_); }

 private:
  void Fade(float intensity, float seconds);

  Ref<PictureEffects> Volume_;  // must have a Vignette
  float TargetIntensity_ = 0.3f;  // 0 to 1
  float ActivationTime_ = 1, DeactivationTime_ = 1;  // seconds
  Tween fading_;
};

// Ends a Custom stage after a random time.
class EndFXSubStateAfterDuration final : public FXExtension {
 public:
  static void Describe(TypeBuilder<EndFXSubStateAfterDuration>& type);
  void Play() override;
  void Stop() override;

 private:
  Ref<FXSubState> FXSubState_;
  float MinDuration_ = 0, MaxDuration_ = 0;  // seconds of game time
  double timeOfSubStateComplete_ = 0;
  AdvanceConditions::Token condition_ = 0;
};

class ExecuteEditorEvent final : public FXExtension {
 public:
  static void Describe(TypeBuilder<ExecuteEditorEvent>& type);
  void Play() override { PlayHandlers(); }
  void Stop() override { StopHandlers(); }

  Event<> PlayHandlers, StopHandlers;
};

enum class RotationSpace : std::uint8_t { World, Self };

class FXRotateOverTime final : public FXExtension {
 public:
  static void Describe(TypeBuilder<FXRotateOverTime>& type);
  void Play() override { StartRoutine(rotating_, Rotate()); }
  void Stop() override { rotating_.Stop(); }

 private:
  Routine Rotate();

  Vec3 RotationVector_{0};  // degrees per second about each axis
  GameCore::RotationSpace RotationSpace_ = GameCore::RotationSpace::World;
  RoutineHandle rotating_;
};

// Blends other clips for the same states into the nearest animator above it, and back.
class OverrideAnimations final : public FXExtension {
 public:
  static void Describe(TypeBuilder<OverrideAnimations>& type);
  void CheckContent(const Reader& reader) const;
  void Play() override;
  void Stop() override;
  void OnDisable() override;

 private:
  Routine Blend(float from, float to, Curve curve, float seconds);
  Routine Revert();

  Ref<AnimatorController> OverrideController_;  // has other clips for the states of the animator's own controller
  float EaseInTime_ = 0;  // seconds to blend into OverrideController
  Curve EaseInCurve_;  // share of its clips over these seconds; none: it grows evenly
  float EaseOutTime_ = 0;  // seconds to blend back
  Curve EaseOutCurve_;  // progress of the way back over these seconds; none: even
  Ref<Animator> sourceAnimator_;
  RoutineHandle blending_;
};

// Plays one of several effects, chosen at random.
class WeightedFXSelector final : public Component {
 public:
  struct FXWeightedListElement : WeightedListElement {
    static void Describe(TypeBuilder<FXWeightedListElement>& type);
    Ref<GameCore::FX> FX;
  };
  static void Describe(TypeBuilder<WeightedFXSelector>& type);
  void OnStart() override;
  void OnRenew(const Component&) override { StartAgain(); }

 private:
  WeightedList<FXWeightedListElement> PossibleFXToPlay_;
};

}  // namespace Ostrel::Nembra::GameCore
