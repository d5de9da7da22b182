#pragma once
#include "engine/math/colour.h"
#include "engine/objects/component.h"

namespace engine {

class Canvas;
class Material;
class Painter;
class RectTransform;

// What can be seen on a canvas. Fills the rectangle of its object.
class Graphic : public Component {
 public:
  static void Describe(TypeBuilder<Graphic>& type);

  engine::Colour Colour() const { return colour_; }
  void SetColour(engine::Colour colour) { colour_ = colour; }  // multiplies what is drawn
  float Alpha() const { return colour_.A; }
  void SetAlpha(float alpha) { colour_.A = alpha; }

  const engine::Material* Material() const { return material_; }
  void SetMaterial(const engine::Material* material) { material_ = material; }  // null: the usual one. Not owned

  bool CatchesTouches() const { return catchesTouches_; }
  void SetCatchesTouches(bool on) { catchesTouches_ = on; }  // nothing under it is touched

  RectTransform& Rectangle() const;
  engine::Canvas* Canvas() const;  // null outside of one

  void OnCreate() override;

  virtual void Draw(Painter& painter) = 0;
  virtual Vec2 PreferredSize(float width) const { return Vec2(0); }  // canvas units; `width` is what it may use

 protected:
  engine::Colour colour_;
  const engine::Material* material_ = nullptr;
  bool catchesTouches_ = false;

 private:
  mutable Ref<RectTransform> rectangle_;
};

}  // namespace engine
