/*
 * Registers a text style's fields by name with the type builder. The strings are separate from the
 * members, so renaming a member does not change its registered name.
 */
#include "engine/ui/text/text_style.h"

#include "engine/ui/sprite.h"

namespace engine {

void TextStyle::Describe(TypeBuilder<TextStyle>& type) {
  type.Field("Face", &TextStyle::Face)
      .Field("BoldFace", &TextStyle::BoldFace)
      .Field("Size", &TextStyle::Size)
      .Field("LineHeight", &TextStyle::LineHeight)
      .Field("Outline", &TextStyle::Outline)
      .Field("OutlineColour", &TextStyle::OutlineColour)
      .Field("DigitCell", &TextStyle::DigitCell)
      .Field("Sprites", &TextStyle::Sprites);
}

}  // namespace engine
