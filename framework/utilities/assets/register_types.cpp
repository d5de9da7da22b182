/*
 * Registers the classes of this folder, each under a string spelled like the class. They are
 * listed by hand in a specialization of RegisterFolder chosen by the folder's path, so a new class
 * needs a line of its own here.
 */
#include "engine/data/register.h"
#include "framework/utilities/assets/season_content.h"

template <>
void engine::RegisterFolder<"framework/utilities/assets">() {
  using namespace Ostrel::Nembra::Utilities;
  Register<CoroutineLauncherComponent>("CoroutineLauncherComponent");
  Register<AssetsDatabase>("AssetsDatabase");
  Register<FetchRemoteContentAndLoadIntoDatabase>("FetchRemoteContentAndLoadIntoDatabase");
  Register<InstatiateGOFromDatabase>("InstatiateGOFromDatabase");
  Register<LoadUISpriteFromDatabase>("LoadUISpriteFromDatabase");
  Register<LoadAudioClipFromDatabase>("LoadAudioClipFromDatabase");
  Register<LoadUISpriteFromOnDemandAssets>("LoadUISpriteFromOnDemandAssets");
  Register<InstantiateGameObjectByAssetReference>("InstantiateGameObjectByAssetReference");
  Register<PrefabHolderSO>("PrefabHolderSO");
  Register<RestartScene>("RestartScene");
}
