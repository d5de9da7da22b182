#include "game/ui/widgets/choosing_frame.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>
#include <tuple>
#include <utility>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/text/numbers.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/entrance.h"
#include "engine/ui/interface.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/only_explains.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

using engine::ScrollView;
using engine::Slider;

void ChoosingFrame::Describe(TypeBuilder<ChoosingFrame>& type) {
  type.Field("LeavesDirections", &ChoosingFrame::LeavesDirections_)
      .Field("LateForRunner", &ChoosingFrame::LateForRunner_);
}

void ChoosingFrame::OnCreate() {
  ui->Clicked.Add(this, [this](SceneObject& object) {
    if (object.FindInParents<ChoosingFrame>() == this) latest_ = &object;
  });
}

void ChoosingFrame::BeginAnew() {
  since_.reset();
  latest_ = nullptr;
}

// ---- what can be framed ----

static engine::Rect PlaceOf(const SceneObject& thing) {
  const auto corners = PartOf<engine::RectTransform>(thing).WorldCorners();
  return {Vec2(corners[0]), Vec2(corners[2])};
}

static bool IsInteractable(const SceneObject& thing) {
  const auto* const widget = thing.Find<engine::Selectable>();
  const auto* const held = thing.Find<HoldToPressButton>();
  return (widget && widget->IsInteractable()) || (held && held->IsInteractable());
}

bool ChoosingFrame::IsInFront() const {
  const Menu* const screen = Owner().FindInParents<Menu>();  // null for the choice of perks, which lies above all
  return ActiveAndEnabled() && (!screen || menuFocus->First() == screen);
}

static bool IsPale(const SceneObject& thing) {  // not faded in yet, or shown as done
  constexpr float Readable = 0.5f;
  float alpha = 1;
  for (const SceneObject* at = &thing; at; at = at->Parent())
    if (const auto* const group = at->Find<engine::CanvasGroup>()) alpha *= group->Alpha();
  return alpha <= Readable;
}

// Whether a tap on its middle would press it.
static bool CanBeFramed(const SceneObject& thing) {
  if (!thing.ActiveInScene() || !IsInteractable(thing) || IsPale(thing)) return false;
  const SceneObject* touched = ui->Touched(PlaceOf(thing).Centre());
  while (touched && touched != &thing) touched = touched->Parent();
  return touched;
}

SceneObject* ChoosingFrame::Framed() const {
  return isFramed_ && latest_ && IsInFront() && CanBeFramed(*latest_) ? latest_.Get() : nullptr;
}

SceneObject* ChoosingFrame::FindGolden() const {
  for (const auto* const golden : Owner().FindAllInChildren<PressedByEnter>())
    if (golden->Enabled() && CanBeFramed(golden->Owner())) return &golden->Owner();
  return nullptr;
}

// Of a card and the buttons on it, only what does more is framed.
static void LeaveOneForEachCard(std::vector<SceneObject*>& things) {
  const std::set<const SceneObject*> all(things.begin(), things.end());
  std::set<const SceneObject*> left;
  for (const SceneObject* const thing : things)
    for (const SceneObject* card = thing->Parent(); card; card = card->Parent())
      if (all.contains(card)) left.insert(card->Find<OnlyExplains>() ? card : thing);
  std::erase_if(things, [&left](const SceneObject* thing) { return left.contains(thing); });
}

// All that can be pressed, also what is covered or scrolled out of sight. A button as large as the screen only stands
// for a touch beside the others.
std::vector<SceneObject*> ChoosingFrame::Things() const {
  std::vector<SceneObject*> things;
  for (const auto* const widget : Owner().FindAllInChildren<engine::Selectable>()) {
    const auto* const slider = dynamic_cast<const Slider*>(widget);
    const auto* const button = dynamic_cast<const engine::Button*>(widget);
    const bool doesNothing = (slider && slider->IsForProgress()) || (button && button->Clicked.Empty());
    if (!doesNothing) things.push_back(&widget->Owner());
  }
  for (const auto* const button : Owner().FindAllInChildren<HoldToPressButton>()) things.push_back(&button->Owner());
  const Vec2 screen = PlaceOf(Owner()).Size() * 0.9f;
  std::erase_if(things, [screen](const SceneObject* thing) {
    const Vec2 size = PlaceOf(*thing).Size();
    return !IsInteractable(*thing) || IsPale(*thing) || (size.x > screen.x && size.y > screen.y);
  });
  LeaveOneForEachCard(things);
  return things;
}

