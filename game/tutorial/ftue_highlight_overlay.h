#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::FTUE {

class FTUEBaseActionTarget;

enum class FTUEHighlightMessagePosition { Center, Top, CenterHigh, CenterLow, Bottom };
EnumNames<FTUEHighlightMessagePosition> NamesOf(FTUEHighlightMessagePosition);
enum class IndicatorOrientation { Center, Above, Below, Left, Right };  // where the finger stands beside the target
EnumNames<IndicatorOrientation> NamesOf(IndicatorOrientation);
enum class FTUEHighlightStyle { None, UpInput, DownInput, LeftInput, RightInput, TapInput, HorizontalInput };
EnumNames<FTUEHighlightStyle> NamesOf(FTUEHighlightStyle);

// The picture of each gesture.
class FTUEHighlightPresentationData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUEHighlightPresentationData>& type);
  const SceneObject* For(FTUEHighlightStyle style) const;  // null for none

 private:
  struct HighlightStyleToPrefabMap {
    static void Describe(TypeBuilder<HighlightStyleToPrefabMap>& type);
    FTUEHighlightStyle HighlightStyle = FTUEHighlightStyle::None;
    Ref<SceneObject> HighlightObject;  // its child "Finger" moves the way one swipes
  };
  std::vector<HighlightStyleToPrefabMap> FTUEHighlightStyleList_;
};

// Draws what lessons show over all screens: a finger, a few words, and darkness around the button to press. Loaded as
// long as the game runs.
class FTUEHighlightOverlay final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<FTUEHighlightOverlay>& type);
  static FTUEHighlightOverlay* Instance() { return instance_.Get(); }  // null until it is loaded

  // Only the target can be pressed from now on. With `anywhere` a tap anywhere on the screen presses it.
  void ShowInteractionTarget(Ref<FTUEBaseActionTarget> target);
  void SetOnClick(std::function<void()> onClick, bool anywhere);
  void ShowInteractionIndicator(IndicatorOrientation side, Ref<SceneObject> indicator = nullptr);
  void ShowMessage(const std::string& message, FTUEHighlightMessagePosition position);  // empty: hides it
  void DisplayHighlight(FTUEHighlightStyle style);
  void ToggleRaycastBlocker(bool on);  // while on, nothing can be pressed, also between two steps
  void SetScreenDim(bool isDim) { DimScreen_ = isDim; }
  void CleanupAndHide();
  bool IsCovered() const;  // by a popup that the player has to answer first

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
  bool HearsKeysFirst() const override { return TargetInteractable_ && !IsCovered(); }
  void WriteMessage();
  void RemoveIndicator();
  void DarkenAround(Vec2 min, Vec2 max);  // shares of the screen
  void PlaceIndicator();

  Ref<SceneObject> RaycastBlocker_;
  std::vector<Ref<engine::RectTransform>> Dark_;  // left, right, below and above the hole; they catch touches
  Ref<engine::RectTransform> InteractionMask_;  // the hole
  std::vector<Ref<engine::RectTransform>> Corners_;  // of the hole: they round it like the target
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
  engine::InputDevice device_ = engine::InputDevice::Touchscreen;  // the last one used, as of the frame before
  FTUEHighlightStyle highlightStyle_ = FTUEHighlightStyle::None;
  bool DimScreen_ = false;  // also without a target
  bool CleanUpOnStepComplete_ = true;
  std::function<void()> OnTargetInteractionClicked_;
};

}  // namespace Vantor::FTUE
