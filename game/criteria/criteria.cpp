/*
 * Translates criteria between enums and text, for JSON and for the key and value pairs of
 * achievements. The name tables feed Parse, which matches names and numbers. JSON goes through
 * Word, which warns about text it can't match, while FromProperties stays silent. On both ways an
 * unmatched entry is kept as Unknown instead of being dropped, and CanBeCounted rejects the
 * criterion later. One bad entry therefore neither stops the reading nor loosens the conditions of
 * a quest.
 */
#include "game/criteria/criteria.h"

#include <algorithm>
#include <set>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/names_in.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Vantor::Criteria {

// The argument only selects the overload and its value is ignored, which lets Parse call
// NamesOf(E()) for each enum. Parse finds numbers through this table too, so an entry missing here
// can't be read in either form.
EnumNames<CriteriaTrigger> NamesOf(CriteriaTrigger) {
  using enum CriteriaTrigger;
  static constexpr std::pair<std::string_view, CriteriaTrigger> names[] = {
      {"None", None},
      {"Unknown", Unknown},
      {"CollectCoins", CollectCoins},
      {"GainScore", GainScore},
      {"RunDistance", RunDistance},
      {"SpendAirtime", SpendAirtime},
      {"ChoosePerk", ChoosePerk},
      {"KillEnemies", KillEnemies},
      {"Jump", Jump},
      {"Slide", Slide},
      {"Revive", Revive},
      {"DestroyObstacles", DestroyObstacles},
      {"RunCompleted", RunCompleted},
      {"ElevationGained", ElevationGained},
      {"ElevationLost", ElevationLost},
      {"ElevationReached", ElevationReached},
      {"ElevationDived", ElevationDived},
      {"CollectPowerUp", CollectPowerUp},
      {"UnlockRunner", UnlockRunner},
      {"UnlockPet", UnlockPet},
      {"UnlockPerk", UnlockPerk},
      {"RankReached", RankReached},
      {"SlideUnderObstacle", SlideUnderObstacle},
      {"CompleteQuest", CompleteQuest},
      {"EquipPet", EquipPet},
      {"UpgradeRunner", UpgradeRunner},
      {"JumpPadUsed", JumpPadUsed},
      {"UnlockBattlePass", UnlockBattlePass},
      {"DailyLoginStreak", DailyLoginStreak},
      {"FindEgg", FindEgg},
      {"HeartsGained", HeartsGained},
      {"HeartsLost", HeartsLost},
      {"JunctionsTaken", JunctionsTaken},
      {"PetEnemyKill", PetEnemyKill},
      {"InterstitialWatched", InterstitialWatched},
      {"RewardedVideoWatched", RewardedVideoWatched},
      {"InterstitialWatchAttempt", InterstitialWatchAttempt},
      {"RewardedVideoWatchAttempt", RewardedVideoWatchAttempt},
      {"AccountLeveledUp", AccountLeveledUp},
      {"PetMerged", PetMerged},
      {"EggHatched", EggHatched},
      {"CollectedFreeBundle", CollectedFreeBundle},
      {"QuestClaimed", QuestClaimed},
      {"GearOwned", GearOwned},
      {"TotalGearUpgrades", TotalGearUpgrades},
      {"LTValueInUSD", LTValueInUSD},
      {"IAPTotalSpendUSD", IAPTotalSpendUSD},
      {"LifetimePurchases", LifetimePurchases},
      {"LastPurchaseDate", LastPurchaseDate},
      {"TotalCoinsSpent", TotalCoinsSpent},
      {"TotalGemsSpent", TotalGemsSpent}};
  return names;
}
EnumNames<CriteriaFilter> NamesOf(CriteriaFilter) {
  using enum CriteriaFilter;
  static constexpr std::pair<std::string_view, CriteriaFilter> names[] = {{"None", None},
                                                                          {"Unknown", Unknown},
                                                                          {"UsingCharacter", UsingCharacter},
                                                                          {"UsingPet", UsingPet},
                                                                          {"UsingPerk", UsingPerk}};
  return names;
}
// Unlike the other two enums, this one has no None: a run without conditions has an empty list,
// and the text "None" does not match.
EnumNames<CriteriaModifier> NamesOf(CriteriaModifier) {
  using enum CriteriaModifier;
  static constexpr std::pair<std::string_view, CriteriaModifier> names[] = {
      {"Unknown", Unknown},  {"OneHeart", OneHeart},     {"NoCoins", NoCoins},
      {"NoPerks", NoPerks},  {"NoPowerups", NoPowerups}, {"UsingCharacter", UsingCharacter},
      {"UsingPet", UsingPet}};
  return names;
}

bool IsValid(CriteriaTrigger trigger) {
  return trigger != CriteriaTrigger::None && trigger != CriteriaTrigger::Unknown;
}

// ---- parsing ----

template <class E>
static std::optional<E> Parse(std::string_view text) {
  // The prefix is optional: "Criteria_Jump", "jump" and "8" all give Jump, whose position in the
  // enum is 8.
  const std::string word = Replace(text, "Criteria_", "");
  for (const auto& [name, value] : NamesOf(E())) {
    if (EqualsIgnoringCase(name, word) || ParseNumber<int>(word) == static_cast<int>(value)) return value;
  }
  // Empty rather than Unknown, so that callers can tell unmatched text from the word "Unknown",
  // which is a valid name.
  return std::nullopt;
}

