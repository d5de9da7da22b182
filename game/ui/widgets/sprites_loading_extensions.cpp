/*
 * Loads a sprite for an image in the background. The image is hidden and given a request number at
 * once; the answer shows the sprite only if that number is still the latest.
 */
#include "game/ui/widgets/sprites_loading_extensions.h"

#include "engine/log/log.h"
#include "engine/tweens/tween.h"
#include "engine/ui/image.h"
#include "framework/files/addressable_asset_loading_helper.h"

namespace Vantor::UI {

void SpritesLoadingExtensions::LoadAsSprite(const std::string& address, Image& targetImage,
                                            std::function<void(Sprite*)> callback) {
  targetImage.SetEnabled(false);
  const int request = targetImage.BeginRequest();
  const auto show = [=, image = Ref(&targetImage)](Sprite& sprite) {
    // Also drops the answer when the image was destroyed meanwhile.
    if (!image || image->LastRequest() != request) return;
    image->SetSprite(&sprite);
    image->SetEnabled(true);
    image->SetAlpha(0);
    FadeTo(*image, 1, 0.1f).SetEase(Ease::OutCubic).SetUnscaled();
    if (callback) callback(&sprite);
  };
  // After a failure the image stays hidden and the callback is not called.
  AddressableAssetLoadingHelper::LoadAs<Sprite>(address, show, [](const std::string& why) { LogError(why); });
}

}  // namespace Vantor::UI
