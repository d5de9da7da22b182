#include "game/ui/widgets/choosing_frame.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/entrance.h"
#include "engine/ui/interface.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/menus/menu.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/only_explains.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::UI {

using engine::ScrollView;
using engine::Slider;

void ChoosingFrame::Describe(TypeBuilder<ChoosingFrame>& type) {
  type.Field("LeavesDirections", &ChoosingFrame::LeavesDirections_)
      .Field("LateForRunner", &ChoosingFrame::LateForRunner_)
      .Field("WalksAtOnce", &ChoosingFrame::WalksAtOnce_)
      .Field("ReturnsToGolden", &ChoosingFrame::ReturnsToGolden_);
}

void ChoosingFrame::OnCreate() {
  ui->Pressed.Add(this, [this](Vec2 touch) {
    if (touch.x >= 0) isLed_ = false;  // below 0 it comes from WalkByKeys
  });
  ui->Clicked.Add(this, [this](SceneObject& object) {
    if (object.FindInParents<ChoosingFrame>() != this || Fills(object, Owner())) return;
    // A golden button may have become another one once it is pressed, such as one that costs gems.
    if (isLed_ || !ChoosingInput::Instance().AreUsed()) latest_ = &object;
    ChoosingInput::Instance().LastPlace = PlaceOf(object).Centre();
  });
}

void ChoosingFrame::OnEnable() {
  if (LateForRunner_ == 0) openedFrom_ = ChoosingInput::Instance().LastPlace;
}

void ChoosingFrame::BeginAnew() {
  since_.reset();
  pressed_ = nullptr;
  Forget();
}

void ChoosingFrame::Forget() {
  isLed_ = false;
  latest_ = nullptr;
  openedFrom_.reset();
}

// ---- where the frame stands ----

bool ChoosingFrame::IsInFront() const {
  const Menu* const screen = Owner().FindInParents<Menu>();  // null for the choice of perks, which lies above all
  return ActiveAndEnabled() && (!screen || menuFocus->First() == screen);
}

SceneObject* ChoosingFrame::Framed() const {
  if (!IsInFront()) return nullptr;
  // The frame stays on what has been pressed, such as a tab that is open now.
  if (isLed_ && latest_ && IsInSight(*latest_)) return latest_.Get();
  return start_ && CanBeFramed(*start_) ? start_.Get() : nullptr;
}

SceneObject* ChoosingFrame::FindGolden() const {
  for (const auto* const golden : Owner().FindAllInChildren<PressedByEnter>())
    if (golden->Enabled() && CanBeFramed(golden->Owner())) return &golden->Owner();
  return nullptr;
}

// Where the frame stands until the player leads it: around the golden button, or else where it was last on this screen,
// or else around the tab by which the player has come, or else where the page begins. If the thing that was pressed is
// gone or has become another, the frame only comes to a card that explains itself. Any other neighbour may cost gems,
// and so the next key brings the frame there.
SceneObject* ChoosingFrame::FindStart() const {
  if (SceneObject* const golden = FindGolden()) return Fills(*golden, Owner()) ? nullptr : golden;
  constexpr double FadesIn = 0.7;  // seconds
  if (hasGolden_ && since_ && Time::Real() - *since_ < FadesIn) return nullptr;
  if (latest_ && CanBeFramed(*latest_)) return latest_.Get();
  if (pressed_) {
    SceneObject* const neighbour = FindNeighbour();
    return neighbour && neighbour->Find<OnlyExplains>() ? neighbour : nullptr;
  }
  if (!openedFrom_) return nullptr;
  SceneObject* const nearest = FindNearest(Owner(), *openedFrom_);
  const bool isTab = nearest && glm::distance(PlaceOf(*nearest).Centre(), *openedFrom_) < 1;
  return isTab ? nearest : FindFirst(Owner());
}

// Of what was pressed on this screen, or else of what was framed last on any.
SceneObject* ChoosingFrame::FindNeighbour() const {
  return FindNearest(Owner(), pressed_ ? pressedAt_ : ChoosingInput::Instance().LastPlace, pressed_);
}

