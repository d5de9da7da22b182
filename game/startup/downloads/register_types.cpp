#include "engine/data/register.h"
#include "game/startup/downloads/download_asset_bootstep.h"
#include "game/startup/downloads/downloaded_content.h"

template <>
void engine::RegisterFolder<"game/startup/downloads">() {
  using namespace Vantor;
  AtStart(Moment::BeforeFirstScene, &UseDownloadedContent);
  Register<DownloadAssetBootstep>("DownloadAssetBootstep");
}
