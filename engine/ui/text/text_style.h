#pragma once
#include <vector>

#include "engine/data/assets.h"
#include "engine/math/colour.h"
#include "engine/ui/text/font.h"

namespace engine {

class Sprite;

// One role of text on the screens: reading, a button's word, a title. Lengths are canvas units.
class TextStyle final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TextStyle>& type);

  Ref<Font> Face;
  Ref<Font> BoldFace;  // for <b>; none: the usual one
  float Size = 32;  // of the letters
  float LineHeight = 44;  // from line to line
  float Outline = 0;  // how far it stands out around the letters; 0: none
  Colour OutlineColour = Colour::Hex(0x1F2A37FF);
  float DigitCell = 0;  // width of every digit as a share of the size, so that running numbers stand still; 0: as drawn
  std::vector<Ref<Sprite>> Sprites;  // what <sprite index=0> and the like show
};

}  // namespace engine
