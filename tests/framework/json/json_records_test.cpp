/*
 * Checks how values are written into JSON dictionaries and read back, first single entries, then
 * lists and maps of whole records. The expectations for single entries run twice, on the
 * dictionary as it was filled and on the one parsed from its text, so a value must not depend on
 * the type it was stored with. Gear stands for a record that can accept, refuse or throw, which
 * shows what lists and maps do with a bad entry.
 */
#include <gmock/gmock.h>

#include "framework/json/record_maps.h"

namespace Ostrel::Nembra::Utilities {
namespace {

using testing::ElementsAre;

enum class Slot { Head, Feet };
// The argument serves to pick the overload by type and its value is ignored. The table is static,
// so the returned span stays valid after the call.
std::span<const std::pair<std::string_view, Slot>> NamesOf(Slot) {
  static constexpr std::pair<std::string_view, Slot> Names[] = {{"Head", Slot::Head}, {"Feet", Slot::Feet}};
  return Names;
}

// Reading has three outcomes: a positive level is accepted, level 0 (also from a dictionary
// without "Level") returns false, and a negative one throws.
struct Gear : IParsableJsonListElement {
  int Level = 0;
  // Left implicit so that {1, 2} can fill a list of Gear and a map entry can be assigned a plain
  // 5.
  Gear(int level = 0) : Level(level) {}
  bool FromDict(const JsonDictionary& dict) override {
    Level = DictionaryHelper::ReadInt(dict, "Level");
    if (Level < 0) throw InvalidArgument("No gear is below level 0");
    return Level > 0;
  }
  std::optional<JsonDictionary> ToDict() const override { return JsonDictionary{{"Level", Level}}; }
  friend bool operator==(const Gear& a, const Gear& b) { return a.Level == b.Level; }
};

// The dictionary after being written and read again.
JsonDictionary Reread(const JsonDictionary& dict) { return *dictionaryFromJson(toJson(dict)); }

TEST(DictionaryHelper, ReadsBackEachKindOfValue) {
  using namespace DictionaryHelper;
  JsonDictionary dict;
  // A value equal to its default is not written, so the dictionary stays empty. The last argument
  // two lines on forces the write.
  AddInt(dict, "Zero", 0);
  EXPECT_TRUE(dict.Empty());
  AddInt(dict, "Zero", 0, 0, true);
  // The name is taken by now, so this 5 is dropped quietly and the reads below still find 0.
  AddInt(dict, "Zero", 5);
  // This is 2^32 + 1, so it needs 64 bits and its low 32 bits are 1.
  AddInt64(dict, "Great", 4294967297);
  AddULong(dict, "Greatest", ~0ull);
  AddFloat(dict, "Speed", 0.1f);
  AddEnum(dict, "Slot", Slot::Feet, Slot::Head);
  AddVector2(dict, "Place", {1, 2.5f});
  AddStringList(dict, "Names", {"a", "b"});
  AddDictionaryIntString(dict, "Ranks", {});
  const DateTime date(2026, 12, 22, 19, 15, 0, DateKind::Utc);
  AddDateTime(dict, "Date", date);
  WriteColorAsHexString(dict, "Red", {1, 0, 0, 1});
  WriteColorAsHexString(dict, "HalfRed", {1, 0, 0, 0.5f});
  WriteColorAsHexString(dict, "Dark", {0.3f, 0.1f, 0, 1});
  // Adding a list under a taken name throws, unlike the second AddInt above.
  EXPECT_THROW(AddIntList(dict, "Names", {1}), InvalidArgument);

  for (const JsonDictionary& d : {dict, Reread(dict)}) {
    bool found = false;
    EXPECT_EQ(ReadInt(d, "Zero", 7, &found), 0);
    EXPECT_TRUE(found);
    EXPECT_EQ(ReadInt(d, "None", 7, &found), 7);
    EXPECT_FALSE(found);
    // ReadInt keeps the low 32 bits of a number that is too large, while TryGetKeyValueOrDefault
    // below gives its fallback of 4 for the same entry.
    EXPECT_EQ(ReadInt(d, "Great"), 1);
    EXPECT_EQ(ReadInt64(d, "Great"), 4294967297);
    EXPECT_EQ(ReadUInt64(d, "Greatest"), ~0ull);
    EXPECT_EQ(ReadDouble(d, "Great"), 4294967297.0);
    EXPECT_EQ(ReadFloat(d, "Speed"), 0.1f);
    // The entry exists but is a number, so the result is empty and not the fallback text.
    EXPECT_EQ(ReadString(d, "Zero", "otherwise"), std::nullopt);
    EXPECT_EQ(ReadEnum(d, "Slot", Slot::Head), Slot::Feet);
    EXPECT_EQ(ReadVector2(d, "Place"), Vec2(1, 2.5f));
    // "Place" has two components, so reading three gives the fallback. The text form at the end of
    // this test fills the missing z with 0 instead.
    EXPECT_EQ(ReadVector3(d, "Place", Vec3(9)), Vec3(9));
    std::vector<std::string> names;
    EXPECT_TRUE(ReadStringList(d, "Names", names));
    EXPECT_THAT(names, ElementsAre("a", "b"));
    EXPECT_EQ(ReadDateTime(d, "Date", found, {}), date);
    EXPECT_EQ(ReadString(d, "Red"), "#FF0000");
    // An alpha of 0.5 gives 127.5, rounded to 128, which is 80 in hex. For an alpha of 1 the last
    // two digits are left out.
    EXPECT_EQ(ReadString(d, "HalfRed"), "#FF000080");
    EXPECT_EQ(ReadString(d, "Dark"), "#4C1A00");  // 76.5 and 25.5: halves are rounded to even
    EXPECT_EQ(ReadColorFromHexString(d, "Red", found, {}), (Colour{1, 0, 0, 1}));
    EXPECT_EQ(TryGetKeyValueOrDefault(d, "Speed", std::string()), "0.1");
    EXPECT_EQ(TryGetKeyValueOrDefault(d, "Slot", 4), 4);
    EXPECT_EQ(TryGetKeyValueOrDefault(d, "Great", 4), 4);
    EXPECT_EQ(TryGetKeyValueOrDefault(d, "Great", std::int64_t{4}), 4294967297);
    // The empty map was not written at all.
    EXPECT_FALSE(d.Contains("Ranks"));
  }
  EXPECT_TRUE(DictionaryEquals(dict, Reread(dict)));
  // Equal nulls under "a" must not end the comparison early, as the difference is in "b".
  EXPECT_FALSE(DictionaryEquals({{"a", nullptr}, {"b", 1}}, {{"a", nullptr}, {"b", 2}}));
  EXPECT_FALSE(DictionaryEquals({{"a", nullptr}}, {{"a", ""}}));
  // A bool matches the number 1 and the text "true" in either order, but not "yes" below.
  EXPECT_TRUE(DictionaryEquals({{"a", true}, {"b", 1}, {"c", "true"}}, {{"a", 1}, {"b", true}, {"c", true}}));
  EXPECT_FALSE(DictionaryEquals({{"a", "yes"}}, {{"a", true}}));
  EXPECT_EQ(JsonTools::ReadVector3("(1, 2)"), Vec3(1, 2, 0));
}

TEST(DictionaryHelper, LeavesTheCallersListAloneWhenThereIsNoSuchEntry) {
  using namespace DictionaryHelper;
  const JsonDictionary dict;
  std::vector<std::string> texts{"usual"};
  std::vector<Slot> slots{Slot::Head};
  JsonList list{1};
  OrderedMap<std::string, std::string> map;
  map["usual"] = "kept";
  // Each read must return false for the next one to run, so a failing check also means that the
  // later lists were not tried.
  EXPECT_FALSE(ReadStringList(dict, "Texts", texts) || ReadEnumList(dict, "Slots", slots) ||
               ReadJSONList(dict, "List", list) || ReadDictionaryStringString(dict, "Map", map));
  EXPECT_EQ(texts.size() + slots.size() + list.size() + map.Count(), 4u);
}

TEST(RecordLists, ReadBackAndRefuseTornTexts) {
  using Methods = IParsableJsonListElementMethods;
  const std::vector<Gear> list = {1, 2};
  EXPECT_EQ(Methods::ListToJsonString(list), R"({"Count":2,"Entry0":{"Level":1},"Entry1":{"Level":2}})");
  EXPECT_EQ(Methods::ListFromJsonString<Gear>(Methods::ListToJsonString(list)), list);
  EXPECT_EQ(Methods::ListFromDict<Gear>(Methods::ListToDict(list)), list);
  // A missing count means an empty list, not an error.
  EXPECT_EQ(Methods::ListFromJsonString<Gear>("{}"), std::vector<Gear>());
  // One entry that is no dictionary spoils the whole list, though Entry0 is fine.
  EXPECT_EQ(Methods::ListFromJsonString<Gear>(R"({"Count":2,"Entry0":{"Level":1},"Entry1":"x"})"), std::nullopt);
  EXPECT_EQ(Methods::ListFromJsonString<Gear>(R"({"Count":-1})"), std::nullopt);
  EXPECT_THROW(Methods::ListFromJsonString<Gear>(R"({"Count":-2})"), InvalidArgument);
  // The count promises entries that are not there, and the first lookup that fails ends the
  // reading.
  EXPECT_THROW(Methods::ListFromJsonString<Gear>(R"({"Count":2147483647})"), NotFound);
}

TEST(RecordMaps, ReadBackByEnumeration) {
  using namespace DictionaryHelper;
  JsonDictionary dict;
  OrderedMap<Slot, int> levels;
  levels[Slot::Feet] = 3;
  // This value has no name in the table, so its key is written as the number "7" and read back
  // from it.
  levels[static_cast<Slot>(7)] = 4;
  OrderedMap<Slot, Gear> gear;
  gear[Slot::Head] = 5;
  AddEnumKeyDictionary("Levels", levels, dict);
  AddEnumKeyDictionary("Gear", gear, dict);
  EXPECT_EQ(toJson(dict), R"({"Levels":{"Feet":3,"7":4},"Gear":{"Head":{"Level":5}}})");
  dict = Reread(dict);
  OrderedMap<Slot, int> readLevels;
  OrderedMap<Slot, Gear> readGear;
  EXPECT_TRUE(ReadEnumKeyDictionary(dict, "Levels", readLevels));
  EXPECT_TRUE(ReadEnumKeyDictionary(dict, "Gear", readGear));
  EXPECT_EQ(readLevels, levels);
  EXPECT_EQ(readGear, gear);
  // Names of keys are matched by case, so "feet" fails. A missing map, in contrast, counts as
  // success, and after both calls readLevels still holds what was read before.
  EXPECT_FALSE(ReadEnumKeyDictionary({{"Levels", JsonDictionary{{"feet", 3}}}}, "Levels", readLevels));
  EXPECT_TRUE(ReadEnumKeyDictionary({}, "Levels", readLevels));
  EXPECT_EQ(readLevels, levels);
  // "Feet" is skipped because its level of 0 makes FromDict return false, and "Hat" because it
  // names no Slot.
  EXPECT_EQ((JsonHelper::EnumKeyDictionaryFromJson<Slot, Gear>(R"({"Head":{"Level":5},"Feet":{},"Hat":{"Level":1}})")),
            gear);
  // Here FromDict throws for "Feet". The map reader drops that entry and goes on to "Head".
  EXPECT_EQ((JsonHelper::EnumKeyDictionaryFromJson<Slot, Gear>(R"({"Feet":{"Level":-1},"Head":{"Level":5}})")), gear);
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
