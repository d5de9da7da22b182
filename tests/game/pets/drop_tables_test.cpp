/*
 * Tests the draws by chance around pets: eggs from weighted tables with conditions, powers and
 * traits from drop tables, and names from lists. The data comes in as JSON or plain lists, and bad
 * or missing entries must cost as little as possible, by a log line, a fallback table or another
 * group of names. As the draws are random, tests repeat them or set the weights so that only one
 * outcome is possible. The last part checks the condition that ties eggs to the land the runner is
 * in.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "game/pets/pet_name_generator.h"
#include "game/pets/power_drop_tables.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/themes/segment_theme.h"
#include "powers/run_with_powers.h"
#include "said.h"

namespace Vantor::Pets {
namespace {

class DropTables : public testing::Test {
 protected:
  // Takes off the log handler, so none outlives the test that watched the log.
  ~DropTables() override { SetLogHandler(nullptr); }

  static PetEggDropTableCollection Eggs(std::string_view json) {
    return PetEggDropTableCollection(FromJson<std::vector<PetEggDropTableInfoRaw>>(json));
  }

  TestGame game;
  SystemRandomRandomNumberGenerator random;
};

TEST_F(DropTables, OfEggsAreDrawnByWeightAmongThoseInQuestion) {
  // Table "far" outweighs the rest but its distance isn't reached, and "hatch" has weight 0, so a
  // random draw can only give "near". By name "hatch" can still be had, and its egg of weight 0 is
  // not drawn.
  const auto eggs = Eggs(R"([
      {"GroupID": "hatch", "Weight": 0, "EggTypes": [{"EggID": "pet_a", "EggWeight": 1}, {"EggID": "never", "EggWeight": 0}]},
      {"GroupID": "far", "Weight": 9999, "Criteria": [{"CriteriaID": "DISTANCERAN", "Value": "500"}]},
      {"GroupID": "near", "Weight": 1, "EggTypes": [{"EggID": "egg_a", "EggWeight": 2}], "Criteria": null}])");
  for (int i = 0; i < 20; ++i) {  // no run has begun, so the distance is 0
    EXPECT_EQ(eggs.TryGetRandomDropTable()->TableName(), "near");
    EXPECT_EQ(eggs.GetTableByName("hatch")->GetRandomEggID(random), "pet_a");
  }
  // The table exists but lists no eggs, so drawing from it throws. Names of tables are compared
  // exactly, unlike those of conditions, which may be in capitals as above.
  EXPECT_THROW(eggs.GetTableByName("far")->GetRandomEggID(random), InvalidOperation);
  EXPECT_EQ(eggs.GetTableByName("Hatch"), nullptr);
  EXPECT_EQ(Eggs("[]").TryGetRandomDropTable(), nullptr);
}

TEST_F(DropTables, OneBadTableOfEggsCostsNoOther) {
  const auto log = LogWatch::Start();
  const auto eggs = Eggs(R"([{"GroupID": "moon", "Criteria": [{"CriteriaID": "Moon", "Value": "full"}]},
                             {"GroupID": "far", "Criteria": [{"CriteriaID": "DistanceRan", "Value": "far"}]},
                             {"GroupID": "good"}])");
  // An unknown condition and a distance that is no number drop their own table with one line each;
  // the table after them is still read.
  EXPECT_EQ(log->Lines.size(), 2u);
  EXPECT_EQ(eggs.GetTableByName("moon"), nullptr);
  EXPECT_NE(eggs.GetTableByName("good"), nullptr);
}

TEST_F(DropTables, OfPowersGiveEachOnceAndMayGiveNone) {
  NakamaPowerDropTableCollection tables;
  tables.Populate(FromJson<std::vector<PowerDropTableInfoRaw>>(R"([
      {"GroupID": "perks", "Perks": [{"PerkID": "Perk_A", "Weight": 1}]},
      {"GroupID": "traits", "Traits": [{"TraitID": "Trait_A", "Weight": 1}, {"TraitID": "null", "Weight": 1}]}])"));
  // Nine rolls on a table with one perk name it once, as repeats are left out.
  EXPECT_EQ(RollPowersOnTable(9, "perks", tables), "Perk_A");
  EXPECT_EQ(RollPowersOnTable(0, "perks", tables), "");
  std::set<std::string> seen;
  // With even odds for the trait and for nothing, 100 rolls show both, short of a miracle. The
  // entry "null" comes out as an empty text.
  for (int i = 0; i < 100; ++i) seen.insert(RollPowersOnTable(1, "traits", tables));
  EXPECT_EQ(seen, (std::set<std::string>{"", "Trait_A"}));
}

TEST_F(DropTables, OfTheGameHelpOutWhereLiveDataHasNone) {
  NakamaPowerDropTableCollection tables;
  EXPECT_THROW(tables.RollPowerOnTable("perks", random), InvalidArgument);
  const auto authored = Make<PowerDropTableCollection>("Authored");
  OverwriteFromJson(R"({"Tables": [{"Name": "Perks", "Entries": [{"Weight": 1, "NoPower": true}]}]})", *authored);
  // Asked only for tables that the live data lacks. Its names match in any letter case, and an
  // entry without a power gives "NULL"; a table found in neither place still throws.
  tables.SetFallbackTable(authored.get());
  EXPECT_EQ(tables.RollPowerOnTable("pERKS", random), "NULL");
  EXPECT_THROW(tables.RollPowerOnTable("traits", random), InvalidArgument);
}

TEST_F(DropTables, NamesAreFreshAsLongAsThereAreSome) {
  const auto log = LogWatch::Start();
  PetNameGenerator names;
  EXPECT_EQ(names.GetPetName("small", {}), PetNameGenerator::MissingPetName);
  names.Populate({{"none", {}}, {"small", {"Bib", "Pock", "Pock", "Tilly"}}});
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(names.GetPetName("small", {"Bib", "Pock"}), "Tilly");
    // When each name is taken, one is given a second time rather than none.
    EXPECT_NE(names.GetPetName("small", {"Bib", "Pock", "Tilly"}), "");
  }
  log->Lines.clear();
  EXPECT_EQ(names.GetPetName("none", {"Bib", "Pock"}), "Tilly");
  EXPECT_EQ(log->Last(), "PetNameGenerator: GroupID none contained zero names, using small instead.");
  // An unknown group falls back just like an empty one.
  EXPECT_EQ(names.GetPetName("big", {"Bib", "Pock"}), "Tilly");
  names.Populate({{"none", {}}});
  // Groups without a single name throw, whereas a generator that was never filled, as at the
  // start, returns MissingPetName.
  EXPECT_THROW(names.GetPetName("small", {}), InvalidOperation);
}

TEST_F(DropTables, ANameListedOftenIsAsRareAsTheOthers) {
  // If each listing counted, Pock would have 1 chance in 201 and would mostly be missing from 30
  // draws. Counted once per name, both have even odds, also when both are taken.
  std::vector<std::string> listed(200, "Bib");
  listed.push_back("Pock");
  PetNameGenerator names;
  names.Populate({{"small", listed}});
  for (const std::vector<std::string>& taken : {std::vector<std::string>{}, {"Bib", "Pock"}}) {
    std::set<std::string> drawn;
    for (int i = 0; i < 30; ++i) drawn.insert(names.GetPetName("small", taken));
    EXPECT_EQ(drawn, (std::set<std::string>{"Bib", "Pock"})) << taken.size() << " taken";
  }
}

// The node keeps a bare pointer to the theme. Land is declared before Here and so is destroyed
// after it.
struct RunInLand : RunWithPowers {
  explicit RunInLand(const std::string& land) : Land(Make<SegmentTheme>(land)) { Here->OverrideTheme = Land.get(); }
  std::shared_ptr<TrackLayoutNode> GetCurrentTrackLayoutNode() const override { return Here; }

  Owned<SegmentTheme> Land;
  std::shared_ptr<TrackLayoutNode> Here = std::make_shared<TrackLayoutNode>();
};

TEST(EggsOfALand, AreForThoseWhoseNameHoldsAnyOfTheParts) {
  const RunInLand run("Blazing Sands");
  // Parts are split at the comma alone and keep their spaces: " Sands" is found inside "Blazing
  // Sands", but " Blazing" is not, as nothing stands before that word. Letter case counts, and the
  // empty part after a last comma matches nothing.
  const struct {
    const char* Lands;
    bool Met;
  } cases[] = {{"mossvale,Sands", true},
               {"mossvale, Sands", true},
               {"mossvale, Blazing", false},
               {"sands", false},
               {"mossvale,", false}};
  for (const auto& [lands, met] : cases)
    EXPECT_EQ(IPetEggDropTableCriteria::Parse("Biome", lands)->Evaluate(), met) << lands;
}

}  // namespace
}  // namespace Vantor::Pets
