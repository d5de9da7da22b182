#pragma once
#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "framework/collections/ordered_map.h"
#include "game/quests/daily_quests_service.h"

namespace Vantor::Quests {

// The pictures of quests, by what they count, as the backend writes it.
class QuestsData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<QuestsData>& type);
  Ref<Sprite> GetIconFor(const services::Achievement& quest) const;  // null when there is none

 private:
  struct QuestData {
    Ref<Sprite> Icon;
    static void Describe(TypeBuilder<QuestData>& type);
  };
  OrderedMap<std::string, QuestData> CriteriaDictionary_;
};

// How each tab of the quests behaves.
class QuestCategoriesData final : public DataAsset {
 public:
  struct QuestCategoryData {
    bool ShowContentWhenNotAvailable = false;  // the tab can be looked at before it opens
    bool KeepClaimedQuestsVisible = false;
    static void Describe(TypeBuilder<QuestCategoryData>& type);
  };
  static void Describe(TypeBuilder<QuestCategoriesData>& type);
  QuestCategoryData Get(QuestCategory category) const;

 private:
  OrderedMap<QuestCategory, QuestCategoryData> Map_;
};

}  // namespace Vantor::Quests