void ChoosingFrame::Frame(SceneObject& thing) {
  isLed_ = true;
  BeginAt(thing);
}

void ChoosingFrame::BeginAt(SceneObject& thing) {
  latest_ = &thing;
  cameFrom_ = nullptr;
  auto* const list = thing.FindInParents<ScrollView>();
  if (!list) return;
  constexpr float Clear = 0.4f;  // share of the list in which a frame does not move it
  list->BringToMiddle(PlaceOf(thing).Centre(), Clear);
  if (!CanBeFramed(thing)) list->BringToMiddle(PlaceOf(thing).Centre());  // from below a panel over the list's end
}

void ChoosingFrame::OnLateUpdate() {
  if (isLed_ && !(latest_ && latest_->ActiveInScene())) Forget();  // as after a ware is sold out
  SceneObject* framed = Framed();
  const bool isWhereItWasLed = isLed_ && framed == latest_;
  if (!isWhereItWasLed && Time::Real() >= looksAt_) {
    constexpr double BetweenLooks = 0.1;  // seconds
    looksAt_ = Time::Real() + BetweenLooks;
    const bool isWanted = since_ && !LeavesDirections_ && ChoosingInput::Instance().AreUsed();
    start_ = isWanted ? FindStart() : nullptr;
    framed = Framed();
  }
  if (framed) ChoosingInput::Instance().LastPlace = PlaceOf(*framed).Centre();
  Show(framed);
}

// The frame lies in the thing itself, below its texts and signs: a price tag on its edge stays readable. The golden
// ring of a chosen card would cover it.
void ChoosingFrame::Show(SceneObject* thing) {
  if (shown_ && shown_->Parent() == thing) return shown_->SetActive(true);
  if (shown_) shown_->SetActive(false);
  if (!thing) return;
  if (!shown_) shown_ = &Instantiate(*assets->Find<SceneObject>("ui/widgets/choosing_frame"), thing);
  shown_->SetParent(thing, engine::Keep::LocalPose);
  shown_->SetSiblingIndex(thing->Child("Ring") ? 1 : 0);
  shown_->SetActive(true);
}

// ---- keys ----

void ChoosingFrame::OnUpdate() {
  const ChoosingInput& keys = ChoosingInput::Instance();
  if (!keys.PressHeld()) LetGo();
  if (!IsInFront()) return since_.reset();
  if (!since_) ComeToFront();
  const auto* const group = Owner().Find<engine::CanvasGroup>();
  const bool canBeAnswered = !group || group->Interactable();
  if (keys.PressTriggered() && canBeAnswered) return PressByKeys();  // which may close the screen
  if (LeavesDirections_ || ui->Selection()) return;
  if (keys.BackTriggered()) return menuFocus->RaiseBackPressed();
  if (canBeAnswered) WalkByKeys();
}

void ChoosingFrame::ComeToFront() {
  since_ = Time::Real();
  const auto golden = Owner().FindAllInChildren<PressedByEnter>();  // may still fade in
  hasGolden_ = std::ranges::any_of(golden, &PressedByEnter::ActiveAndEnabled);
  if (ReturnsToGolden_) isLed_ = false;
}

bool ChoosingFrame::SteeringIsForRunner() const {
  constexpr double Longest = 2;  // seconds; later, also a player who presses on and on means this screen
  if (!since_) return true;
  const bool isLate = Time::Real() > *since_ + LateForRunner_ + Longest;
  return !isLate && ChoosingInput::Instance().SteeringBeganAt() < *since_ + LateForRunner_;
}

static bool HasPopup(const SceneObject& screen) {
  const auto entrances = screen.FindAllInChildren<engine::Entrance>();
  return std::ranges::any_of(entrances, [](const auto* e) { return e->Style() == engine::EntranceStyle::Popup; });
}

