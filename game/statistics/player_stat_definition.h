#pragma once
#include "game/criteria/criteria.h"

namespace Vantor {

// The sections of the statistics screen.
enum class PlayerStatGroup {
  None,
  Unknown,
  AccountStat,
  CumulativeRunStat,
  FavoriteStat,  // of statistics with the same name, only the highest is shown, as a picture
  SingleRunStat,
  AchievementStat
};
EnumNames<PlayerStatGroup> NamesOf(PlayerStatGroup);

// A statistic: what it counts, and where the screen shows it.
struct PlayerStatDefinition : Criteria::Criterion {
  std::string Id;  // the statistic's name on the backend
  bool Visible = false;
  int Order = 0;  // position on the screen, from the top
  std::string Name;  // text key of the label
  PlayerStatGroup Group = PlayerStatGroup::None;
  std::int64_t CurrentValue = 0;  // the value that the backend has

  static void Describe(TypeBuilder<PlayerStatDefinition>& type);
};

// Ids of the statistics that code knows by name.
struct PlayerStatsLiterals {
  static constexpr const char *NumberOfRunsStat = "NumberOfRuns", *HighScoreStat = "Highscore", *RankStat = "Rank",
                              *ISWatchCount = "IAWatchCount", *RVWatchCount = "RVWatchCount", *GearOwned = "GearOwned",
                              *TotalCoinsSpent = "TotalCoinsSpent", *TotalGemsSpent = "TotalGemsSpent",
                              *TotalGearUpgrades = "TotalGearUpgrades", *LTValueInUSD = "LTValueInUSD",
                              *IAPTotalSpendUSD = "IAPTotalSpendUSD", *LifetimePurchases = "LifetimePurchases";
};

}  // namespace Vantor

template <>
struct engine::Value<Vantor::PlayerStatGroup> : PlainValue<Vantor::PlayerStatGroup> {  // unknown: loses one definition
  static void Read(Vantor::PlayerStatGroup& to, const DataNode& data, const Reader& reader);
  static void Write(Vantor::PlayerStatGroup from, DataWriter& data) { data.SetText(NameOfEnum(from)); }
};
