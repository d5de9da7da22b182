/*
 * Sorts a loaded asset by its runtime type and acts on the result: templates are placed in the
 * world, unknown assets logged, pictures and sounds left to the caller.
 */
#include "game/startup/downloads/download_content_handler.h"

#include "engine/log/log.h"

namespace Vantor {

DownloadContentHandler::TypeWanted DownloadContentHandler::CheckAssetBundleLoadType(const Object* asset) {
  // A cast of null gives null, so a null asset passes all three tests.
  if (dynamic_cast<const SceneObject*>(asset)) return TypeWanted::GAMEOBJECT;
  if (dynamic_cast<const Sprite*>(asset)) return TypeWanted::TEXTURE2D;
  if (dynamic_cast<const SoundClip*>(asset)) return TypeWanted::AUDIOCLIP;
  return TypeWanted::UNKNOWN;
}

void DownloadContentHandler::ActionWantedToAssetBundleLoad(Object* asset, TypeWanted type) {
  if (type == TypeWanted::UNKNOWN) LogError("Unknown Asset we need to create a new case");
  // The type must have been found for this very asset: GAMEOBJECT then means a SceneObject that is
  // not null, as the reference cast needs.
  if (type == TypeWanted::GAMEOBJECT) InstantiateGameObjectFromAssetBundle(dynamic_cast<SceneObject&>(*asset));
}

void DownloadContentHandler::InstantiateGameObjectFromAssetBundle(const SceneObject& original) {
  Instantiate(original, Vec3(0), NoRotation);
}

}  // namespace Vantor
