/*
 * Tests rows of powers on their way from JSON or struct to effect: FetchPowersUtility parses,
 * PowerStatsImporter turns rows into table entries, Power::CreateFrom makes a power of one, and
 * ActivePowers runs it against the global game variables. The first tests use small invented rows
 * to pin down durations, error messages and formulas. Those that call RowsOfTheGame read
 * services/powers.json and compare it with the catalogue, the texts, the icons and the ids in
 * code, or run its formulas.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "framework/values/variable_definitions.h"
#include "game/game_events.h"
#include "game/pets/power_drop_tables.h"
#include "game/powers/active_powers.h"
#include "game/powers/gear_compatible_effect.h"
#include "game/powers/key_value_text.h"
#include "game/powers/power_ids.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/powers/values/buff_helper.h"
#include "game/powers/values/game_value_effects.h"
#include "game/powers/values/vn_vars.h"
#include "quickest_try.h"
#include "said.h"
#include "services/local/catalogue.h"

namespace Vantor::Powers {
namespace {

using testing::HasSubstr, testing::Not;

class PowerRows : public testing::Test {
 protected:
  PowerRows() {
    // The members are constructed before this body runs, so the TestGame exists by the time assets
    // is used. The variables are created first because FetchAllVariables looks up the ones behind
    // the VNVars pointers.
    assets->Find<NamedNumberVariableCollectionAsset>("values/game_variables")->CreateGlobalVariables();
    VNVars::FetchAllVariables();
  }
  // Takes the log handler away after each test, which is why the tests here that start a LogWatch
  // don't do so themselves.
  ~PowerRows() override { SetLogHandler(nullptr); }

  // Builds an entry with one effect. Its fixed ID 9 makes each row from here count as the same
  // power, which the tests of stacking rely on and DeactivatePower(9, false) refers to.
  std::shared_ptr<const PowersTableEntry> Row(std::string formula, std::string effect) {
    return PowerStatsImporter::Deserialize(
        {.ID = "9", .Name = "Test", .ActivationType = "permanent", .Stats = {{formula, effect}}});
  }
  void Get(const std::shared_ptr<const PowersTableEntry>& row) { powers.ActivatePower(Power::CreateFrom(*row)); }

  TestGame game;
  ActivePowers powers;
};

TEST_F(PowerRows, SayHowLongAPowerLasts) {
  using enum ExpirationMode;
  // The type picks the mode regardless of case, and for temporary and cycling the duration decides
  // further: a trailing small m means distance, a plain number time, and -1 under temporary means
  // charges. The unit does depend on case, so 150M is read as time. Unknown or empty types end up
  // as Instant with the value 0.
  const struct {
    std::string Type, Duration;
    ExpirationMode Mode;
    float Value;
  } cases[] = {{"time", "1.5", Time, 1.5f},
               {"Distance", "150m", Distance, 150},
               {"temporary", "20", Time, 20},
               {"temporary", "20m", Distance, 20},
               {"TEMPORARY", "-1", Charges, -1},
               {"cycling", "150m", CyclingDistance, 150},
               {"cycling", "150M", CyclingTime, 150},
               {"permanent", "", Endless, 0},
               {"gear", "3", EndlessCharges, 3},
               {"whatever", "x", Instant, 0},
               {"", "", Instant, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Type + " " + c.Duration);
    const auto row = PowerStatsImporter::Deserialize({.ID = "9", .ActivationType = c.Type, .Duration = c.Duration});
    EXPECT_EQ(row->DurationMode, c.Mode);
    EXPECT_FLOAT_EQ(row->DurationValue, c.Value);
    // The extinguishing value is half the duration in each of these cases: 0.75 for 1.5, 75 for
    // 150m, -0.5 for -1.
    EXPECT_FLOAT_EQ(row->ExtinguishingValue, c.Value / 2);
  }
}

TEST_F(PowerRows, ABadRowCostsNoOther) {
  const auto log = LogWatch::Start();
  // Row 0 fails while parsing because its Stats is no list, and Untyped fails in the importer for
  // lack of an ActivationType. Named survives with a negative ID in place of the unreadable "one",
  // and its unknown effect is merely logged, so with Good two entries remain.
  const auto rows = FetchPowersUtility::Parse(R"({"powers": [
      {"ID": "1", "Name": "Odd", "ActivationType": "time", "Stats": "none"},
      {"ID": "2", "Name": "Untyped"},
      {"ID": "one", "Name": "Named", "ActivationType": "permanent", "Stats": [{"effect": "Nonsense", "formula": "1"}]},
      {"ID": "4", "Name": "Good", "ActivationType": "time", "Title": "?",
       "Stats": [{"effect": "mod_scoremultiplier", "formula": "$input + 2"}]}]})");
  auto table = Make<PowersTable>();
  PowerStatsImporter::Populate(rows, *table);
  EXPECT_EQ(table->Entries().size(), 2);
  EXPECT_LT(table->GetEntryByName("Named")->ID, 0);
  EXPECT_EQ(table->GetEntryByUniqueName("GOOD")->AdvancedPowerEffects.size(), 1);
  ASSERT_EQ(log->Lines.size(), 5);
  EXPECT_TRUE(log->Lines[0].starts_with("'Odd' is left out. Row 0 of powers")) << log->Lines[0];
  EXPECT_EQ(log->Lines[1],
            "Failed to deserialize power 'Untyped' '2': see exception below (ActivationType is missing)");
  EXPECT_EQ(log->Lines[3], "[PowerEffectParsing] line 'Nonsense - 1' was not understood!");

  // A second import under the same name replaces the entry even though the ID differs: 4 is gone
  // and 7 takes its place. A row without stats is kept, with a warning.
  PowerStatsImporter::Populate({{.ID = "7", .Name = "Good", .ActivationType = "instant"}}, *table);
  EXPECT_EQ(log->Last(),
            "[PowerStatsImporter] warning: power 'Good' did not import correctly and will not do anything");
  EXPECT_EQ(table->GetEntryByID(4), nullptr);
  EXPECT_EQ(table->GetEntryByID(7)->DurationMode, ExpirationMode::Instant);
}

TEST_F(PowerRows, ChangeGameVariablesWhileTheyLast) {
  auto& speed = *VNVars::ScoreMultiplier;
  speed.SetBaseValue(1);
  // All three spellings act alike. By hand: 1 * 2 = 2, then the second activation runs the active
  // row's formula again, not its own empty one, giving 4. One deactivation takes off one step,
  // Reset the rest.
  for (const std::string keyword : {"SET_ScoreMultiplier", "mod_ScoreMultiplier", "scoremultiplier"}) {
    Get(Row("$input * 2", keyword));
    EXPECT_EQ(speed.Value(), 2) << keyword;
    Get(Row("", keyword));  // activated again, the row that is active counts
    EXPECT_EQ(speed.Value(), 4) << keyword;
    powers.DeactivatePower(9, false);
    EXPECT_EQ(speed.Value(), 2) << keyword;
    powers.Reset();
    EXPECT_EQ(speed.Value(), 1) << keyword;
    EXPECT_EQ(speed.GetModifierCount(), 0) << keyword;
  }
}

TEST_F(PowerRows, ShareTheirWayToChangeVariablesWithOtherEffects) {
  const auto log = LogWatch::Start();
  const ModifyGameValueEffect cause;
  const float before = VNVars::ScoreMultiplier->Value();
  // The caller has to undo the change: the returned buff alters the variable until Deactivate is
  // called on it. An unknown variable such as Luck gives an empty result and a log line instead.
  const auto buff = BuffHelper::Buff("ScoreMultiplier", "$input + 2", cause);
  ASSERT_TRUE(buff);
  EXPECT_EQ(VNVars::ScoreMultiplier->Value(), before + 2);
  buff->Deactivate();
  EXPECT_EQ(VNVars::ScoreMultiplier->Value(), before);
  EXPECT_FALSE(BuffHelper::Buff("Luck", "$input + 2", cause));
  EXPECT_EQ(log->Last(), "[BuffHelper] Failed to modify: 'Luck'. Equation was: '$input + 2'");
}

TEST_F(PowerRows, WriteNewBaseValuesWithinTheirLimits) {
  // STORE writes the base value, so Reset doesn't bring the old one back, and each step builds on
  // the last: 10 after the cap, 10 - 3 = 7, then 7 + 20 = 27 cut to 12. The unreadable Min=low
  // doesn't stop Max from working.
  Get(Row("Equation=$input + 20,Min=0,Max=10", "STORE_ExtraJumpCount"));
  EXPECT_EQ(VNVars::ExtraJumpCount->GetBaseValue(), 10);
  powers.Reset();
  Get(Row("$input - 3", "STORE_ExtraJumpCount"));
  EXPECT_EQ(VNVars::ExtraJumpCount->GetBaseValue(), 7);
  powers.Reset();
  Get(Row("Equation=$input + 20,Min=low,Max=12", "STORE_ExtraJumpCount"));
  EXPECT_EQ(VNVars::ExtraJumpCount->GetBaseValue(), 12);
}

TEST_F(PowerRows, FormulasThatMakeNoSenseLeaveTheVariableAlone) {
  const auto log = LogWatch::Start();
  // A formula with a syntax error, one that divides by zero and one that reads its own variable
  // beside another. The test asks for a finite value and no modifier left over, not for a
  // particular result.
  for (const std::string formula : {"$input + * 2", "$input / 0", "$GravityScale + $MaxJumpHeight"}) {
    SCOPED_TRACE(formula);
    Get(Row(formula, "MOD_GravityScale"));
    EXPECT_TRUE(std::isfinite(VNVars::GravityScale->Value()));
    powers.Reset();
    EXPECT_EQ(VNVars::GravityScale->GetModifierCount(), 0);
  }
}

TEST_F(PowerRows, AFormulaThatNamesItsOwnVariableStacksAsOftenAsAnyOther) {
  const float before = VNVars::ScoreMultiplier->Value();
  // Each activation reads what the earlier ones made of the variable and adds 1, so 20 of them add
  // 20. Were its own result included in what it reads, x = x + 1 would have no solution.
  for (int i = 0; i < 20; ++i) Get(Row("$ScoreMultiplier + 1", "MOD_ScoreMultiplier"));
  EXPECT_EQ(VNVars::ScoreMultiplier->Value(), before + 20);
}

TEST_F(PowerRows, GearGivesTheWordsOfItsFormulasAtEachActivation) {
  const auto row = Row("$input + $gearlevel", "MOD_ExtraJumpCount");
  for (const float level : {1.0f, 4.0f}) {
    // The mapping belongs to the activation, so one row gives 1 and then 4. Its key GearLevel
    // matches $gearlevel without regard to case.
    powers.ActivatePower(Power::CreateFrom(*row), KeywordMapping::CreateMapping("GearLevel", level));
    EXPECT_EQ(VNVars::ExtraJumpCount->Value(), level);
    powers.Reset();
  }
}

TEST_F(PowerRows, FormulasReadTheLevelOfTheGearThatGivesThePower) {
  for (const char* const formula : {"$gearlevel", "$gear_level"}) {
    const auto power = Power::CreateFrom(*Row(formula, "MOD_ExtraJumpCount"));
    // The context has to be in InstanceData before ActivatePower, because the formula reads the
    // level from there. Both spellings of the word work.
    power->InstanceData[typeid(IGearCompatibleEffect::GearContext)] = IGearCompatibleEffect::GearContext{3};
    powers.ActivatePower(power);
    EXPECT_EQ(VNVars::ExtraJumpCount->Value(), 3) << formula;
    powers.Reset();
  }
}

// Reads and parses the file anew at each call, so the time limit below covers file access and
// parsing as well as the import.
std::vector<PowerDataDeserialized> RowsOfTheGame() {
  return FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value());
}

TEST_F(PowerRows, OfTheGameAreReadInLessThanTenMilliseconds) {
  const auto log = LogWatch::Start();
  const auto read = [] {
    const auto table = Make<PowersTable>();
    PowerStatsImporter::Populate(RowsOfTheGame(), *table);
    EXPECT_FALSE(table->Entries().empty());
  };
  EXPECT_LT(QuickestTry(10, read), 10);
}

// Perks and gear name a row, texts and an icon. A misspelt name would show only during a run.
TEST_F(PowerRows, OfTheGameAreThereForAllThatNamesThem) {
  const auto table = Make<PowersTable>();
  PowerStatsImporter::Populate(RowsOfTheGame(), *table);
  const auto* const shared = assets->Find<PowersTable>("tables/powers");
  for (const PowerDataDeserialized& row : RowsOfTheGame()) {
    // A later row can replace an earlier one with the same name, so looking each row up again by
    // name and comparing its ID uncovers duplicates.
    const auto entry = table->GetEntryByUniqueName(row.Name);
    EXPECT_TRUE(entry && std::to_string(entry->ID) == row.ID) << row.Name << ": another row has its ID or its name";
    EXPECT_FALSE(shared->GetEntryByID(row.PowerID()) || shared->GetEntryByUniqueName(row.Name))
        << row.Name << " would replace a row of tables/powers";
  }
  const services::Catalogue catalogue;
  const std::string flags = ReadFile(AssetsFolder() / "services/flags.json").value();
  int perks = 0;
  for (const services::Json& card : catalogue.Cards()) {
    const services::Json& words = card["strings"];
    if (!words.contains("power")) continue;
    SCOPED_TRACE(card["id"]);
    EXPECT_TRUE(table->GetEntryByUniqueName(words["power"].get<std::string>()));
    EXPECT_TRUE(assets->Find<Sprite>(words["icon"].get<std::string>()));
    EXPECT_THAT(texts->Find(words["title"].get<std::string>()), Not(HasSubstr("no translation")));
    if (card["category"] == "gear") {  // its card in the bag shows a short name
      const std::string id = card["id"];
      // Cuts the id at its last underscore, so an id ending in _3 is looked up with _SHORT in that
      // place. An id without an underscore is kept whole, since rfind then returns npos.
      EXPECT_THAT(texts->Find(id.substr(0, id.rfind('_')) + "_SHORT"), Not(HasSubstr("no translation")));
    }
    if (card["category"] != "perk") continue;
    for (const char* const shown : {"name", "description"}) {  // texts that the pause and the offers for a video show
      EXPECT_THAT(texts->Find(card[shown].get<std::string>()), Not(HasSubstr("no translation")));
    }
    ++perks;
    const bool isOfRunnerOrPet = flags.find(card["id"].get<std::string>()) != flags.npos;
    EXPECT_TRUE(words.contains("starting_perk") || !card["sets"].empty() || isOfRunnerOrPet) << "nobody ever gets it";
  }
  EXPECT_GT(perks, 0);
}

TEST_F(PowerRows, OfTheGameNameOnlyPowersAndEventsThatExist) {
  const auto table = Make<PowersTable>();
  PowerStatsImporter::Populate(RowsOfTheGame(), *table);
  const auto* const shared = assets->Find<PowersTable>("tables/powers");
  // Has to come before firstUnused is taken. Events registered afterwards would get higher numbers
  // and look unknown.
  GameEvents::Register();
  const int firstUnused = GameEventSystem::GetEventId("");  // an unknown name gets a later number
  for (const PowerDataDeserialized& row : RowsOfTheGame()) {
    for (const StatConfig& stat : row.Stats) {
      if (stat.formula.find("Power=") == stat.formula.npos) continue;
      const KeyValueText values(stat.formula);
      const std::string& power = values.Text("Power");
      EXPECT_TRUE(table->GetEntryByUniqueName(power) || shared->GetEntryByUniqueName(power)) << row.Name;
      const std::string* const trigger = values.Find("Trigger");
      // A trigger that begins with $ names a variable and is skipped. From others the condition is
      // cut off, so Jump(c:3) is looked up as Jump; without a bracket substr takes the whole text.
      if (!trigger || trigger->starts_with('$')) continue;
      EXPECT_LT(GameEventSystem::GetEventId(trigger->substr(0, trigger->find('('))), firstUnused) << row.Name;
    }
  }
}

// Another row under one of these ids would lie in the place of a chest of coins, or lift the runner.
TEST_F(PowerRows, OfTheGameKeepTheIdsByWhichCodeKnowsThem) {
  const auto table = Make<PowersTable>();
  PowerStatsImporter::Populate(RowsOfTheGame(), *table);
  for (const auto& [id, name] :
       std::initializer_list<std::pair<int, std::string_view>>{{PowerIds::Magnet, "Power_Pickup_Magnet"},
                                                               {PowerIds::Bridges, "Power_Pickup_Bridges"},
                                                               {PowerIds::CoinBag, "Power_Pickup_CoinBag"},
                                                               {PowerIds::CoinChest, "Power_Pickup_Chest"},
                                                               {PowerIds::FloatPerk, "Power_Perk_Float"},
                                                               {PowerIds::LongMagnet, "Power_Long_Magnet"},
                                                               {PowerIds::Floating, "SubPower_Float"},
                                                               {PowerIds::LongGap, "Power_Long_Gap"},
                                                               {PowerIds::LongBridges, "Power_Long_Bridges"}}) {
    const PowersTableEntry* const row = table->GetEntryByID(id);
    EXPECT_TRUE(row && row->Name == name) << id << " is not " << name;
  }
}

// Live data may name a power that does not exist.
TEST_F(PowerRows, OfTheGameAreThereForEachNewPet) {
  ServiceLocator::Initialize();
  Services().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  // The rows go into the current table here, not a local one, as RollPowersOnTable is handed no
  // powers table.
  PowerStatsImporter::Populate(RowsOfTheGame(), *PowersTable::Current());
  const services::Catalogue catalogue;
  int pets = 0;
  for (const services::Json& kind : catalogue.Cards()) {
    if (!kind["strings"].contains("PerkGroup")) continue;
    SCOPED_TRACE(kind["id"]);
    const auto roll = [&](const char* group, const char* tables) {
      return Pets::RollPowersOnTable(1, kind["strings"][group].get<std::string>(),
                                     *assets->Find<Pets::PowerDropTableCollection>(tables));
    };
    EXPECT_THAT(roll("PerkGroup", "account/pet_perks"), testing::StartsWith("Power_Perk_"));
    EXPECT_THAT(roll("TraitGroup", "account/pet_traits"), testing::AnyOf("", testing::StartsWith("Power_Trait_")));
    ++pets;
  }
  EXPECT_GT(pets, 0);
}

// These icons stand side by side on the screen, so two may be equal only if their powers are.
TEST_F(PowerRows, OfPerksLookUnlikeTheGiftsAndGearBesideThem) {
  // Picks rows of the given kinds that show an icon. The check for empty Stats also makes it valid
  // to read Stats[0] below.
  const auto shown = [](const PowerDataDeserialized& row, std::initializer_list<std::string_view> kinds) {
    return row.IgnorePowerTray != "true" && row.ActivationType != "instant" && !row.Stats.empty() &&
           std::ranges::any_of(kinds, [&](std::string_view kind) { return row.Name.starts_with(kind); });
  };
  int pairs = 0;
  const auto rows = RowsOfTheGame();
  for (const auto& perk : rows) {
    if (!shown(perk, {"Power_Perk_"})) continue;
    for (const auto& other : rows) {
      if (!shown(other, {"Power_Pickup_", "Power_Long_", "Power_Gear_"})) continue;
      ++pairs;
      if (perk.Stats[0].effect == other.Stats[0].effect) continue;
      EXPECT_NE(perk.FallbackIcon, other.FallbackIcon) << perk.Name << " and " << other.Name;
    }
  }
  EXPECT_GT(pairs, 0);
}

TEST_F(PowerRows, OfPerksLookUnlikeEachOther) {
  // Two sets, because the card's icon and the row's FallbackIcon are checked apart: the same icon
  // may appear once in each.
  std::set<std::string> onCards, duringRun;
  const services::Catalogue catalogue;
  for (const services::Json& card : catalogue.Cards()) {
    if (card["category"] != "perk") continue;
    const auto icon = card["strings"]["icon"].get<std::string>();
    EXPECT_TRUE(onCards.insert(icon).second) << card["id"] << ": another perk's card has " << icon;
  }
  for (const PowerDataDeserialized& row : RowsOfTheGame()) {
    if (!row.Name.starts_with("Power_Perk_")) continue;
    EXPECT_TRUE(duringRun.insert(row.FallbackIcon).second) << row.Name << ": another perk has " << row.FallbackIcon;
  }
  EXPECT_FALSE(onCards.empty() || duringRun.empty());
}

TEST_F(PowerRows, OfTheGameLeaveNothingBehind) {
  const auto table = Make<PowersTable>();
  auto log = LogWatch::Start();
  PowerStatsImporter::Populate(RowsOfTheGame(), *table);
  // Drops what the import logged, so that the check of Last() covers what happens from here on.
  log->Lines.clear();
  std::vector<float> before;
  for (const auto* variable : GlobalGameValues::GetAllVariables()) {
    before.push_back(dynamic_cast<const GameVariable<float>&>(*variable).Value());
  }
  for (int round = 0; round < 2; ++round) {
    for (const auto& row : table->Entries()) {
      const auto changes = std::make_shared<PowersTableEntry>(*row);
      std::erase_if(changes->AdvancedPowerEffects,  // the other effects need a runner
                    [](const auto& effect) { return NameOf(*effect) != "ModifyGameValueEffect"; });
      Get(changes);
    }
    powers.Tick({1, 10});
  }
  EXPECT_NE(VNVars::CoinPickupRadius->Value(), 2);
  powers.Reset();
  EXPECT_EQ(log->Last(), "");  // all formulas can be parsed
  // The index pairs each variable with its value from the first walk, which holds as long as both
  // walks have the same order. The comparison is exact, so even a rounding remainder would fail.
  for (std::size_t i = 0; const auto* variable : GlobalGameValues::GetAllVariables()) {
    EXPECT_EQ(variable->GetModifierCount(), 0) << variable->Name();
    EXPECT_EQ(dynamic_cast<const GameVariable<float>&>(*variable).Value(), before[i++]) << variable->Name();
  }
}

}  // namespace
}  // namespace Vantor::Powers
