#pragma once
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Objectives of the day and of the week. They are written in the screen's file, and pay nothing.
class UI_DailyWeeklyScreen final : public UIView {
 public:
  struct ObjectiveStructure {
    Ref<SceneObject> ActiveSection;
    Ref<Image> FillBar, ObjectiveIcon, ChestIcon;
    Ref<Label> BarText, ObjectiveDescription;
    // The second is shown after the player has claimed the objective, the last before that.
    Ref<SceneObject> LockedSection, ClaimedSection, ClaimSection;
    Ref<Button> ClaimButton;
    static void Describe(TypeBuilder<ObjectiveStructure>& type);
  };
  static void Describe(TypeBuilder<UI_DailyWeeklyScreen>& type);

  void ClaimObjective(int objective);  // counted from 0
  void CloseOpenPopups();
  Event<> CloseButtonClicked;

  void OnCreate() override;

 private:
  std::vector<ObjectiveStructure> ObjectiveStructures_;
  Ref<Button> CloseButton_;  // may be null
};

}  // namespace Vantor::UI
