#pragma once
#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "framework/collections/ordered_map.h"
#include "game/quests/daily_quests_service.h"

namespace Vantor::Quests {

// The icon of each quest, by its criteria as the backend names them.
class QuestsData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<QuestsData>& type);
  Ref<Sprite> GetIconFor(const services::Achievement& quest) const;  // null if the criteria have no icon

 private:
  struct QuestData {
    Ref<Sprite> Icon;
    static void Describe(TypeBuilder<QuestData>& type);
  };
  OrderedMap<std::string, QuestData> CriteriaDictionary_;
};

// Settings of each tab of the quests' screen.
class QuestCategoriesData final : public DataAsset {
 public:
  struct QuestCategoryData {
    bool ShowContentWhenNotAvailable = false;  // the tab can be opened before its quests are available
    bool KeepClaimedQuestsVisible = false;
    static void Describe(TypeBuilder<QuestCategoryData>& type);
  };
  static void Describe(TypeBuilder<QuestCategoriesData>& type);
  QuestCategoryData Get(QuestCategory category) const;

 private:
  OrderedMap<QuestCategory, QuestCategoryData> Map_;
};

}  // namespace Vantor::Quests
