#include "engine/data/register.h"
#include "game/startup/downloads/download_asset_bootstep.h"
#include "game/startup/downloads/downloaded_content.h"
#include "game/startup/downloads/draw_new_sounds_boot_step.h"

template <>
void engine::RegisterFolder<"game/startup/downloads">() {
  using namespace Vantor;
  AtStart(Moment::BeforeFirstScene, &UseDownloadedContent);
  Register<DownloadAssetBootstep>("DownloadAssetBootstep");
  Register<DrawNewSoundsBootStep>("DrawNewSoundsBootStep");
}
