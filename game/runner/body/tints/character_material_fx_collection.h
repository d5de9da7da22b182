#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/math/colour.h"
#include "engine/math/curve.h"
#include "game/names.h"

namespace Vantor {

// One condition of a body, as colours that mix in by their alpha.
struct CharFXType {
  std::string effectName;
  Colour tintColor, fresnelColor;  // of the whole body, and of its rim

  static void Describe(TypeBuilder<CharFXType>& type);
};

enum class FXPropertyType { state, blinking };  // how strong the colours are, and how deep they blink
EnumNames<FXPropertyType> NamesOf(FXPropertyType);

// How an effect comes or goes. One that ends at exactly 1 holds it, one that ends at exactly 0 lets go: the effect goes
// when nobody holds it any more.
struct CharFXTransitions {
  std::string transitionName, fxName;
  FXPropertyType propertyType = FXPropertyType::state;
  float startValue = 0, endValue = 1;  // 1 is all of it
  float duration = 0;  // seconds
  Curve curve;  // from start to end, over 0 to 1; its own value at 1 stays. Without keys it goes straight.

  static void Describe(TypeBuilder<CharFXTransitions>& type);
};

// What can be seen of a body's condition.
class CharacterMaterialFXCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CharacterMaterialFXCollection>& type);

  std::vector<CharFXType> AllFXList;  // later ones cover earlier ones
  std::vector<CharFXTransitions> AllFXTransitionsList;
};

}  // namespace Vantor
