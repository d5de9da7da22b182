/*
 * Loads the assets of a season into a shared database and lets components use them by name.
 * FetchRemoteContentAndLoadIntoDatabase empties the dictionaries and fills them asset by asset;
 * the components named "FromDatabase" only look things up there and log an error when they find
 * nothing, so the fetch must have come first. Others load directly by key or reference, without
 * the dictionaries. The actions are offered to data as named operations in each Describe.
 */
#include "framework/files/season_content.h"

#include "engine/data/assets.h"
#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::Utilities {

// Data uses these names, which need not match the members: "sprites" stands for Sprites.
void AssetsDatabase::Describe(TypeBuilder<AssetsDatabase>& type) {
  type.Field("CurrentSeason", &AssetsDatabase::CurrentSeason_)
      .Field("gameObjects", &AssetsDatabase::GameObjects)
      .Field("audioClips", &AssetsDatabase::AudioClips)
      .Field("sprites", &AssetsDatabase::Sprites);
}

// The current season stays as it is; only the assets collected for it are dropped.
void AssetsDatabase::ClearAllDictionaries() {
  GameObjects.Clear();
  AudioClips.Clear();
  Sprites.Clear();
}

// ---- fetching ----

void FetchRemoteContentAndLoadIntoDatabase::Describe(TypeBuilder<FetchRemoteContentAndLoadIntoDatabase>& type) {
  using T = FetchRemoteContentAndLoadIntoDatabase;
  type.Field("assetsDatabase", &T::assetsDatabase_, "AssetsDB")
      .Operation("OnButtonClicked", &T::OnButtonClicked)
      .Operation("LoadSeasonAssets", &T::LoadSeasonAssets);
}

void FetchRemoteContentAndLoadIntoDatabase::OnButtonClicked() {
  // A second load would empty the dictionaries while the first is still filling them.
  if (loading_.Running()) return LogError("Loading operation currently in progress.");
  LoadSeasonAssets();
}

void FetchRemoteContentAndLoadIntoDatabase::LoadSeasonAssets() {
  // The routine gets its own copy of the label, so all keys of one load begin alike, even if the
  // season changes meanwhile.
  StartRoutine(loading_, LoadSeasonAssetsRoutine(assetsDatabase_->SeasonLabel()));
}

Routine FetchRemoteContentAndLoadIntoDatabase::LoadSeasonAssetsRoutine(std::string seasonLabel) {
  // From here until the routine ends, a lookup may miss an asset that is still to come.
  assetsDatabase_->ClearAllDictionaries();
  for (const std::string& address : assets->WithLabel(seasonLabel)) {
    // Each asset is awaited before the next one is requested, so a season may take many frames.
    const Handle<Object> handle = Load<Object>(address);
    while (!handle.Done()) co_await NextFrame();
    Object* object = handle.Result();
    // An address without a result is passed over, and the rest of the season still loads.
    if (!object) continue;
    // The key uses the object's own name, not its address: the label "Season1" and the name "Tree"
    // give "Season1_Tree". Two assets of one kind with the same name clash, and the error then
    // tells the address of the later one.
    const auto add = [&](auto& dictionary, auto* asset) {
      if (!asset) return;
      const bool added = dictionary.Add(seasonLabel + "_" + object->Name(), asset);
      added ? Log(object->Name() + " loaded")
            : LogError(address + " has a name that its season knows already: " + object->Name());
    };
    // A cast to the wrong type gives null, for which `add` does nothing. So each object reaches
    // only the dictionary of its kind, and one that is neither a scene object nor a sprite is left
    // out.
    add(assetsDatabase_->GameObjects, dynamic_cast<SceneObject*>(object));
    add(assetsDatabase_->Sprites, dynamic_cast<Sprite*>(object));
  }
}

// ---- using ----

void InstatiateGOFromDatabase::Describe(TypeBuilder<InstatiateGOFromDatabase>& type) {
  using T = InstatiateGOFromDatabase;
  type.Field("AssetsDatabase", &T::AssetsDatabase_).Field("ObjectName", &T::ObjectName_);
  type.Operation("InstantiateAsset", &T::InstantiateAsset);
}
void InstatiateGOFromDatabase::InstantiateAsset() {
  // The plain name has to go through KeyOf, since the stored keys have the season's label in
  // front.
  const SceneObject* original =
      AssetsDatabase::GetAsset(AssetsDatabase_->KeyOf(ObjectName_), AssetsDatabase_->GameObjects);
  if (!original) return LogError("Object not found in database");
  // Climbs to the topmost object, so the copy is placed under the root of the hierarchy and not
  // under this component's owner. An owner without a parent is itself the root.
  SceneObject* root = &Owner();
  while (root->Parent()) root = root->Parent();
  Instantiate(*original, root);
}

