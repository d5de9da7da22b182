#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/quests/quests_data.h"
#include "game/task_of_run.h"

namespace Vantor::Quests {

// On the result of a run: how far it has brought something that takes several.
class QuestOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<QuestOfRun>& type);
  void Setup(const DailyQuestsService::RunProgress& progress, Ref<Sprite> icon);
  void Show(const TaskOfRun& task, Ref<Sprite> icon);

 private:
  Ref<engine::Image> Icon_, Fill_;
  Ref<Label> Text_, Count_;
  Ref<SceneObject> Done_;  // marks one that the run has finished
};

// What the map asks for, and the nearest of the quests.
class QuestsOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<QuestsOfRun>& type);
  bool Show(const std::optional<TaskOfRun>& onMap);  // false when there is nothing

 private:
  Ref<SceneObject> Template_;
  Ref<QuestsData> QuestsData_;
  Ref<Sprite> MapIcon_;
};

}  // namespace Vantor::Quests
