/*
 * Shows the hints of a lesson's step and passes the player's tap on to the step's target. The
 * public methods mostly store what to show, and OnLateUpdate derives visibility, darkness, hole
 * and finger position from it in each frame. The anchors of InteractionMask_ are the one record of
 * where the hole is: SetHole writes them and PlaceIndicator reads them, so the hole has to be
 * placed first. Taps on the mask or on the fullscreen button both end in OnClick, which forgets
 * the step before it tells anyone. When the player changes the input device, FollowDevice builds
 * the gesture and the message anew.
 */
#include "game/tutorial/ftue_highlight_overlay.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/interface.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::FTUE {

EnumNames<FTUEHighlightMessagePosition> NamesOf(FTUEHighlightMessagePosition) {
  using enum FTUEHighlightMessagePosition;
  static constexpr std::pair<std::string_view, FTUEHighlightMessagePosition> names[] = {
      {"Center", Center}, {"Top", Top}, {"CenterHigh", CenterHigh}, {"CenterLow", CenterLow}, {"Bottom", Bottom}};
  return names;
}

EnumNames<IndicatorOrientation> NamesOf(IndicatorOrientation) {
  using enum IndicatorOrientation;
  static constexpr std::pair<std::string_view, IndicatorOrientation> names[] = {
      {"Center", Center}, {"Above", Above}, {"Below", Below}, {"Left", Left}, {"Right", Right}};
  return names;
}

EnumNames<FTUEHighlightStyle> NamesOf(FTUEHighlightStyle) {
  using enum FTUEHighlightStyle;
  static constexpr std::pair<std::string_view, FTUEHighlightStyle> names[] = {{"None", None},
                                                                              {"UpInput", UpInput},
                                                                              {"DownInput", DownInput},
                                                                              {"LeftInput", LeftInput},
                                                                              {"RightInput", RightInput},
                                                                              {"TapInput", TapInput},
                                                                              {"HorizontalInput", HorizontalInput}};
  return names;
}

void FTUEHighlightPresentationData::HighlightStyleToPrefabMap::Describe(TypeBuilder<HighlightStyleToPrefabMap>& type) {
  type.Field("HighlightStyle", &HighlightStyleToPrefabMap::HighlightStyle)
      .Field("HighlightObject", &HighlightStyleToPrefabMap::HighlightObject);
}
void FTUEHighlightPresentationData::Describe(TypeBuilder<FTUEHighlightPresentationData>& type) {
  type.Field("FTUEHighlightStyleList", &FTUEHighlightPresentationData::FTUEHighlightStyleList_);
}

// The first row with the style wins. The result is the template itself, which DisplayHighlight
// copies.
const SceneObject* FTUEHighlightPresentationData::For(FTUEHighlightStyle style) const {
  const auto row = std::ranges::find(FTUEHighlightStyleList_, style, &HighlightStyleToPrefabMap::HighlightStyle);
  return row == FTUEHighlightStyleList_.end() ? nullptr : row->HighlightObject.Get();
}

void FTUEHighlightOverlay::FTUEHighlightMesagePositionMap::Describe(TypeBuilder<FTUEHighlightMesagePositionMap>& type) {
  type.Field("HighlightPosition", &FTUEHighlightMesagePositionMap::HighlightPosition)
      .Field("Transform", &FTUEHighlightMesagePositionMap::Transform);
}

void FTUEHighlightOverlay::Describe(TypeBuilder<FTUEHighlightOverlay>& type) {
  type.Base<UIView>()
      .Field("RaycastBlocker", &FTUEHighlightOverlay::RaycastBlocker_)
      .Field("Dark", &FTUEHighlightOverlay::Dark_)
      .Field("Darkness", &FTUEHighlightOverlay::Darkness_)
      .Field("InteractionMask", &FTUEHighlightOverlay::InteractionMask_)
      .Field("Corners", &FTUEHighlightOverlay::Corners_)
      .Field("FullscreenButton", &FTUEHighlightOverlay::FullscreenButton_)
      .Field("DefaultInteractionIndicator", &FTUEHighlightOverlay::DefaultInteractionIndicator_)
      .Field("FtueHighlightPresentationData", &FTUEHighlightOverlay::FtueHighlightPresentationData_)
      .Field("HighlightParent", &FTUEHighlightOverlay::HighlightParent_)
      .Field("MessageParent", &FTUEHighlightOverlay::MessageParent_)
      .Field("MessageText", &FTUEHighlightOverlay::MessageText_)
      .Field("PositionReferenceCatalog", &FTUEHighlightOverlay::PositionReferenceCatalog_);
}

