#include "game/ui/widgets/choosing_frame.h"

#include <algorithm>
#include <utility>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/entrance.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/hasty_presses.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/only_explains.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::UI {

using engine::CanvasGroup, engine::ScrollView, engine::Slider;

void ChoosingFrame::Describe(TypeBuilder<ChoosingFrame>& type) {
  type.Field("LeavesDirections", &ChoosingFrame::LeavesDirections_)
      .Field("LateForRunner", &ChoosingFrame::LateForRunner_)
      .Field("WalksAtOnce", &ChoosingFrame::WalksAtOnce_);
}

static bool IsInPopup(const SceneObject& thing) {
  const auto* const entrance = thing.FindInParents<engine::Entrance>();
  return entrance && entrance->Style() == engine::EntranceStyle::Popup;
}

void ChoosingFrame::OnCreate() {
  HastyPresses::Instance();  // listens to presses from now on
  ui->Pressed.Add(this, [this](Vec2 touch) {
    if (touch.x >= 0) chosen_ = nullptr;  // WalkByKeys raises this event with a place below 0
  });
  ui->Clicked.Add(this, [this](SceneObject& object) {
    if (object.FindInParents<ChoosingFrame>() != this || Fills(object, Owner())) return;
    if (IsFinal(object)) finalPressAt_ = Time::Real();
    place_ = PlaceOf(object).Centre();
    if (!ChoosingInput::Instance().AreUsed() && !IsInPopup(object))
      touched_ = object.FindInParents<ScrollView>() ? &object : nullptr;
  });
}

void ChoosingFrame::BeginAnew(SceneObject* at) {
  cameAt_.reset();
  chosen_ = previous_ = touched_ = nullptr;
  start_ = ChoosingInput::Instance().AreUsed() ? at : nullptr;
  place_.reset();
}

void ChoosingFrame::MoveOffPrice(SceneObject* card) {
  start_ = previous_ = nullptr;
  chosen_ = ChoosingInput::Instance().AreUsed() ? card : nullptr;
}

void ChoosingFrame::BeginAnewOn(const SceneObject& row) {
  const auto buttons = row.FindAllInChildren<engine::Button>();
  const auto first = std::ranges::find_if(buttons, &engine::Button::Interactable);
  BeginAnew(first == buttons.end() ? nullptr : &(*first)->Owner());
}

// ---- where the frame stands ----

bool ChoosingFrame::IsInFront() const {
  const Menu* const screen = Owner().FindInParents<Menu>();  // null for the choice of perks, which lies above all
  return ActiveAndEnabled() && (!screen || menuFocus->First() == screen);
}

bool ChoosingFrame::CanBeAnswered() const {
  const auto* const group = Owner().Find<CanvasGroup>();
  return !group || group->Interactable();
}

// The frame also stays on what can't be pressed any more, such as a tab that is open now.
SceneObject* ChoosingFrame::Framed() const {
  if (!IsInFront()) return nullptr;
  if (chosen_ && IsInSight(*chosen_)) return chosen_.Get();
  return start_ && IsInSight(*start_) ? start_.Get() : nullptr;
}

bool ChoosingFrame::IsLed() const { return chosen_ && Framed() == chosen_; }

SceneObject* ChoosingFrame::FindGolden() const {
  for (const auto* const golden : Owner().FindAllInChildren<PressedByEnter>())
    if (IsGolden(golden->Owner()) && CanBeFramed(golden->Owner())) return &golden->Owner();
  return nullptr;
}

// Where the frame stands until the player leads it: around the golden button, on what was touched last in a list, where
// it stood before, on what a lesson points at, or near what was framed or clicked last on this screen. On a new page,
// where the page begins.
SceneObject* ChoosingFrame::FindStart() const {
  if (SceneObject* const golden = FindGolden()) return Fills(*golden, Owner()) ? nullptr : golden;
  if (touched_ && IsInSight(*touched_) && CanBeUndone(*touched_)) return CardInPlaceOf(touched_.Get());
  if (start_ && IsInSight(*start_)) return start_.Get();
  if (pointedOut_ && CanBeFramed(*pointedOut_)) return CardInPlaceOf(pointedOut_.Get());
  return place_ ? FindNearest(Owner(), *place_) : FindFirst(Owner());
}

