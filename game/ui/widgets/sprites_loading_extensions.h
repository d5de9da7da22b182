#pragma once
#include <functional>
#include <string>

#include "engine/ui/sprite.h"
#include "game/names.h"

namespace engine {
class Image;
}  // namespace engine

namespace Vantor::UI {

struct SpritesLoadingExtensions {
  // Hides the image until its sprite is loaded, then fades it in. Only the last load for an image counts.
  static void LoadAsSprite(const std::string& address, Image& targetImage,
                           std::function<void(Sprite*)> callback = nullptr);
};

}  // namespace Vantor::UI
