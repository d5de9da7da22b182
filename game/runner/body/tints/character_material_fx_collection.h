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
  Colour tintColor, fresnelColor;  // tint: the whole body; fresnel: its rim

  static void Describe(TypeBuilder<CharFXType>& type);
};

enum class FXPropertyType { state, blinking };  // how strong the colours are, and how deep they blink
EnumNames<FXPropertyType> NamesOf(FXPropertyType);

// How an effect appears or disappears. A transition that ends at 1 takes a hold on the effect, one that ends at 0 gives
// it back. The effect disappears with its last hold.
struct CharFXTransitions {
  std::string transitionName, fxName;
  FXPropertyType propertyType = FXPropertyType::state;
  float startValue = 0, endValue = 1;  // 1 is all of it
  float duration = 0;  // seconds
  Curve curve;  // share of the way over share of the time; its value at 1 stays. No keys: linear

  static void Describe(TypeBuilder<CharFXTransitions>& type);
};

// All condition effects of a body.
class CharacterMaterialFXCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CharacterMaterialFXCollection>& type);

  std::vector<CharFXType> AllFXList;  // later ones cover earlier ones
  std::vector<CharFXTransitions> AllFXTransitionsList;
};

}  // namespace Vantor
