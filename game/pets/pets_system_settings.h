#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/sprite.h"
#include "game/pets/power_drop_tables.h"

namespace Vantor::Pets {

class PetController;
class ProjectileTableScriptable;

// Describes one kind of pet.
struct PetData {
  enum class PetType { Passive, Active };
  friend EnumNames<PetType> NamesOf(PetType);

  std::string Name;  // name of the pet's items
  std::vector<std::string> Aliases;  // names of other items that are pets of this kind
  std::string Description;  // for the popup of the pet, in the words that players read
  PetType Type = PetType::Passive;  // not used
  Ref<Sprite> Icon;
  Ref<PetController> ControllerTemplate;
  bool IsFlying = false;
  bool IsShooter = false;
  Ref<ProjectileTableScriptable> ProjectileTable;  // for pets that shoot; they take it from PetProjectilesSettings
  int ProjectileId = 0;  // row in that table
  int ChargeToActivate = 0;  // berries that fill the meter
  float ActiveDuration = 0;  // seconds that an activation lasts
  bool AllowChargeWhileActive = false;

  static void Describe(TypeBuilder<PetData>& type);
  std::string GetDisplayName() const;  // for editors: "pet_oldkey (_blue,_red)" with two aliases
  // Icon for the meter in a run.
  Ref<Sprite> AlternativeIcon() const { return AlternativeIcon_ ? AlternativeIcon_ : Icon; }

 private:
  Ref<Sprite> AlternativeIcon_;
};

// All kinds of pets, and how they follow the runner.
class PetsSystemSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PetsSystemSettings>& type);
  void CheckContent(const Reader& reader) const;

  // For an unknown name: logs it and returns a fallback.
  const PetData& GetPetDataByName(std::string_view petName) const;
  bool Contains(std::string_view petName) const { return FindByNameOrAlias(petName) != nullptr; }
  const std::vector<PetData>& AllPets() const { return AllPets_; }
  // Used for tables that live data lack.
  Ref<PowerDropTableCollection> PerkDropTables() const { return PetPerkDropTables_; }
  Ref<PowerDropTableCollection> TraitDropTables() const { return PetTraitDropTables_; }

  // Place of a pet in a run, in metres to the right of the runner, above and ahead of him.
  Vec3 GameplayPetOffset{0};
  Vec3 LegacyFlyingPetOffset{0};  // the same for pets whose template sets UseLegacyOffsets
  Vec3 GroundPetHubOffset{0};  // extra offset in world space for pets on foot on the character screen
  Vec3 FlyingPetHubOffset{0};  // not used: MenuActorSettings has the offset of flying pets
  bool AttachPetToBodyDuringHub = false;  // true: pets wait at the runner's hips; false: at HubPetIdlePoint
  float LerpInterpolation = 0;  // how fast the pet closes the distance to its place, per second; 0: not at all
  float FlyingMotionMaxHeightChangePerSecond = 10;  // metres

  // Seconds between idle animations.
  float SecondsBeforeFirstIdleBreakerHub = 1, SecondsBetweenIdleBreakersHub = 1, SecondsBetweenIdleBreakersGameplay = 1;

 private:
  const PetData* FindByNameOrAlias(std::string_view petName) const;

  Ref<PowerDropTableCollection> PetPerkDropTables_, PetTraitDropTables_;
  PetData FallbackDebugActivePet_;
  std::vector<PetData> AllPets_;
};

}  // namespace Vantor::Pets