void FTUEHighlightOverlay::OnCreate() {
  UIView::OnCreate();
  instance_ = this;
  PartOf<Button>(InteractionMask_->Owner()).Clicked.Add(this, &FTUEHighlightOverlay::OnClick);
  FullscreenButton_->Clicked.Add(this, &FTUEHighlightOverlay::OnClick);
  // Comes before CleanupAndHide, which does nothing while the blocker is on.
  ToggleRaycastBlocker(false);
  CleanupAndHide();
  // Applies the empty state at once, so that mask and dark fields do not wait for the first
  // regular update.
  OnLateUpdate();
}

void FTUEHighlightOverlay::CleanupAndHide() {
  // While the blocker is on, the hints of the last step stay. To end such a lesson, call
  // ToggleRaycastBlocker(false) first.
  if (!CleanUpOnStepComplete_) return;
  TargetInteractable_ = nullptr;
  // The callback is dropped without being called; only OnClick calls it.
  OnTargetInteractionClicked_ = nullptr;
  FullscreenButton_->Owner().SetActive(false);
  Destroy(InteractionIndicator_);
  DisplayHighlight(FTUEHighlightStyle::None);
  DimScreen_ = false;
  ShowMessage("", FTUEHighlightMessagePosition::Center);
}

void FTUEHighlightOverlay::ToggleRaycastBlocker(bool on) {
  CleanUpOnStepComplete_ = !on;
  RaycastBlocker_->SetActive(on);
}

// ---- words and gestures ----

void FTUEHighlightOverlay::ShowMessage(const std::string& message, FTUEHighlightMessagePosition position) {
  MessageParent_->Owner().SetActive(!message.empty());
  if (message.empty()) return;
  const auto place =
      std::ranges::find(PositionReferenceCatalog_, position, &FTUEHighlightMesagePositionMap::HighlightPosition);
  // A position without a row in the catalog leaves the label where it was.
  if (place != PositionReferenceCatalog_.end()) MessageParent_->SetAnchors(place->Transform->Anchors());
  // Keeps the text with its placeholders, since WriteMessage has to fill them again when the
  // device changes.
  message_ = message;
  WriteMessage();
  MessageParent_->Owner().SetLocalScale(Vec3(0.8f));
  ScaleTo(MessageParent_->Owner(), Vec3(1), 0.25f).SetEase(Ease::OutBack).SetUnscaled();
}

// After a click on "Run" the message names both ways to steer. "Press left" would sound like the mouse's left button.
void FTUEHighlightOverlay::WriteMessage() {
  const bool isGamepad = input->LastDevice() == InputDevice::Gamepad;
  // Placeholder {0} becomes the way to steer, {1} the words for a tap and {2} the way to take a
  // card. Swipes() is tested first, because it can also be true for a mouse, which would otherwise
  // get the text about arrow keys.
  MessageText_->SetText(Format(message_,
                               texts->Find(Swipes()                       ? "Tutorial_Swipe"
                                           : isGamepad                    ? "Tutorial_Push"
                                           : input->LastDeviceIsPointer() ? "Tutorial_ArrowKey"
                                                                          : "Tutorial_Press"),
                               UI::WordsForTap(),
                               texts->Find(input->LastDeviceIsPointer() ? "Tutorial_TakeCard"
                                           : isGamepad                  ? "Tutorial_PushForCard"
                                                                        : "Tutorial_PressForCard")));
}