// Scrolls a little on or back until each row at the list's upper edge is seen whole or not at all: a row cut through
// its prices looks broken.
static void ShowNoHalfRow(ScrollView& list, const SceneObject& framed) {
  const std::optional<engine::Rect> row = FindRowOnUpperEdge(list, framed);
  if (!row) return;
  const engine::Rect window = PlaceOf(list.Content()->Parent()->Owner());
  const float before = list.VerticalPosition(), on = row->Min.y - window.Max.y, back = row->Max.y - window.Max.y;
  const bool isBackNearer = back < -on;
  for (const float way : {isBackNearer ? back : on, isBackNearer ? on : back}) {
    list.BringToMiddle(window.Centre() + Vec2(0, way));
    if (!IsCutOff(framed) && !FindRowOnUpperEdge(list, framed)) return;
    list.SetVerticalPosition(before);
  }
}

static void BringIntoSight(const SceneObject& thing) {
  auto* const list = thing.FindInParents<ScrollView>();
  if (!list) return;
  const float before = list->VerticalPosition();
  constexpr float Clear = 0.4f;  // share of the list in which a frame does not move it
  list->BringToMiddle(PlaceOf(thing).Centre(), Clear);
  if (IsCutOff(thing)) list->BringToMiddle(PlaceOf(thing).Centre());  // by a panel over the list's end
  if (list->VerticalPosition() != before) ShowNoHalfRow(*list, thing);
}

void ChoosingFrame::LookForStart() {
  constexpr double BetweenLooks = 0.1;  // seconds
  nextLookAt_ = Time::Real() + BetweenLooks;
  if (!cameAt_ || !CanBeAnswered()) return;  // behind another screen, waiting or leaving
  const bool isWanted = ChoosingInput::Instance().AreUsed();
  SceneObject* const start = !isWanted ? nullptr : LeavesDirections_ ? FindGolden() : FindStart();
  if (!start || MayBeginAt(*start)) start_ = start;
}

bool ChoosingFrame::MayBeginAt(const SceneObject& thing) const {
  if (IsGolden(thing)) return true;
  if (!CanBeUndone(thing)) return false;  // Enter pressed once more would buy it
  constexpr double GoldenComes = 0.9;  // seconds
  if (Time::Real() - *cameAt_ >= GoldenComes) return true;
  if (start_ && start_->ActiveInScene()) return false;  // a list may still scroll there
  // A golden button may still fade in, or follow what was framed and is gone, such as a ware that is sold out.
  const auto goldens = Owner().FindAllInChildren<PressedByEnter>();
  return !place_ && std::ranges::none_of(goldens, &PressedByEnter::ActiveAndEnabled);
}

void ChoosingFrame::Frame(SceneObject& thing) {
  const SceneObject* const before = Framed();
  if (chosen_ != &thing) chosenAt_ = Time::Real();
  chosen_ = &thing;
  previous_ = touched_ = nullptr;
  const bool isInSameRow = before && LieBeside(PlaceOf(*before), PlaceOf(thing));
  if (!isInSameRow || IsCutOff(thing)) BringIntoSight(thing);
}

void ChoosingFrame::OnLateUpdate() {
  SceneObject* framed = Framed();
  const SceneObject* const before = frame_ && frame_->Owner().ActiveItself() ? frame_->Owner().Parent() : nullptr;
  // With LateForRunner the time is kept. Starting it anew would leave the directions to the runner once more.
  if (!framed && before && cameAt_ && LateForRunner_ == 0) cameAt_ = Time::Real();
  const bool mayGiveWay = framed && framed != before;  // to a golden button that has come meanwhile
  if ((!framed || framed != chosen_) && (mayGiveWay || Time::Real() >= nextLookAt_)) {
    LookForStart();
    framed = Framed();
  }
  const bool isNew = !frame_ || frame_->Owner().Parent() != framed;  // null: what was framed is destroyed, too
  if (framed && framed != chosen_ && place_ && isNew) BringIntoSight(*framed);
  if (framed) place_ = PlaceOf(*framed).Centre();
  Show(framed);
}

