// Coins, berries and powers, from the road and as gifts.
#include <algorithm>

#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/coin_meter.h"
#include "game/coins/coin_pickup.h"
#include "game/coins/inventory_system_placeholder.h"
#include "game/powers/power.h"
#include "game/powers/powers_table.h"
#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/coin_meter/ui_coin_meter.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/powers/coin_effects.h"
#include "game/runner/powers/health_effects.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/score/score_floater.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/track/gifts/power_pickup.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor {

// ---- coins and berries ----

void RunnerPawnExtension::PickupCoin(CoinPickup& coin) {
  OnCoinPickUp(coin.CoinValue());
  // Takes copies of the two values and not the coin itself. The inventory is always credited, the
  // meter only if there is one.
  const auto count = [pickup = coin.Pickup(), fill = coin.CoinMeterFill()] {  // the coin is back in its pool by then
    InventorySystemPlaceholder::TryGet().Coins.AddCoin(pickup);
    if (auto* const meter = ServiceLocator::Find<ICoinMeter>()) meter->AddFillAmount(fill);
  };
  auto* const shown = ServiceLocator::Find<UICoinMeter>();
  // The meter on the screen gets the counting along with the coin. Without that meter the coin is
  // counted at once.
  shown ? shown->ProcessCoinCollected(coin, count) : count();
  FXPack->PlayCoinPickup();
}

void RunnerPawnExtension::AddCoinsToInventory(int amount, bool playEffect) {
  // The two ways exclude each other: either the event is raised or the run is given the coins
  // directly, so one gift is not counted by both.
  if (amount <= 0 || !playEffect) return OnCoinPickUp(amount);  // the run's coin counter listens to it
  if (auto* const run = IRunnerGameLifetime::ActiveInstance()) run->AddCoins(amount);
  OnGrantExtraCoins();
  FXPack->PlayExtraCoins(amount);
}

void RunnerPawnExtension::AddPetFoodToInventory(int amount, bool playEffect) {
  // The run gets any amount, while the effect needs one above zero.
  if (auto* const run = IRunnerGameLifetime::ActiveInstance()) run->AddPetFood(amount);
  if (amount > 0 && playEffect) FXPack->PlayExtraFood(amount);
}

void RunnerPawnExtension::PlayInstantPetChargeEffect() { FXPack->PlayExtraFood(10); }

// ---- powers ----

// The player's talents make a gift from the road last longer or heal more, each time that it works.
static void AddTalents(RunnerPawnExtension& runner, const std::shared_ptr<Power>& gift, int times) {
  const auto& chosen = Services().Resolve<IChosenRunner>();
  const PowersTableEntry& row = gift->Row();
  if (const float longer = chosen.PowerUpDurationIncrease(); longer > 0 && row.DurationMode == ExpirationMode::Time) {
    // Extends a power that is already active, so the caller has to activate the gift first. One
    // extension covers all its uses: 5 more seconds for a gift that works 3 times make 15.
    runner.ActivePowers()->TryExtendPowerExpiration(row.ID, longer * static_cast<float>(times));
  }
  if (const int hearts = chosen.HealingIncrease(); hearts > 0 && row.FindEffect<Powers::AddHeartsEffect>()) {
    runner.PawnHealth().AddHealth(hearts * times);
  }
  const int luck = chosen.ChanceBetterRewards();
  // Other gifts that bring coins would do all else twice, too.
  const bool holdsOnlyCoins = row.AdvancedPowerEffects.size() == 1 && row.FindEffect<Powers::GiveCoinsEffect>();
  // The draw comes last, so no luck is spent on other gifts. At a chance of 20 a draw of 19
  // doubles the coins and one of 20 does not.
  if (luck > 0 && holdsOnlyCoins && RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(100) < luck) {
    // Repeats the whole gift with its count: one that works 3 times is then activated 6 times in
    // all.
    runner.ActivatePower(gift);
    const auto* const run = IRunnerGameLifetime::ActiveInstance();
    // An offset in the runner's own frame, 1.3 up and 8 ahead, turned to the way he faces.
    const Vec3 ahead = runner.Rotation() * Vec3(0, 1.3f, 8);
    if (run)
      ScoreFloater::SpawnText(run->ScoreFloaterPrefab(), "x2", runner.Position() + ahead, runner.Rotation() * Forward);
  }
}

void RunnerPawnExtension::CollectPowerPickup(PowerPickup& pickup) {
  const std::shared_ptr<Power> power = pickup.GetPower();
  ActivatePower(power);
  AddTalents(*this, power, TimesThatGiftsWork());
  Services().Resolve<ScoreKeeper>().UpdateScore(MetricType::Pickups, 1);
  GameEventSystem::Report(GameEvents::CollectPowerUp, PowerCollectedEventData(power->ID(), power->Row().Name));
}

int RunnerPawnExtension::TimesThatGiftsWork() const {
  constexpr float Most = 20;
  // Clamped first and cut to a whole number after: 0 gives 1, 2.7 gives 2 and 50 gives 20. So a
  // gift works at least once.
  return static_cast<int>(std::clamp(pickupActivationCount_->Value(), 1.f, Most));
}
void RunnerPawnExtension::ActivatePower(std::shared_ptr<Power> power) {
  // The count is read once at the start, so a power that raises it does not lengthen its own loop.
  for (int times = TimesThatGiftsWork(); times > 0; --times) ActivePowers()->ActivatePower(power);
}

void RunnerPawnExtension::ActivatePowerWithID(int id) {
  // Activates once, whatever TimesThatGiftsWork says. StartFloating relies on this to get one
  // Floating for each level of its perk.
  ActivePowers()->ActivatePower(Power::CreateFrom(PowersTableEntryHandle{id}.GetEntry()));
}

void RunnerPawnExtension::AddPerkChosenToList(const std::string& powerName, int id) {
  // The two lists run in parallel: the same index means the same perk, so they have to grow
  // together.
  PerksChosenOnRun_.push_back(powerName);
  PerksIDChosenOnRun_.push_back(id);
}

}  // namespace Vantor
