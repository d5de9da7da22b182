/*
 * Sets up the runner and the light of the title screen and follows the active scene. OnCreate
 * swaps in the chosen runner first, so that later calls work on the animator of the new body. The
 * integer "IntroState" drives that animator: a switch to this scene sets Idle or BackFromRun,
 * StartTitle sets Start. RunCompleted must therefore be set before the title becomes active again.
 */
#include "game/startup/expo_title_lifetime.h"

#include "engine/animation/animator_controller.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "framework/objects/service_locator.h"
#include "game/hub/land_of_next_run.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/startup/expo_scene_swap.h"

namespace Vantor::Expo {

void ExpoTitleLifetime::Describe(TypeBuilder<ExpoTitleLifetime>& type) {
  type.Field("Theme", &ExpoTitleLifetime::Theme_)
      .Field("TitleAnimator", &ExpoTitleLifetime::TitleAnimator_)
      .Field("SceneLight", &ExpoTitleLifetime::SceneLight_)
      .Operation("StartTitle", &ExpoTitleLifetime::StartTitle)
      .Operation("ChangeToIdleAnimation", &ExpoTitleLifetime::ChangeToIdleAnimation);
}

// Without an account, as in a sample, the authored runner stays.
void ExpoTitleLifetime::OnCreate() {
  const auto* const chosen = ServiceLocator::Find<IChosenRunner>();
  const Ref<SceneObject> looks = chosen ? chosen->BodyTemplate() : nullptr;
  if (!looks) return;
  SceneObject& sample = TitleAnimator_->Owner();
  // Taken from the sample before TitleAnimator_ is overwritten, because the new body must run the
  // title's own controller with its "IntroState".
  const Ref<AnimatorController> moves = TitleAnimator_->Controller();
  TitleAnimator_ = Instantiate(*looks, sample.Parent()).FindInChildren<Animator>();
  TitleAnimator_->SetController(moves);
  Destroy(&sample);
}

void ExpoTitleLifetime::OnEnable() {
  const Ref<SegmentTheme> land = Hub::LandOfNextRun::Find();
  renderer->SetTheme(land ? land->Colours() : Theme_);
  if (auto* const sky = Sky::LightingPropertiesManager::Instance()) {
    sky->OnThemeChanged(land);
    // Must follow OnThemeChanged, or transitions begun by it would go on.
    sky->ForceStopAllTransitions();
  }
}

// Values of the animator's "IntroState".
enum { Idle, Start, BackFromRun };

void ExpoTitleLifetime::OnStart() {
  scenes->ActiveChanged.Add(this, &ExpoTitleLifetime::OnActiveSceneChanged);
  // The event tells only of later changes, so the present scene is passed by hand.
  OnActiveSceneChanged(nullptr, &scenes->Active());
}

void ExpoTitleLifetime::OnActiveSceneChanged(Scene*, Scene* now) {
  const bool isHere = now == Owner().Scene();
  if (isHere) TitleAnimator_->SetInteger("IntroState", ExpoSceneSwap::RunCompleted ? BackFromRun : Idle);
  SceneLight_->SetEnabled(isHere);
}

Task<> ExpoTitleLifetime::StartTitle() {
  TitleAnimator_->SetInteger("IntroState", Start);
  // Gives the animator a frame to take up the new state; otherwise the test below could pass at
  // once on the old one.
  co_await NextFrame();
  co_await Until([this, body = TitleAnimator_->LayerIndex("Body")] {
    // A time of 0.5 is halfway through the state and 1 its end, so this waits for one full play
    // outside a transition.
    return !TitleAnimator_->InTransition(body) && TitleAnimator_->CurrentState(body).NormalizedTime > 1;
  });
}

void ExpoTitleLifetime::ChangeToIdleAnimation() { TitleAnimator_->SetInteger("IntroState", Idle); }

void ExpoTitleLifetime::OnLateUpdate() { renderer->DrawBlob({.Ground = TitleAnimator_->Owner().Position()}); }

}  // namespace Vantor::Expo
