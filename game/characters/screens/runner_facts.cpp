#include "game/characters/screens/runner_facts.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/powers/powers_table.h"
#include "game/runner/powers/health_effects.h"
#include "game/runner/score/runner_score_keeper.h"
#include "game/ui/widgets/words_for_tap.h"
#include "services/backend/store_system.h"

namespace Vantor::Characters {

static int HeartsOf(const PowersTableEntry& power) {
  int hearts = 0;
  for (const auto& effect : power.AdvancedPowerEffects) {
    if (const auto* const gives = dynamic_cast<const Powers::AddHeartsEffect*>(effect.get())) hearts += gives->Hearts();
  }
  return hearts;
}

// The part of the score multiplier that does not depend on the runner.
static float CommonMultiplier(const VNTPlayerData& player) {
  const auto* const keeper = dynamic_cast<const RunnerScoreKeeper*>(ServiceLocator::Find<ScoreKeeper>());
  const auto* const account = ServiceLocator::Find<AccountLevel::AccountLevelService>();
  const auto pet = player.Backpack().GetEquippedPet();
  return (keeper ? keeper->GlobalScoreMultiplier() : 1) + (account ? account->LevelBasedScoreMultiplier() : 0) +
         player.Bonuses().TalentScoreMultiplier + static_cast<float>(pet ? pet->GetPetScoreMultiplier() : 0);
}

static int HeartsOfPet(const VNTPlayerData& player) {
  const auto pet = player.Backpack().GetEquippedPet();
  int hearts = 0;
  if (pet)
    for (const PowersTableEntry* const power : pet->TraitPowers()) hearts += HeartsOf(*power);
  return hearts;
}

RunnerFacts::RunnerFacts(const CharacterConfig& runner, int level) {
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  float multiplier = CommonMultiplier(player);
  Hearts = 1 + player.Bonuses().MaxHeartsIncrease + HeartsOfPet(player);
  for (int reached = 1; reached <= std::min(level, static_cast<int>(runner.Levels.size())); ++reached) {
    for (const CharacterTraitReference& trait : runner.AtLevel(reached)->Traits) {
      const PowersTableEntry* const power = trait.Disabled() ? nullptr : trait.GetPowerEntry();
      if (!power) continue;
      multiplier += ScoreMultiplierOf(*power);
      Hearts += HeartsOf(*power);
    }
  }
  ScoreMultiplier = std::max(1, FloorToInt(multiplier));
}

// Chests, the start of the game or the pet that comes along may have brought the same card.
static std::string DescriptionOf(const ItemPtr& perk) {
  const auto& owned = Services().Resolve<services::InventorySystem>().Items();
  const auto* const player = VNTPlayerData::Instance();
  const auto pet = player ? player->Backpack().GetEquippedPet() : nullptr;
  const bool isSecond = std::ranges::count(owned, perk->Id(), [](const ItemPtr& item) { return item->Id(); }) > 0 ||
                        (pet && std::ranges::count(pet->GetPerkNames(false), perk->Id()) > 0);
  return isSecond ? Format(texts->Find("Runner_SecondCard"), UI::DescriptionOfPower(perk->Description()))
                  : UI::DescriptionOfCard(perk->Description());
}

std::vector<LevelGain> GainsOf(const CharacterConfig& runner, int level) {
  std::vector<LevelGain> gains;
  const CharacterLevel* const now = runner.AtLevel(level);
  if (!now) return gains;
  for (const CharacterPerkReference& perk : now->Perks) {
    const ItemPtr item = perk.Value();
    if (!item) continue;  // removed from the catalogue
    gains.push_back({item->StringProperty("icon").value_or(""), texts->Find(item->StringProperty("title").value_or("")),
                     DescriptionOf(item), true});
  }
  for (const CharacterTraitReference& trait : now->Traits) {
    if (trait.Disabled()) continue;
    gains.push_back({trait.IconPath(), texts->Find(trait.TitleKey()), texts->Find(trait.DescriptionKey())});
    const PowersTableEntry* const power = trait.GetPowerEntry();
    gains.back().HasSeveralEffects = power && power->AdvancedPowerEffects.size() > 1;
  }
  const CharacterLevel* const before = runner.AtLevel(level - 1);
  if (before && now->GearSlots > before->GearSlots)
    gains.push_back({"icons/backpack", texts->Find("Runner_GearPlace"), texts->Find("Runner_GearPlace_DESCRIPTION")});
  return gains;
}

WayToRunner FindWayTo(std::string_view runnerId) {
  if (const auto* const account = ServiceLocator::Find<AccountLevel::AccountLevelService>()) {
    if (const int level = account->LevelThatGives(runnerId)) return {.Level = level};
  }
  const auto* const store = ServiceLocator::Find<services::StoreSystem>();
  if (!store) return {};
  for (const services::Ware& ware : store->Wares()) {
    if (Lookup(ware.Reward.Always, runnerId)) return {.Ware = &ware};
  }
  return {};
}

}  // namespace Vantor::Characters
