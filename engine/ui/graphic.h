#pragma once
#include <cstdint>
#include <optional>

#include "engine/math/colour.h"
#include "engine/math/rect.h"
#include "engine/objects/component.h"
#include "engine/rendering/material.h"

namespace engine {

class Canvas;
enum class Mask : std::uint8_t;
class Painter;
class RectTransform;
struct PaintContext;

// Base of everything visible on a canvas. It fills the rectangle of its object.
class Graphic : public Component {
 public:
  static void Describe(TypeBuilder<Graphic>& type);

  // Multiplies what is drawn. A text without a colour of its own gets the ink of the part that it lies on.
  engine::Colour Colour() const { return Tint({1, 1, 1, 1}); }
  void SetColour(engine::Colour colour);
  float Alpha() const { return Colour().A; }
  void SetAlpha(float alpha);

  const Ref<engine::Material>& Material() const { return material_; }
  void SetMaterial(Ref<engine::Material> material) { material_ = material; }  // null: drawn with Shader::Plain
  engine::Material& OwnMaterial();  // a copy for this graphic alone, whose values may be animated
  engine::Mask Mask() const { return mask_; }  // the graphic is a mask, or is cut by those before it

  bool CatchesTouches() const { return catchesTouches_; }
  void SetCatchesTouches(bool on) { catchesTouches_ = on; }  // true: touches do not reach what lies under it

  RectTransform& Rectangle() const;
  engine::Canvas* Canvas() const;  // the canvas that the graphic lies on; null when there is none

  void OnCreate() override;
  void OnRenew(const Component& original) override;

  virtual void Draw(Painter& painter) = 0;
  virtual void AdjustContext(PaintContext& /*context*/) const {}  // for the graphics that lie on this one
  // The size that layout groups should give the graphic, in canvas units. `width` is the space that it may use.
  virtual Vec2 PreferredSize(float /*width*/) const { return Vec2(0); }
  virtual bool Empty() const { return false; }  // true: layout groups leave no space for this graphic

 protected:
  engine::Colour Tint(engine::Colour otherwise) const;

 private:
  std::optional<engine::Colour> colour_;
  float alpha_ = 1;
  Ref<engine::Material> material_;
  Owned<engine::Material> own_;
  engine::Mask mask_{};
  bool catchesTouches_ = false;
  mutable Ref<RectTransform> rectangle_;
};

}  // namespace engine
