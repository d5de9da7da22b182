/*
 * Turns what a run did for the quests into a short list of widgets. Show takes the progress from
 * DailyQuestsService, thins it out and lets FillList hand each entry that is left to
 * ErrandOfRun::Setup, together with its icon. Setup then moves the bar from the state before the
 * run to the state after it.
 */
#include "game/quests/screens/errands_of_run.h"

#include <algorithm>

#include "engine/tweens/tween.h"
#include "framework/objects/service_locator.h"
#include "game/quests/quest_properties.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::Quests {

void ErrandOfRun::Describe(TypeBuilder<ErrandOfRun>& type) {
  type.Field("Icon", &ErrandOfRun::Icon_)
      .Field("Fill", &ErrandOfRun::Fill_)
      .Field("Text", &ErrandOfRun::Text_)
      .Field("Count", &ErrandOfRun::Count_)
      .Field("Done", &ErrandOfRun::Done_);
}

void ErrandOfRun::Setup(const DailyQuestsService::RunProgress& progress, Ref<Sprite> icon) {
  // Rolls back a copy, as the texts and Done need the count after the run. With a Count of 7 and 3
  // Gained, the bar starts at the progress of 4.
  Achievement before = progress.Quest;
  before.Count -= progress.Gained;
  Icon_->SetSprite(icon);
  Text_->SetText(GetDescription(progress.Quest));
  Count_->SetText(progress.Quest.IsCompleted() ? "" : GetProgressText(progress.Quest));  // its sentence may be long
  Done_->SetActive(progress.Quest.IsCompleted());
  Fill_->SetFillAmount(before.GetNormalizedProgress());
  ValueTo(*Fill_, &engine::Image::FillAmount, &engine::Image::SetFillAmount, progress.Quest.GetNormalizedProgress(),
          0.6f)
      .SetEase(Ease::OutCubic)
      .SetUnscaled();
}

void ErrandsOfRun::Describe(TypeBuilder<ErrandsOfRun>& type) {
  type.Field("Template", &ErrandsOfRun::Template_).Field("QuestsData", &ErrandsOfRun::QuestsData_);
}

bool ErrandsOfRun::Show() {
  constexpr std::size_t most = 3;
  const auto* const errands = ServiceLocator::Find<DailyQuestsService>();
  auto brought = errands ? errands->BroughtByRun() : std::vector<DailyQuestsService::RunProgress>();
  // A completed quest stays whatever its kind. CriterionOf is asked only about unfinished quests
  // that are no deeds.
  std::erase_if(brought, [](const auto& one) {
    return !one.Quest.IsCompleted() && (IsDeed(one.Quest) || CriterionOf(one.Quest).SingleRun);
  });
  // Without the min, resize would pad a short list with blank entries: 2 stay 2, while 5 become
  // the first 3.
  brought.resize(std::min(brought.size(), most));
  UI::FillList<ErrandOfRun>(Owner(), *Template_, brought,
                            [&](ErrandOfRun& widget, const DailyQuestsService::RunProgress& one) {
                              widget.Setup(one, QuestsData_->GetIconFor(one.Quest));
                            });
  return !brought.empty();
}

}  // namespace Vantor::Quests
