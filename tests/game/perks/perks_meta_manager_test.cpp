/*
 * Checks how the perk items a player owns become a deck for a run, and what decides whether a perk
 * is on offer. The fixture grants three items and has the manager read the inventory;
 * CreateRuntimeDeck then makes cards of the selected ones and adds those of a pet. Other tests go
 * back from a power to the item it came from, and evaluate the texts that name a perk's
 * conditions. The manager is a single instance and the condition hooks are static, so what a test
 * changes there can reach the tests after it.
 */
#include "game/perks/perks_meta_manager.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "account/signed_in_player.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/perk_prerequisites.h"
#include "game/powers/power.h"
#include "game/powers/powers_table.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "powers/run_with_powers.h"

namespace Vantor::Perks {
namespace {

// Only the Id matters here, as the runner condition compares it with its parameter.
struct Veyla final : IChosenRunner {
  std::string Id() const override { return "character_veyla"; }
  Ref<SceneObject> BodyTemplate() const override { return nullptr; }
  std::vector<std::shared_ptr<Power>> StartingPowers() const override { return {}; }
};

// A player who has three perks.
class PlayersPerks : public testing::Test {
 protected:
  PlayersPerks() {
    for (const char* const perk : {"Magnet", "Heal", "Purse"}) {
      // A perk has two halves that are matched by name: the power Power_Perk_Heal in the table and
      // the item Perk_Heal in the inventory.
      PowersTable::Current()->AddRuntimePower(Vantor::Powers::PowerStatsImporter::Deserialize(
          {.Name = std::string("Power_Perk_") + perk, .ActivationType = "permanent"}));
      player.Await(player.Inventory().Grant({{std::string("Perk_") + perk, 1}}));
    }
    // Needed after the grants: the manager keeps its own list of owned perks, which a grant makes
    // stale but doesn't refill.
    player.Await(perks.UpdateAvailablePerks());
  }
  ~PlayersPerks() override {
    PerkPrerequisites::IsGearEquipped = isGearEquipped_;
    PerkPrerequisites::HasAnyPet = hasAnyPet_;
  }

  RunWithPowers run;
  SignedInPlayer player{run.World.game};
  PerksMetaManager& perks = PerksMetaManager::Instance();

