#pragma once
#include <cstdint>

#include "engine/ui/graphic.h"
#include "engine/ui/sprite.h"

namespace engine {

class Texture;

enum class FillMethod : std::uint8_t { None, Horizontal, Vertical, Radial };

// Shows a sprite: an icon, a picture, or a solid part of the interface, whose corners keep their shape when it
// stretches.
class Image final : public Graphic {
 public:
  static void Describe(TypeBuilder<Image>& type);

  const Ref<engine::Sprite>& Sprite() const { return sprite_; }
  void SetSprite(Ref<engine::Sprite> sprite);  // null: a plain rectangle in its colour

  // For sprites that are loaded: take a number before loading, and show the sprite only if LastRequest still returns
  // it. A picture that comes late then never replaces a newer one.
  int BeginRequest() { return ++requests_; }
  int LastRequest() const { return requests_; }

  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float share);  // 0 to 1 of the picture, clamped; needs a fill method
  FillMethod Fill() const { return fill_; }
  void SetFill(FillMethod method, bool fromTheEnd = false);  // radial: clockwise from the top, or against it

  bool KeepsShape() const { return keepsShape_; }
  // Fits the sprite in instead of stretching it; without a sprite nothing is drawn.
  void SetKeepsShape(bool on) { keepsShape_ = on; }
  void SetNativeSize();  // gives the rectangle the sprite's own size

  void Draw(Painter& painter) override;
  void AdjustContext(PaintContext& context) const override;
  Vec2 PreferredSize(float width) const override;
  bool Empty() const override { return keepsShape_ && !sprite_; }

 private:
  Ref<engine::Sprite> sprite_;
  FillMethod fill_ = FillMethod::None;
  float fillAmount_ = 1;  // 0 to 1
  bool fillFromTheEnd_ = false;  // from the right, from the top, or anticlockwise
  bool shrinks_ = false;  // the sprite is as wide as the filled part, instead of being cut off there
  bool keepsShape_ = false;
  int requests_ = 0;
};

// A texture as it is, such as a picture that was loaded or drawn at run time.
class RawImage final : public Graphic {
 public:
  static void Describe(TypeBuilder<RawImage>& type);

  const engine::Texture* Texture() const { return texture_; }
  void SetTexture(const engine::Texture* texture) { texture_ = texture; }  // not owned: it must outlive the image
  Rect UvRect() const { return uvRect_; }
  void SetUvRect(Rect part) { uvRect_ = part; }  // 0, 0 is the upper left corner; beyond 1 it repeats

  void Draw(Painter& painter) override;

 private:
  const engine::Texture* texture_ = nullptr;
  Rect uvRect_{{0, 0}, {1, 1}};
};

}  // namespace engine
