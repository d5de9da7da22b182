#include "game/startup/expo_title_lifetime.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "framework/objects/service_locator.h"
#include "game/hub/land_of_next_run.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/sky/lighting_properties_manager.h"

namespace Vantor::Expo {

void ExpoTitleLifetime::Describe(TypeBuilder<ExpoTitleLifetime>& type) {
  type.Field("Theme", &ExpoTitleLifetime::Theme_)
      .Field("TitleAnimator", &ExpoTitleLifetime::TitleAnimator_)
      .Field("Pause", &ExpoTitleLifetime::Pause_)
      .Operation("StartTitle", &ExpoTitleLifetime::StartTitle)
      .Operation("ChangeToIdleAnimation", &ExpoTitleLifetime::ChangeToIdleAnimation);
}

// Without an account, as in a sample, the authored runner stays.
void ExpoTitleLifetime::OnCreate() {
  const auto* const chosen = ServiceLocator::Find<IChosenRunner>();
  const Ref<SceneObject> looks = chosen ? chosen->BodyTemplate() : nullptr;
  if (!looks) return;
  SceneObject& sample = TitleAnimator_->Owner();
  TitleAnimator_ = Instantiate(*looks, sample.Parent()).FindInChildren<Animator>();
  Destroy(&sample);
}

void ExpoTitleLifetime::OnEnable() {
  const Ref<SegmentTheme> land = Hub::LandOfNextRun::Find();
  renderer->SetTheme(land ? land->Colours() : Theme_);
  if (auto* const sky = Sky::LightingPropertiesManager::Instance()) {
    sky->OnThemeChanged(land);
    sky->ForceStopAllTransitions();
  }
  ChangeToIdleAnimation();
}

void ExpoTitleLifetime::ChangeToIdleAnimation() {
  waiting_.Stop();
  StartRoutine(waiting_, PassTheTime());
}

Routine ExpoTitleLifetime::PassTheTime() {
  static constexpr const char* moves[] = {"IdleA", "IdleB", "IdleD"};  // each returns to the standing pose
  TitleAnimator_->Play("IdleBase");
  for (int i = 0;; ++i) {
    co_await Seconds(i == 0 ? 1 : Pause_);
    TitleAnimator_->Play(moves[i % std::size(moves)]);
  }
}

void ExpoTitleLifetime::StartTitle() {
  waiting_.Stop();
  StartRoutine(RunAhead());
}

// Usually the hub replaces the title before his second step. On slow devices he runs on.
Routine ExpoTitleLifetime::RunAhead() {
  constexpr float PushOff = 0.8f;  // seconds until he pushes off
  constexpr float Most = 11, Gain = 14;  // top speed in m/s, and acceleration in m/s²
  TitleAnimator_->Play("RunStartIntro");
  co_await Seconds(PushOff);
  for (float speed = 0;; speed = std::min(speed + Gain * Time::Delta(), Most)) {
    Owner().SetPosition(Owner().Position() + Owner().Forward() * speed * Time::Delta());
    co_await NextFrame();
  }
}

void ExpoTitleLifetime::OnLateUpdate() { renderer->DrawBlob({.Ground = TitleAnimator_->Owner().Position()}); }

}  // namespace Vantor::Expo