// ---- the way of the frame ----

// What the next direction leads on from: what is framed, else the golden button, which Enter would press, else what was
// used last, else, to the side, the tab by which the player has come.
SceneObject* ChoosingFrame::FindStart(Vec2 way) const {
  SceneObject* const latest = latest_ && CanBeFramed(*latest_) ? latest_.Get() : nullptr;
  if (latest && isFramed_) return latest;
  if (SceneObject* const golden = FindGolden()) return golden;
  if (latest || way.x == 0) return latest;
  for (SceneObject* const thing : Things())
    if (glm::distance(PlaceOf(*thing).Centre(), openedFrom_) < 1 && CanBeFramed(*thing)) return thing;
  return nullptr;
}

// How far `to` lies from `from` in a direction; less than 0 if it lies elsewhere. Distance to the side counts double,
// so that the thing straight ahead wins. Up and down lead to every row of a list and out of it, however far aside its
// button lies.
static float DistanceAlong(Vec2 way, const engine::Rect& from, const engine::Rect& to, bool isInList) {
  const int axis = way.x != 0 ? 0 : 1, other = 1 - axis;
  const Vec2 between = to.Centre() - from.Centre();
  const float least = std::min(from.Size()[axis], to.Size()[axis]) * 0.3f;
  const auto gap = [&](int i) { return std::max({from.Min[i] - to.Max[i], to.Min[i] - from.Max[i], 0.f}); };
  const float ahead = between[axis] * way[axis];
  if (ahead <= std::max(least, 1.f)) return -1;
  if (gap(other) > 2 * ahead && !(isInList && axis == 1)) return -1;
  return gap(axis) + 2 * gap(other) + 0.1f * (std::abs(between.x) + std::abs(between.y));
}

// Whether they lie at one height: by at least a third of the lower one.
static bool LieBeside(const engine::Rect& a, const engine::Rect& b) {
  return std::min(a.Max.y, b.Max.y) - std::max(a.Min.y, b.Min.y) > std::min(a.Size().y, b.Size().y) / 3;
}

// The card whose buttons are framed in its place, or the thing itself.
static const SceneObject& CardOf(const SceneObject& thing) {
  const auto* const card = thing.FindInParents<OnlyExplains>();
  return card ? card->Owner() : thing;
}

// The next button on the same card, to the left or to the right.
static SceneObject* FindOnCard(const std::vector<SceneObject*>& things, const SceneObject& from, Vec2 way) {
  SceneObject* next = nullptr;
  float nearest = std::numeric_limits<float>::max();
  for (SceneObject* const thing : things) {
    const float ahead = (PlaceOf(*thing).Centre() - PlaceOf(from).Centre()).x * way.x;
    if (&CardOf(*thing) != &CardOf(from) || ahead < 1 || ahead >= nearest) continue;
    nearest = ahead;
    next = thing;
  }
  return next;
}

static bool IsInRow(const SceneObject& thing) {
  const SceneObject* const parent = CardOf(thing).Parent();
  return parent && parent->Find<engine::HorizontalLayout>();
}

// The nearest thing in that direction; from the screen itself, the nearest to its middle. To the side, what lies at the
// same height comes first, and rows such as the tabs are neither entered nor left for another height. Else a list comes
// first, with all that is scrolled out of sight. A card is reached by its widest button, the others on it from there.
SceneObject* ChoosingFrame::FindNext(const SceneObject& from, Vec2 way) const {
  const std::vector<SceneObject*> things = Things();
  if (way.x != 0)
    if (SceneObject* const other = FindOnCard(things, from, way)) return other;
  engine::Rect start = PlaceOf(CardOf(from));
  if (&from == &Owner()) start = {start.Centre(), start.Centre()};
  std::vector<engine::Rect> places;
  for (const SceneObject* const thing : things) places.push_back(PlaceOf(CardOf(*thing)));
  const auto* const list = from.FindInParents<ScrollView>();
  const auto isInList = [list](const SceneObject& thing) { return list && thing.FindInParents<ScrollView>() == list; };
  const auto rank = [&](std::size_t i) {
    const bool isStraight = way.x == 0 || LieBeside(start, places[i]);
    return (isStraight ? 0 : 2) + (isInList(*things[i]) ? 0 : 1);
  };
  std::vector<std::tuple<int, int, int, std::size_t>> ahead;  // whole pixels, so that the first of two equals wins
  for (std::size_t i = 0; i < things.size(); ++i) {
    const float distance = DistanceAlong(way, start, places[i], list || things[i]->FindInParents<ScrollView>());
    const bool changesRow = rank(i) > 1 && (IsInRow(from) || IsInRow(*things[i]));
    if (distance < 0 || changesRow) continue;
    ahead.emplace_back(rank(i), RoundToInt(distance), -RoundToInt(PlaceOf(*things[i]).Size().x), i);
  }
  std::ranges::sort(ahead);
  for (const auto& [order, distance, width, i] : ahead)
    if (isInList(*things[i]) || CanBeFramed(*things[i])) return things[i];
  return nullptr;
}

