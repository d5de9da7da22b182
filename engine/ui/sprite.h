#pragma once
#include <string>

#include "engine/data/assets.h"
#include "engine/math/rect.h"

namespace engine {

class Painter;
struct PaintContext;

// A picture of the interface: an icon, drawn from its file at the size it is shown, or one of the shapes below.
class Sprite : public DataAsset {
 public:
  static void Describe(TypeBuilder<Sprite>& type);

  virtual Vec2 Size() const { return size_; }  // canvas units that it fills by itself
  virtual void Draw(Painter& painter, const Rect& place, Colour colour) const;
  virtual void Pass(PaintContext& /*context*/) const {}  // to what lies on it

 private:
  std::string file_;  // below assets/, SVG or PNG
  Vec2 size_{64, 64};  // canvas units, where nothing else decides; always of the shape that the picture has
  bool sign_ = false;  // takes the colour of signs from what it lies on; things keep their own
};

}  // namespace engine
