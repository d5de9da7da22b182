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
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/screen_fitting.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/things_to_press.h"
#include "game/ui/widgets/ui_tooltip.h"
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
  ToggleRaycastBlocker(false);
  CleanupAndHide();
  OnLateUpdate();
}

void FTUEHighlightOverlay::CleanupAndHide() {
  if (!CleanUpOnStepComplete_) return;
  LetGoOfTarget();
  OnTargetInteractionClicked_ = nullptr;
  FullscreenButton_->Owner().SetActive(false);
  RemoveIndicator();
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
  if (place != PositionReferenceCatalog_.end()) MessageParent_->SetAnchors(place->Transform->Anchors());
  message_ = message;
  WriteMessage();
  MessageParent_->Owner().SetLocalScale(Vec3(0.8f));
  ScaleTo(MessageParent_->Owner(), Vec3(1), 0.25f).SetEase(Ease::OutBack).SetUnscaled();
}

// After a click on "Run" the message names both ways to steer. "Press left" would sound like the mouse's left button.
void FTUEHighlightOverlay::WriteMessage() {
  const bool isGamepad = input->LastDevice() == InputDevice::Gamepad;
  MessageText_->SetText(Format(message_,
                               texts->Find(Swipes()                       ? "Tutorial_Swipe"
                                           : isGamepad                    ? "Tutorial_Push"
                                           : input->LastDeviceIsPointer() ? "Tutorial_ArrowKey"
                                                                          : "Tutorial_Press"),
                               UI::WordsForTap(),
                               texts->Find(input->LastDeviceIsPointer() ? "Tutorial_TakeCard"
                                           : isGamepad                  ? "Tutorial_PushForCard"
                                                                        : "Tutorial_PressForCard")));
  MessageText_->Canvas()->Refresh();  // PlaceIndicator needs the width of the new text
}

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
  if (ActiveHighlight_) Destroy(ActiveHighlight_.Get());
  ActiveHighlight_ = nullptr;
  highlightStyle_ = style;
  const SceneObject* const shown = FtueHighlightPresentationData_->For(style);
  const bool isTap = style == FTUEHighlightStyle::TapInput;
  // With keys or a gamepad a tapping finger would mislead; the message names the buttons.
  if (!shown || (isTap && !input->LastDeviceIsPointer())) return;
  ActiveHighlight_ = &Instantiate(*shown, HighlightParent_.Get());
  SceneObject* const finger = ActiveHighlight_->Child("Finger");
  if (!finger) return;
  constexpr float Reach = 110;  // canvas units to each side
  const Vec2 way = WayOf(style) * Reach;
  const bool swipes = Swipes();
  if (way != Vec2(0) && swipes) {
    auto& rectangle = PartOf<engine::RectTransform>(*finger);
    rectangle.SetAnchoredPosition(-way);
    MoveTo(rectangle, way, 0.7f).SetEase(Ease::OutCubic).SetLoops(-1).SetUnscaled();
    return;
  }
  if (!isTap && !swipes) {  // keys and sticks: only the arrows, no finger
    finger->SetActive(false);
    ActiveHighlight_->SetLocalScale(Vec3(1.5f));
  }
  ScaleTo(*ActiveHighlight_, ActiveHighlight_->LocalScale() * 0.85f, 0.35f)
      .SetLoops(-1, LoopStyle::BackAndForth)
      .SetUnscaled();
}

void FTUEHighlightOverlay::PointAt(Vec3 place) {
  SceneObject* const finger = ActiveHighlight_ ? ActiveHighlight_->Child("Finger") : nullptr;
  if (!finger) return;
  constexpr Vec2 FromTip(25, -70);  // canvas units from the finger's tip to the middle of its picture
  const engine::Canvas& canvas = Manager().FTUECanvas();
  const Vec2 parent =
      (PartOf<engine::RectTransform>(*HighlightParent_).Anchors().Min - 0.5f) * canvas.Rectangle().Size();
  PartOf<engine::RectTransform>(*ActiveHighlight_).SetAnchoredPosition(UI::WorldToCanvas(canvas, place) - parent);
  PartOf<engine::RectTransform>(*finger).SetAnchoredPosition(FromTip);
}

// ---- the target ----

