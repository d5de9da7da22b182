#include "game/account/account_level_service.h"

namespace Vantor::AccountLevel {

EnumNames<FeatureUnlockKey> NamesOf(FeatureUnlockKey) {
  using enum FeatureUnlockKey;
  static constexpr std::pair<std::string_view, FeatureUnlockKey> names[] = {{"None", None},
                                                                            {"Unlocks_Quests", Unlocks_Quests},
                                                                            {"Unlocks_Pets", Unlocks_Pets},
                                                                            {"Unlocks_Shop", Unlocks_Shop},
                                                                            {"Unlocks_BattlePass", Unlocks_BattlePass},
                                                                            {"Unlocks_Map", Unlocks_Map}};
  return names;
}

}  // namespace Vantor::AccountLevel
