/*
 * Checks comma-separated key=value text in two uses: finding a value by part of its key, and
 * filling the fields that a struct registers in its Describe. Gust covers text, whole number,
 * decimal, enum and list. LogWatch collects the messages, and the second test removes the log
 * handler at its end.
 */
#include "game/powers/key_value_text.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "game/damage/hazard_types.h"
#include "game/powers/deserialize_key_value_config.h"
#include "said.h"

namespace Vantor::Powers {
namespace {

TEST(KeyValueText, IsSearchedForPartsOfAKey) {
  // A value keeps the spaces around it, so "strength" finds " 2 ". "Rest" has no equals sign and
  // therefore yields nothing.
  const std::string text = "Trigger=Jump(c:3), ShieldStrength = 2 ,Rest";
  EXPECT_EQ(KeyValueText::SearchForValue(text, "strength"), " 2 ");
  EXPECT_EQ(KeyValueText::SearchForValue(text, "rest"), std::nullopt);
  EXPECT_EQ(KeyValueText::SearchForValue(text, "Power"), std::nullopt);
}

struct Gust {
  std::string Name;
  int Count = 0;
  float Strength = 0;
  HazardTypes Brings = HazardTypes::Hearts;
  std::vector<int> Lanes;

  static void Describe(TypeBuilder<Gust>& type) {
    type.Field("Name", &Gust::Name)
        .Field("Count", &Gust::Count)
        .Field("Strength", &Gust::Strength)
        .Field("Brings", &Gust::Brings)
        .Field("Lanes", &Gust::Lanes);
  }
};

TEST(KeyValueText, FillsTheSettingsOfAnEffectUntilSomethingDoesNotFit) {
  const TestGame game;
  const auto log = LogWatch::Start();
  Gust gust;
  DeserializeKeyValueConfig::Deserialize(gust, KeyValueText("Name=7, Count=3, Strength=0.5, Brings=Fire"));
  EXPECT_EQ(gust.Name, "7");
  EXPECT_EQ(gust.Count, 3);
  EXPECT_EQ(gust.Strength, 0.5f);
  EXPECT_EQ(gust.Brings, HazardTypes::Fire);
  EXPECT_TRUE(log->Lines.empty());
  // Strength=9 stands behind each wrong entry, so a Strength still at 0.5 shows that reading
  // stopped there.
  const std::pair<const char*, int> cases[] = {  // and the number of messages
      {"Colour=red", 1}, {"Count=2.5", 1}, {"Count=many", 1}, {"Brings=fire", 1}, {"Lanes=1", 2}};
  for (const auto& [wrong, messages] : cases) {
    log->Lines.clear();
    DeserializeKeyValueConfig::Deserialize(gust, KeyValueText(std::string(wrong) + ",Strength=9"));
    EXPECT_EQ(log->Lines.size(), messages) << wrong;
    EXPECT_EQ(gust.Strength, 0.5f) << wrong;
  }
  EXPECT_EQ(gust.Count, 3);
  SetLogHandler(nullptr);
}

}  // namespace
}  // namespace Vantor::Powers
