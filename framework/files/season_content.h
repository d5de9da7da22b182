#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/sprite.h"
#include "framework/collections/serializable_dictionary.h"
#include "framework/files/addressables_manager.h"

// Assets that change with each season, found by their names. The components are placed in scenes and called by wired
// events.
namespace Ostrel::Nembra::Utilities {

class AssetsDatabase final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AssetsDatabase>& type);

  int CurrentSeason() const { return CurrentSeason_; }
  std::string SeasonLabel() const { return Format("Season{0}", CurrentSeason_); }
  std::string KeyOf(std::string_view name) const { return Format("Season{0}_{1}", CurrentSeason_, name); }
  void ClearAllDictionaries();

  template <class T>
  using Dictionary = SerializableDictionary<std::string, Ref<T>>;

  // Null when the dictionary has no such key, which is logged as an error.
  template <class T>
  static T* GetAsset(const std::string& key, const Dictionary<T>& dictionary) {
    const Ref<T>* found = dictionary.Find(key);
    if (found && *found) return found->Get();
    LogError(Format("Key {0} not found in dictionary {1}", key, NameOf<T>()));
    return nullptr;
  }

  Dictionary<SceneObject> GameObjects;
  Dictionary<SoundClip> AudioClips;
  Dictionary<Sprite> Sprites;

 private:
  int CurrentSeason_ = 0;  // the season's content has a label with this number: "Season2"
};

// Fills the database with all assets that have the season's label.
class FetchRemoteContentAndLoadIntoDatabase final : public Component {
 public:
  static void Describe(TypeBuilder<FetchRemoteContentAndLoadIntoDatabase>& type);
  void OnButtonClicked();
  void LoadSeasonAssets();

 private:
  Routine LoadSeasonAssetsRoutine(std::string seasonLabel);
  Ref<AssetsDatabase> assetsDatabase_;
  RoutineHandle loading_;
};

class InstatiateGOFromDatabase final : public Component {
 public:
  static void Describe(TypeBuilder<InstatiateGOFromDatabase>& type);
  void InstantiateAsset();

 private:
  Ref<AssetsDatabase> AssetsDatabase_;
  std::string ObjectName_;
};

class LoadUISpriteFromDatabase final : public Component {
 public:
  static void Describe(TypeBuilder<LoadUISpriteFromDatabase>& type);
  void LoadAsset();

 private:
  Ref<AssetsDatabase> AssetsDatabase_;
  std::string SpriteName_;
  Ref<Image> UISprite_;
};

class LoadAudioClipFromDatabase final : public Component {
 public:
  static void Describe(TypeBuilder<LoadAudioClipFromDatabase>& type);
  void OnStart() override { LoadAsset(); }
  void LoadAsset();

 private:
  Ref<AssetsDatabase> assetsDatabase_;
  Ref<SoundSource> AudioSource_;
};

// Loads one sprite whose address is made of the key, the season and the name.
class LoadUISpriteFromOnDemandAssets final : public Component {
 public:
  static void Describe(TypeBuilder<LoadUISpriteFromOnDemandAssets>& type);
  void OnStart() override { LoadAsset(); }
  void LoadAsset();

 private:
  Ref<AssetsDatabase> assetsDatabase_;
  std::string AssetKey_;  // the part of the address before the season's number
  std::string SpriteName_;
  std::string AssetReferenceSprite_;  // files may have it; nothing reads it
  Ref<Image> SpriteRenderer_;
};

// Creates a copy of a template in the scene.
class InstantiateGameObjectByAssetReference final : public Component {
 public:
  static void Describe(TypeBuilder<InstantiateGameObjectByAssetReference>& type);
  void LoadAsset();

 private:
  std::string AssetReference_;  // the template's address, alias or GUID
};

// Shows the sprite of a key on an image, to try the key out.
class AddressablesManagerTest final : public Component {
 public:
  static void Describe(TypeBuilder<AddressablesManagerTest>& type);
  void LoadAsset();

 private:
  std::string Key_;
  std::string AssetReference_;  // files may have it; nothing reads it
  Ref<Image> UISprite_;
};

// A list of templates under one name.
struct PrefabHolderSO final : DataAsset {
  static void Describe(TypeBuilder<PrefabHolderSO>& type) { type.Field("Prefabs", &PrefabHolderSO::Prefabs); }
  std::vector<Ref<SceneObject>> Prefabs;
};

struct RestartScene final : Component {
  static void Describe(TypeBuilder<RestartScene>& type);
  void Restart();
};

}  // namespace Ostrel::Nembra::Utilities