template <class E>
static E ParseOrWarn(const std::string& text) {
  const std::optional<E> read = Parse<E>(text);
  constexpr const char* What = std::is_same_v<E, CriteriaFilter>     ? " filter"
                               : std::is_same_v<E, CriteriaModifier> ? " modifier"
                                                                     : "";
  // Each enum type has its own set, since this is a static in a template. A text is logged once
  // per type for as long as the program runs.
  static std::set<std::string> logged;  // the same statistics are read again and again
  if (!read && logged.insert(text).second)
    LogWarning(std::string("Unknown criteria") + What + ": " + text + ", defaulting to Unknown.");
  return read.value_or(E::Unknown);
}

// Numbers are turned into text first, so that 8 and "8" take the same path through Parse.
template <class E>
void Word<E>::Read(E& to, const DataNode& data, const Reader&) {
  to = ParseOrWarn<E>(data.IsNumber() ? std::to_string(data.Integer()) : data.Text());
}
// The written forms differ by type: the trigger Jump becomes "Criteria_Jump", the modifier NoCoins
// becomes "NoCoins", and the filter UsingPet becomes 3. Read accepts all of them, so written data
// can be read back.
template <class E>
void Word<E>::Write(E from, DataWriter& data) {
  if constexpr (std::is_same_v<E, CriteriaFilter>) {
    data.SetInteger(static_cast<int>(from));
  } else {
    constexpr const char* Prefix = std::is_same_v<E, CriteriaTrigger> ? "Criteria_" : "";
    data.SetText(Prefix + std::string(NameOfEnum(from)));
  }
}
// The bodies of Read and Write are visible only here, so each enum used with Word needs its
// instantiation in this place, or other sources would not link.
template struct Word<CriteriaTrigger>;
template struct Word<CriteriaFilter>;
template struct Word<CriteriaModifier>;

// Only words the warning about modifiers; whatever is not text, a number or a flag is called
// "Object", null included.
static const char* KindOf(const DataNode& data) {
  return data.IsText() ? "String" : data.IsNumber() ? "Number" : data.IsFlag() ? "Boolean" : "Object";
}

// These names are the keys in stored JSON, so renaming one would leave existing data under the old
// key unread.
void Criterion::Describe(TypeBuilder<Criterion>& type) {
  type.Field("criteria", &Criterion::Criteria)
      .Field("modifiers", &Criterion::Modifiers)
      .Field("filter", &Criterion::Filter)
      .Field("filter_id", &Criterion::FilterId)
      .Field("single_run", &Criterion::SingleRun);
}

// A trigger of None fails as well, so a default criterion can't be counted. A filter of None
// passes, because it means no restriction.
bool Criterion::CanBeCounted() const {
  return IsValid(Criteria) && Filter != CriteriaFilter::Unknown &&
         std::ranges::find(Modifiers, CriteriaModifier::Unknown) == Modifiers.end();
}

// Missing keys keep their defaults and unfamiliar keys are skipped. If a key comes twice, the
// later value wins, except for modifiers, which add up.
Criterion Criterion::FromProperties(const std::vector<std::pair<std::string, std::string>>& properties) {
  Criterion criterion;
  for (const auto& [key, value] : properties) {
    if (key == "criteria") criterion.Criteria = Parse<CriteriaTrigger>(value).value_or(CriteriaTrigger::Unknown);
    if (key == "filter") criterion.Filter = Parse<CriteriaFilter>(value).value_or(CriteriaFilter::Unknown);
    if (key == "filter_id") criterion.FilterId = value;
    // Only "true" in any letter case counts; other text, such as "1" or "yes", gives false.
    if (key == "single_run") criterion.SingleRun = EqualsIgnoringCase(value, "true");
    if (key != "modifiers") continue;
    // An unmatched name is added as Unknown, not left out: without it the criterion would count
    // runs that break the intended condition.
    for (const std::string& name : NamesIn(value))
      criterion.Modifiers.push_back(EnumFrom<CriteriaModifier>(name).value_or(CriteriaModifier::Unknown));
  }
  return criterion;
}

}  // namespace Vantor::Criteria

void engine::Value<std::vector<Vantor::Criteria::CriteriaModifier>>::Read(
    std::vector<Vantor::Criteria::CriteriaModifier>& to, const DataNode& data, const Reader& reader) {
  // Cleared before the type check, so that wrong data leaves an empty list and not the previous
  // modifiers.
  to.clear();
  if (!data.IsList())
    return LogWarning(Format("Expected an array for Modifiers but got {0}. Defaulting to empty array.",
                             Vantor::Criteria::KindOf(data)));
  // The list keeps the length of the data, so an unmatched name still holds its place: ["NoCoins",
  // "Foo"] gives NoCoins and Unknown, which CanBeCounted then rejects.
  to.resize(data.Size());
  for (std::size_t i = 0; i < to.size(); ++i) ReadElement(to[i], data, i, reader);
}
