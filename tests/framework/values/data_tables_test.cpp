/*
 * Checks the two kinds of data tables, and the event providers besides. Tables with typed rows are
 * assets gathered in a DataTablesCollection, which finds them by their type and can replace one in
 * a copy. CSV tables are looked up by column and row, and cells handed out earlier must follow
 * when the table is loaded again. The fixture supplies a game and a small authored collection.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/events/event_provider_locator.h"
#include "framework/values/csv_data_table.h"
#include "framework/values/data_tables_collection.h"
#include "framework/values/global_float_data_table.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;

namespace {

// A row as small as possible. GetEntryByID searches by what RowID returns.
struct Pet final : IDataTableEntry {
  int ID = 0;
  std::string Sound;
  int RowID() const override { return ID; }
  static void Describe(engine::TypeBuilder<Pet>& type) { type.Field("Id", &Pet::ID).Field("Sound", &Pet::Sound); }
};
// Two table types with the same row type, so that a lookup by table type can be told from one by
// row type.
class PetTable final : public ListedDataTable<Pet> {};
class OtherTable final : public ListedDataTable<Pet> {};

class DataTables : public testing::Test {
 protected:
  // The members exist before this body runs, so the game has already set up the assets. The types
  // are registered under the names that the JSON gives as "type".
  DataTables() {
    engine::Register<PetTable>("TestPetTable");
    engine::Register<OtherTable>("TestOtherTable");
    engine::assets->AddText("pets", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "TestPetTable",
        "Entries": [{"Id": 4, "Sound": "purr"}]})");
    engine::assets->AddText("tables",
                            R"({"guid": "1c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "DataTablesCollection",
        "Tables": ["pets"]})");
  }
  engine::TestGame game;
};

TEST_F(DataTables, AreReplacedInACopyOnly) {
  const auto* authored = engine::assets->Find<DataTablesCollection>("tables");
  auto own = engine::Copy(*authored);
  EXPECT_EQ(own->GetTable<OtherTable>(), nullptr);
  EXPECT_EQ(own->GetTable<PetTable>()->GetEntryByID(4)->Sound, "purr");
  // The new table is empty, so entry 4 vanishes from the copy while the authored collection still
  // has it.
  own->OverrideTable(engine::Make<PetTable>());
  EXPECT_EQ(own->GetTable<PetTable>()->GetEntryByID(4), nullptr);
  EXPECT_NE(authored->GetTable<PetTable>()->GetEntryByID(4), nullptr);
  // Starts with two null rows, which the call must clear: 1 is left, not 3.
  std::vector<const IDataTableEntry*> rows(2);
  authored->GetTable<PetTable>()->GetAllEntries(rows);
  EXPECT_EQ(rows.size(), 1u) << "a list that is used again";
  // The collection holds no OtherTable, so there is nothing to replace.
  EXPECT_THROW(own->OverrideTable(engine::Make<OtherTable>()), engine::OutOfRange);
}

struct Altitude final : EventProvider {
  void Reset() override {}
};

TEST(EventProviderLocator, KeepsTheFirstProviderOfAType) {
  engine::Register<Altitude>("TestAltitude");
  EventProviderLocator locator;
  const auto first = std::make_shared<Altitude>();
  // Capturing starts before the first registration, so the warning about the second one is caught.
  testing::internal::CaptureStderr();
  locator.RegisterEventProvider(first);
  locator.RegisterEventProvider(std::make_shared<Altitude>());
  EXPECT_NE(testing::internal::GetCapturedStderr().find("TestAltitude more than once"), std::string::npos);
  // The second provider is turned away, not put in the place of the first.
  EXPECT_EQ(&locator.GetEventProvider<Altitude>(), first.get());
  locator.UnregisterEventProvider<Altitude>();
  EXPECT_THROW(locator.GetEventProvider<Altitude>(), engine::InvalidOperation);
}

TEST(GlobalFloatDataTable, ANewRowTakesTheNumberAfterTheHighest) {
  const engine::TestGame game;
  const auto table = engine::Make<GlobalFloatDataTable>();
  EXPECT_EQ(table->GenerateAndAddEntryWithUniqueID().RowID(), 1);
  // The returned reference is to the row in the table, so its number can be changed in place. The
  // next row then takes 6, not 3.
  table->GenerateAndAddEntryWithUniqueID().ID = 5;
  EXPECT_EQ(table->GenerateAndAddEntryWithUniqueID().RowID(), 6);
  std::vector<const IDataTableEntry*> rows(2);
  table->GetAllEntries(rows);
  // Unlike the listed table above, this one appends: 2 rows that were there and 3 of its own.
  EXPECT_EQ(rows.size(), 5u) << "those of several tables can be listed";

  ServiceLocator::Initialize();
  const auto tables = engine::Make<DataTablesCollection>();
  // Registers an empty collection, so the handle finds the service but no entry for 7. The service
  // gets a bare pointer, and tables keeps the object alive until the end of the test.
  Services().Register(tables.get());
  EXPECT_THROW(GlobalFloatEntryHandle{7}.GetEntry(), engine::NotFound);
}

TEST_F(DataTables, KeptCellsFollowAReload) {
  const auto table = std::make_shared<CsvDataTable2>("Tuning");
  // The first line names the columns, after an empty corner cell. The first field of each later
  // line names its row.
  table->Load(",Speed\nRunner,12");
  dataTable2System->RegisterRepository(table);
  // A table can be registered only once.
  EXPECT_THROW(dataTable2System->RegisterRepository(table), engine::InvalidArgument);
  const CachedEntry speed("Tuning", "Speed", "Runner"), missing("Tuning", "Speed", "Nobody");
  EXPECT_EQ(speed.AsInt(), 12);
  table->Load(",Speed\nRunner,14.5");
  // The cached cell was read as 12 before the reload and gives the new value now, without being
  // looked up again.
  EXPECT_EQ(speed.AsFloat(), 14.5f);
  // A cell that does not exist reads as empty text.
  EXPECT_EQ(missing.AsString(), "");

  CachedRow runner("Runner");
  runner.Initialize("Tuning", "Speed");
  DT2ValueEvent<DT2ValueEventArgsFloat> buffed(std::make_shared<CachedRow>(runner));
  buffed.AddNotNullCheckedListener(0, [](const void*, DT2ValueEventArgsFloat& speed) { speed.FloatValue *= 2; });
  const auto value = buffed.GetPooledItem();
  // The listener changes the arguments in place: 14.5 from the reloaded table is doubled to 29.
  buffed.Invoke(nullptr, *value);
  EXPECT_EQ(value->FloatValue, 29);
}

TEST(CsvDataTable, FillsEmptyFieldsWithTheColumnsDefault) {
  CsvDataTable2 table("Stats");
  // Covers both line endings, empty fields, quoted fields and a field too many. Outside quotes the
  // space before TRUE is trimmed, inside quotes spaces and commas stay, and doubled quotes are
  // kept as written.
  table.Load(",a,b\n_DEFAULT_,5,x\nr1,,7\r\nr2,,\nr3,\"one, \"\"two\"\"\", TRUE\nr4,\" -1.5e2 \",(20),surplus");
  // Brackets mean a negative number, so (20) reads as -20. Text that is no number reads as 0. A
  // flag is true for TRUE and for numbers other than 0.
  const struct {
    const char *Column, *Row, *Text;
    float Number;
    bool Flag;
  } cases[] = {
      {"a", "r1", "5", 5, true},    {"b", "r1", "7", 7, true},           {"a", "_DEFAULT_", "5", 5, true},
      {"a", "r2", "5", 5, true},    {"b", "r2", "x", 0, false},          {"a", "r3", "one, \"\"two\"\"", 0, false},
      {"b", "r3", "TRUE", 0, true}, {"a", "r4", " -1.5e2 ", -150, true}, {"b", "r4", "(20)", -20, true},
  };
  for (const auto& c : cases) {
    const InMemoryEntry* cell = table.TryGetEntry(c.Column, c.Row);
    ASSERT_NE(cell, nullptr) << c.Column << c.Row;
    EXPECT_EQ(cell->AsString(), c.Text);
    EXPECT_EQ(cell->AsFloat(), c.Number) << c.Text;
    EXPECT_EQ(cell->AsBool(), c.Flag) << c.Text;
  }
  // Kept across the loads below, so the table has to update its cells in place rather than make
  // new ones.
  const InMemoryEntry* held = table.TryGetEntry("b", "r1");
  table.Load(",a,b\n_DEFAULT_,1\nr1,9,", true);
  // Column b is empty for r1 and the default line is too short to offer a value, so 7 stays.
  EXPECT_EQ(held->AsInt(), 7);
  // b has moved to the first column. Cells are matched by column name, not by position.
  table.Load(",b\nr1,8");
  EXPECT_EQ(held->AsInt(), 8);
  table.Load(",a,b\nr1,3");
  EXPECT_EQ(held->AsInt(), 8) << "a short line says nothing of the other columns";
  table.Load(",a,b\n_DEFAULT_,5,6\nr1,3");
  EXPECT_EQ(held->AsInt(), 6) << "unless they have a default";
}

TEST(CsvDataTable, TellsWhichTextsAreNoNumbers) {
  // Must start before the load, since the warnings are logged while the text is read.
  const auto log = LogWatch::Start(true);
  // The second value ends in the letter O, not a zero. Row and column indexes count the heading
  // line and the name column as 0, so it sits at 1 and 2.
  CsvDataTable2("Stats").Load(",a,b\nr1,7,1O", false, true);
  EXPECT_THAT(log->Lines, testing::Contains(testing::HasSubstr("rowIndex=1 columnIndex=2 thisCellValue=1O")));
  EXPECT_THAT(log->Lines, testing::Not(testing::Contains(testing::HasSubstr("thisCellValue=7"))));
}

}  // namespace
