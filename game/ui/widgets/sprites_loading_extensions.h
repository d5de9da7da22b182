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
  // Hides the image until its sprite is there and fades it in. A later load for the same image wins.
  static void LoadAsSprite(const std::string& address, Image& targetImage,
                           std::function<void(Sprite*)> callback = nullptr);
};

}  // namespace Vantor::UI
