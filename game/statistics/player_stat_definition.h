#pragma once
#include "game/criteria/criteria.h"

namespace Vantor {

// The sections of the statistics screen.
enum class PlayerStatGroup {
  None,
  Unknown,
  AccountStat,
  CumulativeRunStat,
  FavoriteStat,  // only the highest of those that share a name is shown, as a picture
  SingleRunStat,
  AchievementStat
};
EnumNames<PlayerStatGroup> NamesOf(PlayerStatGroup);

// One statistic: what it counts, and where it is shown.
struct PlayerStatDefinition : Criteria::Criterion {
  std::string Id;  // its name on the backend
  bool Visible = false;
  int Order = 0;  // on the screen, from above
  std::string Name;  // key of its label
  PlayerStatGroup Group = PlayerStatGroup::None;
  std::int64_t CurrentValue = 0;  // as the backend has it

  static void Describe(TypeBuilder<PlayerStatDefinition>& type);
};

// Names of those that code asks for.
struct PlayerStatsLiterals {
  static constexpr const char *NumberOfRunsStat = "NumberOfRuns", *HighScoreStat = "Highscore", *RankStat = "Rank";
};

}  // namespace Vantor

template <>
struct engine::Value<Vantor::PlayerStatGroup> : PlainValue<Vantor::PlayerStatGroup> {  // an unknown word costs no other
  static void Read(Vantor::PlayerStatGroup& to, const DataNode& data, const Reader& reader);
  static void Write(Vantor::PlayerStatGroup from, DataWriter& data) { data.SetText(NameOfEnum(from)); }
};
