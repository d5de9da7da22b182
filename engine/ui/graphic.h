#pragma once
#include <optional>

#include "engine/math/colour.h"
#include "engine/math/rect.h"
#include "engine/objects/component.h"
#include "engine/rendering/material.h"

namespace engine {

class Canvas;
class Painter;
class RectTransform;
struct PaintContext;

// What can be seen on a canvas. Fills the rectangle of its object.
class Graphic : public Component {
 public:
  static void Describe(TypeBuilder<Graphic>& type);

  // Multiplies what is drawn. Text that was given none takes the ink of what it lies on.
  engine::Colour Colour() const { return Tint({1, 1, 1, 1}); }
  void SetColour(engine::Colour colour);
  float Alpha() const { return Colour().A; }
  void SetAlpha(float alpha);

  const Ref<engine::Material>& Material() const { return material_; }
  void SetMaterial(Ref<engine::Material> material) { material_ = material; }  // null: the usual one
  engine::Material& OwnMaterial();  // a copy that nothing else wears: its values may be tweened

  bool CatchesTouches() const { return catchesTouches_; }
  void SetCatchesTouches(bool on) { catchesTouches_ = on; }  // nothing under it is touched

  RectTransform& Rectangle() const;
  engine::Canvas* Canvas() const;  // null outside of one

  void OnCreate() override;
  void OnRenew(const Component& original) override;

  virtual void Draw(Painter& painter) = 0;
  virtual void Pass(PaintContext& /*context*/) const {}  // to what lies on it
  virtual Vec2 PreferredSize(float /*width*/) const { return Vec2(0); }  // canvas units; `width` is what it may use
  virtual bool Empty() const { return false; }  // layout groups leave no place for it

 protected:
  engine::Colour Tint(engine::Colour otherwise) const;

 private:
  std::optional<engine::Colour> colour_;
  float alpha_ = 1;
  Ref<engine::Material> material_;
  Owned<engine::Material> own_;
  bool catchesTouches_ = false;
  mutable Ref<RectTransform> rectangle_;
};

}  // namespace engine
