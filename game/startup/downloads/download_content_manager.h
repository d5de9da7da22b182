#pragma once
#include <map>

#include "game/startup/downloads/download_content_handler.h"

namespace Vantor {

// Downloads newer content than the game came with. What is there during the start counts at once, all else from the
// next start on. If only live data is new, the hub can switch to it.
class DownloadContentManager final : public Object {
 public:
  DownloadContentManager(std::string address, std::string publicKey)
      : address_(std::move(address)), publicKey_(std::move(publicKey)) {}
  const std::string& Name() const override;

  Task<> DownloadRegularly();  // runs until the game ends
  void UseNewLiveData();  // makes the service in the game read the new live data, if there is any
  // Downloads further bundles, each from the address of its signed list, and gives the first asset of the last one.
  Task<> LoadAssetBundle(Vantor::DownloadContentHandler::Callback callback, std::vector<std::string> urls);
  void ClearOldData() {}
  // True after the first check, successful or not. The downloaded content is in use then.
  bool FinishedDownloading() const { return finishedDownloading_; }

  Vantor::DownloadContentHandler DownloadContentHandler;

 private:
  Task<> Download();
  void UseDownloadedContent();

  std::string address_, publicKey_;
  std::map<std::string, std::string> newLiveData_;  // contents by file name
  bool finishedDownloading_ = false;
};

}  // namespace Vantor
