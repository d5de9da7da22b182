/*
 * Describes and checks the data of the kinds of pets, and finds a kind by name. Lookups go through
 * FindByNameOrAlias, which reports a missing kind as null, while GetPetDataByName builds on it and
 * gives a substitute instead. Both hand out data that the settings own, so callers must not use it
 * after the settings are gone or their list has changed.
 */
#include "game/pets/pets_system_settings.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/text.h"
#include "game/pets/pet_controller.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

EnumNames<PetData::PetType> NamesOf(PetData::PetType) {
  static constexpr std::pair<std::string_view, PetData::PetType> Names[] = {{"Passive", PetData::PetType::Passive},
                                                                            {"Active", PetData::PetType::Active}};
  return Names;
}

void PetData::Describe(TypeBuilder<PetData>& type) {
  type.Field("Name", &PetData::Name)
      .Field("Aliases", &PetData::Aliases)
      .Field("Description", &PetData::Description)
      .Field("Type", &PetData::Type)
      .Field("Icon", &PetData::Icon)
      .Field("AlternativeIcon", &PetData::AlternativeIcon_)
      .Field("ControllerTemplate", &PetData::ControllerTemplate)
      .Field("IsFlying", &PetData::IsFlying)
      .Field("IsShooter", &PetData::IsShooter)
      .Field("ProjectileTable", &PetData::ProjectileTable)
      .Field("ProjectileId", &PetData::ProjectileId)
      .Field("ChargeToActivate", &PetData::ChargeToActivate)
      .Field("ActiveDuration", &PetData::ActiveDuration)
      .Field("AllowChargeWhileActive", &PetData::AllowChargeWhileActive);
}

// Shortens aliases by the part they share with the name: Fox with the aliases FoxRed and FoxBlue
// becomes "Fox (Red,Blue)". An alias that does not contain the name is shown whole.
std::string PetData::GetDisplayName() const {
  // Leaving early also keeps an empty search text out of Replace below.
  if (Name.empty()) return "New Pet";
  if (Aliases.empty()) return Name;
  std::vector<std::string> others;
  for (const std::string& alias : Aliases) others.push_back(Replace(alias, Name, ""));
  return Name + " (" + Join(others, ",") + ")";
}

void PetsSystemSettings::Describe(TypeBuilder<PetsSystemSettings>& type) {
  type.Field("PetPerkDropTables", &PetsSystemSettings::PetPerkDropTables_)
      .Field("PetTraitDropTables", &PetsSystemSettings::PetTraitDropTables_)
      .Field("GameplayPetOffset", &PetsSystemSettings::GameplayPetOffset)
      .Field("LegacyFlyingPetOffset", &PetsSystemSettings::LegacyFlyingPetOffset)
      .Field("GroundPetHubOffset", &PetsSystemSettings::GroundPetHubOffset)
      .Field("FlyingPetHubOffset", &PetsSystemSettings::FlyingPetHubOffset)
      .Field("AttachPetToBodyDuringHub", &PetsSystemSettings::AttachPetToBodyDuringHub)
      .Field("LerpInterpolation", &PetsSystemSettings::LerpInterpolation)
      .Field("FlyingMotionMaxHeightChangePerSecond", &PetsSystemSettings::FlyingMotionMaxHeightChangePerSecond)
      .Field("SecondsBeforeFirstIdleBreakerHub", &PetsSystemSettings::SecondsBeforeFirstIdleBreakerHub)
      .Field("SecondsBetweenIdleBreakersHub", &PetsSystemSettings::SecondsBetweenIdleBreakersHub)
      .Field("SecondsBetweenIdleBreakersGameplay", &PetsSystemSettings::SecondsBetweenIdleBreakersGameplay)
      .Field("FallbackDebugActivePet", &PetsSystemSettings::FallbackDebugActivePet_)
      .Field("AllPets", &PetsSystemSettings::AllPets_);
}

// Looks only at AllPets_; the fallback pet is a separate entry and is not checked here.
void PetsSystemSettings::CheckContent(const Reader& reader) const {
  for (const PetData& pet : AllPets_) {
    if (pet.Name.empty()) reader.Complain("a kind of pets needs a name");
    if (!pet.ControllerTemplate) reader.Complain(pet.Name + " needs a ControllerTemplate");
  }
}

// Name and aliases are compared pet by pet, so the order of AllPets_ decides: if the first pet has
// the alias Rex and the second is named Rex, "Rex" finds the first. Case matters.
const PetData* PetsSystemSettings::FindByNameOrAlias(std::string_view petName) const {
  const auto found = std::ranges::find_if(AllPets_, [&](const PetData& pet) {
    return pet.Name == petName || std::ranges::find(pet.Aliases, petName) != pet.Aliases.end();
  });
  return found == AllPets_.end() ? nullptr : &*found;
}

// Gives a usable reference even for an unknown name, so the Name in the result can differ from
// petName. Code that must notice a missing kind should call FindByNameOrAlias and test for null.
const PetData& PetsSystemSettings::GetPetDataByName(std::string_view petName) const {
  if (const PetData* found = FindByNameOrAlias(petName)) return *found;
  LogError(Name() + " does not contain an entry for " + std::string(petName), this);
  return FallbackDebugActivePet_;
}

}  // namespace Vantor::Pets
