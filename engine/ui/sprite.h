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

  virtual Vec2 Size() const;  // canvas units that it fills by itself
  virtual void Draw(Painter& painter, const Rect& place, Colour colour) const;
  virtual void Pass(PaintContext& /*context*/) const {}  // to what lies on it

 private:
  std::string file_;          // below assets/, SVG or PNG
  float width_ = 64;          // canvas units, where nothing else decides
  bool sign_ = false;         // takes the colour of signs from what it lies on; things keep their own
  mutable float aspect_ = 0;  // height by width, once it was asked for
};

}  // namespace engine
