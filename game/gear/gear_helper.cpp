/*
 * Answers questions about gear from item ids, runner properties and the bag, and hands most
 * changes over to GearChanges. An id is split into a kind and a rarity at its end; rarity, next
 * rarity and sameness of type all come from that split. Merging builds on it: GetMergeCandidates
 * gathers the copies with one id, WhyCannotMerge checks their number, the definition of the
 * result, the costs and the balance, and FindToMerge looks for a piece that passes.
 */
#include "game/gear/gear_helper.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/gear/gear_changes.h"
#include "game/powers/powers_table.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor::GearSystem {

// ---- ids ----

struct SplitId {
  std::string_view Kind, Rarity;  // both empty if the id does not end with a rarity
  // An id without a rarity keeps this value, so GetRarity and the sort by rarity treat it as
  // Mythical.
  GearRarities Value = GearRarities::Mythical;
};
// "HookUncommon" first matches Common with the kind "HookUn", then Uncommon replaces that with the
// kind "Hook". An id that is only a rarity name does not match, so Kind is never empty when Rarity
// is set. The views point into itemId and last no longer than its text.
static SplitId Split(std::string_view itemId) {
  SplitId found;
  for (const auto& [name, rarity] : NamesOf(GearRarities())) {
    // Takes the longest match, because "Uncommon" also ends with "Common".
    if (itemId.size() <= name.size() || name.size() <= found.Rarity.size() || !EndsWithIgnoringCase(itemId, name)) {
      continue;
    }
    const std::size_t start = itemId.size() - name.size();
    found = {itemId.substr(0, start), itemId.substr(start), rarity};
  }
  return found;
}

// Returns the word in the letter case of the model: "rare", "Rare" or "RARE".
static std::string Like(std::string_view model, std::string_view word) {
  // For the word "Epic", the model "RARE" gives "EPIC", "rare" gives "epic" and "Rare" leaves the
  // word as it is.
  if (model == ToUpper(model)) return ToUpper(word);
  return model.front() == ToLower(model).front() ? ToLower(word) : std::string(word);
}

GearRarities GearHelper::GetRarity(std::string_view itemId) { return Split(itemId).Value; }

std::optional<std::string> GearHelper::GetNextRarityId(std::string_view itemId) {
  const SplitId id = Split(itemId);
  if (id.Rarity.empty() || id.Value == GearRarities::Mythical) return std::nullopt;
  // Relies on GearRarities having consecutive values: "HookRare" gives 2 + 1, which is Epic, and
  // so "HookEpic". Whether such an item exists is left to the caller.
  return std::string(id.Kind) + Like(id.Rarity, NameOfEnum(GearRarities(int(id.Value) + 1)));
}

bool GearHelper::AreSameType(std::string_view a, std::string_view b) {
  const SplitId first = Split(a), second = Split(b);
  // Ids without a rarity have no kind and match nothing, not even themselves.
  return !first.Kind.empty() && first.Kind == second.Kind;
}

// ---- equipped gear ----

static const InventorySystem& Bag() { return Services().Resolve<InventorySystem>(); }

int GearHelper::GetNumGearSlots(const CharacterInstance& runner) {
  // A locked runner has 0 slots, which ends the loops over slots below at once.
  const Characters::CharacterLevel* const level = runner.IsUnlocked() ? runner.GetCurrentLevelData() : nullptr;
  return level ? level->GearSlots : 0;
}

ItemPtr GearHelper::GetEquippedGear(const CharacterInstance& runner, int slot) {
  if (!runner.Item()) return nullptr;
  return Bag().FindItem(runner.Item()->StringProperty(GearPlace::KeyOf(slot)).value_or(""));
}

std::vector<ItemPtr> GearHelper::GetAllEquippedGear(const CharacterInstance& runner) {
  std::vector<ItemPtr> worn;
  for (int slot = 0; slot < GetNumGearSlots(runner); ++slot) {
    const ItemPtr gear = GetEquippedGear(runner, slot);
    // One stack may fill several slots; it is listed once, at the first of them.
    if (gear && std::ranges::find(worn, gear) == worn.end()) worn.push_back(gear);
  }
  return worn;
}

ItemPtr GearHelper::GetAnyEquippedGear(const CharacterInstance& runner) {
  const std::vector<ItemPtr> worn = GetAllEquippedGear(runner);
  return worn.empty() ? nullptr : worn.front();
}

std::string GearHelper::GetAllEquippedGearIdsString(const CharacterInstance& runner) {
  std::vector<std::string> ids;
  for (const ItemPtr& gear : GetAllEquippedGear(runner)) ids.push_back(gear->Id());
  return Join(ids, ",");
}

std::vector<std::string> GearHelper::WhoWears(const IInventoryItem& gear) {
  std::vector<std::string> runners;
  for (const GearPlace& place : GearPlace::AllOf(gear.InstanceId())) runners.push_back(place.Runner->Id());
  return runners;
}

std::string GearHelper::GetDescription(const IInventoryItem& gear) {
  const std::string title = gear.StringProperty("title").value_or("");
  if (title.empty()) return "";
  const std::string text = UI::LocalizedTextHelper::LocalizeDefault(Replace(title, "_TITLE", "_DESCRIPTION"));
  return Format(text, RoundTrip(gear.NumericProperty("value").value_or(0)));
}

std::vector<ItemPtr> GearHelper::GetOwnedGear(GearSortType order) {
  std::vector<ItemPtr> gear;
  for (const ItemPtr& item : Bag().Items()) {
    // A stack of 3 becomes three equal pointers, so the size of the list counts pieces, and a
    // merge can receive the same stack several times.
    if (item->Category() == "gear") gear.insert(gear.end(), item->Count(), item);
  }
  if (order == GearSortType::Rarity) {
    // Equal rarities are ordered by id, which puts copies side by side as FindToMerge needs.
    std::ranges::stable_sort(gear, {}, [](const ItemPtr& piece) -> std::pair<GearRarities, std::string_view> {
      return {GetRarity(piece->Id()), piece->Id()};
    });
  }
  return gear;
}