// Unit vector of a swipe, with y upwards. Zero stands for styles without a single direction,
// HorizontalInput among them; DisplayHighlight then moves no finger, and FollowDevice does not
// count the style as steering.
static Vec2 WayOf(FTUEHighlightStyle style) {
  switch (style) {
    case FTUEHighlightStyle::UpInput: return {0, 1};
    case FTUEHighlightStyle::DownInput: return {0, -1};
    case FTUEHighlightStyle::LeftInput: return {-1, 0};
    case FTUEHighlightStyle::RightInput: return {1, 0};
    default: return {0, 0};
  }
}

void FTUEHighlightOverlay::DisplayHighlight(FTUEHighlightStyle style) {
  Destroy(ActiveHighlight_);
  // Stored even if nothing is shown below, so that FollowDevice can call this again with the same
  // style. A tapping finger left out for a gamepad thus appears once the player takes the mouse.
  highlightStyle_ = style;
  const SceneObject* const shown = FtueHighlightPresentationData_->For(style);
  const bool isTap = style == FTUEHighlightStyle::TapInput;
  // With keys or a gamepad a tapping finger would mislead; the message names the buttons.
  if (!shown || (isTap && !input->LastDeviceIsPointer())) return;
  ActiveHighlight_ = &Instantiate(*shown, HighlightParent_.Get());
  // Each template needs a child with this name, as it is used without a check.
  SceneObject& finger = *ActiveHighlight_->Child("Finger");
  constexpr float Reach = 110;  // canvas units to each side
  const Vec2 way = WayOf(style) * Reach;
  const bool swipes = Swipes();
  if (way != Vec2(0) && swipes) {
    auto& rectangle = PartOf<engine::RectTransform>(finger);
    // The finger starts on the opposite side and crosses the middle. For UpInput it goes from (0,
    // -110) to (0, 110) in 0.7 seconds, then starts again from below.
    rectangle.SetAnchoredPosition(-way);
    MoveTo(rectangle, way, 0.7f).SetEase(Ease::OutCubic).SetLoops(-1).SetUnscaled();
    return;
  }
  if (!isTap && !swipes) {  // keys and sticks: only the arrows, no finger
    finger.SetActive(false);
    ActiveHighlight_->SetLocalScale(Vec3(1.5f));
  }
  // Pulses relative to the scale set above: arrows for keys go between 1.5 and 1.275.
  // HorizontalInput with swipes also ends here, with its finger visible.
  ScaleTo(*ActiveHighlight_, ActiveHighlight_->LocalScale() * 0.85f, 0.35f)
      .SetLoops(-1, LoopStyle::BackAndForth)
      .SetUnscaled();
}

// The button of the lesson's step, while a tap would press it.
static const FTUEButtonActionTarget* ReadyButton() {
  // The cast gives null if the step has no target or one that is not a button. The enabled test
  // precedes LinkedButton, which throws if the object contains no button.
  const auto* const button = dynamic_cast<FTUEButtonActionTarget*>(Services().Resolve<FTUEManager>().ActiveTarget());
  return button && button->ActiveAndEnabled() && button->LinkedButton().IsInteractable() ? button : nullptr;
}

// Runs in each frame, so the finger follows a button that moves or scrolls. If no button is ready,
// the finger stays where it is.
void FTUEHighlightOverlay::PlaceTap() {
  if (highlightStyle_ != FTUEHighlightStyle::TapInput || !ActiveHighlight_) return;
  const auto* const button = ReadyButton();
  if (!button || !button->Owner().FindInParents<UIView>()) return;  // a perk's card: the player takes any of them
  constexpr Vec2 FromTip(25, -70);  // canvas units from the finger's tip to the middle of its picture
  const std::array<Vec3, 4> corners = button->GetCanvasCoordinates();
  // Corners 0 and 2 are opposite ones, lower left and upper right. With x from 100 to 300 and a
  // lower edge at y = 40, the place is (200, 40).
  const Vec2 place((corners[0].x + corners[2].x) / 2, corners[0].y);  // below the button's words
  PartOf<engine::RectTransform>(*ActiveHighlight_)
      .SetAnchoredPosition(PartOf<engine::RectTransform>(*HighlightParent_).LocalPoint(place));
  // The highlight's origin now lies on the button's lower edge, and this offset puts the finger's
  // tip there instead of the middle of its picture.
  PartOf<engine::RectTransform>(*ActiveHighlight_->Child("Finger")).SetAnchoredPosition(FromTip);
}

