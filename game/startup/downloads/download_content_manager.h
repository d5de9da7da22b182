#pragma once
#include <map>

#include "engine/routines/task.h"
#include "game/startup/downloads/downloaded_content.h"

namespace Vantor {

// Downloads newer content than the game came with. Texts and tables are only read during a start, so new content is
// used from the next start on. If only live data is new, the hub can switch to it at once.
class DownloadContentManager final : public Object {
 public:
  DownloadContentManager(std::string address, std::string publicKey)
      : address_(std::move(address)), publicKey_(std::move(publicKey)) {}
  const std::string& Name() const override;

  Task<> DownloadRegularly();  // runs until the game ends
  void UseNewLiveData();  // makes the service in the game read the new live data, if there is any
  bool FinishedDownloading() const { return finishedDownloading_; }  // true after the first check, successful or not

 private:
  Task<> Download();
  Task<std::string> Fetch(std::string address, std::size_t mostBytes);  // throws if the download fails

  std::string address_, publicKey_;
  std::map<std::string, std::string> newLiveData_;  // contents by file name
  bool finishedDownloading_ = false;
};

}  // namespace Vantor
