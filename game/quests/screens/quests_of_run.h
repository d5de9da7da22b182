#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/quests/quests_data.h"
#include "game/task_of_run.h"

namespace Vantor::Quests {

// One line in the result of a run: progress of a quest or of a cell on the map.
class QuestOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<QuestOfRun>& type);
  void Setup(const DailyQuestsService::RunProgress& progress, Ref<Sprite> icon);
  void Show(const TaskOfRun& task, Ref<Sprite> icon);

 private:
  Ref<engine::Image> Icon_, Fill_;
  Ref<Label> Text_, Count_;
  Ref<SceneObject> Done_;  // shown if the run has completed the quest
};

// The result's list of progress: the task of the map's cell and the quests nearest to their goal.
class QuestsOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<QuestsOfRun>& type);
  bool Show(const std::optional<TaskOfRun>& onMap);  // false if the list is empty

 private:
  Ref<SceneObject> Template_;
  Ref<QuestsData> QuestsData_;
  Ref<Sprite> MapIcon_;
};

}  // namespace Vantor::Quests
