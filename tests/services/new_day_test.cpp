/*
 * Checks for which day or season progress counts and that each gift is paid once, even if the
 * clock jumps. Ask hands the current Now to the service, so a test moves time just by changing
 * that number. Quests advance through updateAchievements, are paid by Claim while their day lasts
 * and by ClaimFormer after it.
 */
#include <gtest/gtest.h>
#include <stdlib.h>

#include <nlohmann/json.hpp>
#include <set>

#include "services/backend/backend_error.h"
#include "services/local/players_database.h"

namespace services {

// Progress made before midnight, at a service whose clock the test turns.
struct NewDay : testing::Test {
  NewDay() {
    std::string name = "/tmp/vantor-day-XXXXXX";
    Folder = ::mkdtemp(name.data());
    Service = std::make_unique<PlayersDatabase>(Folder);
  }
  ~NewDay() override { std::filesystem::remove_all(Folder); }

  Json Ask(const std::string& procedure, Json arguments = Json::object()) {
    // A new number for each call makes it a deed of its own, even when the same thing is asked
    // twice.
    arguments["request"] = std::to_string(++Requests);
    for (const char* part : {"currencies", "grant", "consume", "consumeInstances", "updates"})
      if (!arguments.contains(part)) arguments[part] = Json::object();
    // Signs in anew each time, for a token would not outlast the years by which the tests turn the
    // clock.
    const Json session = Service->Answer("signIn", {{"identity", "device"}, {"secret", "mine"}}, "", Now);
    return Service->Answer(procedure, arguments, session["auth"], Now);
  }
  void Advance(const std::string& quest, int amount, std::int64_t began) {
    Ask("updateAchievements", {{"progress", {{quest, amount}}}, {"began", began}});
  }
  void Finish(const std::string& quest) { Advance(quest, 1'000'000, Now); }
  bool Claim(const std::string& quest) {
    try {
      Ask("claimAchievements", {{"ids", {quest}}, {"progress", Json::object()}});
      return true;
    } catch (const BackendError&) {
      return false;
    }
  }
  int ClaimFormer() { return Ask("claimFormerAchievements")["reward"]["currencies"].value("coins", 0); }
  std::vector<std::string> Begun() {  // steps of daily quests that have progress
    std::vector<std::string> begun;
    for (const Json& one : Ask("achievements"))
      for (const Json& step : one["steps"])
        if (one["category"] == "Quests_Daily" && step["progress"] > 0) begun.push_back(step["id"]);
    return begun;
  }
  int Coins() { return Ask("wallet")["wallet"]["coins"]; }