 private:
  // Read while the fixture is built, thus before a test body can replace the hooks; the destructor
  // puts these values back.
  bool (*isGearEquipped_)(int) = PerkPrerequisites::IsGearEquipped;
  bool (*hasAnyPet_)() = PerkPrerequisites::HasAnyPet;
};

TEST_F(PlayersPerks, ComeIntoTheDeckTogetherWithThoseOfThePet) {
  EXPECT_EQ(perks.CreateRuntimeDeck(nullptr).PerksInDeck().size(), 3);
  // Of the four entries the empty one and the unknown Perk_Nobody are skipped, and a perk may be
  // named by its power or by its item. That leaves 2, and with the player's 3 there are 5 cards:
  // the pet's come first, and being owned already doesn't keep them out.
  const auto pet = std::make_shared<InventoryItem>(ItemData{
      .Id = "pet_mossmoth", .Properties = {.Strings = {{"Perks", "Power_Perk_Purse,,Perk_Nobody,Perk_Heal"}}}});
  const PerksDeck deck = perks.CreateRuntimeDeck(pet);
  ASSERT_EQ(deck.PerksInDeck().size(), 5);
  EXPECT_EQ(deck.PerksInDeck()[0]->Source.SourceType, PerkSourceType::Pet);
  EXPECT_EQ(deck.PerksInDeck()[0]->Source.PerkDovuItemId(), "Perk_Purse");
}

TEST_F(PlayersPerks, AreAmongThoseThatOneCanGet) {
  EXPECT_GT(perks.PerkCatalog().size(), perks.InventoryPerks().size());
  for (const ItemPtr& perk : perks.PerkCatalog()) EXPECT_TRUE(EqualsIgnoringCase(perk->Category(), "perk"));
}

TEST_F(PlayersPerks, ThatADeveloperLeftOutStayOutUntilAllAreLoadedAgain) {
  perks.InventoryPerks()[1].Selected = false;
  perks.SaveDebugPerksSelectionToDisk();
  // What is stored are the instance ids of the perks left out, not of those kept.
  EXPECT_EQ(PerksMetaManager::LoadDebugPerksSelectionFromDisk(),
            std::vector{perks.InventoryPerks()[1].Source.InventoryItem->InstanceId()});
  EXPECT_EQ(perks.CreateRuntimeDeck(nullptr).PerksInDeck().size(), 2);
  EXPECT_TRUE(perks.KnowsOwnedPerks());
  player.Await(player.Inventory().Grant({{"Perk_TinWhistle", 1}}));
  // The new item makes the list outdated. Loading it again selects each perk, also the one that
  // was left out before.
  EXPECT_FALSE(perks.KnowsOwnedPerks());
  player.Await(perks.UpdateAvailablePerks());
  EXPECT_TRUE(std::ranges::all_of(perks.InventoryPerks(), &PerkWrapper::Selected));
}

TEST_F(PlayersPerks, CanBeFoundAgainFromTheirPowers) {
  Power power(*PowersTable::Current()->GetEntryByName("Power_Perk_Heal"));
  // A name without a matching item leaves the power as it was, with no empty source attached.
  DovuPerkHelper::AddDovuSourceForPerkOrTrait(power, "Power_Trait_Nobody");
  EXPECT_TRUE(power.InstanceData.empty());
  DovuPerkHelper::AddDovuSourceForPerkOrTrait(power, "Power_Perk_Heal");
  EXPECT_EQ(std::any_cast<PowerSourceInfo>(power.InstanceData.at(typeid(PowerSourceInfo))).Item->Id(), "Perk_Heal");
  const ItemPtr perk = DovuPerkHelper::LookupPerk("Perk_Heal");
  EXPECT_EQ(CharacterItemExtensions::AsPerkGetPowerName(*perk), "Power_Perk_Heal");
  // A missing property yields a readable message as its value instead of a throw or an empty text.
  EXPECT_EQ(CharacterItemExtensions::GetStringProperty(*perk, "taste"),
            "Perk '" + perk->Name() + "' has no data called 'taste'");
}

TEST_F(PlayersPerks, MayAskForGearPetOrRunner) {
  ReplaceService<IChosenRunner>(std::make_shared<Veyla>());
  PerkPrerequisites::IsGearEquipped = [](int id) { return id == 40; };
  PerkPrerequisites::HasAnyPet = [] { return true; };
  // A parser can only object: it has to return true for text that isn't its own, or it would
  // refuse perks that never mention the moon.
  PerkPrerequisites::RegisterPerkPrerequisiteParser([](std::string_view text) {  // as another feature would add it
    const auto moon = PerkPrerequisites::ParametersOf("MoonPrerequisite", text);
    return !moon || *moon == "full";
  });
  // Item 40 is the only one equipped. Gear conditions take a list of which one item is enough, so
  // (12, 40) passes, while the pet condition takes exactly one number and refuses (1, 40).
  // Malformed text is refused rather than ignored, be it a space before the bracket or a parameter
  // where none belongs. Conditions joined by commas must all hold.
  const struct {
    const char* Text;
    bool Allowed;
  } cases[] = {{"", true},
               {"EquippedGearPrerequisite(12, 40)", true},
               {"equippedgearprerequisite(12)", false},
               {"EquippedGearPrerequisite (40)", false},
               {"EquippedPetPrerequisite(40)", true},
               {"EquippedPetPrerequisite(one)", false},
               {"EquippedPetPrerequisite(1, 40)", false},
               {"HasAnyPetPrerequisite", true},
               {"HasAnyPetPrerequisite, MoonPrerequisite(full)", true},
               {"HasAnyPetPrerequisite, MoonPrerequisite(new)", false},
               {"HasAnyPetPrerequisite(false)", false},
               {"RunnerCharacterEqualsPrerequisite(character_veyla)", true},
               {"RunnerCharacterEqualsPrerequisite(character_hadra), EquippedPetPrerequisite(40)", false}};
  for (const auto& c : cases) EXPECT_EQ(PerkPrerequisites::AllChecksPass(c.Text), c.Allowed) << c.Text;
}

}  // namespace
}  // namespace Vantor::Perks
