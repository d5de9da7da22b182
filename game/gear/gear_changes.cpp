/*
 * Changes what runners wear, merges gear into the next rarity and refills gear energy, through the
 * inventory and the server. Wear and Merge share isChanging_: each waits until it is false, holds
 * it through Busy and only then reads the inventory, so its checks see the result of the previous
 * change. Energy refills and the fetch of merge costs do not wait for it. MergeCosts has to be
 * loaded before a merge, because GearHelper::WhyCannotMerge refuses without it.
 */
#include "game/gear/gear_changes.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/gear_events.h"
#include "game/characters/characters_system.h"
#include "game/game_events.h"
#include "game/gear/gear_helper.h"
#include "services/backend/economy_system.h"
#include "services/backend/outbox.h"

namespace Vantor::GearSystem {

using Characters::CharactersSystem;

// ---- slots ----

static constexpr std::string_view SlotPropertyPrefix = "equipped_gear";

std::string GearPlace::KeyOf(int slot) { return std::string(SlotPropertyPrefix) + std::to_string(slot); }

template <class Matches>
static std::vector<GearPlace> PlacesOn(const ItemPtr& runner, Matches matches) {
  std::vector<GearPlace> places;
  // The test for an empty value comes before matches, so the callers' conditions never see a bare
  // slot.
  for (const auto& [key, instance] : runner->Properties().Strings) {
    if (key.starts_with(SlotPropertyPrefix) && !instance.empty() && matches(instance)) places.push_back({runner, key});
  }
  return places;
}

std::vector<GearPlace> GearPlace::AllOf(std::string_view instanceId) {
  std::vector<GearPlace> all;
  for (const auto& [id, runner] : CharactersSystem::Instance().OwnedRunners()) {
    std::ranges::move(PlacesOn(runner.Item(), [&](const std::string& worn) { return worn == instanceId; }),
                      std::back_inserter(all));
  }
  return all;
}

// ---- changes ----

const std::string& GearChanges::Name() const {
  static const std::string name = "GearChanges";
  return name;
}

static InventorySystem& Inventory() { return Services().Resolve<InventorySystem>(); }
static NakamaSystem& Server() { return Services().Resolve<NakamaSystem>(); }

// An empty gearInstance takes the gear off. The strings are taken by value because the coroutine
// may outlive the caller's arguments while it waits.
Task<> GearChanges::Wear(std::string runnerInstance, int slot, std::string gearInstance) {
  co_await Until([this] { return !isChanging_; });
  const Busy busy(isChanging_);
  const InventorySystem& inventory = Inventory();
  const ItemPtr runner = inventory.FindItem(runnerInstance);
  const ItemPtr gear = gearInstance.empty() ? nullptr : inventory.FindItem(gearInstance);
  if (!runner || (!gear && !gearInstance.empty()))
    throw NotFound("The runner or the gear is no longer in the inventory");

  const std::string key = GearPlace::KeyOf(slot);
  // A missing property counts as a bare slot, so emptying a slot that was never used sends
  // nothing.
  if (runner->StringProperty(key).value_or("") == gearInstance) co_return;
  ItemProperties places;
  // When gear is taken off this matches nothing, and the other slots stay as they are.
  const auto isOfItsKind = [&](const std::string& instance) {
    const ItemPtr worn = gear ? inventory.FindItem(instance) : nullptr;
    return worn && GearHelper::AreSameType(worn->Id(), gear->Id());
  };
  // A piece put in slot 1 while slot 0 holds its kind in another rarity sends equipped_gear0 = ""
  // and equipped_gear1 = the new instance, in one update. The target slot is written last, so that
  // its value stands if the loop has emptied that slot too.
  for (const GearPlace& place : PlacesOn(runner, isOfItsKind)) Put<std::string>(places.Strings, place.Key, "");
  Put(places.Strings, key, gearInstance);
  co_await Inventory().Update({{runnerInstance, std::move(places)}});
  if (!gear) co_return;
  Analytics::GearEquippedEvent event;
  event.EquippedGearID = gear->Id();
  event.LogEvent();
}

Task<ItemPtr> GearChanges::Merge(std::vector<ItemPtr> three, std::string request) {
  co_await Until([this] { return !isChanging_; });
  const Busy busy(isChanging_);
  if (three.size() != GearHelper::NumCopiesRequiredForMerge) co_return nullptr;
  const std::string id = three.front()->Id();
  if (GearHelper::WhyCannotMerge(three.front()) != GearHelper::CannotMerge::No) co_return nullptr;

  const std::string next = GearHelper::GetNextRarityId(id).value();
  Change change{.GrantItems = {{next, 1}}, .RequestId = std::move(request)};
  const int cost = GearHelper::GetMergeCost(GearHelper::GetRarity(id));
  if (cost > 0) change.Currencies = {{"coins", -cost}};
  for (const ItemPtr& piece : three) {
    // The same stack may be passed several times. Three entries of a stack of 3 count 1, 2, 3; the
    // last one uses it up, and only then are its slots collected. With a stack of 5 the count ends
    // at 3 and its slots are left alone.
    const std::int64_t count = AmountOf(change.ConsumeInstances, piece->InstanceId()) + 1;
    const ItemPtr owned = Inventory().FindItem(piece->InstanceId());
    // Nothing has been sent yet, so a piece that changed or went during the wait ends the merge
    // without cost.
    if (!owned || owned->Id() != id || owned->Count() < count) co_return nullptr;
    Put(change.ConsumeInstances, piece->InstanceId(), count);
    if (owned->Count() > count) continue;  // the remaining copies stay equipped
    for (const GearPlace& place : GearPlace::AllOf(piece->InstanceId())) {
      // The new piece has no instance id before the reply, so the change carries the runner and
      // key of each slot that held a used up stack.
      change.NameGranted.emplace_back(place.Runner->InstanceId(), place.Key);
    }
  }
  const ChangeResult result = co_await Server().Apply(std::move(change));
  Log("Make fusion task finished!");
  GameEventSystem::Report(MetaGameEvents::TotalGearUpgrades, 1, 0);
  const ItemPtr better = Inventory().FindItem(result.GrantedInstances.at(0));
  Analytics::GearMergedEvent event;
  event.ConsumedGearID = id;
  event.CreatedGearID = next;
  event.LogEvent();
  if (!better)
    LogError("[GearHelper] finished granting gear reward for merge, expected '" + next + "' but none exists");
  co_return better;
}

// ---- merge costs and energy ----

struct RawGearRarityMergeCostItem {
  std::string Rarity, CostToMerge;  // Rarity is a name or a number, CostToMerge an integer

