/*
 * Plays animations in order, side by side or on clicks, with coroutines that wait for delays and
 * clip lengths. The components do not call each other; LengthOf tells several of them how long to
 * wait. Four of them leave playback to the AnimationPlayer and only time its start and the events
 * around it, while PlayAnimationUnscaled also moves the animation on by itself when the time scale
 * is 0.
 */
#include "game/ui/effects/sequenced_animations.h"

#include "engine/animation/animation_player.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/ui/button.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

static constexpr std::pair<std::string_view, YesNo> YesNoNames[] = {{"Yes", YesNo::Yes}, {"No", YesNo::No}};
static EnumNames<YesNo> NamesOf(YesNo) { return YesNoNames; }

// Without a player or a current clip the length is 0, so callers have no clip to wait for.
static float LengthOf(const Ref<AnimationPlayer>& animation) {
  const AnimationClip* clip = animation ? animation->Current() : nullptr;
  return clip ? clip->Length : 0;
}

void MasterDelayedAnimationPlay::AnimationData::Describe(TypeBuilder<AnimationData>& type) {
  type.Field("TargetAnimation", &AnimationData::TargetAnimation_)
      .Field("AnimationClip", &AnimationData::AnimationClip_)
      .Field("DelayInSeconds", &AnimationData::DelayInSeconds_)
      .Field("ToggleVisibility", &AnimationData::ToggleVisibility_)
      .Field("OnAnimationStart", &AnimationData::OnAnimationStart_)
      .Field("OnAnimationComplete", &AnimationData::OnAnimationComplete_);
}

void MasterDelayedAnimationPlay::Describe(TypeBuilder<MasterDelayedAnimationPlay>& type) {
  type.Field("PlayAutomatically", &MasterDelayedAnimationPlay::PlayAutomatically_)
      .Field("WaitForSceneLoad", &MasterDelayedAnimationPlay::WaitForSceneLoad_)
      .Field("MasterDelay", &MasterDelayedAnimationPlay::MasterDelay_)
      .Field("UseEvents", &MasterDelayedAnimationPlay::UseEvents_)
      .Field("AnimationsToPlay", &MasterDelayedAnimationPlay::AnimationsToPlay_)
      .Operation("PlayAnimations", &MasterDelayedAnimationPlay::PlayAnimations)
      .Operation("PlaySpecificAnimation", &MasterDelayedAnimationPlay::PlaySpecificAnimation);
}

void MasterDelayedAnimationPlay::AnimationData::SetShown(bool on) const {
  if (ToggleVisibility_ && TargetAnimation_) TargetAnimation_->Owner().SetActive(on);
}

void MasterDelayedAnimationPlay::OnStart() {
  if (!PlayAutomatically_) return;
  // Hidden here, each entry with ToggleVisibility_ appears when its own delay is over; see Play.
  for (const AnimationData& entry : AnimationsToPlay_) entry.SetShown(false);
  if (!WaitForSceneLoad_) PlayAnimations();
}

void MasterDelayedAnimationPlay::OnUpdate() {
  // The exchange is reached only if both settings are on, and lets the start through once, in the
  // first update.
  if (!PlayAutomatically_ || !WaitForSceneLoad_ || std::exchange(ReadyToStartAnimations_, true)) return;
  PlayAnimations();
}

void MasterDelayedAnimationPlay::PlayAnimations() {
  // Also stops single entries still waiting from earlier calls, so that a new run does not overlap
  // with them.
  StopAllRoutines();
  StartRoutine(AnimationSequenceCoroutine_, PlayAll());
}

void MasterDelayedAnimationPlay::PlaySpecificAnimation(int index) {
  if (index < 0 || index >= static_cast<int>(AnimationsToPlay_.size())) {
    return LogError("Invalid animation index.", this);
  }
  // Shown at once, before the entry's delay; in a full sequence the entry appears only after it.
  AnimationsToPlay_[index].SetShown(true);
  StartRoutine(Play(index));
}

