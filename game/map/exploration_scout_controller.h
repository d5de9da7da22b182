#pragma once
#include <functional>
#include <utility>

#include "game/game_state.h"
#include "game/map/exploration_scout_mode_game_lifetime.h"
#include "game/talents/talent_popup_opener.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

// Opens and closes the screens of talents and gear. The tab bar and the level's screen use the UIManager instead.
class ExplorationScoutController final : public Component, public TalentUpgrades::TalentPopupOpener {
 public:
  static void Describe(TypeBuilder<ExplorationScoutController>& type);

  using Fill = std::function<void(UI::UIView*)>;  // gets the loaded popup before the player sees it; null: none came

  void ToTalentsMenu() { OpenPage(UI::ViewId::TalentTree, &ExplorationScoutController::BackFromTalentsMenu); }
  void BackFromTalentsMenu() { BackToHub(); }
  void ToTalentPopup(Fill fill) override { Open(UI::ViewId::TalentPopup, std::move(fill)); }
  void ToTalentMenuFromTalentPopup() { CloseDownTo(UI::ViewId::TalentPopup); }
  void ToGearMenu() { OpenPage(UI::ViewId::GearMenu, &ExplorationScoutController::BackFromGearMenu); }
  void BackFromGearMenu() { BackToHub(); }
  void ToGearInfoPopup(bool isGearGiven) { IsGearPopupShown_ = isGearGiven; }  // only notes it
  void BackToGearMenuFromGearPopup() {
    CloseDownTo(UI::ViewId::GearInfoPopup);
    IsGearPopupShown_ = false;
  }
  void ToGearStats() { Open(UI::ViewId::GearStatsPopup); }
  void BackToGearMenuFromStats() { CloseDownTo(UI::ViewId::GearStatsPopup); }
  void ToRunnerUpgrade() { Open(UI::ViewId::RunnerProgressionPopup); }
  void BackGearFromRunnerUpgrade() { ToGearMenu(); }
  void BackGearFromFusion() { ToGearMenu(); }
  void BackToFusionMenuFromPopup() { CloseDownTo(UI::ViewId::GearFusionPopup); }
  void ToGearDismantleResultPopUp(Fill fill) { Open(UI::ViewId::GearDismantleResultPopup, std::move(fill)); }
  void BackToFusionMenuFromDismantlePopup() { CloseDownTo(UI::ViewId::GearDismantleResultPopup); }
  void SetLabelsCanvas(const Ref<SceneObject>& labels) { LabelsCanvas_ = labels; }
  void ToggleLabels();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Open(UI::ViewId id, Fill fill = {});
  void OpenPage(UI::ViewId id, void (ExplorationScoutController::*back)());
  void CloseDownTo(UI::ViewId id);  // also closes the view `id` itself
  void BackToHub();

  Ref<ExplorationScoutModeGameLifetime> ExplorationGameLifetime_;
  Ref<Vantor::GameState> GameState_;
  bool IsGearPopupShown_ = false;
  Ref<SceneObject> LabelsCanvas_;  // the map's labels; null before the map is open
};

}  // namespace Vantor