// The frame lies in the thing itself, above its first part, which marks an open tab or a chosen runner, and below texts
// and signs: a price tag on the edge stays readable. It is pale as long as Enter does not press the thing yet.
void ChoosingFrame::Show(SceneObject* thing) {
  if (!thing) {
    if (frame_) frame_->Owner().SetActive(false);
    return;
  }
  if (!frame_) frame_ = &PartOf<CanvasGroup>(Instantiate(*assets->Find<SceneObject>("ui/widgets/choosing_frame")));
  SceneObject& frame = frame_->Owner();
  if (frame.Parent() != thing || !frame.ActiveItself()) {
    frame.SetParent(thing, engine::Keep::LocalPose);
    frame.SetSiblingIndex(1);
    frame.SetActive(true);
  }
  frame_->SetAlpha(WouldPress(*thing) ? 1 : 0.4f);
}

// ---- keys ----

void ChoosingFrame::OnUpdate() {
  const ChoosingInput& keys = ChoosingInput::Instance();
  if (!keys.PressHeld()) LetGo();
  if (!IsInFront()) return cameAt_.reset();
  if (!cameAt_) ComeToFront();
  const bool canBeAnswered = CanBeAnswered();
  if (keys.PressTriggered() && canBeAnswered) return PressByKeys();  // which may close the screen
  if (LeavesDirections_ || ui->Selection()) return;
  if (keys.BackTriggered()) return menuFocus->RaiseBackPressed();
  if (canBeAnswered) WalkByKeys();
}

void ChoosingFrame::ComeToFront() {
  constexpr double PageComes = 0.25;  // seconds in which it moves and fades
  cameAt_ = Time::Real();
  nextLookAt_ = *cameAt_ + PageComes;
}

static bool HasPopup(const SceneObject& screen) {
  const auto entrances = screen.FindAllInChildren<engine::Entrance>();
  return std::ranges::any_of(entrances, [](const auto* e) { return e->Style() == engine::EntranceStyle::Popup; });
}

// ---- presses ----

ScreenToPress ChoosingFrame::AsPressed() const {
  return {.Screen = Owner(),
          .CameAt = cameAt_,
          .FinalPressAt = finalPressAt_,
          .Chosen = chosen_.Get(),
          .ChosenAt = chosenAt_,
          .LateForRunner = LateForRunner_};
}

bool ChoosingFrame::MayBeJump(const SceneObject& thing) const {
  const bool isForEnter = IsGolden(thing) && input->LastDevice() == engine::InputDevice::Keyboard;
  return LateForRunner_ > 0 && !isForEnter && SteeringIsForRunner();
}

bool ChoosingFrame::WouldPress(const SceneObject& thing) const {
  return !MayBeJump(thing) && HastyPresses::Instance().Counts(&thing, AsPressed());
}

bool ChoosingFrame::SteeringIsForRunner() const { return HastyPresses::SteeringIsForRunner(AsPressed()); }

bool ChoosingFrame::LetsPress(const SceneObject& touched) const {
  return !IsInFront() || HastyPresses::Instance().TapCounts(touched, AsPressed());
}

void ChoosingFrame::DimIfIgnored(const SceneObject& button) const {
  const bool isForRunner = ChoosingInput::Instance().AreUsed() && MayBeJump(button);
  PartOf<CanvasGroup>(button).SetAlpha(!isForRunner && LetsPress(button) ? 1 : 0.6f);
}

void ChoosingFrame::PressByKeys() {
  SceneObject* const framed = Framed();
  SceneObject* const pressed = framed && !framed->Find<Slider>() ? framed : FindGolden();
  if (!HastyPresses::Instance().EnterCounts(pressed, AsPressed())) return;
  if (pressed && pressed == chosen_ && IsGolden(*pressed))
    start_ = std::exchange(chosen_, nullptr);  // follows the gold
  if (pressed && !chosen_ && !IsGolden(*pressed)) chosen_ = pressed;  // keeps the frame there, also after a tooltip
  if (SceneObject* const first = pressed ? FindFirstBehindTab(Owner(), *pressed) : nullptr) {
    Press(*pressed);  // scrolls back to the tab's shelf, or leads back to its first page
    return Frame(*first);
  }
  if (pressed) return Press(*pressed);
  if (framed || LeavesDirections_ || ui->Selection()) return;
  // A popup is answered by its only button, or closed if it has none.
  const std::vector<SceneObject*> things = FindThingsInSight(Owner());
  if (things.size() > 1 || !HasPopup(Owner())) {
    SceneObject* const start = FindStart();
    if (start && CanBeUndone(*start)) start_ = start;  // a golden button that comes soon may still take the frame
  } else if (things.empty()) {
    menuFocus->RaiseBackPressed();
  } else {
    Press(*things.front());
  }
}