// ---- the target ----

// Scrolls the list around the target unless the target is well in sight.
static void ScrollTo(const FTUEBaseActionTarget& target) {
  constexpr float InSight = 0.6f;  // share of the list in which a target does not move it
  // Half the sum of two opposite corners is the target's middle. Targets outside a scroll view are
  // left alone.
  const std::array<Vec3, 4> corners = target.GetCanvasCoordinates();
  if (auto* const list = target.Owner().FindInParents<engine::ScrollView>())
    list->BringToMiddle(Vec2(corners[0] + corners[2]) * 0.5f, InSight);
}

// The target must not be null. It is scrolled into sight just once, here; hole and darkness follow
// in the next OnLateUpdate.
void FTUEHighlightOverlay::ShowInteractionTarget(Ref<FTUEBaseActionTarget> target) {
  TargetInteractable_ = target;
  ScrollTo(*target);
}

void FTUEHighlightOverlay::SetOnClick(std::function<void()> onClick, bool anywhere) {
  OnTargetInteractionClicked_ = std::move(onClick);
  // The fullscreen button calls the same OnClick as the mask. If no target is set, a tap anywhere
  // just runs the callback.
  FullscreenButton_->Owner().SetActive(anywhere);
}

void FTUEHighlightOverlay::OnClick() {
  // Callback and target are taken out before either is called, because both calls may start the
  // next step and set new ones. Clearing them afterwards would wipe out that step, and a second
  // click during the calls finds nothing to repeat.
  const std::function<void()> tell = std::exchange(OnTargetInteractionClicked_, nullptr);
  const Ref<FTUEBaseActionTarget> target = std::exchange(TargetInteractable_, nullptr);
  ShowMessage("", FTUEHighlightMessagePosition::Center);
  FullscreenButton_->Owner().SetActive(false);
  Destroy(InteractionIndicator_);
  // The target comes first, so its button has done its work when the lesson hears of the click.
  if (target) target->OnClick();
  if (tell) tell();
}

void FTUEHighlightOverlay::ShowInteractionIndicator(IndicatorOrientation side, Ref<SceneObject> indicator) {
  Destroy(InteractionIndicator_);
  IndicatorOrientation_ = side;
  InteractionIndicator_ = &Instantiate(indicator ? *indicator : *DefaultInteractionIndicator_, &Owner());
  // Pulses the child and not the indicator itself, whose anchors and rotation belong to
  // PlaceIndicator.
  ScaleTo(*InteractionIndicator_->Child("Finger"), Vec3(0.85f), 0.35f)
      .SetLoops(-1, LoopStyle::BackAndForth)
      .SetUnscaled();
  // Uses the hole as it is now. If the target was set in this frame, OnLateUpdate moves the
  // indicator once the new hole is known.
  PlaceIndicator();
}

// The overlay is drawn above all popups, so it hides itself while the player has to answer or read one.
bool FTUEHighlightOverlay::IsCovered() const {
  if (renderer->KeptFrame()) return true;  // the last picture of the run still lies over home
  if (Manager().GetView(UI::ViewId::PauseMenu) || Manager().GetView(UI::ViewId::EndGame)) return true;
  // A target set by ShowInteractionTarget goes before the active step's button. The button matters
  // for steps that only show a tapping finger.
  const FTUEBaseActionTarget* const target = TargetInteractable_ ? TargetInteractable_.Get() : ReadyButton();
  if (target) {
    const UIView* const screen = target->Owner().FindInParents<UIView>();
    const UIView* const front = Manager().GetView(Manager().GetViewIdWithFocus());
    // Cells of the map and cards of a perk choice are part of no screen.
    return screen ? !screen->HasFocus() : front && front->Role() == UI::UIViewRole::Secondary;
  }
  // From here on there is no target, so the hints are about the run. Both pointers may be null
  // outside a run.
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (runner && runner->Health().IsDead()) return true;  // too late for words about the road
  if (run && run->InPerkChoiceMoment()) return true;
  const UIView* const display = Manager().GetView(UI::ViewId::RunnerHud);
  // Without a HUD nothing counts as covering, so hints can also show where there is no run.
  return display && !display->HasFocus();
}