Task<> GearHelper::SetEquippedGear(CharacterInstance runner, int slot, ItemPtr gear) {
  // This is no coroutine, so the exception leaves the call itself and not the awaited task.
  if (!runner.Item()) throw InvalidOperation("No runner is chosen who could wear gear.");
  return GearChanges::Instance().Wear(runner.Item()->InstanceId(), slot, gear ? gear->InstanceId() : "");
}

// An empty value also counts: GearChanges::Wear stores "" when gear comes off, so
// EquipNewRunnerLike does not dress a runner again who was undressed.
bool GearHelper::HasEverWornGear(const CharacterInstance& runner) {
  for (int slot = 0; slot < GetNumGearSlots(runner); ++slot)
    if (runner.Item()->StringProperty(GearPlace::KeyOf(slot))) return true;
  return false;
}

// If another device of the player dresses the runner before the backend has booked this, that gear stays.
void GearHelper::EquipNewRunnerLike(const CharacterInstance& runner, const CharacterInstance& other) {
  const std::vector<ItemPtr> gear = GetAllEquippedGear(other);
  if (gear.empty() || HasEverWornGear(runner)) return;
  ItemProperties bare, dressed;
  // bare names every slot of the runner, dressed just those there is gear for. With 3 slots and 2
  // pieces that is 3 and 2 entries; with more pieces than slots the surplus is left out.
  for (int slot = 0; slot < GetNumGearSlots(runner); ++slot) {
    bare.Strings.emplace_back(GearPlace::KeyOf(slot), "");
    if (slot < std::ssize(gear)) dressed.Strings.emplace_back(GearPlace::KeyOf(slot), gear[slot]->InstanceId());
  }
  const std::string& item = runner.Item()->InstanceId();
  auto& server = Services().Resolve<NakamaSystem>();
  const Change change{.Updates = {{item, dressed}}, .Was = {{item, bare}}};
  server.Outbox().SendPrepared(nlohmann::ordered_json::array({server.Prepare(change)}));
}

// ---- merging ----

std::vector<ItemPtr> GearHelper::GetMergeCandidates(const ItemPtr& gear) {
  if (!gear) return {};
  std::vector<ItemPtr> copies = GetOwnedGear();
  std::erase_if(copies, [&](const ItemPtr& other) { return other->Id() != gear->Id(); });
  // Unworn copies come first, so a caller that takes from the front uses up worn gear last.
  std::ranges::stable_partition(copies, [](const ItemPtr& copy) { return WhoWears(*copy).empty(); });
  return copies;
}

GearHelper::CannotMerge GearHelper::WhyCannotMerge(const ItemPtr& gear) {
  if (!gear) return CannotMerge::NothingChosen;
  const auto better = GetNextRarityId(gear->Id());
  if (!better || !Bag().FindDefinition(*better)) return CannotMerge::TopRarity;
  if (GetMergeCandidates(gear).size() < NumCopiesRequiredForMerge) return CannotMerge::TooFew;
  // Has to come before the price: without a table GetMergeCost returns 0, and the merge would look
  // free.
  if (!GearChanges::Instance().MergeCosts) return CannotMerge::NotReady;
  const bool canPay = GearChanges::Balance("coins") >= GetMergeCost(GetRarity(gear->Id()));
  return canPay ? CannotMerge::No : CannotMerge::TooLittleMoney;
}

ItemPtr GearHelper::FindToMerge() {
  std::string_view asked;  // copies lie side by side, so each kind is asked about once
  const std::vector<ItemPtr> owned = GetOwnedGear(GearSortType::Rarity);
  for (const ItemPtr& gear : owned) {
    // For sorted ids A, A, A, B this asks about A once, skips its copies and goes on to B. The
    // lowest rarity that can be merged wins.
    if (std::exchange(asked, gear->Id()) != gear->Id() && WhyCannotMerge(gear) == CannotMerge::No) return gear;
  }
  return nullptr;
}

int GearHelper::GetMergeCost(GearRarities rarity) {
  const auto& costs = GearChanges::Instance().MergeCosts;
  const int* const cost = costs ? costs->MergeCostsByRarity.Find(rarity) : nullptr;
  return cost ? *cost : 0;
}

Task<> GearHelper::FetchLatestMergeCosts() { return GearChanges::Instance().FetchMergeCosts(); }
Task<ItemPtr> GearHelper::MergeFuseGear(std::vector<ItemPtr> three, std::string request) {
  return GearChanges::Instance().Merge(std::move(three), std::move(request));
}

// ---- energy and powers ----

int GearHelper::GetGearEnergy() { return ToInt32(static_cast<double>(GearChanges::Balance(GearEnergyCurrencyID))); }
Task<> GearHelper::RefillGearEnergy() { return GearChanges::Instance().RefillEnergy(); }

const PowersTableEntry* GearHelper::GetGearPower(const IInventoryItem& gear) {
  return PowersTable::Find(gear.StringProperty("power").value_or(""));
}

int GearHelper::GetCharges(const IInventoryItem& gear) {
  const PowersTableEntry* const power = GetGearPower(gear);
  // DurationValue is read as charges in these two modes only; other modes and gear without a power
  // give 0.
  const bool wearsOut = power && (power->DurationMode == ExpirationMode::Charges ||
                                  power->DurationMode == ExpirationMode::EndlessCharges);
  return wearsOut ? ToInt32(power->DurationValue) : 0;
}

}  // namespace Vantor::GearSystem
