/*
 * Creates the object with the video service during boot, keeps it across scenes and waits until
 * its initialization has ended.
 */
#include "game/ads/initialize_applovin_boot_step.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "framework/objects/part_of.h"
#include "game/ads/applovin_initializer.h"

namespace Vantor::Ads {

void InitializeApplovinBootStep::Describe(TypeBuilder<InitializeApplovinBootStep>& type) {
  type.Field("ApplovinPrefab", &InitializeApplovinBootStep::ApplovinPrefab_);
}

Routine InitializeApplovinBootStep::Run() {
  SceneObject& object = Instantiate(*ApplovinPrefab_);
  object.SetName("[Applovin Manager]");
  scenes->KeepAcrossScenes(object);
  auto& videos = PartOf<ApplovinInitializer>(object);
  const Task<> start = videos.Initialize();
  co_await Until([start] { return start.Done(); });
  // The error is logged and not thrown again, so the boot goes on. Registration follows in either
  // case, but never before Initialize is done.
  if (const std::exception_ptr error = start.Error()) LogException(error, "Starting the videos");
  Services().Register(&videos);
}

}  // namespace Vantor::Ads
