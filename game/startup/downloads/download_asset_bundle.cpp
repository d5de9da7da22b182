/*
 * Gets one signed bundle, from the data folder if that copy can still be used and else from the
 * web, and puts its first asset to use. Download fills Clips and passes the first one to Use,
 * which shows pictures and plays sounds itself and leaves templates to DownloadContentHandler.
 * LoadAssetBundle takes the same path and then reports to a callback.
 */
#include "game/startup/downloads/download_asset_bundle.h"

#include "engine/log/log.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"

namespace Vantor {

void DownloadAssetBundle::Describe(TypeBuilder<DownloadAssetBundle>& type) {
  type.Field("Image", &DownloadAssetBundle::Image_)
      .Field("AudioSource", &DownloadAssetBundle::AudioSource_)
      .Field("URL", &DownloadAssetBundle::URL_)
      .Field("PublicKey", &DownloadAssetBundle::PublicKey_)
      .Field("BundleName", &DownloadAssetBundle::BundleName_)
      .Field("BundleID", &DownloadAssetBundle::BundleID_);
}

static std::filesystem::path& LatestFile() {
  static std::filesystem::path file;
  return file;
}

Task<> DownloadAssetBundle::Download() {
  const std::filesystem::path file = DataFolder() / "bundles" / Format("{0}{1}.json", BundleName_, BundleID_);
  LatestFile() = file;
  std::vector<DownloadContent> bundle = DownloadedContent::Load(file).Use(PublicKey_);
  try {
    if (bundle.empty()) {  // what is kept may be for another build of the game
      // With nothing given as kept, the list is taken whatever its number.
      const DownloadedContent fetched = co_await DownloadedContent::Fetch(URL_, PublicKey_, {});
      bundle = fetched.Use(PublicKey_);
      // Comes after Use, so a failed write is logged but the bundle still counts.
      fetched.Keep(file);
    }
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    LogError(error.what(), this);
  }
  // Also reached after a failed fetch: Clips is then empty, and Use gets null, which counts as
  // UNKNOWN and is logged.
  Clips.clear();
  for (const DownloadContent& content : bundle)
    Clips.insert(Clips.end(), content.ContentArray.begin(), content.ContentArray.end());
  Use(Clips.empty() ? nullptr : Clips.front().Get());
}

// By the time the callback runs, Download has already shown, played or placed the asset.
Task<> DownloadAssetBundle::LoadAssetBundle(DownloadContentHandler::Callback callback, std::string /*name*/) {
  co_await Download();
  Object* const first = Clips.empty() ? nullptr : Clips.front().Get();
  callback(first, DownloadContentHandler::CheckAssetBundleLoadType(first));
}

void DownloadAssetBundle::Use(Object* asset) {
  const TypeWanted type = DownloadContentHandler::CheckAssetBundleLoadType(asset);
  if (type == TypeWanted::TEXTURE2D) {
    Image_->SetFill(FillMethod::None);
    Image_->SetKeepsShape(true);
    Image_->SetSprite(dynamic_cast<Sprite*>(asset));
  }
  if (type == TypeWanted::AUDIOCLIP) {
    AudioSource_->Clip = dynamic_cast<SoundClip*>(asset);
    AudioSource_->Play();
  }
  DownloadContentHandler::ActionWantedToAssetBundleLoad(asset, type);
}

void DownloadAssetBundle::ClearOldData() {
  std::error_code none;  // there may be no such file
  std::filesystem::remove(LatestFile(), none);
}

}  // namespace Vantor
