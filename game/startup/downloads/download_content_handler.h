#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/startup/downloads/downloaded_content.h"

namespace Vantor {

// Keeps the bundles that were downloaded for this start.
struct DownloadContentHandler {
  enum class TypeWanted { UNKNOWN, GAMEOBJECT, TEXTURE2D, AUDIOCLIP };

  std::vector<DownloadContent> DownloadContentList;  // in the order of the signed list

  static TypeWanted CheckAssetBundleLoadType(const Object* asset);  // null is UNKNOWN
  // Puts a copy of a template at the world's origin. Pictures and sounds only lie ready.
  static void ActionWantedToAssetBundleLoad(Object* asset, TypeWanted type);
};

}  // namespace Vantor
