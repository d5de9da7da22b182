#pragma once
#include <functional>
#include <vector>

#include "engine/audio/sound_clip.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/startup/downloads/downloaded_content.h"

namespace Vantor {

// Keeps the bundles that were downloaded for this start.
struct DownloadContentHandler {
  enum class TypeWanted { UNKNOWN, GAMEOBJECT, TEXTURE2D, AUDIOCLIP };
  using Callback = std::function<void(Object* asset, TypeWanted type)>;  // null if nothing could be loaded

  std::vector<DownloadContent> DownloadContentList;  // in the order of the signed list

  static TypeWanted CheckAssetBundleLoadType(const Object* asset);  // null is UNKNOWN
  // Puts a copy of a template at the world's origin. Pictures and sounds only lie ready.
  static void ActionWantedToAssetBundleLoad(Object* asset, TypeWanted type);
  static void InstantiateGameObjectFromAssetBundle(const SceneObject& original);
  static void ApplyImportedSpriteFromAssetBundle(const Sprite&) {}
  static void ApplyImportedAudioClipFromAssetBundle(const SoundClip&) {}
};

}  // namespace Vantor
