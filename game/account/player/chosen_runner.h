/*
 * Declares the player's side of IChosenRunner, so that code in the scene can ask about the chosen
 * character through that interface without knowing VNTPlayerData.
 */
#pragma once
#include "game/characters/characters_assets.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor {

// The forward declaration is enough while only a reference is kept here; the source file includes
// the full type to call it.
class VNTPlayerData;

// Tells the runner in the scene which character, pet and bonuses the player has chosen.
class ChosenRunner final : public IChosenRunner {
 public:
  ChosenRunner(Ref<VNTPlayerData> player, Ref<Characters::CharactersAssets> looks) : player_(player), looks_(looks) {}

  std::string Id() const override;
  std::string PetKind() const override;
  Ref<Sprite> PetPicture() const override;
  Ref<SceneObject> BodyTemplate() const override;
  std::vector<std::shared_ptr<Power>> StartingPowers() const override;
  int DamageReductionPercentage() const override;
  int AvoidDamagePercentage() const override;
  int ProjectileDamageReductionPercentage() const override;
  float PowerUpDurationIncrease() const override;
  int HealingIncrease() const override;
  int ChanceBetterRewards() const override;

 private:
  Ref<VNTPlayerData> player_;
  Ref<Characters::CharactersAssets> looks_;
};

}  // namespace Vantor