// Starts all entries together, so their delays run side by side: with a master delay of 1 and
// entries of 0.5 and 2, they play after 1.5 and 3 seconds.
Routine MasterDelayedAnimationPlay::PlayAll() {
  co_await Seconds(MasterDelay_);
  for (int i = 0; i < static_cast<int>(AnimationsToPlay_.size()); ++i) StartRoutine(Play(i));
}

Routine MasterDelayedAnimationPlay::Play(int index) {
  // A reference held across the waits: AnimationsToPlay_ must not change its size while an entry
  // is playing.
  const AnimationData& entry = AnimationsToPlay_[index];
  co_await Seconds(entry.DelayInSeconds_);
  const Ref<AnimationPlayer>& animation = entry.TargetAnimation_;
  if (!animation) {
    LogWarning("Animation or animation clip not found for one of the specified delays.", this);
    co_return;
  }
  entry.SetShown(true);
  if (entry.AnimationClip_) animation->Clip = entry.AnimationClip_;
  // Comes before Play, so listeners hear of the start even if Play then fails; the complete event
  // is not raised in that case.
  if (UseEvents_) entry.OnAnimationStart_();
  if (!animation->Play()) {
    LogWarning("Could not play animation. Unknown error.", this);
    co_return;
  }
  if (!UseEvents_ || entry.OnAnimationComplete_.Empty()) co_return;
  co_await Seconds(LengthOf(animation));
  entry.OnAnimationComplete_();
}

void AnimationData::Describe(TypeBuilder<AnimationData>& type) {
  type.Field("animation", &AnimationData::animation).Field("clip", &AnimationData::clip);
}

void SimpleActionUIElement::Describe(TypeBuilder<SimpleActionUIElement>& type) {
  type.Field("IsAnimated", &SimpleActionUIElement::IsAnimated_)
      .Field("NeedsToDisableButton", &SimpleActionUIElement::NeedsToDisableButton_)
      .Field("GetsListOfAnimationsFromGameObjectHolder",
             &SimpleActionUIElement::GetsListOfAnimationsFromGameObjectHolder_)
      .Field("GameObjectsToGetAnimationsFrom", &SimpleActionUIElement::GameObjectsToGetAnimationsFrom_)
      .Field("ButtonToDisable", &SimpleActionUIElement::ButtonToDisable_)
      .Field("AnimationsToPlay", &SimpleActionUIElement::AnimationsToPlay_)
      .Field("OnAnimationEnd", &SimpleActionUIElement::OnAnimationEnd_)
      .Field("WaitForAnimationDuration", &SimpleActionUIElement::WaitForAnimationDuration_)
      .Field("DelayBeforeStart", &SimpleActionUIElement::DelayBeforeStart_)
      .Field("DelayAfterEnd", &SimpleActionUIElement::DelayAfterEnd_)
      .Field("DelayBetweenAnimations", &SimpleActionUIElement::DelayBetweenAnimations_)
      .Field("ButtonIsReady", &SimpleActionUIElement::ButtonIsReady)
      .Operation("StartUIElementAction", &SimpleActionUIElement::StartUIElementAction)
      .Operation("SetButtonIsReady", &SimpleActionUIElement::SetButtonIsReady);
}

void SimpleActionUIElement::OnCreate() {
  if (GetsListOfAnimationsFromGameObjectHolder_ == YesNo::No) return;
  // Adds to the entries from the data instead of replacing them. The null clip keeps the player's
  // own clip, and Act does not play objects without a player.
  for (const Ref<SceneObject>& object : GameObjectsToGetAnimationsFrom_) {
    if (object) AnimationsToPlay_.push_back({object->Find<AnimationPlayer>(), nullptr});
  }
}

void SimpleActionUIElement::StartUIElementAction() {
  if (ButtonIsReady) StartRoutine(Act());
}

