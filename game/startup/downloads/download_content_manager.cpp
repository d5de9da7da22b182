/*
 * Looks for newer content, with an hour's pause between passes. Each pass stores what it finds in
 * one file. The first pass then puts the stored content to use, new or old; later ones only set
 * changed live data aside in newLiveData_, where it waits for UseNewLiveData. finishedDownloading_
 * separates the two phases and also releases the boot step.
 */
#include "game/startup/downloads/download_content_manager.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"
#include "services/local/local_service.h"

namespace Vantor {

const std::string& DownloadContentManager::Name() const {
  static const std::string name = "Download of new content";
  return name;
}

static std::filesystem::path KeptContent() { return DataFolder() / "downloads.json"; }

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
    if (!finishedDownloading_) UseDownloadedContent();
    // Set after the content is in use, because the boot step lets loading go on as soon as it is
    // true.
    finishedDownloading_ = true;
  }
}

void DownloadContentManager::UseNewLiveData() {
  // Without a running service the data stays in newLiveData_ for a later call.
  if (newLiveData_.empty() || !LocalService::Running()) return;
  for (const auto& [name, content] : std::exchange(newLiveData_, {})) ReplaceAsset(name, content);
  LocalService::Running()->ReloadCatalogue();
}

// Returns the changed live data. None if texts or tables have changed, too: then all of it must change together, at the
// next start.
static std::map<std::string, std::string> NewLiveData(const SignedList& list, const DownloadedContent& found) {
  std::map<std::string, std::string> changed;
  for (std::size_t i = 0; i < found.Files.size(); ++i) {
    const std::string& name = list.Files[i].Name;
    // Unchanged texts and tables are skipped before the folder test, so only real changes to them
    // empty the result.
    if (ReadAsset(name) == found.Files[i]) continue;
    if (!name.starts_with("services/")) return {};
    changed[name] = found.Files[i];
  }
  return changed;
}

Task<> DownloadContentManager::Download() {
  const DownloadedContent found =
      co_await DownloadedContent::Fetch(address_, publicKey_, DownloadedContent::Load(KeptContent()));
  if (found.Letter.empty()) co_return;
  found.Keep(KeptContent());
  // Fetch returns a letter only after reading its list with this same key, so the optional has a
  // value here.
  if (finishedDownloading_) newLiveData_ = NewLiveData(*SignedList::Read(found.Letter, publicKey_), found);
}

Task<> DownloadContentManager::LoadAssetBundle(Vantor::DownloadContentHandler::Callback callback,
                                               std::vector<std::string> urls) {
  Ref<Object> last;
  for (const std::string& url : urls) {
    // A failure costs only this address: if the second of three fails, the first and third still
    // count.
    try {
      const DownloadedContent found = co_await DownloadedContent::Fetch(url, publicKey_, {});
      for (const DownloadContent& bundle : found.Use(publicKey_)) {
        DownloadContentHandler.DownloadContentList.push_back(bundle);
        if (!bundle.ContentArray.empty()) last = bundle.ContentArray.front();
      }
    } catch (const Cancelled&) {
      throw;
    } catch (const std::exception& error) {
      LogError(error.what());
    }
  }
  callback(last.Get(), DownloadContentHandler.CheckAssetBundleLoadType(last.Get()));
}

void DownloadContentManager::UseDownloadedContent() {
  // An exception must not leave this method, or DownloadRegularly would end before it sets
  // finishedDownloading_ and the boot step would go on waiting.
  try {
    auto& bundles = DownloadContentHandler.DownloadContentList;
    bundles = DownloadedContent::Load(KeptContent()).Use(publicKey_);
    if (bundles.empty() || bundles.back().ContentArray.empty()) return;
    Object* const last = bundles.back().ContentArray.front().Get();
    DownloadContentHandler.ActionWantedToAssetBundleLoad(last, DownloadContentHandler.CheckAssetBundleLoadType(last));
  } catch (const std::exception&) {
    LogException(std::current_exception(), "Downloaded content");
  }
}

}  // namespace Vantor
