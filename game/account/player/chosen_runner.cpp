/*
 * Answers questions about the chosen character by reading the player's data at the moment of the
 * call. No answer is stored, so a previewed runner, another pet or newly learnt talents show in
 * the next one. Pet answers come from the equipped pet, the numeric bonuses from the talents and
 * the starting powers from the character's levels.
 */
#include "game/account/player/chosen_runner.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/powers/power.h"
#include "game/powers/powers_table.h"

namespace Vantor {

// This is the previewed runner while there is a preview, so BodyTemplate follows the preview too.
std::string ChosenRunner::Id() const { return player_->CurrentRunnerId(); }
std::string ChosenRunner::PetKind() const {
  const auto pet = player_->Backpack().GetEquippedPet();
  return pet ? pet->Data().Name : "";
}
Ref<Sprite> ChosenRunner::PetPicture() const {
  const auto pet = player_->Backpack().GetEquippedPet();
  return pet ? pet->Data().AlternativeIcon() : nullptr;
}
Ref<SceneObject> ChosenRunner::BodyTemplate() const { return looks_->GetById(Id()).BodyTemplate; }
int ChosenRunner::DamageReductionPercentage() const { return player_->Bonuses().DamageReductionPercentage; }
int ChosenRunner::AvoidDamagePercentage() const { return player_->Bonuses().AvoidDamagePercentage; }
int ChosenRunner::ProjectileDamageReductionPercentage() const {
  return player_->Bonuses().ProjectileDamageReductionPercentage;
}
float ChosenRunner::PowerUpDurationIncrease() const { return player_->Bonuses().PowerUpDurationIncrease; }
int ChosenRunner::HealingIncrease() const { return player_->Bonuses().HealingIncrease; }
int ChosenRunner::ChanceBetterRewards() const { return player_->Bonuses().ChanceBetterRewards; }

std::vector<std::shared_ptr<Power>> ChosenRunner::StartingPowers() const {
  std::vector<std::shared_ptr<Power>> powers;
  // For an unknown id this call switches the player to the default runner and tells the listeners,
  // although this method is const.
  const auto runner = player_->GetCurrentRunnerInfo();
  if (!runner) return powers;
  Log(Format("[RunnerPawnExtension] Activating traits of current character '{0}' for level '{1}'", runner->ID(),
             runner->Level()));
  if (runner->Level() > runner->MaxLevel()) {
    LogError(Format("[RunnerPawnExtension] error: character '{0}' level '{1} outside of range: '{2}'", runner->ID(),
                    runner->MaxLevel() + 1, runner->MaxLevel()));
  }
  for (const Characters::CharacterLevel& level : runner->LevelsSoFar()) {
    for (const Characters::CharacterTraitReference& trait : level.Traits) {
      if (trait.Disabled()) continue;
      // A trait without a power entry is logged and skipped, so the runner still gets the powers
      // of the other traits.
      if (const PowersTableEntry* power = trait.GetPowerEntry()) {
        Log("[RunnerPawnExtension] Activating trait " + trait.TitleKey());
        powers.push_back(Power::CreateFrom(*power));
        Perks::DovuPerkHelper::AddDovuSourceForPerkOrTrait(*powers.back(), trait.ID());
      } else {
        LogError("There is no power for the trait " + trait.ID() + " of " + runner->ID());
      }
    }
  }
  return powers;
}

}  // namespace Vantor
