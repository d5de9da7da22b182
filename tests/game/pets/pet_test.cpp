/*
 * Checks what a pet reads from the strings and numbers of its item, and which perk one pet can
 * pass on to another. The fixture builds pets through With, for perks and slots, or through Made,
 * for any other entries, so a test can leave out an entry or write it badly.
 */
#include "game/pets/pet.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "said.h"

namespace Vantor::Pets {
namespace {

class PetTest : public testing::Test {
 protected:
  // Runs after each test, so a log handler set in one does not stay for the next.
  ~PetTest() override { SetLogHandler(nullptr); }

  Pet With(const std::string& perks, int slots = 3) {
    return Made({{"Perks", perks}, {"PerkSlots", std::to_string(slots)}, {"PetDisplayName", "Bib"}});
  }
  // The item has no InstanceId, hence the empty ID in the log line expected below. The rarity is
  // read from its item set, "Rare".
  Pet Made(Entries<std::string> strings, Entries<double> numbers = {}) {
    return Pet(std::make_shared<InventoryItem>(
                   ItemData{.Id = "pet_a", .Name = "pet_a", .ItemSets = {"Rare"}, .Properties = {strings, numbers}}),
               kind);
  }

  TestGame game;
  PetData kind;
};

TEST_F(PetTest, ReadsItsItemHoweverItsListsWereWritten) {
  const auto log = LogWatch::Start();
  using Names = std::vector<std::string>;
  EXPECT_EQ(With(",Perk_A,,Perk_B,").GetPerkNames(false), (Names{"Perk_A", "Perk_B"}));
  EXPECT_EQ(With("").GetPerkNames(false), Names());
  EXPECT_EQ(log->Last(), "");
  // Perks is missing here, not empty as above, and that alone is logged. The bad slot count does
  // no harm until PerkSlots is asked for it.
  const Pet bare = Made({{"consume_cost", "costs 150 coins"}, {"PerkSlots", "many"}});
  EXPECT_EQ(bare.GetPerkNames(false), Names());
  EXPECT_EQ(log->Last(), "pet_a (ID: ) was initialized incorrectly and has no perks");
  EXPECT_FALSE(bare.HasName());
  EXPECT_EQ(bare.MergeCost(), 150);
  EXPECT_THROW(bare.PerkSlots(), FormatError);
  EXPECT_EQ(bare.Rarity(), GearSystem::GearRarities::Rare);
  EXPECT_FALSE(bare.IsEquipped());
  EXPECT_TRUE(Made({}, {{"isEquipped", 1}}).IsEquipped());
}

TEST_F(PetTest, IsWrittenToTheLogWithWhatItKnows) {
  EXPECT_EQ(With(",Perk_A,,Perk_B,").ToString(), "pet_a\nPerks: Perk_A,Perk_B");
  EXPECT_EQ(Made({{"Traits", "Trait_C"}}).ToString(), "pet_a\nTraits: Trait_C");
}

TEST_F(PetTest, HelpsWithAShieldWhenItsPowerIsNoTrait) {
  // The trait is recognised in spite of its capitals and what stands before it.
  EXPECT_EQ(Made({{"Power", "MyTRAIT_Wind"}}).CorePower().TraitID(), "MyTRAIT_Wind");
  EXPECT_EQ(Made({{"Power", "Wind"}}).CorePower().TraitID(), "Trait_ObstacleShield");
  EXPECT_EQ(Made({}).CorePower().TraitID(), "Trait_ObstacleShield");
  EXPECT_EQ(Pet::GetPowersTableEntryNameFromTrait("Trait_Unknown"), "Power_Trait_Unknown");
  EXPECT_EQ(Pet::GetPowersTableEntryNameFromTrait("Power_Wind"), "Power_Wind");
}

TEST_F(PetTest, LearnsAMissingPerkWhileThereIsRoom) {
  const struct {
    const char *Donor, *Recipient;
    int Slots;
    // An empty entry takes no slot: "A," with 2 slots has room for B. "A,B" with 2 slots is full,
    // so nothing is donated. A null Afterwards skips the second step.
    const char *Donated, *Afterwards;
  } cases[] = {{"A", "", 1, "A", "A"},       {"A,B", "A", 2, "B", "A,B"}, {"A,B", "A,", 2, "B", "A,B"},
               {"C", "A,B", 2, "", nullptr}, {"A", "A", 2, "", nullptr},  {"", "A", 2, "", nullptr}};
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.Donor) + " to " + c.Recipient);
    const Pet recipient = With(c.Recipient, c.Slots);
    const std::string donated = PetMergeUtilities::TryGetPerkToDonate(With(c.Donor), recipient);
    EXPECT_EQ(donated, c.Donated);
    if (c.Afterwards) EXPECT_EQ(PetMergeUtilities::TryDonatePerkToEmptySlot(donated, recipient), c.Afterwards);
  }
  EXPECT_EQ(PetMergeUtilities::TryDonatePerkToEmptySlot("C", With("A,B", 2)), std::nullopt);
}

}  // namespace
}  // namespace Vantor::Pets
