/*
 * Draws a sprite, or a rectangle with or without a material, and for RawImage a texture.
 * Image::Draw first fits the rectangle to the sprite's proportions, then applies the fill, and
 * last chooses the painter's call, so the fill is measured on the fitted picture. A new sprite
 * requests a layout, because the preferred size comes from it.
 */
#include "engine/ui/image.h"

#include <algorithm>

#include "engine/ui/painter.h"
#include "engine/ui/rect_transform.h"

namespace engine {

static constexpr std::pair<std::string_view, FillMethod> FillNames[] = {{"None", FillMethod::None},
                                                                        {"Horizontal", FillMethod::Horizontal},
                                                                        {"Vertical", FillMethod::Vertical},
                                                                        {"Radial", FillMethod::Radial}};
static EnumNames<FillMethod> NamesOf(FillMethod) { return FillNames; }

void Image::Describe(TypeBuilder<Image>& type) {
  type.Base<Graphic>()
      .Field("Sprite", &Image::sprite_)
      .Field("Fill", &Image::fill_)
      .Field("FillAmount", &Image::fillAmount_)
      .Field("FillFromTheEnd", &Image::fillFromTheEnd_)
      .Field("Shrinks", &Image::shrinks_)
      .Field("KeepsShape", &Image::keepsShape_);
}

void Image::SetSprite(Ref<engine::Sprite> sprite) {
  if (sprite == sprite_) return;
  sprite_ = sprite;
  Rectangle().RequestLayout();
}

// Not-a-number counts as 0.
void Image::SetFillAmount(float share) { fillAmount_ = std::max(0.f, std::min(share, 1.f)); }

void Image::SetFill(FillMethod method, bool fromTheEnd) {
  fill_ = method;
  fillFromTheEnd_ = fromTheEnd;
}

void Image::SetNativeSize() {
  if (sprite_) Rectangle().SetSize(sprite_->Size());
}

Vec2 Image::PreferredSize(float) const { return sprite_ ? sprite_->Size() : Vec2(0); }

void Image::AdjustContext(PaintContext& context) const {
  if (sprite_) sprite_->AdjustContext(context);
}

void Image::Draw(Painter& painter) {
  // Past this line keepsShape_ implies a sprite, which the fitting below relies on.
  if (Empty()) return;
  Rect place = Rectangle().Rect();
  if (keepsShape_) {
    const Vec2 size = sprite_->Size(), room = place.Size();
    if (size.x > 0 && size.y > 0) {
      // The smaller ratio lets both sides fit: a sprite of 200 by 100 in a room of 100 by 100 is
      // scaled by 0.5 to 100 by 50 and centred. The test above prevents a division by 0.
      const Vec2 fitted = size * std::min(room.x / size.x, room.y / size.y);
      place = Rect::At(place.Centre() - fitted / 2.f, fitted);
    }
  }
  if (fill_ != FillMethod::None && fillAmount_ < 1) {
    if (fillAmount_ <= 0) return;
    Rect shown = place;
    const int axis = fill_ == FillMethod::Vertical ? 1 : 0;
    // At a width of 200 and an amount of 0.25, 150 are hidden: the right edge moves left by that
    // much, or the left edge moves right when filling from the end. A radial fill ignores this and
    // passes the amount itself.
    const float hidden = place.Size()[axis] * (1 - fillAmount_);
    (fillFromTheEnd_ ? shown.Min : shown.Max)[axis] += fillFromTheEnd_ ? hidden : -hidden;
    if (fill_ == FillMethod::Radial) {
      painter.ShowOnlyWedge(place.Centre(), fillAmount_, fillFromTheEnd_);
    } else if (shrinks_) {
      // The whole sprite is squeezed into the filled part, while ShowOnly keeps its size and cuts
      // it.
      place = shown;
    } else {
      painter.ShowOnly(shown);
    }
  }
  // A sprite takes precedence; the choice between sheet and plain rectangle concerns images
  // without one.
  if (sprite_) return sprite_->Draw(painter, place, Colour());
  Material() ? painter.Sheet(place, Colour()) : painter.Plain(place, Colour());
}

// ---- raw image ----

void RawImage::Describe(TypeBuilder<RawImage>& type) { type.Base<Graphic>(); }

void RawImage::Draw(Painter& painter) {
  if (texture_) painter.Textured(*texture_, Rectangle().Rect(), uvRect_, Colour());
}

}  // namespace engine