// Raises the end event last, or at once if IsAnimated_ is No. With 1 second before, two clips of 2
// seconds, 0.5 between and 1 after, it comes after 1 + 2.5 + 2.5 + 1 = 7 seconds, as the delay
// between animations also follows the last one. Without waiting for the clips it is 3 seconds.
Routine SimpleActionUIElement::Act() {
  if (NeedsToDisableButton_ == YesNo::Yes && ButtonToDisable_) ButtonToDisable_->SetInteractable(false);
  if (IsAnimated_ == YesNo::Yes) {
    co_await Seconds(DelayBeforeStart_);
    for (const AnimationData& entry : AnimationsToPlay_) {
      if (entry.animation) {
        if (entry.clip) entry.animation->Clip = entry.clip;
        entry.animation->Play();
      }
      if (WaitForAnimationDuration_) co_await Seconds(LengthOf(entry.animation));
      co_await Seconds(DelayBetweenAnimations_);
    }
    co_await Seconds(DelayAfterEnd_);
  }
  OnAnimationEnd_();
}

void PoUpAction::Describe(TypeBuilder<PoUpAction>& type) {
  type.Field("IsAnimated", &PoUpAction::IsAnimated_)
      .Field("OnEnableAnimationsToPlay", &PoUpAction::OnEnableAnimationsToPlay_)
      .Field("OnDisableAnimationsToPlay", &PoUpAction::OnDisableAnimationsToPlay_)
      .Field("OnPopUpEnd", &PoUpAction::OnPopUpEnd_)
      .Field("ButtonToDisableWhileClosing", &PoUpAction::ButtonToDisableWhileClosing_)
      .Operation("Close", &PoUpAction::Close);
}

void PoUpAction::OnEnable() { StartRoutine(Run(OnEnableAnimationsToPlay_, false)); }

void PoUpAction::CloseUIElementAction(std::vector<Ref<AnimationPlayer>> animationsToPlay, bool closingAnimations) {
  if (ButtonToDisableWhileClosing_) ButtonToDisableWhileClosing_->SetInteractable(false);
  StartRoutine(Run(std::move(animationsToPlay), closingAnimations));
}

// Takes the list by value because the routine outlives the call that starts it. When closing with
// clips of 0.3 and 0.5 seconds, the end event comes after 0.8 seconds; with an empty list it comes
// at once.
Routine PoUpAction::Run(std::vector<Ref<AnimationPlayer>> animations, bool closing) {
  for (const Ref<AnimationPlayer>& animation : animations) {
    if (!animation) continue;
    animation->Play();
    co_await Seconds(LengthOf(animation));
  }
  if (closing) OnPopUpEnd_();
}

void MultiSelectButtonGroup::Describe(TypeBuilder<MultiSelectButtonGroup>& type) {
  type.Field("DeselectAllMode", &MultiSelectButtonGroup::DeselectAllMode_)
      .Field("DeselectOtherButtons", &MultiSelectButtonGroup::DeselectOtherButtons_)
      .Field("ButtonClickedAnimationName", &MultiSelectButtonGroup::ButtonClickedAnimationName_)
      .Field("ButtonDeselectedAnimationName", &MultiSelectButtonGroup::ButtonDeselectedAnimationName_)
      .Field("InvokeActionAtEndOfAnimation", &MultiSelectButtonGroup::InvokeActionAtEndOfAnimation_);
}

// Children without a button are passed over, and buttons added after the start do not belong to
// the group.
void MultiSelectButtonGroup::OnStart() {
  Owner().EachChild([this](SceneObject& child) {
    auto* button = child.Find<Button>();
    if (!button) return;
    Buttons_.push_back(button);
    button->Clicked.Add(this, [this, button] { ButtonGroupClicked(*button); });
  });
}

void MultiSelectButtonGroup::ButtonGroupClicked(Button& button) {
  // Click can raise Clicked once more when its animation ends. The flag tells that click from the
  // player's and is used up here; without it each end would start the animation again, endlessly.
  if (std::exchange(clicking_, false)) return;
  if (DeselectAllMode_ == YesNo::No) {
    CurrentSelectedButton_ = &button;
    return PlayOneShotAnimations();
  }
  StopAllRoutines();
  for (const Ref<Button>& other : Buttons_) {
    if (other) other->SetInteractable(true);  // the new selection may have interrupted another button's animation
  }
  StartRoutine(Click(&button));
}