void ChoosingFrame::PressByKeys() {
  const ChoosingInput& keys = ChoosingInput::Instance();
  const bool isHasty = keys.PressesGoOnSince(*since_);
  const double unread = isHasty ? 0.8 : 0.4;  // seconds; an earlier press was meant for the screen below
  if (Time::Real() - *since_ < unread) return;
  if (LateForRunner_ > 0 && keys.PressOrJumpTriggered() && SteeringIsForRunner()) return;
  SceneObject *const framed = Framed(), *const golden = FindGolden();
  // If Enter has closed a page, a hasty second press meant that page: it must not start a run, nor buy something again.
  const bool meantAnother = latest_ && latest_ != framed && CanBeFramed(*latest_);
  if (isHasty && (meantAnother || (framed && framed != golden))) return;
  if (framed && !framed->Find<Slider>()) return Press(*framed);
  if (golden) return Press(*golden);
  if (framed || isHasty || LeavesDirections_ || ui->Selection()) return;
  // A popup is answered by its only button, or closed if it has none.
  const std::vector<SceneObject*> things = FindThingsInSight(Owner());
  if (things.size() > 1 || !HasPopup(Owner())) {
    BringFrame();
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
  if (SteeringIsForRunner() && !WalksAtOnce_) return;
  if (const Vec2 way = keys.Direction(); way != Vec2(0)) {
    way_ = way;
    repeatsAt_ = now + UntilRepeated;
    ui->Pressed(Vec2(-1));  // hides a tooltip, as a touch beside it does
    if (!Walk(way)) EndReached(way);
  } else if (way_ != Vec2(0) && !keys.IsHeld(way_)) {
    way_ = Vec2(0);
  } else if (way_ != Vec2(0) && now >= repeatsAt_) {
    repeatsAt_ = now + BetweenRepeats;
    Walk(way_, true);
  }
}

// Returns false if nothing lies in that direction.
bool ChoosingFrame::Walk(Vec2 way, bool isRepeated) {
  SceneObject* const framed = Framed();
  SceneObject* const from = framed ? framed : FindStart();
  if (!from) return BringFrame();
  const bool turnsBack = isLed_ && way == -cameBy_ && cameFrom_ && CanBeFramed(*cameFrom_);
  SceneObject* next = turnsBack ? cameFrom_.Get() : FindNext(Owner(), *from, way);
  if (auto* const slider = way.x != 0 ? from->Find<Slider>() : nullptr) {
    const bool leadsOn = !MoveSlider(*slider, way, isRepeated) && next && LieBeside(PlaceOf(*from), PlaceOf(*next));
    Frame(leadsOn ? *next : *from);
    return true;
  }
  if (!next && !framed) next = from;
  if (next) {
    Frame(*next);
    cameFrom_ = from;
    cameBy_ = way;
  } else if (auto* const list = Owner().FindInChildren<ScrollView>()) {
    list->Scroll(way);  // to the texts beyond the last button
  }
  return next;
}

// Returns false if the press leads on to the next column of the page, as it does after a pause at the slider's end. An
// earlier one was meant for the slider.
bool ChoosingFrame::MoveSlider(Slider& slider, Vec2 way, bool isRepeated) {
  constexpr double Pause = 1;  // seconds
  const float before = slider.Value();
  slider.Step(static_cast<int>(way.x));
  if (slider.Value() != before || isRepeated) slidAt_ = Time::Real();
  return Time::Real() - slidAt_ <= Pause;
}

// Returns false if nothing can be framed.
bool ChoosingFrame::BringFrame() {
  SceneObject* const start = FindStart();
  SceneObject* const framed = start ? start : FindNeighbour();
  if (framed) Frame(*framed);
  return framed;
}

void ChoosingFrame::Press(SceneObject& thing) {
  pressed_ = &thing;
  pressedAt_ = PlaceOf(thing).Centre();
  if (&thing != FindGolden()) {
    isLed_ = true;
    latest_ = &thing;
  }
  auto* const held = thing.Find<HoldToPressButton>();
  if (!held) return ui->Click(thing);
  held_ = held;
  held->OnPointerDown({});
}

void ChoosingFrame::LetGo() {
  if (held_) held_->OnPointerUp({});
  held_ = nullptr;
}

void ChoosingFrame::OnDisable() {
  since_.reset();
  way_ = Vec2(0);
  LetGo();
  Show(nullptr);
}

}  // namespace Vantor::UI
