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

// Starts several animations, each after its own delay, once a common delay is over.
class MasterDelayedAnimationPlay final : public Component {
 public:
  static void Describe(TypeBuilder<MasterDelayedAnimationPlay>& type);

  struct AnimationData {
    static void Describe(TypeBuilder<AnimationData>& type);
    void SetShown(bool on) const;  // if ToggleVisibility
    Ref<AnimationPlayer> TargetAnimation_;
    Ref<AnimationClip> AnimationClip_;  // null: the player's current clip
    float DelayInSeconds_ = 0;
    bool ToggleVisibility_ = false;  // hides the animated object until its animation starts
    Event<> OnAnimationStart_, OnAnimationComplete_;
  };

  void PlayAnimations();  // starts all animations anew
  void PlaySpecificAnimation(int index);  // starts one animation without the common delay

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine PlayAll();
  Routine Play(int index);

  bool PlayAutomatically_ = true;
  bool WaitForSceneLoad_ = false;  // starts in the first frame update instead of OnStart
  float MasterDelay_ = 0;  // common delay in seconds
  bool UseEvents_ = false;  // calls OnAnimationStart and OnAnimationComplete
  std::vector<AnimationData> AnimationsToPlay_;
  RoutineHandle AnimationSequenceCoroutine_;
  bool ReadyToStartAnimations_ = false;
};

enum class YesNo { Yes, No };

struct AnimationData {
  static void Describe(TypeBuilder<AnimationData>& type);
  Ref<AnimationPlayer> animation;
  Ref<AnimationClip> clip;  // null: the player's current clip
};

// Plays animations one after another, then calls OnAnimationEnd.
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
  YesNo NeedsToDisableButton_ = YesNo::Yes;  // disables ButtonToDisable when the animations begin
  YesNo GetsListOfAnimationsFromGameObjectHolder_ = YesNo::Yes;  // also plays GameObjectsToGetAnimationsFrom
  std::vector<Ref<SceneObject>> GameObjectsToGetAnimationsFrom_;
  Ref<Button> ButtonToDisable_;
  std::vector<AnimationData> AnimationsToPlay_;
  Event<> OnAnimationEnd_;
  bool WaitForAnimationDuration_ = false;
  float DelayBeforeStart_ = 0, DelayAfterEnd_ = 0, DelayBetweenAnimations_ = 0;  // seconds
};

// Plays the opening animations of a popup one after another, and later its closing animations.
class PoUpAction final : public Component {
 public:
  static void Describe(TypeBuilder<PoUpAction>& type);
  void CloseUIElementAction(std::vector<Ref<AnimationPlayer>> animationsToPlay, bool closingAnimations);
  void Close() { CloseUIElementAction(OnDisableAnimationsToPlay_, true); }
  void OnEnable() override;

 private:
  Routine Run(std::vector<Ref<AnimationPlayer>> animations, bool closing);

  YesNo IsAnimated_ = YesNo::Yes;  // ignored: empty lists mean the same
  std::vector<Ref<AnimationPlayer>> OnEnableAnimationsToPlay_, OnDisableAnimationsToPlay_;
  Event<> OnPopUpEnd_;  // called after the closing animations
  Ref<Button> ButtonToDisableWhileClosing_;
};

// A group of buttons of which one is selected. Selecting and deselecting are animated.
class MultiSelectButtonGroup final : public Component {
 public:
  static void Describe(TypeBuilder<MultiSelectButtonGroup>& type);
  void ButtonGroupClicked(Button& button);
  void PlayOneShotAnimations();
  void OnStart() override;

 private:
  Routine Click(Ref<Button> button);

  YesNo DeselectAllMode_ = YesNo::Yes;  // No: animates only the button that was selected before
  YesNo DeselectOtherButtons_ = YesNo::Yes;
  std::string ButtonClickedAnimationName_ = "Select", ButtonDeselectedAnimationName_ = "Deselect";
  bool InvokeActionAtEndOfAnimation_ = true;  // clicks the button once its animation is over
  std::vector<Ref<Button>> Buttons_;
  Ref<Button> CurrentSelectedButton_, DeselectedButton_;
  bool clicking_ = false;  // true while the group clicks a button itself, which must not count as a new selection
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
  float DelayBeforeStart_ = 1;  // seconds before it starts, counted during a pause, too
  float TimeScaleMultiplier_ = 1;  // playing speed during a pause
  bool PlayAutomatically_ = true;
  bool IsPlaying_ = false;
  float DelayRemaining_ = 0;
};

}  // namespace Vantor::UI
