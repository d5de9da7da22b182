#pragma once
#include <map>

#include "engine/routines/task.h"
#include "game/startup/downloads/downloaded_content.h"

namespace Vantor {

// Brings newer content than the game came with. It holds from the next start on, for texts and tables have been read by
// then; where live data alone is new, the hub takes it over.
class DownloadContentManager final : public Object {
 public:
  DownloadContentManager(std::string address, std::string publicKey)
      : address_(std::move(address)), publicKey_(std::move(publicKey)) {}
  const std::string& Name() const override;

  Task<> FollowWhatIsNew();  // never ends
  void UseNewLiveData();  // if there is any: the backend knows it from then on
  bool FinishedDownloading() const { return finishedDownloading_; }  // once all there was has come, or could not

 private:
  Task<> Download();
  Task<std::string> Fetch(std::string address, std::size_t mostBytes);  // throws when it does not come

  std::string address_, publicKey_;
  std::map<std::string, std::string> newLiveData_;  // by the names of the files
  bool finishedDownloading_ = false;
};

}  // namespace Vantor
