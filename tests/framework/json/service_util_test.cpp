/*
 * Checks how JSON messages are turned into typed values and back. PetRow lists its fields in
 * Describe, and the service matches them to the names in a message. What a message leaves out
 * keeps the value that the member starts with.
 */
#include "framework/json/service_util.h"

#include <gmock/gmock.h>

namespace Ostrel::Nembra::Utilities {
namespace {

enum class Rarity { Common, Rare };
std::span<const std::pair<std::string_view, Rarity>> NamesOf(Rarity) {
  static constexpr std::pair<std::string_view, Rarity> Names[] = {{"Common", Rarity::Common}, {"Rare", Rarity::Rare}};
  return Names;
}

struct PetRow {
  std::string Name = "unnamed";
  int Level = 1;
  float Speed = 0;
  Rarity Kind = Rarity::Common;
  std::optional<std::string> Note;
  std::vector<int> Costs;

  // A member that is not listed here would be neither read nor written.
  static void Describe(engine::TypeBuilder<PetRow>& type) {
    type.Field("Name", &PetRow::Name).Field("Level", &PetRow::Level).Field("Speed", &PetRow::Speed);
    type.Field("Kind", &PetRow::Kind).Field("Note", &PetRow::Note).Field("Costs", &PetRow::Costs);
  }
};

TEST(ServiceUtil, IgnoresCaseAndUnknownFieldsOfMessages) {
  // The null leaves the default name in place, 3.0 is accepted for an int, and the unknown object
  // is skipped.
  const auto row = ServiceUtil::ParseJsonMessage<PetRow>(
      R"({"name": null, "LEVEL": 3.0, "Speed": 2, "kind": "Rare", "Costs": [1, 2], "unknown": {"$value": 1}})");
  EXPECT_EQ(row.Name, "unnamed");
  EXPECT_EQ(row.Level, 3);
  EXPECT_EQ(row.Speed, 2);
  EXPECT_EQ(row.Kind, Rarity::Rare);
  EXPECT_THAT(row.Costs, testing::ElementsAre(1, 2));
  EXPECT_EQ(ServiceUtil::ParseJsonMessageToList<PetRow>(R"([{}, {"Kind": 1}])")[1].Kind, Rarity::Rare);
  EXPECT_TRUE(ServiceUtil::ParseJsonMessageToList<PetRow>("null").empty());
}

TEST(ServiceUtil, WritesCompactlyAndLeavesNullsOut) {
  // Note is empty and therefore left out. As a value, Kind is written as its number, whereas the
  // map below writes its keys by name.
  EXPECT_EQ(ServiceUtil::SerializeObject(PetRow{.Speed = 0.1f, .Costs = {5}}),
            R"({"Name":"unnamed","Level":1,"Speed":0.1,"Kind":0,"Costs":[5]})");
}

TEST(ServiceUtil, ReadsMapsByTextNumberAndEnumeration) {
  const auto costs = ServiceUtil::ParseJsonMessage<OrderedMap<Rarity, OrderedMap<int, std::vector<int>>>>(
      R"({"Rare": {"2": [5, 6], "1": null}})");
  // The null under "1" makes no entry, so it is also missing from the text written next.
  EXPECT_THAT(costs.At(Rarity::Rare).At(2), testing::ElementsAre(5, 6));
  EXPECT_EQ(ServiceUtil::SerializeObject(costs), R"({"Rare":{"2":[5,6]}})");
  EXPECT_THROW((ServiceUtil::ParseJsonMessage<OrderedMap<int, int>>(R"({"two": 2})")), Error);
}

TEST(ServiceUtil, RefusesMessagesThatDoNotParse) {
  // The fourth text has a number too large for an int, and the last is an object where a list is
  // expected.
  for (const char* text : {"[", "", R"([{"Level": "high"}])", R"([{"Level": 1e12}])", "{}"}) {
    try {
      ServiceUtil::ParseJsonMessageToList<PetRow>(text);
      ADD_FAILURE() << text;
    } catch (const engine::Error& error) {
      EXPECT_THAT(error.what(), testing::StartsWith("Exception trying to parse ")) << text;
    }
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
