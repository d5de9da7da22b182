#pragma once
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text/text_style.h"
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
  Ref<SceneObject> LockedBackground_, UnLockedBackground_, CurrentBackground_;  // one is shown
  Ref<Image> Icon_;
  Ref<Button> Button_;
};

// All rewards of one level. The row of the level that the runner has is larger than the others.
class TraitsProgressBarElement final : public Component {
 public:
  static void Describe(TypeBuilder<TraitsProgressBarElement>& type);
  void Setup(const std::vector<LevelGain>& gains, UI::UI_Tooltip& tooltip);
  void SetState(UI::RewardsProgressBarElementState state);
  void EnterAnimation(float delay);  // seconds; then the row grows from its left edge before its contents fade in

 private:
  Ref<SceneObject> UpgradePreviewContainer_, PreviewTemplate_;
  Ref<Label> Title_, Description_;
  Ref<Image> BackgroundImage_;
  Ref<Sprite> LockedBackgroundSprite_, UnlockedBackgroundSprite_, CurrentBackgroundSprite_;
  Ref<engine::LayoutElement> LayoutElement_;
  Ref<engine::CanvasGroup> Rewards_, Check_, Lock_;
};

// The number of one of the runner's levels. It slides in from the left.
class CharacterTraitsProgressScrollLevel final : public UI::ProgressScrollLevel {
 public:
  static void Describe(TypeBuilder<CharacterTraitsProgressScrollLevel>& type);
  void SetState(UI::RewardsProgressBarElementState state, engine::ParticleSystem*) override;

 private:
  void EntryAnimation();

  Ref<Image> Background_;
  Ref<Sprite> BackgroundLocked_, BackgroundUnlocked_;
  Colour LockedTextColor_, UnlockedTextColor_;
  Ref<engine::TextStyle> LockedFontMaterial_, UnlockedFontMaterial_;
  Ref<engine::CanvasGroup> CanvasGroup_;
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
