/*
 * Registers the folder's components and data assets under text names, and gives the engine the
 * functions that clear static state at a reset.
 */
#include "engine/data/register.h"
#include "framework/files/addressables_manager.h"
#include "framework/files/addressables_proxy.h"
#include "framework/files/game_objects_holder.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/files/remote_config_value.h"
#include "framework/files/remote_configuration_data.h"
#include "framework/files/season_content.h"

template <>
void engine::RegisterFolder<"framework/files">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  AtReset(&AddressablesProxy::SubsystemRegistrationInit);
  // The engine gets the name as a text of its own, so a class can be renamed in C++ while data
  // goes on using the old text.
  Register<CoroutineLauncherComponent>("CoroutineLauncherComponent");
  Register<AssetsDatabase>("AssetsDatabase");
  Register<FetchRemoteContentAndLoadIntoDatabase>("FetchRemoteContentAndLoadIntoDatabase");
  Register<InstatiateGOFromDatabase>("InstatiateGOFromDatabase");
  Register<LoadUISpriteFromDatabase>("LoadUISpriteFromDatabase");
  Register<LoadAudioClipFromDatabase>("LoadAudioClipFromDatabase");
  Register<LoadUISpriteFromOnDemandAssets>("LoadUISpriteFromOnDemandAssets");
  Register<InstantiateGameObjectByAssetReference>("InstantiateGameObjectByAssetReference");
  Register<AddressablesManagerTest>("AddressablesManagerTest");
  Register<PrefabHolderSO>("PrefabHolderSO");
  Register<RestartScene>("RestartScene");
  Register<GameObjectsHolder>("GameObjectsHolder");
  Register<RemoteConfigurationData>("RemoteConfigurationData");
  // Static settings would otherwise outlive the reset and hide the file's content from the next
  // start. Forget also tries once more to write what the disk has refused.
  AtReset(&PlayerPrefsPlus::Forget);
  AtReset(&RemoteConfig::RemoteConfigValueAttribute::ResetStatics);
}