// Plays the clip of that name on the button, if it has one. Returns the clip's seconds, or 0.
static float PlayOn(const Ref<Button>& button, const std::string& clip) {
  auto* animation = button ? button->Owner().Find<AnimationPlayer>() : nullptr;
  if (!animation) return 0;
  animation->Stop();
  return animation->Play(clip) ? animation->Find(clip)->Length : 0;
}

// DeselectedButton_ is the button chosen last, which plays its deselection at the next click:
// after A, a click on B deselects A, plays B and remembers B. A button whose click clip is missing
// is not remembered.
void MultiSelectButtonGroup::PlayOneShotAnimations() {
  PlayOn(DeselectedButton_, ButtonDeselectedAnimationName_);
  if (PlayOn(CurrentSelectedButton_, ButtonClickedAnimationName_) > 0) DeselectedButton_ = CurrentSelectedButton_;
}

Routine MultiSelectButtonGroup::Click(Ref<Button> button) {
  button->SetInteractable(false);
  if (DeselectOtherButtons_ == YesNo::Yes) {
    for (const Ref<Button>& other : Buttons_) {
      if (other != button) PlayOn(other, ButtonDeselectedAnimationName_);
    }
  }
  co_await Seconds(PlayOn(button, ButtonClickedAnimationName_));
  // The button may be gone after the wait, and again after its listeners have run, hence the
  // second check below.
  if (!button) co_return;
  if (InvokeActionAtEndOfAnimation_) {
    // Set right before the event, as the next click on any button of the group uses it up.
    clicking_ = true;
    button->Clicked();
  }
  if (button) button->SetInteractable(true);
}

void PlayAnimationUnscaled::Describe(TypeBuilder<PlayAnimationUnscaled>& type) {
  type.Field("DelayBeforeStart", &PlayAnimationUnscaled::DelayBeforeStart_)
      .Field("TimeScaleMultiplier", &PlayAnimationUnscaled::TimeScaleMultiplier_)
      .Field("PlayAutomatically", &PlayAnimationUnscaled::PlayAutomatically_)
      .Operation("StartAnimation", &PlayAnimationUnscaled::StartAnimation)
      .Operation("StopAnimation", &PlayAnimationUnscaled::StopAnimation)
      .Operation("ResumeAnimation", &PlayAnimationUnscaled::ResumeAnimation);
}

void PlayAnimationUnscaled::OnCreate() { Animation_ = &PartOf<AnimationPlayer>(Owner()); }

void PlayAnimationUnscaled::OnStart() {
  DelayRemaining_ = DelayBeforeStart_;
  IsPlaying_ = false;
}

void PlayAnimationUnscaled::OnUpdate() {
  // The delay runs only while the time scale is 0. Once spent, it stays at or below 0, so the
  // automatic start does not repeat.
  if (IsPlaying_ || DelayRemaining_ <= 0 || Time::Scale() != 0) return;
  DelayRemaining_ -= Time::UnscaledDelta();
  if (DelayRemaining_ <= 0 && PlayAutomatically_) StartAnimation();
}

void PlayAnimationUnscaled::StartAnimation() {
  if (Time::Scale() == 0) Animation_->SetTime(0);
  ResumeAnimation();
}

void PlayAnimationUnscaled::StopAnimation() {
  IsPlaying_ = false;
  // At time scale 0 the animation just stays where it is, so ResumeAnimation can go on from there.
  if (Time::Scale() != 0) Animation_->Stop();
}

void PlayAnimationUnscaled::ResumeAnimation() {
  if (Time::Scale() != 0) return void(Animation_->Play());
  IsPlaying_ = true;
}

// Adds unscaled time to the animation and samples the pose by hand. At 0.98 of a 1-second clip, a
// frame of 0.05 seconds gives 1.03 with a multiplier of 1: the pose is sampled at 1, and playing
// ends.
void PlayAnimationUnscaled::OnLateUpdate() {
  if (!IsPlaying_ || Time::Scale() != 0) return;
  const float time = Animation_->Time() + Time::UnscaledDelta() * TimeScaleMultiplier_;
  Animation_->SetTime(std::min(time, LengthOf(Animation_)));
  Animation_->Sample();
  if (time >= LengthOf(Animation_)) IsPlaying_ = false;
}

}  // namespace Vantor::UI
