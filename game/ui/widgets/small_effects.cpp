/*
 * Holds small visual effects that do not depend on one another: a fade, a sweeping gleam, a throb,
 * a switch to grey and a limit for scrolling. The gleam and the throb each keep their tween in a
 * field, through which later calls find out about it or end it. The fade runs as a routine over
 * several frames. The grey switch gathers its targets on first use and from then on only swaps
 * materials.
 */
#include "game/ui/widgets/small_effects.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"

namespace Vantor::UI {

// Play has a branch for each kind of tween, so a new enum value needs an entry here and a branch
// there.
static constexpr std::pair<std::string_view, TweenAnimationType> TweenAnimationTypeNames[] = {
    {"Scale", TweenAnimationType::Scale}};
static EnumNames<TweenAnimationType> NamesOf(TweenAnimationType) { return TweenAnimationTypeNames; }

// ---- fade ----

void FadeInOnEnable::Describe(TypeBuilder<FadeInOnEnable>& type) {
  type.Field("FadeInSeconds", &FadeInOnEnable::FadeInSeconds_);
}

void FadeInOnEnable::OnCreate() {
  // Read once at creation, before any fade has touched the alpha. Reading it on enabling could
  // pick up the half-faded value of a fade that was broken off.
  if (const auto* image = Owner().Find<Image>()) OriginalOpacity_ = image->Alpha();
}

void FadeInOnEnable::OnEnable() {
  if (auto* image = Owner().Find<Image>(); image && FadeInSeconds_ > 0) StartRoutine(FadeIn(image));
}

Routine FadeInOnEnable::FadeIn(Ref<Image> image) {
  const Colour colour = image->Colour();
  // Unscaled time goes on while the game's time scale is zero, so the fade also finishes in a
  // pause.
  const double start = Time::UnscaledNow();
  for (float passed = 0; passed < FadeInSeconds_; passed = static_cast<float>(Time::UnscaledNow() - start)) {
    image->SetColour(colour.WithAlpha(passed / FadeInSeconds_));
    co_await NextFrame();
  }
  image->SetColour(colour.WithAlpha(OriginalOpacity_));
}

// ---- sheen ----

void SheenAnimation::Describe(TypeBuilder<SheenAnimation>& type) {
  type.Field("EndValue", &SheenAnimation::EndValue_)
      .Field("Duration", &SheenAnimation::Duration_)
      .Operation("ShowAnimation", &SheenAnimation::ShowAnimation)
      .Operation("StopAnimation", &SheenAnimation::StopAnimation);
}

void SheenAnimation::ShowAnimation() {
  // Cleared before the check below, so a call during the last pass takes back an earlier
  // StopAnimation and the gleam goes on.
  stopping_ = false;
  if (SheenEffect_.Playing()) return;
  const float start = Owner().LocalPosition().x;
  SheenEffect_ = MoveLocalTo(Owner(), 0, static_cast<float>(EndValue_), Duration_)
                     .SetEase(Ease::InOutSine)
                     .OnComplete([this, start] {
                       // Only x returns to where the pass began. Taking y and z as they are now
                       // keeps whatever moved the object that way in the meantime.
                       const Vec3 place = Owner().LocalPosition();
                       Owner().SetLocalPosition({start, place.y, place.z});
                       // The finished tween is let go before the next call, so that the Playing
                       // check in ShowAnimation cannot hold back the new pass.
                       SheenEffect_ = {};
                       if (!stopping_) ShowAnimation();
                     });
}

// Leaves the running tween alone. Its completion handler puts x back and then sees the flag, so
// the gleam does not halt halfway across.
void SheenAnimation::StopAnimation() { stopping_ = true; }

// ---- pulse ----

void UI_PulseAnimation::Describe(TypeBuilder<UI_PulseAnimation>& type) {
  type.Field("ArtContentMainParent", &UI_PulseAnimation::ArtContentMainParent_)
      .Field("PlayOnStart", &UI_PulseAnimation::PlayOnStart_)
      .Field("TweenAnimationType", &UI_PulseAnimation::TweenAnimationType_)
      .Field("AnimationCurve", &UI_PulseAnimation::AnimationCurve_)
      .Field("AnimationDuration", &UI_PulseAnimation::AnimationDuration_)
      .Field("Loops", &UI_PulseAnimation::Loops_)
      .Field("MaxScale", &UI_PulseAnimation::MaxScale_)
      .Operation("Play", &UI_PulseAnimation::Play)
      .Operation("Stop", &UI_PulseAnimation::Stop);
}

void UI_PulseAnimation::OnStart() {
  if (PlayOnStart_) Play();
}

void UI_PulseAnimation::Play() {
  if (!ArtContentMainParent_) return;
  // Ends the earlier tween first; otherwise two of them would write the same scale.
  Stop();
  if (TweenAnimationType_ == TweenAnimationType::Scale) ScaleTween();
}

void UI_PulseAnimation::Stop() { scaleTween_.Kill(); }

void UI_PulseAnimation::ScaleTween() {
  // A killed tween may leave the object at any size, so each run begins at scale one.
  ArtContentMainParent_->SetLocalScale(One);
  scaleTween_ = ScaleTo(*ArtContentMainParent_, MaxScale_, AnimationDuration_).SetLoops(Loops_);
  // Without a curve the tween keeps the ease it was made with.
  if (!AnimationCurve_.Empty()) scaleTween_.SetEase(AnimationCurve_);
}

// ---- grey ----

void GrayscaleController::Describe(TypeBuilder<GrayscaleController>& type) {
  type.Field("grayscaleMaterial", &GrayscaleController::grayscaleMaterial_)
      .Field("LockedFontMaterial", &GrayscaleController::LockedFontMaterial_)
      .Field("RegularFontMaterial", &GrayscaleController::RegularFontMaterial_)
      .Operation("SetGrayscaleEffect", &GrayscaleController::SetGrayscaleEffect);
}

void GrayscaleController::Initialize() {
  // Searching again while the effect is on would store the grey material as an image's own, and
  // the colours could not come back. Only while nothing has been found does a later call search
  // anew.
  if (!images_.empty() || !texts_.empty()) return;
  for (Image* image : Owner().FindAllInChildren<Image>(Which::All)) {
    images_.push_back(image);
    // Both lists grow together, so index i in ownMaterials_ belongs to index i in images_.
    // SetGrayscaleEffect relies on that.
    ownMaterials_.push_back(image->Material());
  }
  if (!LockedFontMaterial_ && !RegularFontMaterial_) return;
  for (Label* text : Owner().FindAllInChildren<Label>()) texts_.push_back(text);
}

void GrayscaleController::SetGrayscaleEffect(bool active) {
  Initialize();
  for (std::size_t i = 0; i < images_.size(); ++i) {
    // An image may have gone since the search. Its entry is skipped but stays in the list, which
    // keeps the indices in step.
    if (images_[i]) images_[i]->SetMaterial(active ? grayscaleMaterial_ : ownMaterials_[i]);
  }
  for (const Ref<Label>& text : texts_) {
    if (text) text->SetMaterial(active ? LockedFontMaterial_ : RegularFontMaterial_);
  }
}

// ---- scroll limit ----

void ScrollRect_RuberbandLimitation::Describe(TypeBuilder<ScrollRect_RuberbandLimitation>& type) {
  type.Field("scrollRect", &ScrollRect_RuberbandLimitation::scrollRect_)
      .Field("ScrollLimit", &ScrollRect_RuberbandLimitation::ScrollLimit_);
}

void ScrollRect_RuberbandLimitation::OnStart() {
  if (!scrollRect_) scrollRect_ = Owner().Find<ScrollView>();
}

void ScrollRect_RuberbandLimitation::OnLateUpdate() {
  // Find may have come back empty in OnStart, and then there is no list to hold.
  if (!scrollRect_) return;
  const float position = scrollRect_->VerticalPosition(), held = std::clamp(position, 1 - ScrollLimit_, ScrollLimit_);
  if (position != held) scrollRect_->SetVerticalPosition(held);
}

}  // namespace Vantor::UI
