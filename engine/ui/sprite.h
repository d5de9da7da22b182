#pragma once
#include <string>

#include "engine/data/assets.h"
#include "engine/math/rect.h"

namespace engine {

class Painter;
struct PaintContext;

// A picture of the interface: an icon, drawn from its file at the size in which it is shown, or a shape such as Slab.
class Sprite : public DataAsset {
 public:
  static void Describe(TypeBuilder<Sprite>& type);

  virtual Vec2 Size() const { return size_; }  // its size in canvas units where no layout gives it one
  virtual void Draw(Painter& painter, const Rect& place, Colour colour) const;
  virtual void AdjustContext(PaintContext& /*context*/) const {}  // for the graphics that lie on the sprite

 private:
  std::string file_;  // below assets/, SVG or PNG
  Vec2 size_{64, 64};  // canvas units, where no layout gives it a size; in the proportions of the picture
  bool sign_ = false;  // true: takes the colour that its surroundings give to signs; false: keeps its own colours
};

}  // namespace engine
