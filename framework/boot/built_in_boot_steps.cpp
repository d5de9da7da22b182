/*
 * Holds the steps that set up what the game needs before its first scene: services, event
 * providers, global variables, copied prefabs and the main camera. They share state through the
 * service registry, so the step that initializes it must run before the one that registers the
 * event locator. The steps that copy a prefab have a content check that reports a missing one,
 * because their Run dereferences it.
 */
#include "framework/boot/built_in_boot_steps.h"

#include "engine/audio/sound_source.h"
#include "engine/cameras/camera_director.h"
#include "engine/log/log.h"
#include "engine/rendering/camera.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "framework/boot/scene_loader.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/event_provider_locator.h"
#include "framework/menus/menu.h"
#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::GameCore {

// The services are looked up in the scenes, so the objects that provide them must exist before
// this step runs.
Routine InitializeServiceLocatorBootStep::Run() {
  ServiceLocator::Initialize();
  ServiceLocator& services = Services();
  services.Register<ISceneLoader>(scenes->FindAny<ISceneLoader>());
  services.Register<IMenuOpener>(scenes->FindAny<MenuOpener>());
  services.Register<ITimeScaleManager>(scenes->FindAny<TimeScaleManager>());
  co_return;
}

Routine InitializeEventProviderLocatorBootStep::Run() {
  auto locator = std::make_shared<EventProviderLocator>();
  // Registered before it is filled, so the locator can already be found through Services() while
  // the providers are added.
  Services().Register(locator);
  locator->RegisterAllMarked();
  // Holds back the end of this step, and so the start of the next one in the sequence, until the
  // next frame.
  co_await NextFrame();
}

void CreateGlobalGameVariablesBootStep::Describe(TypeBuilder<CreateGlobalGameVariablesBootStep>& type) {
  type.Field("Variables", &CreateGlobalGameVariablesBootStep::Variables_)
      .Field("AdvancedVariables", &CreateGlobalGameVariablesBootStep::AdvancedVariables_);
}

Routine CreateGlobalGameVariablesBootStep::Run() {
  for (const auto& collection : Variables_) collection->CreateGlobalVariables();
  for (const auto& collection : AdvancedVariables_) collection->CreateGlobalVariables();
  try {
    if (PostRunAction) PostRunAction();
  } catch (...) {
    // An error in the action is only logged and the boot goes on, whereas one thrown while the
    // variables are created leaves this step and fails the boot.
    LogException(std::current_exception(), "PostRunAction");
  }
  co_return;
}

void InstantiatePrefabBootStep::Describe(TypeBuilder<InstantiatePrefabBootStep>& type) {
  type.Field("Prefab", &InstantiatePrefabBootStep::Prefab_);
}

void InstantiatePrefabBootStep::CheckContent(const Reader& reader) const {
  if (!Prefab_) reader.Complain("Prefab must be assigned!");
}

Routine InstantiatePrefabBootStep::Run() {
  Instantiate(*Prefab_);
  co_return;
}

void InitializeMainCameraBootStep::Describe(TypeBuilder<InitializeMainCameraBootStep>& type) {
  type.Field("MainCameraPrefab", &InitializeMainCameraBootStep::MainCameraPrefab_);
}

// Returns true when it has reported a missing component, so that calls can be chained with || to
// stop at the first complaint.
template <class T>
static bool Complains(const SceneObject& prefab, const Reader& reader) {
  if (prefab.Find<T>()) return false;
  reader.Complain(Format("Prefab is missing the required component \"{0}\"", NameOf<T>()));
  return true;
}

void InitializeMainCameraBootStep::CheckContent(const Reader& reader) const {
  if (!MainCameraPrefab_) return reader.Complain("Prefab must be assigned!");
  const SceneObject& prefab = *MainCameraPrefab_;
  // A prefab that lacks both the Camera and the SoundListener is reported for the Camera alone;
  // the other shows up once that is solved.
  Complains<Camera>(prefab, reader) || Complains<CameraDirector>(prefab, reader) ||
      Complains<SoundListener>(prefab, reader);
}

Routine InitializeMainCameraBootStep::Run() {
  // The copy is kept, not the prefab, so a later change of scenes leaves this camera in place.
  scenes->KeepAcrossScenes(Instantiate(*MainCameraPrefab_));
  co_return;
}

}  // namespace Ostrel::Nembra::GameCore