// Returns false if nothing lies in that direction.
bool ChoosingFrame::Walk(Vec2 way, bool isRepeated) {
  SceneObject* const from = FindStart(way);
  if (SceneObject* const first = from ? nullptr : FindFirstOfList()) {
    Frame(*first);
    return true;
  }
  if (!from && way.x == 0) return FrameFirst();
  SceneObject* next = FindNext(from ? *from : Owner(), way);
  if (auto* const slider = from && way.x != 0 ? from->Find<Slider>() : nullptr) {
    const float before = slider->Value();
    slider->Step(static_cast<int>(way.x));
    constexpr double Pause = 1;  // seconds
    if (slider->Value() != before || isRepeated) slidAt_ = Time::Real();
    // After a pause at the slider's end a press leads on to the next column of the page. An earlier one was meant for
    // the slider.
    const bool leadsOn = Time::Real() - slidAt_ > Pause && next && LieBeside(PlaceOf(*from), PlaceOf(*next));
    Frame(leadsOn ? *next : *from);
    return true;
  }
  if (!next && from != Framed()) next = from;
  if (next) {
    Frame(*next);
  } else if (auto* const list = Owner().FindInChildren<ScrollView>()) {
    list->Scroll(way);  // to the texts beyond the last button
  }
  return next;
}

bool ChoosingFrame::FrameFirst() {
  const std::vector<SceneObject*> things = Things();
  const auto first = std::ranges::find_if(things, [](const auto* thing) { return CanBeFramed(*thing); });
  if (first != things.end()) Frame(**first);
  return first != things.end();
}

// Where the directions begin on a page without a golden button: at the top of its list, or in the middle of what is
// seen of it, as a list of levels shows the player's own there.
SceneObject* ChoosingFrame::FindFirstOfList() const {
  SceneObject* first = nullptr;
  int nearest = std::numeric_limits<int>::max();  // pixels
  for (SceneObject* const thing : Things()) {
    const auto* const list = thing->FindInParents<ScrollView>();
    if (!list) continue;
    const float middle = list->Content()->Parent()->WorldCentre().y;
    const bool isAtTop = list->VerticalPosition() > 0.99f;
    const int away = isAtTop ? 0 : RoundToInt(std::abs(PlaceOf(*thing).Centre().y - middle));
    if (away >= nearest || !CanBeFramed(*thing)) continue;
    nearest = away;
    first = thing;
  }
  return first;
}

void ChoosingFrame::Frame(SceneObject& thing) {
  isFramed_ = true;
  BeginAt(thing);
}

void ChoosingFrame::BeginAt(SceneObject& thing) {
  latest_ = &thing;
  auto* const list = thing.FindInParents<ScrollView>();
  if (!list) return;
  constexpr float Clear = 0.4f;  // share of the list in which a frame does not move it
  list->BringToMiddle(PlaceOf(thing).Centre(), Clear);
  if (!CanBeFramed(thing)) list->BringToMiddle(PlaceOf(thing).Centre());  // from below a panel over the list's end
}

// ---- keys ----

void ChoosingFrame::OnUpdate() {
  const ChoosingInput& keys = ChoosingInput::Instance();
  if (!keys.PressHeld()) LetGo();
  if (input->LastDeviceIsPointer()) isFramed_ = false;
  if (!IsInFront()) return since_.reset();
  if (!since_) ComeToFront();
  const auto* const group = Owner().Find<engine::CanvasGroup>();
  const bool canBeAnswered = !group || group->Interactable();
  if (keys.PressTriggered() && canBeAnswered) return PressByKeys();  // which may close the screen
  if (LeavesDirections_ || ui->Selection()) return;
  if (keys.BackTriggered()) return menuFocus->RaiseBackPressed();
  if (canBeAnswered) WalkByKeys();
}

