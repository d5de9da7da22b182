/*
 * Registers this folder's two boot steps and its bundle component under their class names, in the
 * specialisation of RegisterFolder for the folder's path.
 */
#include "engine/data/register.h"
#include "game/startup/downloads/download_asset_bootstep.h"
#include "game/startup/downloads/download_asset_bundle.h"
#include "game/startup/downloads/draw_new_sounds_boot_step.h"

template <>
void engine::RegisterFolder<"game/startup/downloads">() {
  using namespace Vantor;
  Register<DownloadAssetBootstep>("DownloadAssetBootstep");
  Register<DownloadAssetBundle>("DownloadAssetBundle");
  Register<DrawNewSoundsBootStep>("DrawNewSoundsBootStep");
}
