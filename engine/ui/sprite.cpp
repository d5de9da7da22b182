/*
 * Draws a picture file through the painter's atlas, asking for it at the width in pixels at which
 * it will appear.
 */
#include "engine/ui/sprite.h"

#include <cmath>

#include "engine/storage/paths.h"
#include "engine/ui/painter.h"

namespace engine {

void Sprite::Describe(TypeBuilder<Sprite>& type) {
  type.Field("File", &Sprite::file_).Field("Size", &Sprite::size_).Field("Sign", &Sprite::sign_);
}

void Sprite::Draw(Painter& painter, const Rect& place, Colour colour) const {
  // Rounds up, but the 0.01 keeps a width of 48.001 at 48 pixels.
  const int pixels = static_cast<int>(std::ceil(place.Width() * painter.Scale() - 0.01f));
  if (pixels <= 0) return;
  painter.Piece(painter.Atlas().File(InstanceId(), AssetsFolder() / file_, pixels, painter.SeenOf(place)), place,
                sign_ ? colour * painter.Context().Sign : colour);
}

}  // namespace engine
