/*
 * Gives three daily quests a modifier in the achievement catalogue, then checks that the two
 * others turn up in every fresh draw.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "quests/quests_world.h"

namespace Vantor::Quests {
namespace {

using QuestsWithConditions = QuestsWorld;

TEST_F(QuestsWithConditions, AreNotThoseThatComeOnInEveryRun) {
  auto all = nlohmann::ordered_json::parse(*engine::ReadAsset("services/achievements.json"));
  for (auto& one : all) {
    const std::string id = one["id"];
    if (id == "daily_Jump" || id == "daily_Slide" || id == "daily_RunCompleted") one["text"]["modifiers"] = "NoPerks";
  }
  // The replacement has to come before the reload and the refresh, so that both work from the
  // changed text.
  engine::ReplaceAsset("services/achievements.json", all.dump());
  Service().ReloadCatalogue();
  Await(Goals().Refresh());
  for (int draw = 0; draw < 5; ++draw) {
    // Emptied each time, so no draw can pass on quests left from the last.
    Record().CurrentDailyQuests.clear();
    Game.Run(6);
    EXPECT_THAT(Record().CurrentDailyQuests, testing::IsSupersetOf({"daily_CollectCoins", "daily_RunDistance"}))
        << "only these two are left";
  }
}

}  // namespace
}  // namespace Vantor::Quests
