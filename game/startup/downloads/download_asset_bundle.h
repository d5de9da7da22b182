#pragma once
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/ui/image.h"
#include "game/startup/downloads/download_content_handler.h"

namespace Vantor {

// Downloads a bundle once, keeps it in the data folder, and uses its first asset: a template is placed at the world's
// origin, a picture shown, a sound played.
class DownloadAssetBundle final : public Component {
 public:
  using TypeWanted = DownloadContentHandler::TypeWanted;
  static void Describe(TypeBuilder<DownloadAssetBundle>& type);
  void OnStart() override { Download(); }

  Task<> Download();
  Task<> LoadAssetBundle(DownloadContentHandler::Callback callback, std::string name);  // `name` is not used
  static void ClearOldData();  // deletes the kept bundle of the component that has started last

  std::vector<Ref<Object>> Clips;  // all assets of the bundle

 private:
  void Use(Object* asset);

  Ref<engine::Image> Image_;
  Ref<SoundSource> AudioSource_;
  std::string URL_;  // address of the signed list that names the bundle's files
  std::string PublicKey_;  // checks the signature of the list
  std::string BundleName_;  // with BundleID, the name under which the bundle is kept
  int BundleID_ = 0;
};

}  // namespace Vantor
