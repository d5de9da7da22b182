/*
 * Carries out what effects can do besides particles: play animations, fade a vignette, give a
 * stage a random length, turn an object, override animations and choose one effect among several.
 * Play starts an action, and Stop ends or reverses it. The vignette and the animation override
 * last over several frames and keep a handle to their tween or routine. Missing references mostly
 * make an action do nothing, while CameraVignette throws and WeightedFXSelector logs an error when
 * it starts.
 */
#include "framework/effects/fx_extensions.h"

#include <algorithm>

#include "engine/animation/animator_controller.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "framework/random/random_utilities.h"

namespace Ostrel::Nembra::GameCore {

// ---- animations ----

void AnimatorFXExtension::Describe(TypeBuilder<AnimatorFXExtension>& type) {
  type.Field("Animator", &AnimatorFXExtension::Animator_)
      .Field("PlayAnimatorState", &AnimatorFXExtension::PlayAnimatorState_);
}
void AnimatorFXExtension::Play() {
  if (!Animator_ || PlayAnimatorState_.empty()) return;
  Animator_->SetEnabled(true);
  Animator_->Play(PlayAnimatorState_);
}
void AnimatorFXExtension::Stop() {
  if (Animator_) Animator_->SetEnabled(false);
}

void PlayFXAnimation::Describe(TypeBuilder<PlayFXAnimation>& type) {
  type.Field("Animation", &PlayFXAnimation::Animation_).Field("ClipName", &PlayFXAnimation::ClipName_);
}
void PlayFXAnimation::Play() {
  if (Animation_) Animation_->Play(ClipName_);
}
void PlayFXAnimation::Stop() {
  if (Animation_) Animation_->Stop();
}

// ---- vignette ----

void CameraVignette::Describe(TypeBuilder<CameraVignette>& type) {
  type.Field("Volume", &CameraVignette::Volume_)
      .Field("TargetIntensity", &CameraVignette::TargetIntensity_)
      .Field("ActivationTime", &CameraVignette::ActivationTime_)
      .Field("DeactivationTime", &CameraVignette::DeactivationTime_);
}
void CameraVignette::OnCreate() {
  if (!Volume_ || !Volume_->Vignette) {
    throw InvalidOperation("CameraVignette has been assigned an invalid VolumeProfile that lacks a Vignette");
  }
  // Starts invisible, whatever intensity the volume was saved with.
  Volume_->Vignette->Intensity = 0;
  Volume_->SetEnabled(false);
}
void CameraVignette::Fade(float intensity, float seconds) {
  if (!Volume_ || !Volume_->Vignette) return;
  fading_.Kill();  // otherwise a long fade in would override a short fade out
  // The fade starts from the present intensity: a fade out that interrupts a fade in at 0.2 runs
  // from 0.2 to 0.
  const auto get = [](const PictureEffects& volume) { return volume.Vignette->Intensity; };
  const auto set = [](PictureEffects& volume, float value) {
    volume.Vignette->Intensity = value;
    // At 0 the volume is switched off altogether, so a finished fade out leaves it disabled.
    volume.SetEnabled(value > 0);
  };
  fading_ = ValueTo(*Volume_, get, set, intensity, seconds);
}

// ---- time ----

void EndFXSubStateAfterDuration::Describe(TypeBuilder<EndFXSubStateAfterDuration>& type) {
  type.Field("FXSubState", &EndFXSubStateAfterDuration::FXSubState_)
      .Field("MinDuration", &EndFXSubStateAfterDuration::MinDuration_)
      .Field("MaxDuration", &EndFXSubStateAfterDuration::MaxDuration_);
}
void EndFXSubStateAfterDuration::Play() {
  if (!FXSubState_) return;
  // Odd ranges are mended: -1 to 3 becomes 0 to 3, and 2 to 1 becomes exactly 2, without a random
  // draw.
  const float least = std::max(MinDuration_, 0.f), most = std::max(MaxDuration_, least);
  auto& random = SystemRandomRandomNumberGenerator::GlobalSharedInstance();
  timeOfSubStateComplete_ = Time::Now() + (most > least ? random.ValueInRange(least, most) : least);
  // Otherwise playing again without a Stop would leave two conditions on the stage.
  FXSubState_->AdvanceNextSubState.Remove(condition_);
  condition_ = FXSubState_->AdvanceNextSubState.Add([this] { return Time::Now() >= timeOfSubStateComplete_; });
}
void EndFXSubStateAfterDuration::Stop() {
  if (FXSubState_) FXSubState_->AdvanceNextSubState.Remove(condition_);
}

void ExecuteEditorEvent::Describe(TypeBuilder<ExecuteEditorEvent>& type) {
  type.Field("PlayHandlers", &ExecuteEditorEvent::PlayHandlers)
      .Field("StopHandlers", &ExecuteEditorEvent::StopHandlers);
}

static constexpr std::pair<std::string_view, RotationSpace> Spaces[] = {{"World", RotationSpace::World},
                                                                        {"Self", RotationSpace::Self}};
static EnumNames<RotationSpace> NamesOf(RotationSpace) { return Spaces; }

void FXRotateOverTime::Describe(TypeBuilder<FXRotateOverTime>& type) {
  type.Field("RotationVector", &FXRotateOverTime::RotationVector_)
      .Field("RotationSpace", &FXRotateOverTime::RotationSpace_);
}
Routine FXRotateOverTime::Rotate() {
  while (true) {
    // RotationVector_ is a turn per second: 90 on an axis gives 1.8 in a frame of 0.02 seconds.
    const Quat turn = Euler(RotationVector_ * Time::Delta());
    const Quat rotation = Owner().Rotation();
    // The right factor acts first, so a turn on the left goes around the world's axes and one on
    // the right around the object's own.
    Owner().SetRotation(RotationSpace_ == RotationSpace::World ? turn * rotation : rotation * turn);
    co_await NextFrame();
  }
}

// ---- other animations for a while ----

void OverrideAnimations::Describe(TypeBuilder<OverrideAnimations>& type) {
  type.Field("OverrideController", &OverrideAnimations::OverrideController_)
      .Field("EaseInTime", &OverrideAnimations::EaseInTime_)
      .Field("EaseInCurve", &OverrideAnimations::EaseInCurve_)
      .Field("EaseOutTime", &OverrideAnimations::EaseOutTime_)
      .Field("EaseOutCurve", &OverrideAnimations::EaseOutCurve_);
}

// Gathers the errors of both curves into one complaint. A curve without keys passes, since Blend
// makes its own.
void OverrideAnimations::CheckContent(const Reader& reader) const {
  std::string errors;
  for (const auto& [seconds, curve] :
       {std::pair(EaseInTime_, &EaseInCurve_), std::pair(EaseOutTime_, &EaseOutCurve_)}) {
    const auto& keys = curve->Keys();
    if (keys.empty()) continue;
    // With no duration Blend reads the curve only at 0, so its first value must already be the
    // full 1.
    if (seconds == 0 && keys.front().Value != 1) {
      errors += " - First key frame must have value [0,1] for constant curve\n";
    } else if (seconds != 0 && keys.size() > 1) {
      if (keys.front().Value != 0) errors += "- First key frame in curve must have value [0,0]\n";
      if (keys.back().Value != 1) errors += "- Final key frame in curve must have value [0,1]\n";
    }
  }
  if (!errors.empty()) reader.Complain("Validation failed with the following errors:\n" + errors);
}

void OverrideAnimations::Play() {
  sourceAnimator_ = Owner().FindInParents<Animator>();
  const AnimatorController* own = sourceAnimator_ ? sourceAnimator_->Controller().Get() : nullptr;
  // The overlay is used only if both controllers share one structure object. Otherwise the cleared
  // sourceAnimator_ makes Stop do nothing.
  if (!own || !OverrideController_ || &own->Structure() != &OverrideController_->Structure()) {
    sourceAnimator_ = nullptr;
    return;
  }
  StartRoutine(blending_, Blend(0, 1, EaseInCurve_, EaseInTime_));
}
void OverrideAnimations::Stop() {
  if (sourceAnimator_) StartRoutine(blending_, Revert());
}
void OverrideAnimations::OnDisable() {
  if (sourceAnimator_) sourceAnimator_->SetOverlay(nullptr, 0);
  sourceAnimator_ = nullptr;
}

// Moves the overlay's weight between two values, with the curve read in seconds. Without keys the
// curve is a straight line: from 1 to 0 over 0.5 seconds, t = 0.1 gives 0.2 on the curve and a
// weight of 0.8. The curve is taken by value, as the routine lives on over frames and may replace
// it.
Routine OverrideAnimations::Blend(float from, float to, Curve curve, float seconds) {
  if (curve.Empty()) curve = seconds == 0 ? Curve::Constant(1) : Curve::Line(0, 0, seconds, 1);
  const double start = Time::Now();
  for (float t = 0; t <= seconds; t = static_cast<float>(Time::Now() - start)) {
    sourceAnimator_->SetOverlay(OverrideController_, Lerp(from, to, curve.At(t)));
    co_await NextFrame();
  }
  // Frames seldom fall exactly on the end, so the final weight is set by itself.
  sourceAnimator_->SetOverlay(OverrideController_, to);
}
Routine OverrideAnimations::Revert() {
  co_await Blend(1, 0, EaseOutCurve_, EaseOutTime_);
  sourceAnimator_->SetOverlay(nullptr, 0);
}

// ---- one of several ----

void WeightedFXSelector::FXWeightedListElement::Describe(TypeBuilder<FXWeightedListElement>& type) {
  type.Base<WeightedListElement>().Field("FX", &FXWeightedListElement::FX);
}
void WeightedFXSelector::Describe(TypeBuilder<WeightedFXSelector>& type) {
  type.Field("PossibleFXToPlay", &WeightedFXSelector::PossibleFXToPlay_);
}
void WeightedFXSelector::OnStart() {
  const auto isMissing = [](const FXWeightedListElement& element) { return !element.FX; };
  if (std::any_of(PossibleFXToPlay_.begin(), PossibleFXToPlay_.end(), isMissing)) {
    constexpr const char* Advice =
        " is missing an FX on the WeightedFXSelector component. Please open the prefab and replace the missing "
        "reference, or remove the entry from the list";
    LogError(Name() + Advice, this);
    // One missing entry switches off the whole object, so nothing is chosen from an incomplete
    // list.
    return Owner().SetActive(false);
  }
  const FXWeightedListElement* const chosen = PossibleFXToPlay_.Get(*RandomUtilities::sharedRandomNumberGenerator);
  // Compares effects rather than entries: in a list A, B, A the chosen A stays active although it
  // occurs twice. This comes before Play, which an FX ignores until it has been created.
  for (const auto& element : PossibleFXToPlay_) element.FX->Owner().SetActive(chosen && element.FX == chosen->FX);
  if (chosen) chosen->FX->Play();
}

}  // namespace Ostrel::Nembra::GameCore
