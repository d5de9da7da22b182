#pragma once
#include <vector>

#include "engine/data/assets.h"
#include "engine/math/colour.h"
#include "engine/ui/text/font.h"

namespace engine {

class Sprite;

// The look of one kind of text: reading text, a button's word, a title. Lengths are canvas units.
class TextStyle final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TextStyle>& type);

  Ref<Font> Face;
  Ref<Font> BoldFace;  // for <b>; null: Face
  float Size = 32;
  float LineHeight = 44;  // distance from line to line
  float Outline = 0;  // width of the line around the letters; 0: none
  Colour OutlineColour = Colour::Hex(0x1F2A37FF);
  // Width of every digit as a share of the size, so that running numbers do not jump; 0: each has its own.
  float DigitCell = 0;
  std::vector<Ref<Sprite>> Sprites;  // for <sprite index=0> and the like
};

}  // namespace engine
