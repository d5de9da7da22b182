/*
 * Carries out three effects of powers: charging the pet's meter, handing out shells and granting
 * eggs. Each Activate works on the current run or on the active shell manager. Only the shells
 * return instance data, because they have something to end later; the other two return null. Eggs
 * are granted by a coroutine that may wait for the drop tables and then reports the egg as a game
 * event.
 */
#include "game/pets/powers/pet_effects.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/random/random_utilities.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_egg_earned.h"
#include "game/pets/pet_egg_pickup.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Pets {

void InstantPetChargeEffect::Describe(TypeBuilder<InstantPetChargeEffect>& type) {
  type.Field("ValueEquation", &InstantPetChargeEffect::ValueEquation_);
}

// Without an active pet this does nothing, and the charge animation is not played either.
std::shared_ptr<IGameEffectInstanceData> InstantPetChargeEffect::Activate(Power&,
                                                                          const KeywordResolver& parameters) const {
  const IRunnerGameLifetime& run = *IRunnerGameLifetime::ActiveInstance();
  ActivePetSystem* const pet = run.ActivePet();
  if (!pet) return nullptr;
  const float share = ValueEquation_.Evaluate(parameters);
  // A result of 0 counts as a full charge. With a MaxFillValue of 40, a share of 0.25 adds 10 and
  // a share of 0 adds 40.
  pet->AddAmount((share == 0 ? 1 : share) * pet->MaxFillValue());
  run.ActivePawn()->PlayInstantPetChargeEffect();
  return nullptr;
}

// ---- shells ----

namespace {

struct ShellsHelp final : IGameEffectInstanceData {
  void Deactivate() override {
    // The manager is looked up again because it may be gone by now. Passing false keeps shells
    // that are already thrown.
    if (auto* const shells = TurtleGameplayManager::ActiveInstance()) shells->Deactivate(false);
  }
};

}  // namespace

void ActivateTurtlePetEffect::Describe(TypeBuilder<ActivateTurtlePetEffect>& type) {
  type.Field("ShellCountFormula", &ActivateTurtlePetEffect::ShellCountFormula_);
}

// An empty formula, a result below 1 or an exception gives the usual number. So 0 becomes 3, 7
// stays 7 and 25 is cut to 20.
int ActivateTurtlePetEffect::GetShellCount(const KeywordResolver& parameters) const {
  constexpr int Usual = 3, Most = 20;
  if (ShellCountFormula_.Source().empty()) return Usual;
  try {
    const int count = RoundToInt(ShellCountFormula_.Evaluate(parameters));
    return count < 1 ? Usual : std::min(count, Most);
  } catch (...) {
    LogException(std::current_exception(), "ActivateTurtlePetEffect");
    return Usual;
  }
}

std::shared_ptr<IGameEffectInstanceData> ActivateTurtlePetEffect::Activate(Power&,
                                                                           const KeywordResolver& parameters) const {
  TurtleGameplayManager* const shells = TurtleGameplayManager::ActiveInstance();
  if (!shells) return nullptr;
  shells->Activate(GetShellCount(parameters));
  return std::make_shared<ShellsHelp>();
}

// ---- eggs ----

static Task<PetEggDropTableCollection::Table> FindTable(std::string tableID) {
  const PetEggDropTableCollection::Shared tables = co_await PetEggDropTableCollection::GetOrCreateCollection();
  co_return tableID.empty() ? tables->TryGetRandomDropTable() : tables->GetTableByName(tableID);
}

// The coroutine takes its own copy of tableID, because the effect that holds the string might not
// outlive the wait.
static Task<> GrantEgg(std::string tableID) {
  PetEggDropTableCollection::Table table;
  const SceneObject& runner = IRunnerGameLifetime::ActiveInstancePawn()->Owner();
  PetEggPickup* const touched = tableID.empty() ? PetEggPickup::TouchedBy(runner) : nullptr;
  // A touched egg is looked for only when no table is named, and it is used before the first
  // co_await. If it yields no table, FindTable decides.
  if (touched) table = touched->TakeTable();
  if (!table) table = co_await FindTable(tableID);
  if (!table) {
    LogError("PetEggEffect: Failed to grant pet egg - no valid drop table could be found");
    co_return;
  }
  PetEggEarned egg;
  egg.EggItemID = table->GetRandomEggID(*RandomUtilities::sharedRandomNumberGenerator);
  GameEventSystem::Report(GameEvents::PetEggCollected, std::move(egg));
}

void PetEggEffect::Describe(TypeBuilder<PetEggEffect>& type) {
  type.Field("EggDropTableID", &PetEggEffect::EggDropTableID_);
}

// This does not consider an egg that the runner touches; only GrantEgg does.
Task<PetEggDropTableCollection::Table> PetEggEffect::DecideTableToUse() const { return FindTable(EggDropTableID_); }

std::shared_ptr<IGameEffectInstanceData> PetEggEffect::Activate(Power&, const KeywordResolver&) const {
  GrantEgg(EggDropTableID_);  // not awaited: the egg is granted when the tables have loaded
  return nullptr;
}

}  // namespace Vantor::Pets