void ChoosingFrame::WalkByKeys() {
  constexpr double UntilRepeated = 0.4, BetweenRepeats = 0.08;  // seconds that a key is held
  const ChoosingInput& keys = ChoosingInput::Instance();
  const double now = Time::Real();
  const bool isForRunner = SteeringIsForRunner();
  if (isForRunner && !WalksAtOnce_) return;
  if (const Vec2 way = keys.Direction(); way != Vec2(0)) {
    if (isForRunner && way.y != 0) return;  // a jump or a slide does not lead the frame off the cards
    way_ = way;
    nextRepeatAt_ = now + UntilRepeated;
    ui->Pressed(Vec2(-1));  // hides a tooltip, as a touch beside it does
    if (!Walk(way)) EndReached(way);
  } else if (!keys.IsHeld(way_)) {
    way_ = Vec2(0);
  } else if (now >= nextRepeatAt_) {
    nextRepeatAt_ = now + BetweenRepeats;
    Walk(way_);
  }
}

bool ChoosingFrame::IsPointedOut(const SceneObject& from, Vec2 way) const {
  if ((IsLed() && !IsGolden(from)) || !pointedOut_ || !CanBeFramed(*pointedOut_)) return false;
  return glm::dot(PlaceOf(*pointedOut_).Centre() - PlaceOf(from).Centre(), way) > 0;
}

// Returns false if nothing lies in that direction.
bool ChoosingFrame::Walk(Vec2 way) {
  SceneObject* const framed = Framed();
  const bool fadesIn = !framed && chosen_ && chosen_->ActiveInScene();
  SceneObject* const from = framed ? framed : fadesIn ? chosen_.Get() : FindStart();
  if (!from) return false;
  // The slider is not left at its end either: the next press would move another one.
  if (auto* const slider = way.x != 0 ? from->Find<Slider>() : nullptr) {
    slider->Step(static_cast<int>(way.x));
    Frame(*from);
    return true;
  }
  if (!from->FindInParents<ScrollView>()) {
    if (ScrollView* const text = FindTextThatGoesOn(Owner(), way)) {
      text->Scroll(way);
      return true;
    }
  }
  SceneObject* next = FindNext(Owner(), *from, way);
  const bool turnsBack = IsLed() && way == -wayFromPrevious_ && previous_ && CanBeFramed(*previous_) &&
                         (way.y != 0 || LieBeside(PlaceOf(*from), PlaceOf(*previous_)));
  if (turnsBack) {
    next = FindOnWayBack(*from, next, *previous_);
  } else if (IsPointedOut(*from, way)) {
    next = pointedOut_.Get();
  }
  if (next && next->Find<OnlyExplains>() && LateForRunner_ > 0) next = nullptr;  // a jump may have led there
  if (!framed && (!next || !CanBeUndone(*next))) next = from;
  if (next) {
    Frame(*next);
    previous_ = from;
    wayFromPrevious_ = way;
  } else if (auto* const list = from->FindInParents<ScrollView>()) {
    list->Scroll(way);  // to the texts beyond the last button
  } else if (auto* const page = FindListThatGoesOn(Owner(), way)) {
    page->Scroll(way);  // also from a button below the list
  }
  return next;
}

void ChoosingFrame::Press(SceneObject& thing) {
  auto* const held = thing.Find<HoldToPressButton>();
  if (!held) return ui->Click(thing);
  heldButton_ = held;
  held->OnPointerDown({});
}

void ChoosingFrame::LetGo() {
  if (heldButton_) heldButton_->OnPointerUp({});
  heldButton_ = nullptr;
}

void ChoosingFrame::OnDisable() {
  cameAt_.reset();
  way_ = Vec2(0);
  LetGo();
  Show(nullptr);
}

}  // namespace Vantor::UI
