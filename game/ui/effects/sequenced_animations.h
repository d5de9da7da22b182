#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace engine {
class AnimationClip;
class AnimationPlayer;
class Button;
}  // namespace engine

namespace Vantor::UI {

// Starts animations, each after its own delay, once a common one is over.
class MasterDelayedAnimationPlay final : public Component {
 public:
  static void Describe(TypeBuilder<MasterDelayedAnimationPlay>& type);

  struct AnimationData {
    static void Describe(TypeBuilder<AnimationData>& type);
    Ref<AnimationPlayer> TargetAnimation_;
    Ref<AnimationClip> AnimationClip_;  // none: the one that the animation has
    float DelayInSeconds_ = 0;
    bool ToggleVisibility_ = false;  // its object is hidden until then
    Event<> OnAnimationStart_, OnAnimationComplete_;
  };

  void PlayAnimations();  // anew
  void PlaySpecificAnimation(int index);  // with its own delay only

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine PlayAll();
  Routine Play(int index);

  bool PlayAutomatically_ = true;
  bool WaitForSceneLoad_ = false;  // begins with the first frame
  float MasterDelay_ = 0;  // seconds before all the others
  bool UseEvents_ = false;  // tells of starts and ends
  std::vector<AnimationData> AnimationsToPlay_;
  RoutineHandle AnimationSequenceCoroutine_;
  bool ReadyToStartAnimations_ = false;
};

enum class YesNo { Yes, No };

struct AnimationData {
  static void Describe(TypeBuilder<AnimationData>& type);
  Ref<AnimationPlayer> animation;
  Ref<AnimationClip> clip;  // none: the one that the animation has
};

// Plays animations one after another before it says that it is done.
class SimpleActionUIElement final : public Component {
 public:
  static void Describe(TypeBuilder<SimpleActionUIElement>& type);

  void StartUIElementAction();
  void SetButtonIsReady(bool value) { ButtonIsReady = value; }
  bool ButtonIsReady = true;

  void OnCreate() override;

 private:
  Routine Act();

  YesNo IsAnimated_ = YesNo::Yes;
  YesNo NeedsToDisableButton_ = YesNo::Yes;  // the button below, when it begins
  std::vector<Ref<SceneObject>> GameObjectsToGetAnimationsFrom_;
  Ref<Button> ButtonToDisable_;
  std::vector<AnimationData> AnimationsToPlay_;
  Event<> OnAnimationEnd_;
  bool WaitForAnimationDuration_ = false;
  float DelayBeforeStart_ = 0, DelayAfterEnd_ = 0, DelayBetweenAnimations_ = 0;  // seconds
};

// Plays the opening animations of a popup one after another, and the closing ones.
class PoUpAction final : public Component {
 public:
  static void Describe(TypeBuilder<PoUpAction>& type);
  void CloseUIElementAction(std::vector<Ref<AnimationPlayer>> animationsToPlay, bool closingAnimations);
  void Close() { CloseUIElementAction(OnDisableAnimationsToPlay_, true); }
  void OnEnable() override;

 private:
  Routine Run(std::vector<Ref<AnimationPlayer>> animations, bool closing);

  std::vector<Ref<AnimationPlayer>> OnEnableAnimationsToPlay_, OnDisableAnimationsToPlay_;
  Event<> OnPopUpEnd_;  // after the closing ones
  Ref<Button> ButtonToDisableWhileClosing_;
};

// Buttons of which one is chosen: each shows it by an animation.
class MultiSelectButtonGroup final : public Component {
 public:
  static void Describe(TypeBuilder<MultiSelectButtonGroup>& type);
  void ButtonGroupClicked(Button& button);
  void PlayOneShotAnimations();
  void OnStart() override;

 private:
  Routine Click(Ref<Button> button);

  YesNo DeselectAllMode_ = YesNo::Yes;  // No: only the former choice is animated back
  YesNo DeselectOtherButtons_ = YesNo::Yes;
  std::string ButtonClickedAnimationName_ = "Select", ButtonDeselectedAnimationName_ = "Deselect";
  bool InvokeActionAtEndOfAnimation_ = true;  // clicks the button once its animation is over
  std::vector<Ref<Button>> Buttons_;
  Ref<Button> CurrentSelectedButton_, DeselectedButton_;
  bool clicking_ = false;  // the group's own click is no new choice
};

// An animation that also plays while the game is paused.
class PlayAnimationUnscaled final : public Component {
 public:
  static void Describe(TypeBuilder<PlayAnimationUnscaled>& type);
  void StartAnimation();
  void StopAnimation();
  void ResumeAnimation();

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  Ref<AnimationPlayer> Animation_;
  float DelayBeforeStart_ = 1;  // seconds of the pause
  float TimeScaleMultiplier_ = 1;  // how fast it plays in a pause
  bool PlayAutomatically_ = true;
  bool IsPlaying_ = false;
  float DelayRemaining_ = 0;
};

}  // namespace Vantor::UI
