/*
 * Copies the player's talent bonuses into the parts of the runner and the pet that use them during
 * a run. The plain fields are overwritten, while the pet's duration modifier and the extra hearts
 * are added, so a second call for the same runner would add those twice.
 */
#include "game/run/flow/talents_of_run.h"

#include "framework/objects/part_of.h"
#include "framework/values/global_game_values.h"
#include "game/account/player/vnt_player_data.h"
#include "game/pets/pet_controller.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/powers/values/vn_vars.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/player_damage_component.h"

namespace Vantor {

void ApplyTalents(RunnerPawnExtension& runner, const Pets::PetController* pet) {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  const TalentBonuses& bonuses = player->Bonuses();
  PartOf<GetRunnerPawnCollectedCoins>(runner.Owner()).CoinsIncreasePercentage = bonuses.CoinsIncreasePercentage;
  auto& strikes = PartOf<PlayerDamageComponent>(runner.Owner());
  strikes.DamageIncrease = bonuses.DamageIncrease;
  strikes.DamageIncreasePercentage = bonuses.DamageIncreasePercentage;
  if (auto* const shots = pet ? pet->Owner().Find<Pets::PetsShooting>() : nullptr) {
    shots->DamageAddedByPerk = bonuses.PetDamageIncrease;
    shots->PetDamageIncreasePercentage = bonuses.PetDamageIncreasePercentage;
  }
  // A multiplier of 1 would change nothing, so no modifier is added for it. With 1.2, a duration
  // of 10 becomes 12.
  if (const float longer = bonuses.PetHelpMultiplier(); longer > 1) {
    VNVars::PetActiveDurationMultiplier->AddModifier(std::make_shared<SimpleModifier<float>>(
        [longer](float duration) { return duration * longer; }, player, GlobalGameValues::RunnerGameLifetimeGroup));
  }
  runner.PawnHealth().AddMaxHealth(bonuses.MaxHeartsIncrease);
  // Must follow the raised maximum, or the added hearts would start empty.
  runner.PawnHealth().FullHeal();
}

}  // namespace Vantor
