/*
 * Makes the two measuring components known to the engine and, in developer runs only, puts both on
 * one object that stays when scenes change.
 */
#include "engine/data/register.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"
#include "game/platform/developer.h"
#include "tools/measuring/frame_rate_recorder.h"
#include "tools/measuring/profile_recorder.h"

static void StartMeasuring() {
  using namespace Vantor::Tools;
  if (!Vantor::IsDeveloper()) return;
  engine::SceneObject& measuring = engine::world->Create("Measuring");
  engine::scenes->KeepAcrossScenes(measuring);
  measuring.Add<FrameRateRecorder>();
  // The debug menu switches this one on.
  measuring.Add<RecordProfileToFileBehaviour>([](auto& profile) { profile.SetEnabled(false); });
}

template <>
void engine::RegisterFolder<"tools/measuring">() {
  using namespace Vantor::Tools;
  Register<FrameRateRecorder>("FrameRateRecorder");
  Register<RecordProfileToFileBehaviour>("RecordProfileToFileBehaviour");
  // StartMeasuring dereferences engine::world and engine::scenes, so it is handed over to run at
  // that moment instead of being called here.
  AtStart(Moment::AfterFirstScene, StartMeasuring);
}
