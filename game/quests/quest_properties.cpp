/*
 * Reads the properties of a quest from the backend's texts and turns a quest into words for the
 * player. Numbers go through NumberIn, which replaces a missing or invalid text by a default.
 * GetDescription takes the quest's own sentence or has ComposeDescription build one from its
 * criterion, and then puts in the target. The target and GetProgressText are divided by the same
 * multiplier, so both speak of the same unit.
 */
#include "game/quests/quest_properties.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"

namespace Vantor::Quests {

using namespace Criteria;

static void ReportInvalid(const Achievement& quest, const std::string& key) {
  // The entries join the quest's id and the key, so a quest with two invalid properties is logged
  // twice, once for each.
  static std::set<std::string> logged;  // the same quests are read again and again
  if (logged.insert(quest.Id + ' ' + key).second)
    LogError(Format("[DailyQuests] Quest {0} has an invalid {1}: {2}", quest.Id, key, quest.Property(key)));
}

template <class T>
static T NumberIn(const Achievement& quest, const char* key, T otherwise) {
  // A missing property is normal and stays silent; only a text that is there and is no number gets
  // reported. "abc" as season_group is logged and gives 0.
  const std::string text = quest.Property(key);
  const std::optional<T> number = ParseNumber<T>(text);
  if (!number && !text.empty()) ReportInvalid(quest, key);
  return number.value_or(otherwise);
}

Criterion CriterionOf(const Achievement& quest) {
  // Only checked here, for the log. The value itself is read by FromProperties with the other
  // properties.
  const std::string singleRun = quest.Property("single_run");
  if (!singleRun.empty() && !EqualsIgnoringCase(singleRun, "true") && !EqualsIgnoringCase(singleRun, "false"))
    ReportInvalid(quest, "single_run");
  return Criterion::FromProperties(quest.Properties);
}
bool HasCriteria(const Achievement& quest) { return Lookup(quest.Properties, "criteria") != nullptr; }

double GetValueMultiplier(const Achievement& quest) {
  const double multiplier = NumberIn<double>(quest, "value_multiplier", 1);
  // The texts for the player divide by this value, so zero and negative numbers must not get
  // through.
  return multiplier > 0 ? multiplier : 1;
}
std::string GetLifetimeStatId(const Achievement& quest) { return quest.Property("lifetime_stat_id"); }
std::string GetFirstPartyAchievementId(const Achievement& quest) {
  return quest.Property("first_party_achievement_id");
}
// Limits what the backend may send: -3 becomes 0, and 250 becomes 99.
int GetGroupIndex(const Achievement& quest) { return std::clamp(NumberIn(quest, "season_group", 0), 0, 99); }
std::int64_t GetDuration(const Achievement& quest) { return NumberIn<std::int64_t>(quest, "duration", 0); }

bool IsDeed(const Achievement& quest) { return quest.Category == DeedCategory; }

// ---- description ----

static std::string NameOfTarget(const Criterion& criterion) {
  // The ids of runners are turned to upper case to find their texts, other ids are looked up as
  // they are. Without an id a general name is used.
  const bool isRunner = criterion.Filter == CriteriaFilter::UsingCharacter;
  if (criterion.FilterId) return texts->Find(isRunner ? ToUpper(*criterion.FilterId) : *criterion.FilterId);
  return texts->Find(isRunner || criterion.Criteria == CriteriaTrigger::UpgradeRunner ? "Quest_AnyRunner"
                                                                                      : "Quest_AnyPet");
}

// Composes the description of a quest that has no sentence of its own: "Run 500 m before the first coin in one run".
static std::string ComposeDescription(const Achievement& quest) {
  const Criterion criterion = CriterionOf(quest);
  std::string text = texts->Find("Quest_" + std::string(NameOfEnum(criterion.Criteria)));
  // True if the runner is a condition and not the target. The sentence then speaks of any pet, and
  // the runner follows in a clause of his own.
  const bool saysWho = criterion.FilterId && criterion.Filter == CriteriaFilter::UsingCharacter &&
                       criterion.Criteria != CriteriaTrigger::UpgradeRunner;  // which names him already
  text = Replace(text, "{value2}", saysWho ? texts->Find("Quest_AnyPet") : NameOfTarget(criterion));
  if (saysWho) text += " " + Replace(texts->Find("Quest_UsingCharater"), "{value2}", NameOfTarget(criterion));
  static constexpr std::pair<CriteriaModifier, const char*> conditions[] = {
      {CriteriaModifier::OneHeart, "Quest_WORevive"},
      {CriteriaModifier::NoCoins, "Quest_WOCoins"},
      {CriteriaModifier::NoPerks, "Quest_WOPerks"},
      {CriteriaModifier::NoPowerups, "Quest_WOPowerUps"}};
  for (const CriteriaModifier modifier : criterion.Modifiers) {
    const auto condition = std::ranges::find(conditions, modifier, &std::pair<CriteriaModifier, const char*>::first);
    if (condition != std::end(conditions)) text += " " + texts->Find(condition->second);
    if (criterion.Modifiers.size() > 1) text += ",";
  }
  if (criterion.SingleRun) text += " " + texts->Find("Quest_InARun");
  return text;
}

std::string GetDescription(const Achievement& quest) {
  // The name "-" marks a quest without a sentence. Deeds and quests without criteria are still
  // looked up by name, as there is nothing to compose theirs from.
  const bool isComposed = quest.Name == "-" && !IsDeed(quest) && HasCriteria(quest);
  std::string text = isComposed ? ComposeDescription(quest) : texts->Find(quest.Name);
  // A composed text has its {value2} filled in already.
  if (!isComposed) text = Replace(text, "{value2}", NameOfTarget(CriterionOf(quest)));
  // For dark grounds, as all pages have them. On a light one this green is #367a26.
  const std::string target = Format("<size=110%><color=#7ed06c>{0}</color></size>",
                                    std::trunc(static_cast<double>(quest.MaxCount) / GetValueMultiplier(quest)));
  // The texts write the place of the number in two ways, and both are filled. A MaxCount of 5000
  // with a multiplier of 1000 reads as 5.
  return Replace(Replace(text, "{value1}", target), "<value1>", target);
}

std::string GetProgressText(const Achievement& quest) {
  const double unit = GetValueMultiplier(quest), target = static_cast<double>(quest.MaxCount);
  // A run can bring more than was needed; without the limit the text could read 2100/2000.
  const double count = std::min(static_cast<double>(quest.Count), target);
  // The count is cut, not rounded: 1999 of 5000 with a unit of 1000 shows 1/5, so no kilometre is
  // shown before it is complete.
  return Format("{0}/{1}", std::trunc(count / unit), target / unit);
}

}  // namespace Vantor::Quests