void FTUEHighlightOverlay::OnBackPressed() {
  // The back key ends the lesson only while a target is lit and visible. Otherwise it does what it
  // does for other views.
  if (!GetsKeysFirst()) return UIView::OnBackPressed();
  Services().Resolve<FTUEManager>().TryForceExitActiveSequence();
}

void FTUEHighlightOverlay::OnLateUpdate() {
  // Goes first, because it may replace the highlight, and PlaceTap below then positions the new
  // one in the same frame.
  FollowDevice();
  const bool isCovered = IsCovered();
  // The hints turn invisible and let touches through to what covers them, but the step's state is
  // kept. They return by themselves once IsCovered is false.
  PartOf<CanvasGroup>(Owner()).SetAlpha(isCovered ? 0 : 1);
  PartOf<CanvasGroup>(Owner()).SetBlocksTouches(!isCovered);
  Darken(isCovered);
  PlaceTap();
  InteractionMask_->Owner().SetActive(static_cast<bool>(TargetInteractable_));
  // A hole without size in the middle: the left field covers x from 0 to 0.5 and the right one
  // from 0.5 to 1, while those below and above have no width. Together they darken the whole
  // screen, as DimScreen_ needs.
  if (!TargetInteractable_) return SetHole({0.5f, 0.5f}, {0.5f, 0.5f});
  // Has to come before PlaceIndicator, which reads the hole's anchors.
  PlaceHole();
  PlaceIndicator();
}

bool FTUEHighlightOverlay::Swipes() const { return clicks_ || input->LastDeviceSwipes(); }

// Words and gestures differ between touches, keys and gamepads.
void FTUEHighlightOverlay::FollowDevice() {
  const InputDevice before = std::exchange(device_, input->LastDevice());
  const bool isSteeringTaught = WayOf(highlightStyle_) != Vec2(0);
  const auto isOnRoad = [](const engine::Touch& touch) {  // not on a button, which may be gone once the finger lifts
    return touch.Phase == engine::TouchPhase::Began && !ui->Touched(touch.Position);
  };
  const bool clicks = isSteeringTaught && std::ranges::any_of(touchscreen->Samples(), isOnRoad);
  // Once set, this lasts beyond the click, and beyond the lesson, until the last device is no
  // longer a pointer. A mouse click on the road during LeftInput turns it on, and the next key
  // turns it off.
  clicks_ = input->LastDeviceIsPointer() && (clicks_ || clicks);
  // Has to follow the line above, since Swipes() reads clicks_.
  const bool swiped = std::exchange(swipes_, Swipes());
  // Without this return the highlight would be rebuilt in each frame, and its animation would
  // never get past the start.
  if (before == device_ && swiped == swipes_) return;
  DisplayHighlight(highlightStyle_);
  // A hidden label is skipped, as message_ may still hold the text of an earlier step.
  if (MessageParent_->Owner().ActiveItself()) WriteMessage();
}

void FTUEHighlightOverlay::Darken(bool isCovered) {
  constexpr float FadeSeconds = 0.25f;
  const bool isDark = TargetInteractable_ || DimScreen_;
  const UIView* const screen = TargetInteractable_ ? TargetInteractable_->Owner().FindInParents<UIView>() : nullptr;
  const bool isPopup = screen && screen->Role() == UI::UIViewRole::Secondary;
  const float darkest = isPopup ? 0.5f : 1;  // a popup has darkened the screen already, and its words are to be read
  // The step is a share of the full range: 0.05 seconds move it by 0.2. Full darkness thus takes
  // 0.25 seconds and a popup's 0.5 half as long. Unscaled time lets it fade while the game stands
  // still.
  darkness_ = MoveTowards(darkness_, isDark && !isCovered ? darkest : 0, Time::UnscaledDelta() / FadeSeconds);
  Darkness_->SetAlpha(darkness_);
  // The fields stay active while covered, so the dark can fade out under a popup. When the step
  // ends they vanish at once, while darkness_ still counts down; a step that follows quickly
  // starts from what is left.
  for (const Ref<engine::RectTransform>& field : Dark_) field->Owner().SetActive(isDark);
  // Corners round off a hole, so a screen that is merely dimmed does without them.
  for (const Ref<engine::RectTransform>& corner : Corners_) corner->Owner().SetActive(TargetInteractable_ && isDark);
}

