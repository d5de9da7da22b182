/*
 * Loads the settings for the end of a run from a live flag. At boot, LoadConfigBootStep registers
 * the config as a service if there is none and waits for InitAsync, which parses the flag into a
 * new object and stores that in fetched_ once everything has succeeded. Both enums are read
 * through ReadKnown, which turns unknown values into Unknown.
 */
#include "game/run/flow/end_of_run_config.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "framework/json/service_util.h"
#include "framework/objects/service_locator.h"
#include "services/live/satori_flag_fetcher.h"

namespace Vantor {

EnumNames<FreeReviveCriteria> NamesOf(FreeReviveCriteria) {
  using enum FreeReviveCriteria;
  // The order matters, because ReadKnown takes the index of a pair as the number of its
  // enumerator. A new enumerator needs the same place here as in the enum.
  static constexpr std::pair<std::string_view, FreeReviveCriteria> names[] = {
      {"Unknown", Unknown}, {"BattlePassActive", BattlePassActive}, {"PowerTableAbility", PowerTableAbility}};
  return names;
}

EnumNames<ContextualBegGoal> NamesOf(ContextualBegGoal) {
  using enum ContextualBegGoal;
  static constexpr std::pair<std::string_view, ContextualBegGoal> names[] = {
      {"Unknown", Unknown},
      {"ActivePerkIcons", ActivePerkIcons},
      {"HighScore", HighScore},
      {"SingleRunQuests", SingleRunQuests},
      {"CumulativeQuests", CumulativeQuests},
      {"AccountXPTilLevel", AccountXPTilLevel},
      {"SingleRunAchievements", SingleRunAchievements},
      {"CumulativeAchievements", CumulativeAchievements}};
  return names;
}

// Accepts a name in upper or lower case, a number, or a number written as text:
// "battlepassactive", 1 and "1" all give BattlePassActive. Another number or text, such as 7,
// gives Unknown without an error, so one unfamiliar entry does not cost the rest of the flag.
template <class E>
static void ReadKnown(E& to, const engine::DataNode& data) {
  to = E::Unknown;
  const auto names = EnumNames<E>(NamesOf(E()));
  for (std::size_t i = 0; i < names.size(); ++i) {  // an enumerator's value is its index in `names`
    const bool fits = data.IsNumber()
                          ? data.Integer() == static_cast<int>(i)
                          : engine::SameIgnoringCase()(data.Text(), names[i].first) || data.Text() == std::to_string(i);
    if (fits) to = names[i].second;
  }
}

}  // namespace Vantor

void engine::Value<Vantor::FreeReviveCriteria>::Read(Vantor::FreeReviveCriteria& to, const DataNode& data,
                                                     const Reader&) {
  Vantor::ReadKnown(to, data);
}
void engine::Value<Vantor::ContextualBegGoal>::Read(Vantor::ContextualBegGoal& to, const DataNode& data,
                                                    const Reader&) {
  Vantor::ReadKnown(to, data);
}

namespace Vantor {

void CriteriaEntry::Describe(TypeBuilder<CriteriaEntry>& type) {
  type.Field("criteria", &CriteriaEntry::criteria).Field("enabled", &CriteriaEntry::enabled);
}
void PerkReward::Describe(TypeBuilder<PerkReward>& type) {
  type.Base<WeightedListElement>().Field("PerkID", &PerkReward::PerkID);
}
void ContextualBegEntry::Describe(TypeBuilder<ContextualBegEntry>& type) {
  type.Field("goal", &ContextualBegEntry::goal)
      .Field("priority", &ContextualBegEntry::priority)
      .Field("percent", &ContextualBegEntry::percent);
}
void EndOfRunConfigData::Describe(TypeBuilder<EndOfRunConfigData>& type) {
  type.Field("SaveMeTitle", &EndOfRunConfigData::SaveMeTitle)
      .Field("SaveMeTimerDuration", &EndOfRunConfigData::SaveMeTimerDuration)
      .Field("FreeRevivesAmount", &EndOfRunConfigData::FreeRevivesAmount)
      .Field("FreeRevivesCriteria", &EndOfRunConfigData::FreeRevivesCriteria)
      .Field("AdRevivesAmount", &EndOfRunConfigData::AdRevivesAmount)
      .Field("AdRevivePerkRewards", &EndOfRunConfigData::AdRevivePerkRewards)
      .Field("EndOfRunTitle", &EndOfRunConfigData::EndOfRunTitle)
      .Field("AdCoinMultiplier", &EndOfRunConfigData::AdCoinMultiplier)
      .Field("ContextualBegPriority", &EndOfRunConfigData::ContextualBegPriority)
      .Field("NumberOfRunsToUnlock", &EndOfRunConfigData::NumberOfRunsToUnlock);
}
void EndOfRunConfig::Describe(TypeBuilder<EndOfRunConfig>& type) { type.Field("Defaults", &EndOfRunConfig::Defaults_); }

bool EndOfRunConfig::Exists() { return ServiceLocator::Find<EndOfRunConfig>() != nullptr; }
EndOfRunConfig& EndOfRunConfig::Current() { return Services().Resolve<EndOfRunConfig>(); }

// A standard exception ends in the log and leaves fetched_ as it was, so a failed load does not
// stop the boot step that waits for it.
Task<> EndOfRunConfig::InitAsync() {
  try {
    const std::optional<std::string> flag = co_await SatoriFlagFetcher::GetFlag("RavAdod-EndOfRunConfig", true);
    if (!flag) throw NotFound("There is no flag RavAdod-EndOfRunConfig.");
    // The text "null" is a valid answer that drops the fetched data, whereas a missing flag is an
    // error and keeps it.
    if (Trim(*flag) == "null") co_return fetched_.reset();
    if (!Trim(*flag).starts_with('{')) throw FormatError("RavAdod-EndOfRunConfig is no JSON object: " + *flag);
    // Begins with a new object, so nothing from an earlier fetch is carried over.
    EndOfRunConfigData live{.NumberOfRunsToUnlock = 0};
    OverwriteFromJson(*flag, live);
    // The lowest priority number comes first, and entries with equal numbers keep their order from
    // the flag: priorities 2, 1, 2 become 1, 2, 2.
    if (auto& goals = live.ContextualBegPriority) std::ranges::stable_sort(*goals, {}, &ContextualBegEntry::priority);
    Log(Format("[EndOfRun] {0}", live.NumberOfRunsToUnlock));
    fetched_ = std::move(live);
  } catch (const std::exception& error) {
    LogError(error.what(), this);
  }
}

std::string EndOfRunConfig::GetRandomAdRevivePerkReward() const {
  // Callers get an empty string when no rewards are configured. This test also makes front() below
  // valid.
  if (AdRevivePerkRewards().empty()) return {};
  WeightedList<PerkReward> rewards;
  rewards.AddRange(AdRevivePerkRewards());
  const PerkReward* const drawn = rewards.Get();
  return drawn ? drawn->PerkID : AdRevivePerkRewards().front().PerkID;  // none has a weight
}

void LoadConfigBootStep::Describe(TypeBuilder<LoadConfigBootStep>& type) {
  type.Field("EndOfRunConfig", &LoadConfigBootStep::EndOfRunConfig_);
}

Routine LoadConfigBootStep::Run() {
  // A config that is already registered stays in place, so running the step again does not
  // register a second one.
  if (!EndOfRunConfig::Exists()) Services().Register(EndOfRunConfig_.Get());
  co_await EndOfRunConfig_->InitAsync();
}

}  // namespace Vantor
