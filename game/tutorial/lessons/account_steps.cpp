/*
 * Gives the player pets or experience as steps of a lesson. The pet steps return routines that
 * wait for the backend, while the experience steps act at once. None of them overrides PutBack, so
 * a gift stays when the lesson is stopped.
 */
#include "game/tutorial/lessons/account_steps.h"

#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "services/backend/inventory_system.h"

namespace Vantor::FTUE {

using AccountLevel::AccountLevelService;

// If the gift fails, the lesson continues.
template <class T>
static Routine WaitFor(Task<T> task) {
  while (!task.Done()) co_await NextFrame();
}
// The id is taken by value, because the step that holds it may be destroyed before the routine
// ends.
static Routine Give(std::string pet) {
  co_await WaitFor(VNTPlayerData::Instance()->Backpack().GiveThisUserAPet(pet, true));
  co_await NextFrame();  // the run has been notified by then
}

void AssertOwnPetCodeStep::Describe(TypeBuilder<AssertOwnPetCodeStep>& type) {
  type.Field("PetToGive", &AssertOwnPetCodeStep::PetToGive_);
}
static Routine GiveFirst(std::string pet) {
  // Refreshing first lets a pet that the player got elsewhere count, so he is not given another.
  co_await WaitFor(Services().Resolve<InventorySystem>().Refresh());
  if (VNTPlayerData::Instance()->Backpack().Pets().empty()) co_await Give(pet);
}
Routine AssertOwnPetCodeStep::Execute() { return GiveFirst(PetToGive_); }

void GivePetFtueStep::Describe(TypeBuilder<GivePetFtueStep>& type) { type.Field("PetID", &GivePetFtueStep::PetID_); }
Routine GivePetFtueStep::Execute() { return Give(PetID_); }

void AssertPlayerIsLevelCodeStep::Describe(TypeBuilder<AssertPlayerIsLevelCodeStep>& type) {
  type.Field("LevelRequired", &AssertPlayerIsLevelCodeStep::LevelRequired_);
}
void AssertPlayerIsLevelCodeStep::Do() {
  const int lacks = Services().Resolve<AccountLevelService>().ExperienceToReach(LevelRequired_);
  // If 120 experience is missing, 120 is added; at 0 or below the level is already reached.
  if (lacks > 0) Services().Resolve<IWallet>().AddCurrency("xp", lacks);
}

void RunAccountXPOverrideCodeStep::Describe(TypeBuilder<RunAccountXPOverrideCodeStep>& type) {
  type.Field("GrantLevelUp", &RunAccountXPOverrideCodeStep::GrantLevelUp_)
      .Field("ExperienceToGrant", &RunAccountXPOverrideCodeStep::ExperienceToGrant_);
}
void RunAccountXPOverrideCodeStep::Do() {
  auto& levels = Services().Resolve<AccountLevelService>();
  // With a forecast level of 3, this is the experience needed to reach level 4.
  levels.RunExperienceOverride =
      GrantLevelUp_ ? levels.ExperienceToReach(levels.ForecastedPlayerLevel() + 1) : ExperienceToGrant_;
}

}  // namespace Vantor::FTUE
