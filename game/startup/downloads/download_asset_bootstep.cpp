/*
 * Starts the downloads at boot and holds the boot sequence until their first pass is over. Without
 * an address no manager is registered at all.
 */
#include "game/startup/downloads/download_asset_bootstep.h"

#include "framework/objects/service_locator.h"
#include "game/startup/downloads/download_content_manager.h"

namespace Vantor {

void DownloadAssetBootstep::Describe(TypeBuilder<DownloadAssetBootstep>& type) {
  type.Field("Address", &DownloadAssetBootstep::Address_).Field("PublicKey", &DownloadAssetBootstep::PublicKey_);
}

Routine DownloadAssetBootstep::Run() {
  if (Address_.empty()) co_return;
  const std::shared_ptr<DownloadContentManager> manager = MakeOwned<DownloadContentManager>(Address_, PublicKey_);
  Services().Register(manager);
  // Not awaited, since its loop has no end; the flag below ends the wait instead.
  manager->DownloadRegularly();
  co_await Until([manager] { return manager->FinishedDownloading(); });
}

}  // namespace Vantor
