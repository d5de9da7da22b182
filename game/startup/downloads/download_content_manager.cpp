#include "game/startup/downloads/download_content_manager.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "engine/web/web.h"
#include "services/local/local_service.h"

namespace Vantor {

const std::string& DownloadContentManager::Name() const {
  static const std::string name = "Download of new content";
  return name;
}

Task<> DownloadContentManager::DownloadRegularly() {
  constexpr double Pause = 3600;  // seconds
  for (;; co_await RealSeconds(Pause)) {
    try {
      co_await Download();
    } catch (const Cancelled&) {
      throw;
    } catch (const std::exception& error) {  // the game runs without new content
      LogWarning(std::string("[Download] ") + error.what());
    }
    finishedDownloading_ = true;
  }
}

Task<std::string> DownloadContentManager::Fetch(std::string address, std::size_t mostBytes) {
  const WebAnswer answer = co_await AskWeb({.Address = address, .Seconds = 30, .MostBytes = mostBytes});
  if (answer.Status != 200)
    throw NotFound("Error on the get request at: " + address + " " +
                   (answer.Status ? std::to_string(answer.Status) : answer.Trouble));
  co_return answer.Body;
}

void DownloadContentManager::UseNewLiveData() {
  if (newLiveData_.empty() || !LocalService::Running()) return;
  for (const auto& [name, content] : std::exchange(newLiveData_, {})) ReplaceAsset(name, content);
  LocalService::Running()->ReloadCatalogue();
}

// Returns the changed live data. None if texts or tables have changed, too: then all of it must change together, at the
// next start.
static std::map<std::string, std::string> NewLiveData(const DownloadContentList& list, const DownloadedContent& found) {
  std::map<std::string, std::string> changed;
  for (std::size_t i = 0; i < found.Files.size(); ++i) {
    const std::string& name = list.Files[i].Name;
    if (ReadAsset(name) == found.Files[i]) continue;
    if (!name.starts_with("services/")) return {};
    changed[name] = found.Files[i];
  }
  return changed;
}

Task<> DownloadContentManager::Download() {
  constexpr std::size_t LongestList = 64 << 10, LongestFile = 4 << 20, MostFiles = 100;
  DownloadedContent found{.Letter = co_await Fetch(address_, LongestList)};
  const DownloadedContent kept = DownloadedContent::Load();
  if (found.Letter == kept.Letter) co_return;
  const auto list = DownloadContentList::Read(found.Letter, publicKey_);
  const auto former = kept.Letter.empty() ? std::nullopt : DownloadContentList::Read(kept.Letter, publicKey_);
  if (!list || (former && former->Number >= list->Number)) co_return;
  if (list->Files.size() > MostFiles || !list->IsForThisBuild()) {
    LogWarning("[Download] The new content is not for this build of the game");
    co_return;
  }

  const std::string folder = address_.substr(0, address_.rfind('/') + 1);
  for (const DownloadContent& file : list->Files)
    found.Files.push_back(co_await Fetch(folder + file.Name, LongestFile));
  if (!found.IsAsListed(*list)) throw FormatError("The files are not as their list says");
  found.Keep();
  newLiveData_ = NewLiveData(*list, found);
}

}  // namespace Vantor