// Puts the hole around the target, and gives it the target's rounding.
void FTUEHighlightOverlay::PlaceHole() {
  constexpr float Padding = 1.1f;  // size of the hole relative to the target
  const std::array<Vec3, 4> corners = TargetInteractable_->GetCanvasCoordinates();
  // For a target from (100, 200) to (300, 260), the centre is (200, 230) and half is (110, 33).
  // The hole then reaches from (90, 197) to (310, 263).
  const Vec2 centre = Vec2(corners[0] + corners[2]) * 0.5f, half = Vec2(corners[2] - corners[0]) * 0.5f * Padding;
  const engine::Canvas& canvas = Manager().FTUECanvas();
  const Vec2 window = canvas.PixelRect().Size();
  // Rounding puts the hole's edges on whole pixels. The clamp keeps the shares within the screen
  // if the target or its padding reaches beyond it.
  const auto shareAt = [&](Vec2 pixels) { return glm::clamp(glm::round(pixels) / window, 0.f, 1.f); };
  SetHole(shareAt(centre - half), shareAt(centre + half));
  const float wished = TargetInteractable_->Rounding() * Padding * canvas.ScaleFactor();
  // Compares in pixels, and half the hole's shorter side is the limit. With a rounding of 28, a
  // scale factor of 2 and half = (110, 33), the wished 61.6 becomes 33 pixels, which the next line
  // turns into 16.5 canvas units.
  const float rounding = std::round(std::min({wished, half.x, half.y}));
  for (const Ref<engine::RectTransform>& corner : Corners_) corner->SetSize(Vec2(rounding / canvas.ScaleFactor()));
}

void FTUEHighlightOverlay::SetHole(Vec2 min, Vec2 max) {
  // Left and right take the full height, below and above only the width of the hole. So the fields
  // meet without overlapping, and no strip is darkened twice. The order has to match that of
  // Dark_.
  const std::pair<Vec2, Vec2> fields[] = {
      {{0, 0}, {min.x, 1}}, {{max.x, 0}, {1, 1}}, {{min.x, 0}, {max.x, min.y}}, {{min.x, max.y}, {max.x, 1}}};
  for (std::size_t i = 0; i < std::min(Dark_.size(), std::size(fields)); ++i) {
    Dark_[i]->SetAnchors({fields[i].first, fields[i].second});
  }
  // The mask fills the hole exactly, so a press there reaches its button and OnClick.
  InteractionMask_->SetAnchors({min, max});
}

void FTUEHighlightOverlay::PlaceIndicator() {
  if (!InteractionIndicator_) return;
  using enum IndicatorOrientation;
  // Anchors are shares of the screen, so the indicator needs no conversion from pixels.
  const Anchors& hole = InteractionMask_->Anchors();
  Vec2 place = (hole.Min + hole.Max) * 0.5f;
  float degrees = 0;  // 0: the finger points up, as in its picture
  switch (IndicatorOrientation_) {
    case Center: break;
    // For a hole from (0.2, 0.4) to (0.4, 0.5) the finger stands at (0.3, 0.5) and is turned to
    // point down. Each side turns it towards the target: at the left, -90 degrees makes it point
    // right.
    case Above: place.y = hole.Max.y, degrees = 180; break;
    case Below: place.y = hole.Min.y; break;
    case Left: place.x = hole.Min.x, degrees = -90; break;
    case Right: place.x = hole.Max.x, degrees = 90; break;
  }
  // Equal minimum and maximum pin the indicator to one point, so its size does not depend on the
  // hole.
  PartOf<engine::RectTransform>(*InteractionIndicator_).SetAnchors({place, place});
  InteractionIndicator_->SetLocalRotation(AngleAxis(degrees, {0, 0, 1}));
}

}  // namespace Vantor::FTUE
