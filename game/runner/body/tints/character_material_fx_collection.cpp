/*
 * Names the fields of the data that CharacterMaterialFXController plays: effects with their
 * colours, and the transitions that show or hide them.
 */
#include "game/runner/body/tints/character_material_fx_collection.h"

namespace Vantor {

EnumNames<FXPropertyType> NamesOf(FXPropertyType) {
  // The controller uses the enum's values as an index, 0 for state and 1 for blinking, so their
  // order in the enum matters and the order here doesn't.
  static constexpr std::pair<std::string_view, FXPropertyType> names[] = {{"state", FXPropertyType::state},
                                                                          {"blinking", FXPropertyType::blinking}};
  return names;
}

void CharFXType::Describe(TypeBuilder<CharFXType>& type) {
  type.Field("effectName", &CharFXType::effectName)
      .Field("tintColor", &CharFXType::tintColor)
      .Field("fresnelColor", &CharFXType::fresnelColor);
}

void CharFXTransitions::Describe(TypeBuilder<CharFXTransitions>& type) {
  type.Field("transitionName", &CharFXTransitions::transitionName)
      .Field("fxName", &CharFXTransitions::fxName)
      .Field("propertyType", &CharFXTransitions::propertyType)
      .Field("startValue", &CharFXTransitions::startValue)
      .Field("endValue", &CharFXTransitions::endValue)
      .Field("duration", &CharFXTransitions::duration)
      .Field("curve", &CharFXTransitions::curve);
}

void CharacterMaterialFXCollection::Describe(TypeBuilder<CharacterMaterialFXCollection>& type) {
  // Searches take the first match, so a later entry with the same name is never reached.
  type.Field("AllFXList", &CharacterMaterialFXCollection::AllFXList)
      .Field("AllFXTransitionsList", &CharacterMaterialFXCollection::AllFXTransitionsList);
}

}  // namespace Vantor
