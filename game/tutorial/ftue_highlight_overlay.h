#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::FTUE {

class FTUEBaseActionTarget;

enum class FTUEHighlightMessagePosition { Center, Top, CenterHigh, CenterLow, Bottom };
EnumNames<FTUEHighlightMessagePosition> NamesOf(FTUEHighlightMessagePosition);
enum class IndicatorOrientation { Center, Above, Below, Left, Right };  // side of the target at which the finger stands
EnumNames<IndicatorOrientation> NamesOf(IndicatorOrientation);
enum class FTUEHighlightStyle { None, UpInput, DownInput, LeftInput, RightInput, TapInput, HorizontalInput };
EnumNames<FTUEHighlightStyle> NamesOf(FTUEHighlightStyle);

// The template of each gesture's picture.
class FTUEHighlightPresentationData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUEHighlightPresentationData>& type);
  const SceneObject* For(FTUEHighlightStyle style) const;  // null for styles without a picture

 private:
  struct HighlightStyleToPrefabMap {
    static void Describe(TypeBuilder<HighlightStyleToPrefabMap>& type);
    FTUEHighlightStyle HighlightStyle = FTUEHighlightStyle::None;
    Ref<SceneObject> HighlightObject;  // its child "Finger" moves in the direction of the swipe
  };
  std::vector<HighlightStyleToPrefabMap> FTUEHighlightStyleList_;
};

// Draws the hints of lessons above all screens: a finger, a message, and darkness around the button to press. Loaded as
// long as the game runs.
class FTUEHighlightOverlay final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<FTUEHighlightOverlay>& type);
  static FTUEHighlightOverlay* Instance() { return instance_.Get(); }  // null until the overlay is loaded

  void ShowInteractionTarget(Ref<FTUEBaseActionTarget> target);  // darkens all else, and only the target can be pressed
  void SetOnClick(std::function<void()> onClick, bool anywhere);  // `anywhere`: a tap anywhere presses the target
  void ShowInteractionIndicator(IndicatorOrientation side, Ref<SceneObject> indicator = nullptr);
  // An empty message hides the label.
  void ShowMessage(const std::string& message, FTUEHighlightMessagePosition position);
  void DisplayHighlight(FTUEHighlightStyle style);  // TapInput points at the button of the lesson's step, if it has one
  void ToggleRaycastBlocker(bool on);  // while on, no button can be pressed, also between two steps
  void SetScreenDim(bool isDim) { DimScreen_ = isDim; }
  void CleanupAndHide();
  bool IsCovered() const;  // true while the player has to answer a popup first, or sees the former scene

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  struct FTUEHighlightMesagePositionMap {
    static void Describe(TypeBuilder<FTUEHighlightMesagePositionMap>& type);
    FTUEHighlightMessagePosition HighlightPosition = FTUEHighlightMessagePosition::Center;
    Ref<engine::RectTransform> Transform;
  };

  void OnClick();
  void OnBackPressed() override;
  bool GetsKeysFirst() const override { return TargetInteractable_ && !IsCovered(); }
  bool Swipes() const;  // whether lessons show how to swipe, and not which keys to press
  void FollowDevice();
  void WriteMessage();
  void Darken(bool isCovered);
  void PlaceHole();
  void SetHole(Vec2 min, Vec2 max);  // as shares of the screen
  void PlaceIndicator();
  void PlaceTap();

  Ref<SceneObject> RaycastBlocker_;
  // The dark areas left, right, below and above the hole; they block touches.
  std::vector<Ref<engine::RectTransform>> Dark_;
  Ref<engine::CanvasGroup> Darkness_;  // all that is dark
  Ref<engine::RectTransform> InteractionMask_;  // the hole in the darkness, around the target
  std::vector<Ref<engine::RectTransform>> Corners_;  // dark corners that give the hole the target's rounding
  Ref<Button> FullscreenButton_;
  Ref<SceneObject> DefaultInteractionIndicator_;
  Ref<FTUEHighlightPresentationData> FtueHighlightPresentationData_;
  Ref<SceneObject> HighlightParent_;
  Ref<engine::RectTransform> MessageParent_;
  Ref<Label> MessageText_;
  std::vector<FTUEHighlightMesagePositionMap> PositionReferenceCatalog_;

  inline static constinit Ref<FTUEHighlightOverlay> instance_;
  Ref<SceneObject> ActiveHighlight_, InteractionIndicator_;
  Ref<FTUEBaseActionTarget> TargetInteractable_;
  IndicatorOrientation IndicatorOrientation_ = IndicatorOrientation::Center;
  std::string message_;
  engine::InputDevice device_ = engine::InputDevice::Touchscreen;  // the device that was last used before this frame
  bool swipes_ = true;  // Swipes(), as it was before this frame
  bool clicks_ = false;  // the player clicked during a steering lesson, and has used no key since
  FTUEHighlightStyle highlightStyle_ = FTUEHighlightStyle::None;
  float darkness_ = 0;  // 0 to 1: the dark fades in
  bool DimScreen_ = false;  // darkens the whole screen if there is no target
  bool CleanUpOnStepComplete_ = true;  // false while the lesson blocks all presses: then the hints stay between steps
  std::function<void()> OnTargetInteractionClicked_;
};

}  // namespace Vantor::FTUE
