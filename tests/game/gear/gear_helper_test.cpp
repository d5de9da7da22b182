/*
 * Checks the rules for gear against a player's account: what an id says about rarity, what a
 * runner wears, when three copies merge into a better piece and how energy is refilled. The
 * fixture finds owned pieces, puts them on and picks copies for a merge. Several tests start
 * requests without waiting in between, or restart before they look, to show that the result is
 * consistent and lasts.
 */
#include "game/gear/gear_helper.h"

#include <gtest/gtest.h>

#include "account/player_world.h"

namespace Vantor::GearSystem {
namespace {

using enum GearHelper::CannotMerge;

TEST(GearIds, EndWithTheirRarity) {
  // Only the last part of an id counts, in any case, and the next id keeps that case. Without a
  // name before it or a known rarity at the end, an id is treated as Mythical and has no next one.
  const struct {
    const char* Id;
    GearRarities Rarity;
    std::optional<std::string> Next;
  } cases[] = {{"Gear_Cup_Common", GearRarities::Common, "Gear_Cup_Uncommon"},
               {"Gear_Cup_Uncommon", GearRarities::Uncommon, "Gear_Cup_Rare"},
               {"gear_cup_rare", GearRarities::Rare, "gear_cup_epic"},
               {"GEAR_CUP_EPIC", GearRarities::Epic, "GEAR_CUP_LEGENDARY"},
               {"Gear_RareCup_Legendary", GearRarities::Legendary, "Gear_RareCup_Mythical"},
               {"Gear_Cup_Mythical", GearRarities::Mythical, {}},
               {"Gear_Cup", GearRarities::Mythical, {}},
               {"Common", GearRarities::Mythical, {}},
               {"", GearRarities::Mythical, {}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Id);
    EXPECT_EQ(GearHelper::GetRarity(c.Id), c.Rarity);
    EXPECT_EQ(GearHelper::GetNextRarityId(c.Id), c.Next);
  }
  EXPECT_TRUE(GearHelper::AreSameType("Gear_Cup_Common", "Gear_Cup_Uncommon"));
  EXPECT_FALSE(GearHelper::AreSameType("Gear_Cup_Common", "Gear_Hat_Common"));
  // Even equal ids are not of the same type if they do not end with a rarity.
  EXPECT_FALSE(GearHelper::AreSameType("Gear_Cup", "Gear_Cup"));
}

class GearTest : public PlayerWorld {
 protected:
  CharacterInstance Runner(const std::string& id = "character_veyla") { return *Runners().OwnedRunners().Find(id); }
  // Gives count new copies first, but returns all that the player owns with this id, so the result
  // can be longer than count.
  std::vector<ItemPtr> Pieces(const std::string& id, int count = 0) {
    if (count > 0) Give({}, {{id, count}});
    std::vector<ItemPtr> pieces = GearHelper::GetOwnedGear();
    std::erase_if(pieces, [&](const ItemPtr& piece) { return piece->Id() != id; });
    return pieces;
  }
  std::string Worn(const std::string& runner = "character_veyla") {
    return GearHelper::GetAllEquippedGearIdsString(Runner(runner));
  }
  void Wear(int slot, const ItemPtr& gear, const std::string& runner = "character_veyla") {
    Await(GearHelper::SetEquippedGear(Runner(runner), slot, gear));
  }
  // Candidates end with the piece itself, so of four copies the other three are taken and gear is
  // spared. With exactly three it is used up as well. The caller must own at least three, or
  // resize fills up with null pointers.
  static std::vector<ItemPtr> Three(const ItemPtr& gear) {
    std::vector<ItemPtr> copies = GearHelper::GetMergeCandidates(gear);
    copies.resize(GearHelper::NumCopiesRequiredForMerge);
    return copies;
  }
  const std::string Purse1 = "Gear_CoinBooster_Common", Purse2 = "Gear_CoinBooster_Uncommon",
                    Boots = "Gear_SpringBoots_Rare";
};

TEST_F(GearTest, OfOneKindOnlyOnePieceIsWornHoweverQuicklyOneTaps) {
  const ItemPtr common = Pieces(Purse1)[0], better = Pieces(Purse2, 1)[0], boots = Pieces(Boots, 1)[0];
  EXPECT_EQ(GearHelper::GetNumGearSlots(Runner()), 2);
  // All three requests are started before the first is awaited. The outcome has to be that of
  // their order: better drives common out of slot 0, and boots then take that slot.
  const std::vector<Task<>> taps = {GearHelper::SetEquippedGear(Runner(), 0, common),
                                    GearHelper::SetEquippedGear(Runner(), 1, better),
                                    GearHelper::SetEquippedGear(Runner(), 0, boots)};
  Await(WhenAll(taps));
  EXPECT_EQ(Worn(), Boots + "," + Purse2);
  Wear(0, better);  // the better piece takes the other one's place
  EXPECT_EQ(Worn(), Purse2);
  Wear(1, boots);
  Restart();
  EXPECT_EQ(Worn(), Purse2 + "," + Boots);
  // A null piece empties the slot, and the list of worn ids skips empty slots.
  Wear(0, nullptr);
  EXPECT_EQ(GearHelper::GetEquippedGear(Runner(), 0), nullptr);
  EXPECT_EQ(Worn(), Boots);
}

TEST_F(GearTest, StaysAsItIsWhenTheBackendRefusesOrIsAway) {
  Wear(0, Pieces(Purse1)[0]);
  // Without the costs a merge would return null before it asks the backend, and the refusals below
  // would not be reached.
  Await(GearHelper::FetchLatestMergeCosts());
  const ItemPtr boots = Pieces(Boots, 1)[0];
  EXPECT_ANY_THROW(Await(GearHelper::SetEquippedGear(CharacterInstance(), 0, boots))) << "without a runner";
  // Covers a single request, so it is set again before the merge.
  Service().RefuseRequests = 1;
  EXPECT_TRUE(IsRefused(GearHelper::SetEquippedGear(Runner(), 0, boots)));
  Service().RefuseRequests = 1;
  EXPECT_TRUE(IsRefused(GearHelper::MergeFuseGear(Three(Pieces(Purse1)[0]))));
  Service().SetOnline(false);
  EXPECT_ANY_THROW(Await(GearHelper::SetEquippedGear(Runner(), 0, boots)));
  EXPECT_ANY_THROW(Await(GearHelper::MergeFuseGear(Three(Pieces(Purse1)[0]))));
  Service().SetOnline(true);
  // After a restart the account must show none of the failed attempts: the old purse is worn, and
  // no copy or coin is gone.
  Restart();
  EXPECT_EQ(Worn(), Purse1);
  EXPECT_EQ(Owned(Purse1), 3);
  EXPECT_EQ(Purse().Coins(), 100);
}

TEST_F(GearTest, ThreeOfAKindBecomeOneBetterPieceThatIsWornWhereOneOfThemWas) {
  const std::vector<ItemPtr> four = Pieces(Purse1, 1);
  Wear(1, four[0]);
  Wear(0, four[0], "character_veylaBlue");
  EXPECT_EQ(GearHelper::WhyCannotMerge(four[0]), NotReady);
  // The costs have not been fetched yet, so the merge yields nothing and takes nothing.
  EXPECT_EQ(Await(GearHelper::MergeFuseGear(Three(four[0]))), nullptr);
  Await(GearHelper::FetchLatestMergeCosts());
  EXPECT_EQ(GearHelper::GetMergeCost(GearRarities::Legendary), 4000);

  EXPECT_EQ(GearHelper::GetMergeCandidates(four[0]).back(), four[0]);  // the piece itself comes last
  // Although one answer is lost, the merge must deliver its piece and charge the 100 coins only
  // once.
  Service().LoseAnswers = 1;
  ItemPtr better = Await(GearHelper::MergeFuseGear(Three(four[0])));
  ASSERT_EQ(better->Id(), Purse2);
  // Three(four[0]) left out the worn piece, so it is still there and still worn.
  EXPECT_EQ(Worn(), Purse1);
  EXPECT_EQ(Purse().Coins(), 0);

  // Together with the spared piece these make three again, so only the money is missing.
  Pieces(Purse1, 2);
  EXPECT_EQ(GearHelper::WhyCannotMerge(four[0]), TooLittleMoney);
  Purse().AddCoins(100);
  const std::vector<ItemPtr> last = Three(four[0]);
  // Both merges want the same three pieces. The second must come back empty, without a second
  // charge or a second piece.
  const Task<ItemPtr> first = GearHelper::MergeFuseGear(last), again = GearHelper::MergeFuseGear(last);
  better = Await(first);
  EXPECT_EQ(Await(again), nullptr);
  Restart();
  // The worn copy went into this merge, so the new piece takes its slot, on the other runner as
  // well.
  EXPECT_EQ(GearHelper::GetEquippedGear(Runner(), 1)->InstanceId(), better->InstanceId());
  EXPECT_EQ(Worn("character_veylaBlue"), Purse2);
  EXPECT_EQ(Owned(Purse1), 0);
  EXPECT_EQ(Owned(Purse2), 2);
  EXPECT_EQ(Purse().Coins(), 0);
}

TEST_F(GearTest, IsMergedOnlyWhenSomethingBetterComesOfIt) {
  Await(GearHelper::FetchLatestMergeCosts());
  // Plenty of coins keeps a lack of money from hiding the reasons that are tested here.
  Give({{"coins", 99'999}}, {{"Gear_OldTotem_Mythical", 3}, {Boots, 2}});
  const struct {
    ItemPtr Gear;
    GearHelper::CannotMerge Why;
  } cases[] = {{nullptr, NothingChosen}, {Pieces("Gear_OldTotem_Mythical")[0], TopRarity}, {Pieces(Boots)[0], TooFew}};
  for (const auto& c : cases) EXPECT_EQ(GearHelper::WhyCannotMerge(c.Gear), c.Why);
  const std::vector<ItemPtr> purses = Pieces(Purse1), totems = Pieces("Gear_OldTotem_Mythical");
  // Four sets that must fail: top rarity, one piece listed twice, mixed kinds and too few.
  for (const std::vector<ItemPtr>& three :
       {totems, {purses[0], purses[0], purses[1]}, {purses[0], purses[1], totems[0]}, {purses[0], purses[1]}}) {
    EXPECT_EQ(Await(GearHelper::MergeFuseGear(three)), nullptr);
  }
  // 3 purses, 3 totems and 2 boots are all still there.
  EXPECT_EQ(GearHelper::GetOwnedGear().size(), 8u);
}

TEST_F(GearTest, EnergyIsFilledUpOnce) {
  EXPECT_EQ(GearHelper::GetGearEnergy(), 5);
  Await(GearHelper::RefillGearEnergy());
  Purse().ReduceCurrency("gearEnergy", 4);
  EXPECT_EQ(GearHelper::GetGearEnergy(), 1);
  // Both refills start while 4 are missing. If each added them, the result would be 9 instead of
  // 5.
  const Task<> one = GearHelper::RefillGearEnergy(), two = GearHelper::RefillGearEnergy();
  Await(one);
  Await(two);
  EXPECT_EQ(Confirmed("gearEnergy"), 5);
}

}  // namespace
}  // namespace Vantor::GearSystem