void LoadUISpriteFromDatabase::Describe(TypeBuilder<LoadUISpriteFromDatabase>& type) {
  using T = LoadUISpriteFromDatabase;
  type.Field("AssetsDatabase", &T::AssetsDatabase_)
      .Field("SpriteName", &T::SpriteName_)
      .Field("UISprite", &T::UISprite_);
  type.Operation("LoadAsset", &T::LoadAsset);
}
void LoadUISpriteFromDatabase::LoadAsset() {
  Sprite* sprite = AssetsDatabase::GetAsset(AssetsDatabase_->KeyOf(SpriteName_), AssetsDatabase_->Sprites);
  if (!sprite) return LogError("Sprite not found in database");
  UISprite_->SetSprite(sprite);
}

void LoadAudioClipFromDatabase::Describe(TypeBuilder<LoadAudioClipFromDatabase>& type) {
  using T = LoadAudioClipFromDatabase;
  type.Field("assetsDatabase", &T::assetsDatabase_, "AssetsDB").Field("AudioSource", &T::AudioSource_);
  type.Operation("LoadAsset", &T::LoadAsset);
}
void LoadAudioClipFromDatabase::LoadAsset() {
  SoundClip* clip = AssetsDatabase::GetAsset("Season0_Audio", assetsDatabase_->AudioClips);
  if (!clip) return LogError("Clip not found in database");
  AudioSource_->Clip = clip;
  AudioSource_->Play();
}

void LoadUISpriteFromOnDemandAssets::Describe(TypeBuilder<LoadUISpriteFromOnDemandAssets>& type) {
  using T = LoadUISpriteFromOnDemandAssets;
  type.Field("assetsDatabase", &T::assetsDatabase_, "AssetsDB")
      .Field("AssetKey", &T::AssetKey_)
      .Field("SpriteName", &T::SpriteName_)
      .Field("AssetReferenceSprite", &T::AssetReferenceSprite_)
      .Field("SpriteRenderer", &T::SpriteRenderer_)
      .Operation("LoadAsset", &T::LoadAsset);
}
void LoadUISpriteFromOnDemandAssets::LoadAsset() {
  // With the asset key "Art/Season", season 2 and the sprite name "Tree", this gives
  // "Art/Season2/Tree.png".
  const std::string key = Format("{0}{1}/{2}.png", AssetKey_, assetsDatabase_->CurrentSeason(), SpriteName_);
  // Checked before loading, so that a mistyped key gets a message that shows the whole key.
  if (!assets->Exists(key)) {
    return LogError(Format("Error loading locations: {0} asset key is probably wrong", key));
  }
  Log("Loaded 1 locations");
  Log("Location: " + key);
  // The component may be gone when the sprite arrives. The callback therefore holds a Ref, which
  // it can test, instead of a plain `this`.
  Load<Sprite>(key).WhenDone([self = Ref(this)](const Handle<Sprite>& loaded) {
    if (!self) return;
    if (!loaded.Result()) return LogException(loaded.Error(), "Error loading sprite");
    self->SpriteRenderer_->SetSprite(loaded.Result());
    Log(Format("Season {0} {1} asset was properly loaded", self->assetsDatabase_->CurrentSeason(), self->SpriteName_));
  });
}

void InstantiateGameObjectByAssetReference::Describe(TypeBuilder<InstantiateGameObjectByAssetReference>& type) {
  using T = InstantiateGameObjectByAssetReference;
  type.Field("AssetReference", &T::AssetReference_).Operation("LoadAsset", &T::LoadAsset);
}
void InstantiateGameObjectByAssetReference::LoadAsset() {
  // Neither callback touches the component: the first works on the loaded original alone, and the
  // second carries its own copy of the reference for the message.
  AddressablesManager<SceneObject>::GetAssetByReference(
      AssetReference_,
      [](SceneObject& original) {
        Instantiate(original);
        Log(Format("Object {0} instantiated", original.Name()));
      },
      [reference = AssetReference_](std::exception_ptr error) { LogException(error, reference); });
}

void AddressablesManagerTest::Describe(TypeBuilder<AddressablesManagerTest>& type) {
  using T = AddressablesManagerTest;
  type.Field("Key", &T::Key_)
      .Field("AssetReference", &T::AssetReference_)
      .Field("UISprite", &T::UISprite_)
      .Operation("LoadAsset", &T::LoadAsset);
}

void AddressablesManagerTest::LoadAsset() {
  AddressablesManager<Sprite>::GetAssetByKey(
      Key_,
      [self = Ref(this)](Sprite& sprite) {
        // If the component is gone by now, the sprite is not shown anywhere, but the message is
        // still logged.
        if (self) self->UISprite_->SetSprite(&sprite);
        Log(Format("Object {0} instantiated", sprite.Name()));
      },
      [key = Key_](std::exception_ptr error) { LogException(error, key); });
}

void RestartScene::Describe(TypeBuilder<RestartScene>& type) { type.Operation("Restart", &RestartScene::Restart); }
// The name comes from the scene that is running, so the component needs no setting and works in
// any scene.
void RestartScene::Restart() { scenes->Load(scenes->Active().Name()); }

}  // namespace Ostrel::Nembra::Utilities
