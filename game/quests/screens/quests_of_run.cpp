/*
 * Builds the list of what a run has advanced, from quests and an optional task on the map. Quests
 * come from DailyQuestsService, are filtered and cut, and pass through QuestOfRun::Setup, which
 * turns each into a TaskOfRun. The map's task is one already, so it goes straight to
 * QuestOfRun::Show, where both kinds get their texts and moving bar.
 */
#include "game/quests/screens/quests_of_run.h"

#include <algorithm>

#include "engine/tweens/tween.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/quests/quest_properties.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::Quests {

void QuestOfRun::Describe(TypeBuilder<QuestOfRun>& type) {
  type.Field("Icon", &QuestOfRun::Icon_)
      .Field("Fill", &QuestOfRun::Fill_)
      .Field("Text", &QuestOfRun::Text_)
      .Field("Count", &QuestOfRun::Count_)
      .Field("Done", &QuestOfRun::Done_);
}

void QuestOfRun::Setup(const DailyQuestsService::RunProgress& progress, Ref<Sprite> icon) {
  Achievement before = progress.Quest;
  // Only the copy goes back: with a Count of 5 and 2 Gained, the bar runs from the progress of 3
  // to that of 5.
  before.Count -= progress.Gained;
  const bool isDone = progress.Quest.IsCompleted();
  // A finished quest shows no progress, which leaves more room for its description.
  Show({GetDescription(progress.Quest), isDone ? "" : GetProgressText(progress.Quest), before.GetNormalizedProgress(),
        progress.Quest.GetNormalizedProgress()},
       icon);
  // Set here and not in Show, so the row of the map's task keeps Done as the template has it.
  Done_->SetActive(isDone);
}

void QuestOfRun::Show(const TaskOfRun& task, Ref<Sprite> icon) {
  Icon_->SetSprite(icon);
  Text_->SetText(task.Text);
  Count_->SetText(task.Count);
  // The tween below is given just its end value, so the bar has to stand at the old progress
  // before it starts.
  Fill_->SetFillAmount(task.DoneBefore);
  ValueTo(*Fill_, &engine::Image::FillAmount, &engine::Image::SetFillAmount, task.Done, 0.6f)
      .SetEase(Ease::OutCubic)
      .SetUnscaled();
}

void QuestsOfRun::Describe(TypeBuilder<QuestsOfRun>& type) {
  type.Field("Template", &QuestsOfRun::Template_)
      .Field("QuestsData", &QuestsOfRun::QuestsData_)
      .Field("MapIcon", &QuestsOfRun::MapIcon_);
}

bool QuestsOfRun::Show(const std::optional<TaskOfRun>& onMap) {
  // The map's task takes one of three places, which leaves two for quests.
  const std::size_t most = onMap ? 2 : 3;
  using AccountLevel::AccountLevelService, AccountLevel::FeatureUnlockKey;
  const bool isOpen = AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Quests);  // else gifts can't be taken
  const auto* const quests = isOpen ? ServiceLocator::Find<DailyQuestsService>() : nullptr;
  // Locked quests and a missing service both give an empty list, and the map's task can still be
  // shown.
  auto brought = quests ? quests->BroughtByRun() : std::vector<DailyQuestsService::RunProgress>();
  std::erase_if(brought, [](const auto& one) {
    return !one.Quest.IsCompleted() && (IsDeed(one.Quest) || CriterionOf(one.Quest).SingleRun);
  });
  brought.resize(std::min(brought.size(), most));
  UI::FillList<QuestOfRun>(Owner(), *Template_, brought,
                           [&](QuestOfRun& widget, const DailyQuestsService::RunProgress& one) {
                             widget.Setup(one, QuestsData_->GetIconFor(one.Quest));
                           });
  if (onMap) {
    auto& widget = PartOf<QuestOfRun>(Instantiate(*Template_, &Owner()));
    widget.Show(*onMap, MapIcon_);
    // The row is created after those of the quests, so it has to be moved to stand above them.
    widget.Owner().MoveToFirst();
  }
  return onMap || !brought.empty();
}

}  // namespace Vantor::Quests