// Scrolls the list around the target unless the target is well in sight.
static void ScrollTo(const FTUEBaseActionTarget& target) {
  constexpr float InSight = 0.6f;  // share of the list in which a target does not move it
  const std::array<Vec3, 4> corners = target.GetCanvasCoordinates();
  if (auto* const list = target.Owner().FindInParents<engine::ScrollView>())
    list->BringToMiddle(Vec2(corners[0] + corners[2]) * 0.5f, InSight);
}

void FTUEHighlightOverlay::ShowInteractionTarget(Ref<FTUEBaseActionTarget> target, bool locksScreen) {
  LetGoOfTarget();
  TargetInteractable_ = target;
  locksScreen_ = locksScreen;
  // Without the lock, touches and the frame of the keys reach the target's own button.
  PartOf<CanvasGroup>(InteractionMask_->Owner()).SetBlocksTouches(locksScreen);
  const auto* const screen = target ? target->Owner().FindInParents<UI::UIView>() : nullptr;
  RunButton_ = screen ? screen->Owner().Child("Run") : nullptr;
  isInWorld_ = !screen;
  if (target) ScrollTo(*target);
}

Ref<FTUEBaseActionTarget> FTUEHighlightOverlay::LetGoOfTarget() { return std::exchange(TargetInteractable_, nullptr); }

void FTUEHighlightOverlay::SetOnClick(std::function<void()> onClick, bool anywhere) {
  OnTargetInteractionClicked_ = std::move(onClick);
  FullscreenButton_->Owner().SetActive(anywhere);
}

void FTUEHighlightOverlay::OnClick() {
  const std::function<void()> tell = std::exchange(OnTargetInteractionClicked_, nullptr);
  const Ref<FTUEBaseActionTarget> target = LetGoOfTarget();
  ShowMessage("", FTUEHighlightMessagePosition::Center);
  FullscreenButton_->Owner().SetActive(false);
  RemoveIndicator();
  if (target) target->OnClick();
  if (tell) tell();
}

void FTUEHighlightOverlay::OnTargetPressed(const std::string& id) {
  if (!TargetInteractable_ || TargetInteractable_->Id() != id) return;
  LetGoOfTarget();  // else OnClick would press the target once more
  OnClick();
}

void FTUEHighlightOverlay::RemoveIndicator() {
  if (InteractionIndicator_) Destroy(InteractionIndicator_.Get());
  InteractionIndicator_ = nullptr;
}

void FTUEHighlightOverlay::ShowInteractionIndicator(IndicatorOrientation side, Ref<SceneObject> indicator) {
  RemoveIndicator();
  IndicatorOrientation_ = side;
  InteractionIndicator_ = &Instantiate(indicator ? *indicator : *DefaultInteractionIndicator_, &Owner());
  if (SceneObject* const finger = InteractionIndicator_->Child("Finger")) {
    ScaleTo(*finger, Vec3(0.85f), 0.35f).SetLoops(-1, LoopStyle::BackAndForth).SetUnscaled();
  }
  PlaceIndicator();
}

// Whether the lesson points at a button that a tap would press now.
static bool PointsAtReadyButton() {
  const FTUEManager* const lessons = FTUEManager::Find();
  const auto* const button = lessons ? dynamic_cast<FTUEButtonActionTarget*>(lessons->ActiveTarget()) : nullptr;
  return button && button->ActiveAndEnabled() && button->LinkedButton().IsInteractable();
}

// Whether something on the button's own screen lies over it, such as a runner's new level.
static bool IsOutOfSight(const FTUEButtonActionTarget& target) {
  const Button* const button = target.Owner().FindInChildren<Button>();
  return !button || !UI::IsInSight(button->Owner());
}

// Whether the player reads a tooltip or, where the target lies in the world as the map's cells do, a popup.
static bool IsReading(const UI::UIManager& views, const FTUEBaseActionTarget& target) {
  if (UI::UI_Tooltip::IsAnyShown()) return true;
  const UI::UIView* const front = views.GetView(views.GetViewIdWithFocus());
  return front && front->Role() == UI::UIViewRole::Secondary && !target.Owner().FindInParents<UI::UIView>();
}

