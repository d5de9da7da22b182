#pragma once
#include "game/game_state.h"
#include "game/map/exploration_scout_mode_game_lifetime.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

// Opens and closes the screens of talents and gear. No screen calls these operations now: the tab bar and the level's
// screen use the UIManager.
class ExplorationScoutController final : public Component {
 public:
  static void Describe(TypeBuilder<ExplorationScoutController>& type);

  void ToTalentsMenu() { Open(UI::ViewId::TalentTree); }
  void BackFromTalentsMenu() { BackToHub(); }
  void ToTalentMenuFromTalentPopup() { CloseDownTo(UI::ViewId::TalentPopup); }
  void ToGearMenu() { Open(UI::ViewId::GearMenu); }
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
  void BackToFusionMenuFromDismantlePopup() { CloseDownTo(UI::ViewId::GearDismantleResultPopup); }
  void ToggleLabels();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Open(UI::ViewId id);
  void CloseDownTo(UI::ViewId id);  // also closes the view `id` itself
  void BackToHub();

  Ref<ExplorationScoutModeGameLifetime> ExplorationGameLifetime_;
  Ref<Vantor::GameState> GameState_;
  bool IsGearPopupShown_ = false;
  Ref<SceneObject> LabelsCanvas_;  // labels on the map, hidden while an airship is visible; may be null
};

}  // namespace Vantor
