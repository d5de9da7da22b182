/*
 * Ties the fields of abilities and their levels to the text names under which data describes them,
 * and guards the named values of a level against duplicates.
 */
#include "game/characters/extra_ability.h"

namespace Vantor::Characters {

void AbilityLevel::Describe(TypeBuilder<AbilityLevel>& type) {
  type.Field("Level", &AbilityLevel::Level)
      .Field("PowerId", &AbilityLevel::PowerId)
      .Field("Name", &AbilityLevel::Name)
      .Field("Description", &AbilityLevel::Description)
      .Field("Values", &AbilityLevel::Values);
}
void AbilityLevel::AddValue(const std::string& name, int value) {
  // Add refuses a name that is already there, so the first value stays and the caller gets the
  // exception.
  if (!Values.Add(name, value)) throw InvalidArgument("There already is a value " + name, "name");
}

void ExtraAbility::Describe(TypeBuilder<ExtraAbility>& type) {
  type.Field("PowerId", &ExtraAbility::PowerId)
      .Field("Name", &ExtraAbility::Name)
      .Field("Description", &ExtraAbility::Description)
      .Field("DisplayAsMilestone", &ExtraAbility::DisplayAsMilestone)
      .Field("Icon", &ExtraAbility::Icon)
      .Field("AbilityLevels", &ExtraAbility::AbilityLevels);
}

}  // namespace Vantor::Characters
