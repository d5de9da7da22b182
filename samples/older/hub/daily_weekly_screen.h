#pragma once
#include "engine/ui/button.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The objectives of the day and of the week before there were quests. They are written in the screen's file, and pay
// nothing.
class UI_DailyWeeklyScreen final : public UIView {
 public:
  struct ObjectiveStructure {
    Ref<SceneObject> ClaimSection, ClaimedSection;  // shown before and after the player has claimed it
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

// Says what the Grand Vorhold holds while it is closed.
class ViewBlockedVorhold final : public UIView {
 public:
  static void Describe(TypeBuilder<ViewBlockedVorhold>& type);
  Event<> CloseButtonClicked;

  void OnCreate() override;

 private:
  void OnBackPressed() override { CloseButtonClicked(); }
  Ref<Button> CloseButton_;
};

}  // namespace Vantor::UI
