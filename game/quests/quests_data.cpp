/*
 * Names the fields of two data assets for the engine, and looks up a quest's icon by its criteria
 * and a tab's settings by its category. Neither lookup fails on a missing entry: the first returns
 * null, the second default settings.
 */
#include "game/quests/quests_data.h"

#include "framework/json/map_value.h"
#include "game/quests/quest_properties.h"

namespace Vantor::Quests {

void QuestsData::QuestData::Describe(TypeBuilder<QuestData>& type) { type.Field("Icon", &QuestData::Icon); }
void QuestsData::Describe(TypeBuilder<QuestsData>& type) {
  type.Field("CriteriaDictionary", &QuestsData::CriteriaDictionary_);
}
Ref<Sprite> QuestsData::GetIconFor(const Achievement& quest) const {
  const QuestData* const data = CriteriaDictionary_.Find(quest.Property("criteria"));
  return data ? data->Icon : nullptr;
}

void QuestCategoriesData::QuestCategoryData::Describe(TypeBuilder<QuestCategoryData>& type) {
  type.Field("ShowContentWhenNotAvailable", &QuestCategoryData::ShowContentWhenNotAvailable)
      .Field("KeepClaimedQuestsVisible", &QuestCategoryData::KeepClaimedQuestsVisible);
}
void QuestCategoriesData::Describe(TypeBuilder<QuestCategoriesData>& type) {
  type.Field("Map", &QuestCategoriesData::Map_);
}
QuestCategoriesData::QuestCategoryData QuestCategoriesData::Get(QuestCategory category) const {
  const QuestCategoryData* const data = Map_.Find(category);
  // Without an entry both settings are false, so the tab is hidden until its category is enabled,
  // and claimed quests leave the list.
  return data ? *data : QuestCategoryData();
}

}  // namespace Vantor::Quests
