#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/pets/power_drop_tables.h"

namespace Vantor::Pets {

// What all pets of a kind have in common.
struct PetData {
  std::string Name;  // that of their items
  std::vector<std::string> Aliases;  // other items of this kind
  Ref<Sprite> Icon;
  Ref<SceneObject> ControllerTemplate;  // what runs beside the runner
  bool IsFlying = false;
  bool IsShooter = false;
  int ChargeToActivate = 0;  // berries
  float ActiveDuration = 0;  // seconds that it helps
  bool AllowChargeWhileActive = false;

  static void Describe(TypeBuilder<PetData>& type);
  Ref<Sprite> AlternativeIcon() const { return AlternativeIcon_ ? AlternativeIcon_ : Icon; }  // on the meter in a run

 private:
  Ref<Sprite> AlternativeIcon_;
};

// All kinds of pets, and how they keep up with the runner.
class PetsSystemSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PetsSystemSettings>& type);
  void CheckContent(const Reader& reader) const;

  const PetData& GetPetDataByName(std::string_view petName) const;  // a fallback for an unknown one, which is logged
  bool Contains(std::string_view petName) const { return FindByNameOrAlias(petName) != nullptr; }
  const std::vector<PetData>& AllPets() const { return AllPets_; }
  Ref<PowerDropTableCollection> PerkDropTables() const { return PetPerkDropTables_; }  // where live data has none
  Ref<PowerDropTableCollection> TraitDropTables() const { return PetTraitDropTables_; }

  Vec3 GameplayPetOffset{0};  // metres to the right of the runner, above and before it: for kinds without a place
  Vec3 GroundPetHubOffset{0};  // on the runner's page, in the world: how far from the others those with feet wait
  float LerpInterpolation = 0;  // how fast it follows; 0 not at all
  float FlyingMotionMaxHeightChangePerSecond = 10;  // metres

  // Seconds until it does something while it waits.
  float SecondsBeforeFirstIdleBreakerHub = 1, SecondsBetweenIdleBreakersHub = 1, SecondsBetweenIdleBreakersGameplay = 1;

 private:
  const PetData* FindByNameOrAlias(std::string_view petName) const;

  Ref<PowerDropTableCollection> PetPerkDropTables_, PetTraitDropTables_;
  PetData FallbackDebugActivePet_;
  std::vector<PetData> AllPets_;
};

}  // namespace Vantor::Pets
