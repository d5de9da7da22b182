#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/season/battle_pass_data.h"
#include "game/season/battle_pass_service.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::BattlePass {

// One season in the list.
class BattlePassArchivedElement final : public Component {
 public:
  static void Describe(TypeBuilder<BattlePassArchivedElement>& type);
  void Setup(const Pass& pass, bool isActive);
  Button& ActivationButton() const { return *ActivationButton_; }

 private:
  Ref<Button> ActivationButton_;
  Ref<Label> ActivationButtonText_, NameText_, BannerTitleText_, LevelText_, ProgressText_;
  Ref<engine::Image> ProgressFill_;
  Ref<SceneObject> CallToAction_;  // shown if rewards can be claimed
  // Shown while the season is the selected one, can be selected, or has no reward left.
  std::vector<Ref<SceneObject>> ActiveElements_, IdleElements_, CompletedElements_;
};

// The list of the current and all former seasons. The player may select any of them; light goes to the selected season
// from then on.
class BattlePassArchivedPasses final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<BattlePassArchivedPasses>& type);
  void OnCreate() override;

 private:
  void InitializeScrollView();

  Ref<SceneObject> Content_, ElementTemplate_;
  Ref<BattlePassData> SeasonAssets_;
};

}  // namespace Vantor::BattlePass
