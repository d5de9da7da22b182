/*
 * The parts of the account level service that are shared by its implementations. ExperienceToReach
 * builds on virtual methods, so a derived class changes its result by overriding those. The static
 * functions look the service up themselves, so callers need no instance.
 */
#include "game/account/account_level_service.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"

namespace Vantor::AccountLevel {

EnumNames<FeatureUnlockKey> NamesOf(FeatureUnlockKey) {
  using enum FeatureUnlockKey;
  static constexpr std::pair<std::string_view, FeatureUnlockKey> names[] = {{"None", None},
                                                                            {"Unlocks_Quests", Unlocks_Quests},
                                                                            {"Unlocks_Pets", Unlocks_Pets},
                                                                            {"Unlocks_Shop", Unlocks_Shop},
                                                                            {"Unlocks_BattlePass", Unlocks_BattlePass}};
  return names;
}

int AccountLevelService::ExperienceToReach(int level) const {
  // A level that is already passed needs nothing: with 500 required and 620 collected, the result
  // is 0 and not -120.
  return std::max(0, GetTotalXpNeededForLevel(level) - PlayerAccumulatedExperience());
}

int AccountLevelService::RunExperience::Total() const { return ToInt32(Multiplier * static_cast<float>(Base)); }

bool AccountLevelService::IsUnlocked(FeatureUnlockKey feature) {
  const auto* const levels = ServiceLocator::Find<AccountLevelService>();
  // Without a registered service everything counts as unlocked.
  return !levels || levels->IsFeatureUnlocked(feature);
}

std::string AccountLevelService::LockedMessage(FeatureUnlockKey feature) {
  if (IsUnlocked(feature)) return {};
  // IsUnlocked returns false only when it found a service, so one is registered here.
  const int level = Services().Resolve<AccountLevelService>().GetUnlockLevel(feature);
  return Replace(texts->Find("Misc_UnlockAtLevel"), "<value1>", std::to_string(level));
}

}  // namespace Vantor::AccountLevel