// Back on a screen, Enter means its golden button again. Without one the frame is where the player has left it.
void ChoosingFrame::ComeToFront() {
  since_ = Time::Real();
  openedFrom_ = std::exchange(ChoosingInput::Instance().PressedPlace, Vec2(-1));
  const auto golden = Owner().FindAllInChildren<PressedByEnter>();  // it may still fade in
  if (std::ranges::any_of(golden, [](const auto* button) { return button->ActiveAndEnabled(); })) isFramed_ = false;
}

static bool HasPopup(const SceneObject& screen) {
  const auto entrances = screen.FindAllInChildren<engine::Entrance>();
  return std::ranges::any_of(entrances, [](const auto* e) { return e->Style() == engine::EntranceStyle::Popup; });
}

void ChoosingFrame::PressByKeys() {
  constexpr double Unread = 0.4;  // seconds; an earlier press was meant for the screen below
  if (Time::Real() - *since_ < Unread) return;
  const ChoosingInput& keys = ChoosingInput::Instance();
  const bool mayBeJump = LateForRunner_ > 0 && keys.PressOrJumpTriggered();
  if (mayBeJump && keys.SteeringBeganAt() < *since_ + LateForRunner_) return;
  // If Enter has closed a page, a hasty second press means the thing with which the player had opened that page: the
  // page opens again, and no run starts.
  const bool isHasty = keys.PressesBeganAt() < *since_;
  const bool meansLatest = (isFramed_ || isHasty) && latest_ && CanBeFramed(*latest_);
  if (meansLatest && !latest_->Find<Slider>()) return Press(*latest_);
  if (SceneObject* const golden = FindGolden()) return Press(*golden);
  if (meansLatest || isHasty || LeavesDirections_ || ui->Selection()) return;
  std::vector<SceneObject*> things = Things();
  std::erase_if(things, [](const SceneObject* thing) { return !CanBeFramed(*thing); });
  if (things.size() > 1 || !HasPopup(Owner())) {
    FrameFirst();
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
  if (keys.SteeringBeganAt() < *since_ + LateForRunner_) return;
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

void ChoosingFrame::Press(SceneObject& thing) {
  ChoosingInput::Instance().PressedPlace = PlaceOf(thing).Centre();
  auto* const held = thing.Find<HoldToPressButton>();
  if (!held) return ui->Click(thing);
  held_ = held;
  held->OnPointerDown({});
}

void ChoosingFrame::LetGo() {
  if (held_) held_->OnPointerUp({});
  held_ = nullptr;
}

void ChoosingFrame::OnLateUpdate() {
  SceneObject* const framed = Framed();
  if (framed) framedAt_ = PlaceOf(*framed).Centre();
  if (!framed && isFramed_ && IsInFront() && !(latest_ && latest_->ActiveInScene())) BeginBesideLost();
  Show(framed);
}

// What was framed is gone, such as a ware that is sold out. The next direction leads on from its neighbour.
void ChoosingFrame::BeginBesideLost() {
  isFramed_ = false;
  std::vector<SceneObject*> left = Things();
  std::erase_if(left, [](const SceneObject* thing) { return !CanBeFramed(*thing); });
  const auto away = [this](const SceneObject* thing) { return glm::distance(PlaceOf(*thing).Centre(), framedAt_); };
  if (const auto nearest = std::ranges::min_element(left, {}, away); nearest != left.end()) BeginAt(**nearest);
}

void ChoosingFrame::OnDisable() {
  since_.reset();
  way_ = Vec2(0);
  LetGo();
  Show(nullptr);
}

// The frame lies in the thing itself, below its texts and signs: a price tag on its edge stays readable.
void ChoosingFrame::Show(SceneObject* thing) {
  if (shown_ && shown_->Parent() == thing) return shown_->SetActive(true);
  if (shown_) shown_->SetActive(false);
  if (!thing) return;
  if (!shown_) shown_ = &Instantiate(*assets->Find<SceneObject>("ui/widgets/choosing_frame"), thing);
  shown_->SetParent(thing, engine::Keep::LocalPose);
  shown_->MoveToFirst();
  shown_->SetActive(true);
}

}  // namespace Vantor::UI
