#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/quests/quests_data.h"

namespace Vantor::Quests {

// On the result of a run: how far it has brought a quest.
class QuestOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<QuestOfRun>& type);
  void Setup(const DailyQuestsService::RunProgress& progress, Ref<Sprite> icon);

 private:
  Ref<engine::Image> Icon_, Fill_;
  Ref<Label> Text_, Count_;
  Ref<SceneObject> Done_;  // marks one that the run has finished
};

// The nearest of them.
class QuestsOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<QuestsOfRun>& type);
  bool Show();  // false when there is none

 private:
  Ref<SceneObject> Template_;
  Ref<QuestsData> QuestsData_;
};

}  // namespace Vantor::Quests
