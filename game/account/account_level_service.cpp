#include "game/account/account_level_service.h"

#include <algorithm>

#include "engine/text/numbers.h"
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
  return std::max(0, GetTotalXpNeededForLevel(level) - PlayerAccumulatedExperience());
}

int AccountLevelService::RunExperience::Total() const { return ToInt32(Multiplier * static_cast<float>(Base)); }

bool AccountLevelService::IsUnlocked(FeatureUnlockKey feature) {
  const auto* const levels = ServiceLocator::Find<AccountLevelService>();
  return !levels || levels->IsFeatureUnlocked(feature);
}

}  // namespace Vantor::AccountLevel