// The overlay is drawn above all popups and tooltips, so it hides itself while the player has to answer or read one.
bool FTUEHighlightOverlay::IsCovered() const {
  if (renderer->KeptFrame()) return true;  // the last picture of the run still lies over home
  if (Manager().GetView(UI::ViewId::PauseMenu) || Manager().GetView(UI::ViewId::EndGame)) return true;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!TargetInteractable_ && runner && runner->Health().IsDead()) return true;  // too late for words about the road
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  // A perk choice covers the overlay, except for words about a card that can be taken.
  if (run && run->IsRunning() && run->InPerkChoiceMoment()) return !PointsAtReadyButton();
  const auto* const button = dynamic_cast<const FTUEButtonActionTarget*>(TargetInteractable_.Get());
  if (button && !locksScreen_ && IsOutOfSight(*button)) return true;
  if (TargetInteractable_ && !locksScreen_ && IsReading(Manager(), *TargetInteractable_)) return true;
  const UIView* const screen = TargetInteractable_ ? TargetInteractable_->Owner().FindInParents<UIView>()
                                                   : Manager().GetView(UI::ViewId::RunnerHud);
  return screen && !screen->HasFocus();
}

void FTUEHighlightOverlay::OnBackPressed() {
  auto* const lessons = FTUEManager::Find();
  if (!TargetInteractable_ || !lessons || IsCovered()) return UIView::OnBackPressed();
  lessons->LeaveLesson();
}

void FTUEHighlightOverlay::OnLateUpdate() {
  FollowDevice();
  const bool isCovered = IsCovered();
  PartOf<CanvasGroup>(Owner()).SetAlpha(isCovered ? 0 : 1);
  PartOf<CanvasGroup>(Owner()).SetBlocksTouches(!isCovered);
  Darken(isCovered);
  InteractionMask_->Owner().SetActive(static_cast<bool>(TargetInteractable_));
  if (!TargetInteractable_) return SetHole({0.5f, 0.5f}, {0.5f, 0.5f});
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
  clicks_ = input->LastDeviceIsPointer() && (clicks_ || clicks);
  const bool swiped = std::exchange(swipes_, Swipes());
  if (before == device_ && swiped == swipes_) return;
  DisplayHighlight(highlightStyle_);
  if (MessageParent_->Owner().ActiveItself()) WriteMessage();
}

void FTUEHighlightOverlay::Darken(bool isCovered) {
  constexpr float FadeSeconds = 0.25f;
  const bool isDark = LocksScreen() || DimScreen_;
  const UIView* const screen = TargetInteractable_ ? TargetInteractable_->Owner().FindInParents<UIView>() : nullptr;
  const bool isPopup = screen && screen->Role() == UI::UIViewRole::Secondary;
  const float darkest = isPopup ? 0.5f : 1;  // a popup has darkened the screen already, and its words are to be read
  darkness_ = MoveTowards(darkness_, isDark && !isCovered ? darkest : 0, Time::UnscaledDelta() / FadeSeconds);
  Darkness_->SetAlpha(darkness_);
  for (const Ref<engine::RectTransform>& field : Dark_) field->Owner().SetActive(isDark);
  for (const Ref<engine::RectTransform>& corner : Corners_) corner->Owner().SetActive(TargetInteractable_ && isDark);
}

// Puts the hole around the target, and gives it the target's rounding.
void FTUEHighlightOverlay::PlaceHole() {
  constexpr float Padding = 1.1f;  // size of the hole relative to the target
  const std::array<Vec3, 4> corners = TargetInteractable_->GetCanvasCoordinates();
  const Vec2 centre = Vec2(corners[0] + corners[2]) * 0.5f, half = Vec2(corners[2] - corners[0]) * 0.5f * Padding;
  const engine::Canvas& canvas = Manager().FTUECanvas();
  const Vec2 window = canvas.PixelRect().Size();
  const auto shareAt = [&](Vec2 pixels) { return glm::clamp(glm::round(pixels) / window, 0.f, 1.f); };
  SetHole(shareAt(centre - half), shareAt(centre + half));
  const float wished = TargetInteractable_->Rounding() * Padding * canvas.ScaleFactor();
  const float rounding = std::round(std::min({wished, half.x, half.y}));
  for (const Ref<engine::RectTransform>& corner : Corners_) corner->SetSize(Vec2(rounding / canvas.ScaleFactor()));
}

void FTUEHighlightOverlay::SetHole(Vec2 min, Vec2 max) {
  const std::pair<Vec2, Vec2> fields[] = {
      {{0, 0}, {min.x, 1}}, {{max.x, 0}, {1, 1}}, {{min.x, 0}, {max.x, min.y}}, {{min.x, max.y}, {max.x, 1}}};
  for (std::size_t i = 0; i < std::min(Dark_.size(), std::size(fields)); ++i) {
    Dark_[i]->SetAnchors({fields[i].first, fields[i].second});
  }
  InteractionMask_->SetAnchors({min, max});
}