  static constexpr std::int64_t Day = 86400;
  std::int64_t Now = 20'000 * Day + 3600;
  int Requests = 0;
  std::filesystem::path Folder;
  std::unique_ptr<PlayersDatabase> Service;
};

TEST_F(NewDay, PaysForQuestsOfTheDayBefore) {
  Finish("daily_Jump");
  Finish("daily_Slide");
  Finish("season_0_RunDistance");
  ASSERT_TRUE(Claim("daily_Slide"));
  EXPECT_EQ(ClaimFormer(), 0) << "the day is not over";
  const int before = Coins();
  Now += Day;
  EXPECT_EQ(ClaimFormer(), 80);
  EXPECT_EQ(ClaimFormer(), 0);
  EXPECT_EQ(Coins(), before + 80);
  EXPECT_FALSE(Claim("daily_Jump"));
  // The season began on the first day and lasts 28; now 29 days have passed, so its quest is due.
  Now += 28 * Day;
  EXPECT_EQ(ClaimFormer(), 150) << "the season's";
}

TEST_F(NewDay, CountsLatePaymentsTowardsTheStepsOfTheirDay) {
  const auto gems = [this] {
    return Ask("claimFormerAchievements", {{"steps", "errands_egg"}})["reward"]["currencies"].value("gems", 0);
  };
  for (const char* quest : {"daily_Jump", "daily_Slide", "daily_RunDistance"}) Finish(quest);
  Now += Day;
  EXPECT_EQ(gems(), 3) << "for two of them";
  EXPECT_EQ(gems(), 0);
  EXPECT_TRUE(Begun().empty()) << "today's steps have not begun";

  Finish("daily_Jump");
  Finish("daily_Slide");
  // The claim in time books its step under errands_key_2, the late payment below names
  // errands_egg, and still both add up to the two that bring the gems.
  Ask("claimAchievements", {{"ids", {"daily_Jump"}}, {"progress", {{"errands_key_2", 1}}}});
  Now += Day;
  EXPECT_EQ(gems(), 3) << "one was claimed in time, one was not";
  Finish("daily_Jump");
  Now += Day;
  EXPECT_EQ(gems(), 0) << "one is too few";
}

TEST_F(NewDay, PaysOnceHoweverTheClockIsTurned) {
  const int before = Coins();
  // The days visited are 0, -1, 0, -1, 0, 3650 and 0: three different ones, each worth 80 coins
  // once.
  for (const int turn : {0, -1, 1, -1, 1, 3650, -3650}) {
    Now += turn * Day;
    Finish("daily_Jump");
    Claim("daily_Jump");
    ClaimFormer();
  }
  EXPECT_EQ(Coins(), before + 3 * 80) << "three days, seven gifts";
}

TEST_F(NewDay, CountsARunForTheDayOnWhichItBegan) {
  Advance("daily_Jump", 30, Now);
  Now += Day;
  ClaimFormer();
  // The goal lies above 30, else the call before would have paid already. So the 80 come only if
  // these 10 are added to the 30 of yesterday.
  Advance("daily_Jump", 10, Now - Day);
  EXPECT_EQ(ClaimFormer(), 80);
  Advance("daily_Jump", 10, Now + 3650 * Day);  // sent from a device whose clock was wrong
  // 30 alone are too few, so the claim succeeds only if the 10 with the impossible start were
  // counted for today.
  Advance("daily_Jump", 30, Now);
  EXPECT_TRUE(Claim("daily_Jump"));
}

TEST_F(NewDay, PaysNoMoreThanAYearOfFormerDays) {
  // Each of these alone completes the quest; kept as three days they would pay 240.
  for (const int daysAgo : {366, 400, 20'000}) Advance("daily_Jump", 1000, Now - daysAgo * Day);
  EXPECT_EQ(ClaimFormer(), 80) << "all count for the same day";
}

TEST_F(NewDay, EachOfSixSeasonsHasQuestsOfItsOwn) {
  std::set<std::string> seen;
  for (int season = 0; season < 7; ++season, Now += 28 * Day) {
    int isNew = 0, all = 0;
    for (const Json& one : Ask("achievements")) {
      if (one["category"] != "Quests_Season") continue;
      ++all;
      // The second part of the result tells whether the id is new. The seventh season brings
      // quests again that were seen before, so none of its 8 is.
      isNew += seen.insert(one["id"]).second ? 1 : 0;
    }
    EXPECT_EQ(all, 8) << "in season " << season;
    EXPECT_EQ(isNew, season < 6 ? 8 : 0) << "in season " << season;
  }
}

TEST_F(NewDay, ASeasonOutlivesAClockThatIsYearsBehindForAWhile) {
  const auto ends = [&] { return Ask("achievements")[0].value("ends", 0); };
  const auto season = [&] {
    for (const Json& one : Ask("achievements"))
      if (one["category"] == "Quests_Season") return one["ends"].get<std::int64_t>();
    return std::int64_t{0};
  };
  EXPECT_EQ(ends(), 0) << "levels stay";
  const std::int64_t first = season();
  EXPECT_EQ(first, Now / Day * Day + 28 * Day);
  Now += 27 * Day;
  EXPECT_EQ(season(), first);
  Now -= 9000 * Day;
  // Asked just so that the service meets the wrong clock; it must not begin another season because
  // of it.
  season();
  Now += 9000 * Day;
  EXPECT_EQ(season(), first);
  Now += Day;
  EXPECT_EQ(season(), first + 28 * Day);
}

}  // namespace services