  static void Describe(TypeBuilder<RawGearRarityMergeCostItem>& type) {
    type.Field("Rarity", &RawGearRarityMergeCostItem::Rarity)
        .Field("CostToMerge", &RawGearRarityMergeCostItem::CostToMerge);
  }
};

static std::optional<GearRarities> RarityFrom(const std::string& text) {
  // A number is tried first: "2" gives Rare, and "9" gives nothing because no rarity has that
  // value. Other text has to be a name.
  const auto number = ParseNumber<int>(text);
  if (!number) return EnumFrom<GearRarities>(text);
  const auto rarity = GearRarities(*number);
  return NameOfEnum(rarity).empty() ? std::nullopt : std::optional(rarity);
}

// A bad row is logged and left out while the other rows still count. The result is empty only when
// the fetch yields nothing.
Task<std::optional<GearMergeCostConstants>> GearMergeCostConstants::LoadFromFlag() {
  const auto rows = co_await FetchFlag<std::vector<RawGearRarityMergeCostItem>>("RavAdod-GearMergeCosts");
  if (!rows) co_return std::nullopt;
  GearMergeCostConstants table;
  for (const RawGearRarityMergeCostItem& row : *rows) {
    const auto rarity = RarityFrom(row.Rarity);
    const auto cost = ParseNumber<int>(row.CostToMerge);
    if (rarity && cost && *cost >= 0) {
      table.MergeCostsByRarity.Add(*rarity, *cost);  // keeps the first row of each rarity
    } else {
      LogError("RavAdod-GearMergeCosts: no price is \"" + row.Rarity + "\": \"" + row.CostToMerge + "\"");
    }
  }
  co_return table;
}

Task<> GearChanges::FetchMergeCosts() {
  // A failed fetch leaves the earlier costs in place.
  if (auto costs = co_await GearMergeCostConstants::LoadFromFlag()) MergeCosts = std::move(costs);
}

std::int64_t GearChanges::Balance(std::string_view currency) {
  return Services().Resolve<EconomySystem>().Balance(currency) + AmountOf(Server().Outbox().Currencies(), currency);
}

static std::int64_t MissingEnergy() {
  // Counts pending changes too, so energy already in the outbox is not added again. A balance
  // above the cap gives 0 rather than a negative refill.
  const std::int64_t has = GearChanges::Balance(GearHelper::GearEnergyCurrencyID);
  return std::max<std::int64_t>(GearHelper::GearEnergyRefillCap - has, 0);
}

static Change Refill(std::int64_t energy) {
  return {.Currencies = {{std::string(GearHelper::GearEnergyCurrencyID), energy}}};
}

Task<> GearChanges::RefillEnergy() {
  const std::int64_t missing = MissingEnergy();
  if (missing == 0) co_return;
  const Task<> refilled = Server().ApplySurely(Refill(missing));
  Analytics::GearEnergyRefillEvent().LogEvent();
  co_await refilled;
}

nlohmann::ordered_json GearChanges::PrepareRefill() {
  // Unlike RefillEnergy this returns a request even when nothing is missing, with an amount of 0,
  // but then logs no event.
  const std::int64_t missing = MissingEnergy();
  if (missing > 0) Analytics::GearEnergyRefillEvent().LogEvent();
  return Server().Prepare(Refill(missing));
}

}  // namespace Vantor::GearSystem