// The middle of words about a tab of the hub: near the tab and beside the button "Run", or above that button in
// windows too narrow for both. `words` is their size; all are shares of the window.
static Vec2 FindPlaceNearTab(const SceneObject& run, Vec2 tab, Vec2 words) {
  constexpr Vec2 Gap(0.015f, 0.02f);
  const Vec2 window = ui->ScreenSize(), half = words * 0.5f + Gap;
  const Rect button = UI::PlaceOf(run);
  const float left = button.Min.x / window.x - half.x, right = button.Max.x / window.x + half.x;
  const float beside = tab.x > 0.5f ? std::max(tab.x, right) : std::min(tab.x, left);
  const bool fits = beside >= half.x && beside <= 1 - half.x && std::abs(beside - tab.x) < half.x + Gap.x;
  return fits ? Vec2(beside, tab.y + half.y) : Vec2(tab.x, button.Max.y / window.y + half.y);
}

// Whether words with that middle and width, as shares of the window's width, reach over or under the button.
static bool ReachesOver(const SceneObject& button, float middle, float width) {
  const Rect place = UI::PlaceOf(button);
  return std::abs(middle - place.Centre().x / ui->ScreenSize().x) < (width + place.Width() / ui->ScreenSize().x) / 2;
}

void FTUEHighlightOverlay::PlaceIndicator() {
  if (!InteractionIndicator_) return;
  using enum IndicatorOrientation;
  const Anchors& hole = InteractionMask_->Anchors();
  const Vec2 centre = (hole.Min + hole.Max) * 0.5f;
  Vec2 place = centre;
  float degrees = 0;  // 0: the finger points up, as in its picture
  const Vec2 screen = MessageParent_->Parent()->Rect().Size();
  const auto placeWords = [&](Vec2 words) {
    constexpr float Margin = 24;  // canvas units
    const float half = (MessageParent_->Width() / 2 + Margin) / screen.x;
    words.x = half < 0.5f ? std::clamp(words.x, half, 1 - half) : 0.5f;
    MessageParent_->SetAnchors({words, words});
  };
  // Shares of the screen's height, so that the words clear the finger.
  constexpr float ToWordsAbove = 0.165f, ToWordsBelow = 0.13f;
  constexpr float ToWordsAside = 160;  // canvas units, the length of the finger
  const float aside = (ToWordsAside + MessageParent_->Width() / 2) / screen.x;
  // Words that reach over "Run" would cover the runner, who stands above that button, so they go above his head.
  const auto placeWordsAside = [&](float x) {
    constexpr float AboveRunner = 384;  // canvas units from the screen's top
    const bool coversRunner = RunButton_ && ReachesOver(*RunButton_, x, MessageParent_->Width() / screen.x);
    placeWords({x, coversRunner ? std::max(centre.y, 1 - AboveRunner / screen.y) : centre.y});
  };
  switch (IndicatorOrientation_) {
    case Center: {
      const Vec2 top(centre.x, hole.Max.y), words = MessageParent_->Rect().Size() / screen;
      constexpr float Gap = 0.01f;  // share of the screen's width
      const Vec2 besideCell(hole.Min.x - words.x / 2 - Gap, centre.y);  // above it lie the next cells of the map
      placeWords(isInWorld_   ? besideCell
                 : RunButton_ ? FindPlaceNearTab(*RunButton_, top, words)
                              : top + Vec2(0, ToWordsAbove));
      break;
    }
    case Above:
      place.y = hole.Max.y, degrees = 180;
      placeWords({centre.x, place.y + ToWordsAbove});
      break;
    case Below: {
      constexpr float Lowest = 0.055f;  // lowest position at which the message fits on the screen
      place.y = hole.Min.y;
      placeWords({centre.x, std::max(place.y - ToWordsBelow, Lowest)});
      break;
    }
    case Left:
      place.x = hole.Min.x, degrees = -90;
      placeWordsAside(place.x - aside);
      break;
    case Right:
      place.x = hole.Max.x, degrees = 90;
      placeWordsAside(place.x + aside);
      break;
  }
  PartOf<engine::RectTransform>(*InteractionIndicator_).SetAnchors({place, place});
  InteractionIndicator_->SetLocalRotation(AngleAxis(degrees, {0, 0, 1}));
}

}  // namespace Vantor::FTUE
