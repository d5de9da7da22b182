#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/screens/runner_facts.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Characters {

// One reward of a level. A touch opens its tooltip.
class TraitsUpgradePreviewWidget final : public Component {
 public:
  static void Describe(TypeBuilder<TraitsUpgradePreviewWidget>& type);
  void Setup(const LevelGain& gain, UI::UI_Tooltip& tooltip);
  void SetState(UI::RewardsProgressBarElementState state);

 private:
  Ref<SceneObject> LockedBackground_, UnLockedBackground_, CurrentBackground_;  // one is shown; each may be null
  Ref<Image> Icon_;
  Ref<Button> Button_;
};

// All rewards of one level.
class TraitsProgressBarElement final : public Component {
 public:
  static void Describe(TypeBuilder<TraitsProgressBarElement>& type);
  void Setup(const std::vector<LevelGain>& gains, UI::UI_Tooltip& tooltip);
  void SetState(UI::RewardsProgressBarElementState state);
  void EnterAnimation(float delay);  // seconds; the row then grows from its left edge

 private:
  Ref<SceneObject> UpgradePreviewContainer_, PreviewTemplate_;
  Ref<Label> Title_, Description_;
  Ref<SceneObject> LockIcon_, CheckIcon_;
  Ref<SceneObject> CurrentBackground_;  // shown for the level that the runner has
};

// The levels of the current runner with their rewards, including future ones.
class TraitsProgressScrollUI final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<TraitsProgressScrollUI>& type);

 private:
  void HandleShowStarted() override;
  void FullResetScrollContent();

  Ref<Label> Title_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<UI::ProgressScroll> ProgressScroll_;
  Ref<SceneObject> ElementTemplate_;
};

}  // namespace Vantor::Characters
