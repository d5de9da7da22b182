#include "game/rewards/rewards_catalog.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/vnt_wallet.h"
#include "game/gear/gear_helper.h"
#include "game/gear/inventory_utils.h"
#include "game/pets/pet_controller.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/words_for_tap.h"
#include "services/backend/inventory_system.h"
#include "services/backend/store_system.h"

namespace Vantor::Rewards {

void RewardsCatalog::Look::Describe(TypeBuilder<Look>& type) {
  type.Field("Id", &Look::Id)
      .Field("GuessLocalizationById", &Look::GuessLocalizationById)
      .Field("LocalizedName", &Look::LocalizedName)
      .Field("LocalizedDescription", &Look::LocalizedDescription)
      .Field("Sprite", &Look::Sprite)
      .Field("Body", &Look::Body)
      .Field("Paint", &Look::Paint)
      .Field("Metal", &Look::Metal);
}

void RewardsCatalog::Describe(TypeBuilder<RewardsCatalog>& type) {
  type.Field("PetsSystemSettings", &RewardsCatalog::PetsSystemSettings_)
      .Field("CharactersAssets", &RewardsCatalog::CharactersAssets_)
      .Field("Wallet", &RewardsCatalog::Wallet_)
      .Field("GearSettings", &RewardsCatalog::GearSettings_)
      .Field("UnknownElement", &RewardsCatalog::UnknownElement_)
      .Field("UnknownPet", &RewardsCatalog::UnknownPet_)
      .Field("UnknownCharacter", &RewardsCatalog::UnknownCharacter_)
      .Field("UnknownGear", &RewardsCatalog::UnknownGear_)
      .Field("DefaultChest", &RewardsCatalog::DefaultChest_)
      .Field("Looks", &RewardsCatalog::Looks_)
      .Field("PlainColour", &RewardsCatalog::PlainColour_);
}

void ShowRunnerFace(Image& face, const RewardDisplayData& reward) {
  // A hidden face keeps its former sprite, which does no harm because each later call sets the
  // sprite before relying on it.
  face.Owner().SetActive(reward.RunnerFace != nullptr);
  if (reward.RunnerFace) face.SetSprite(reward.RunnerFace);
}

// Items of a missing table appear as "something nice" and can still be bought.
template <class T>
void RewardsCatalog::StandIn(Ref<T>& table, std::string_view name) {
  if (table) return;
  LogError(Name() + " has no " + std::string(name), this);
  // The table is only a reference, so standIns_ has to own the empty object for as long as the
  // catalogue lives.
  Owned<T> empty = Make<T>();
  table = empty.get();
  standIns_.push_back(std::move(empty));
}
void RewardsCatalog::OnLoad() {
  StandIn(PetsSystemSettings_, "PetsSystemSettings");
  StandIn(CharactersAssets_, "CharactersAssets");
  StandIn(Wallet_, "Wallet");
  StandIn(GearSettings_, "GearSettings");
}

const RewardsCatalog& RewardsCatalog::Instance() { return assets->Get<RewardsCatalog>("rewards/catalogue"); }

bool RewardsCatalog::IsCurrency(std::string_view id) const { return Wallet_->FindCurrencyData(id) != nullptr; }

Ref<Sprite> RewardsCatalog::HeapOf(std::string_view currency) const {
  const CurrencySO* const look = Wallet_->FindCurrencyData(currency);
  return look ? look->BundleIcon() : nullptr;
}

Colour RewardsCatalog::ColourOf(const RewardDisplayData& reward) const {
  // Currencies leave here, so a rarity is looked up only for other things, with Common for those
  // that have none.
  if (reward.IsCurrency) return PlainColour_;
  return GearSettings_->FindRarityDetails(reward.Rarity.value_or(GearSystem::GearRarities::Common)).KeyColor;
}

Ref<Sprite> RewardsCatalog::RarityIconOf(const RewardDisplayData& reward) const {
  return reward.Rarity ? GearSettings_->FindRarityDetails(*reward.Rarity).KeySprite : nullptr;
}

// ---- texts ----

// The text of the first key that exists.
static std::string TextOf(std::initializer_list<std::string> keys) {
  // Empty keys are skipped, so callers can pass optional ones without a test. If no key exists the
  // result is empty, which Get takes as a missing name.
  const auto known = std::ranges::find_if(
      keys, [](const std::string& key) { return !key.empty() && UI::LocalizedTextHelper::Exists(key); });
  return known == keys.end() ? "" : UI::LocalizedTextHelper::LocalizeDefault(*known);
}

// Replaces both texts even if a key doesn't exist, so whatever was there before is lost. That is
// why Get calls TakeOwnTexts again after the item has been shown.
static void Call(RewardDisplayData& reward, const std::string& key) {
  reward.Name = TextOf({key});
  reward.Description = TextOf({key + "_Desc"});
}

// ---- a single reward ----

RewardDisplayData RewardsCatalog::Show(const Look& look) const {
  RewardDisplayData reward{
      .Id = look.Id, .Picture = look.Sprite, .Paint = look.Paint, .Metal = look.Metal, .Body = look.Body};
  Call(reward, look.Id);
  TakeOwnTexts(reward, look);
  return reward;
}

void RewardsCatalog::TakeOwnTexts(RewardDisplayData& reward, const Look& look) {
  // While the flag is true the entry's own keys have no effect. If it is false, a key that is left
  // empty keeps the text already in `reward`.
  if (look.GuessLocalizationById) return;
  if (!look.LocalizedName.empty()) reward.Name = TextOf({look.LocalizedName});
  if (!look.LocalizedDescription.empty()) reward.Description = TextOf({look.LocalizedDescription});
}

// The key that the backend gives for the name of the ware with this reward id; empty for anything else.
static std::string NameOfWare(std::string_view rewardId) {
  for (const Ware& ware : Services().Resolve<StoreSystem>().Wares()) {
    if (!ware.Name.empty() && RewardIdOf(ware) == rewardId) return ware.Name;
  }
  return "";
}

// The order of the steps decides which source wins: later steps either write over earlier ones or
// fill only what is still empty.
RewardDisplayData RewardsCatalog::Get(std::string_view id, std::int64_t amount) const {
  if (const CurrencySO* const currency = Wallet_->FindCurrencyData(id)) {
    RewardDisplayData reward{.Picture = currency->icon, .RunnerFace = currency->runnerFace, .IsCurrency = true};
    const std::string key = "Currency_" + currency->id;
    Call(reward, key);
    // For an amount of 1 the key with _One comes first, and the usual key serves if that one
    // doesn't exist. The default amount of 0 gives the usual name.
    if (amount == 1) reward.Name = TextOf({key + "_One", key});
    return reward;
  }
  // Chosen by the id alone, since no contents are known here. It serves only for a name or a
  // picture that is missing at the end.
  const Look& unknown = IsItAChest(id, {}) ? DefaultChest_ : UnknownElement_;
  const auto authored = std::ranges::find(Looks_, id, &Look::Id);
  RewardDisplayData reward;
  if (authored != Looks_.end()) {
    reward = Show(*authored);
  } else {
    // Without an entry the id itself is the key, so a reward can have texts without being listed
    // in Looks_.
    Call(reward, std::string(id));
  }
  const ItemPtr item = Services().Resolve<InventorySystem>().FindDefinition(id);
  if (item) Show(*item, reward);
  // The item has just replaced the name and description, so the entry's own texts must be set once
  // more to win over them.
  if (authored != Looks_.end()) TakeOwnTexts(reward, *authored);
  if (reward.Name.empty()) reward.Name = TextOf({NameOfWare(id), unknown.Id});
  // Loot without a picture borrows that of the unknown egg. This has to come before the next line,
  // which would fill in the general picture.
  if (!reward.Picture && item && item->Category() == "loot") reward.Picture = Get("Unknown_Egg").Picture;
  if (!reward.Picture) reward.Picture = unknown.Sprite;
  return reward;
}

// The item's own icon comes before all other pictures.
void RewardsCatalog::Show(const IInventoryItem& item, RewardDisplayData& reward) const {
  const std::string icon = item.StringProperty("icon").value_or("");
  // An icon that is not found leaves the entry's picture in place. The icons of pets and runners
  // below fill in only if there is still none.
  if (const Ref<Sprite> own = icon.empty() ? nullptr : assets->Find<Sprite>(icon)) reward.Picture = own;
  reward.Rarity = GearSystem::InventoryUtils::FindRarityFromItemSets(item.ItemSets());
  // Pets and runners return early with their bodies and texts; the code after both branches is for
  // all other items. Pets are looked up by the item's name, runners by its id.
  if (PetsSystemSettings_->Contains(item.Name())) {
    const Pets::PetData& pet = PetsSystemSettings_->GetPetDataByName(item.Name());
    if (!reward.Picture) reward.Picture = pet.Icon;
    if (pet.ControllerTemplate) reward.Body = &pet.ControllerTemplate->Owner();
    return Call(reward, pet.Name);
  }
  const std::string title = item.StringProperty("Title").value_or(item.StringProperty("title").value_or(""));
  if (CharactersAssets_->Contains(item.Id())) {
    const Characters::RunnerAssets& runner = CharactersAssets_->GetById(item.Id());
    if (!reward.Picture) reward.Picture = runner.SmallIcon;
    reward.Body = runner.BodyTemplate;
    return Call(reward, title);
  }
  // Tries the item's id, its name and its title as keys, in this order.
  reward.Name = TextOf({item.Id(), item.Name(), title});
  const bool isGear = item.Category() == "gear", isPerk = item.Category() == "perk";
  if (isGear && !reward.Picture)
    LogError("[GearImageCache] LoadImageAsync for path " + icon + " returned null result", this);
  // Gear and perks have descriptions made by their own helpers; other items use a text key, first
  // the one built from the id.
  reward.Description = isGear   ? GearSystem::GearHelper::GetDescription(item)
                       : isPerk ? UI::DescriptionOfCard(item.Description())
                                : TextOf({item.Id() + "_Desc", item.Description()});
}

// ---- rewards that are drawn later ----

RewardDisplayData RewardsCatalog::Get(const ItemSet& set) const {
  // The set is wrapped as the only part of a parcel, so that GetKindOf can choose the look. The
  // rarity comes from the set itself, because that look has none.
  RewardDisplayData reward = GetKindOf({{.Sets = {set}}});
  reward.Rarity = GearSystem::InventoryUtils::FindRarityFromItemSets(set.Sets);
  return reward;
}

RewardDisplayData RewardsCatalog::GetKindOf(const std::vector<AvailableRewards::Part>& oneOf) const {
  const AvailableRewards drawn{.OneOf = oneOf};
  // The first kind that covers the whole draw wins. A draw that mixes pets and gear matches none
  // of the three and gets the general look.
  return Show(OnlyContainsPets(drawn)         ? UnknownPet_
              : OnlyContainsCharacters(drawn) ? UnknownCharacter_
              : OnlyContainsGear(drawn)       ? UnknownGear_
                                              : UnknownElement_);
}

}  // namespace Vantor::Rewards
