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
      .Field("LateForRunner", &ChoosingFrame::LateForRunner_)
      .Field("WalksAtOnce", &ChoosingFrame::WalksAtOnce_);
}

static engine::Rect PlaceOf(const SceneObject& thing) {
  const auto corners = PartOf<engine::RectTransform>(thing).WorldCorners();
  return {Vec2(corners[0]), Vec2(corners[2])};
}

void ChoosingFrame::OnCreate() {
  ui->Pressed.Add(this, [this](Vec2 touch) {
    if (touch.x >= 0) isLed_ = false;
  });
  ui->Clicked.Add(this, [this](SceneObject& object) {
    if (object.FindInParents<ChoosingFrame>() != this || IsAsLargeAsScreen(object)) return;
    // A golden button may have become another one once it is pressed, such as one that costs gems.
    if (isLed_ || !ChoosingInput::Instance().AreUsed()) latest_ = &object;
    ChoosingInput::Instance().LastPlace = PlaceOf(object).Centre();
  });
}

void ChoosingFrame::OnEnable() { openedFrom_ = ChoosingInput::Instance().LastPlace; }

void ChoosingFrame::BeginAnew() {
  since_.reset();
  Forget();
}

void ChoosingFrame::Forget() {
  isLed_ = false;
  latest_ = nullptr;
  openedFrom_.reset();
}

// ---- what can be framed ----

// Also while the whole screen waits, such as for an answer.
static bool IsForPresses(const SceneObject& thing) {
  const auto* const widget = thing.Find<engine::Selectable>();
  const auto* const held = thing.Find<HoldToPressButton>();
  return (widget && widget->Enabled() && widget->Interactable()) || (held && held->CanInteract());
}

bool ChoosingFrame::IsInFront() const {
  const Menu* const screen = Owner().FindInParents<Menu>();  // null for the choice of perks, which lies above all
  return ActiveAndEnabled() && (!screen || menuFocus->First() == screen);
}

bool ChoosingFrame::IsAsLargeAsScreen(const SceneObject& thing) const {
  const Vec2 size = PlaceOf(thing).Size(), screen = PlaceOf(Owner()).Size() * 0.9f;
  return size.x > screen.x && size.y > screen.y;
}

static bool IsPale(const SceneObject& thing) {  // not faded in yet, or shown as done
  constexpr float Readable = 0.5f;
  float alpha = 1;
  for (const SceneObject* at = &thing; at; at = at->Parent())
    if (const auto* const group = at->Find<engine::CanvasGroup>()) alpha *= group->Alpha();
  return alpha <= Readable;
}

// Whether a tap on its middle would reach it.
static bool IsInSight(const SceneObject& thing) {
  if (!thing.ActiveInScene() || IsPale(thing)) return false;
  const SceneObject* touched = ui->Touched(PlaceOf(thing).Centre());
  while (touched && touched != &thing) touched = touched->Parent();
  return touched;
}

static bool CanBeFramed(const SceneObject& thing) { return IsForPresses(thing) && IsInSight(thing); }

SceneObject* ChoosingFrame::Framed() const {
  if (!IsInFront()) return nullptr;
  // The frame stays on what has been pressed, such as a tab that is open now.
  if (isLed_) return latest_ && IsInSight(*latest_) ? latest_.Get() : nullptr;
  return start_ && CanBeFramed(*start_) ? start_.Get() : nullptr;
}

SceneObject* ChoosingFrame::FindGolden() const {
  for (const auto* const golden : Owner().FindAllInChildren<PressedByEnter>())
    if (golden->Enabled() && CanBeFramed(golden->Owner())) return &golden->Owner();
  return nullptr;
}

// Whether there is one at all, such as one that still fades in.
bool ChoosingFrame::HasGolden() const {
  const auto all = Owner().FindAllInChildren<PressedByEnter>();
  return std::ranges::any_of(all, [](const auto* golden) { return golden->ActiveAndEnabled(); });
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
  std::erase_if(things, [this](const SceneObject* thing) {
    return !IsForPresses(*thing) || IsPale(*thing) || IsAsLargeAsScreen(*thing);
  });
  LeaveOneForEachCard(things);
  return things;
}

std::vector<SceneObject*> ChoosingFrame::ThingsInSight() const {
  std::vector<SceneObject*> things = Things();
  std::erase_if(things, [](const SceneObject* thing) { return !CanBeFramed(*thing); });
  return things;
}

// ---- the way of the frame ----

// Where the frame stands until the player leads it: around the golden button, or else where it was last on this screen,
// or else around the tab by which the player has come, or else where the page begins. A screen that appears by itself
// during a run has only the first two.
SceneObject* ChoosingFrame::FindStart() const {
  if (SceneObject* const golden = FindGolden()) return IsAsLargeAsScreen(*golden) ? nullptr : golden;
  if (latest_ && CanBeFramed(*latest_)) return latest_.Get();
  if (!openedFrom_ || LateForRunner_ > 0) return nullptr;
  SceneObject* const tab = FindNearest(*openedFrom_);
  const bool isThere = tab && glm::distance(PlaceOf(*tab).Centre(), *openedFrom_) < 1;
  return isThere ? tab : FindFirst();
}

// The first thing that is read in the page's list, or the middle one if the list is scrolled, as a list of levels shows
// the player's own there.
SceneObject* ChoosingFrame::FindFirst() const {
  const auto* const list = Owner().FindInChildren<ScrollView>();
  if (!list) return FindNearest(PlaceOf(Owner()).Centre());
  const engine::Rect seen = PlaceOf(list->Content()->Parent()->Owner());
  const bool isAtTop = PlaceOf(list->Content()->Owner()).Max.y < seen.Max.y + 1;
  const auto order = [&](const SceneObject* thing) {
    const Vec2 at = PlaceOf(*thing).Centre();
    return isAtTop ? std::pair(-RoundToInt(at.y), RoundToInt(at.x))
                   : std::pair(RoundToInt(std::abs(at.y - seen.Centre().y)), 0);
  };
  std::vector<SceneObject*> things = ThingsInSight();
  std::erase_if(things, [list](const SceneObject* thing) { return thing->FindInParents<ScrollView>() != list; });
  return things.empty() ? nullptr : *std::ranges::min_element(things, {}, order);
}

SceneObject* ChoosingFrame::FindNearest(Vec2 place) const {
  const std::vector<SceneObject*> things = ThingsInSight();
  const auto away = [place](const SceneObject* thing) { return glm::distance(PlaceOf(*thing).Centre(), place); };
  return things.empty() ? nullptr : *std::ranges::min_element(things, {}, away);
}

// Where there is no place to start from, what lies nearest to the last place of the frame is framed. Returns false if
// nothing can be framed.
bool ChoosingFrame::BringFrame() {
  SceneObject* const start = FindStart();
  SceneObject* const framed = start ? start : FindNearest(ChoosingInput::Instance().LastPlace);
  if (framed) Frame(*framed);
  return framed;
}

// How far `to` lies from `from` in a direction; less than 0 if it lies elsewhere. Distance to the side counts double,
// so that the thing straight ahead wins. Up and down lead to every row of a list and out of it, however far aside its
// button lies, and so it counts less there.
static float DistanceAlong(Vec2 way, const engine::Rect& from, const engine::Rect& to, bool isInList) {
  const int axis = way.x != 0 ? 0 : 1, other = 1 - axis;
  const Vec2 between = to.Centre() - from.Centre();
  const float least = std::min(from.Size()[axis], to.Size()[axis]) * 0.3f;
  const auto gap = [&](int i) { return std::max({from.Min[i] - to.Max[i], to.Min[i] - from.Max[i], 0.f}); };
  const float ahead = between[axis] * way[axis];
  if (ahead <= std::max(least, 1.f)) return -1;
  const bool leadsToRows = isInList && axis == 1;
  if (gap(other) > 2 * ahead && !leadsToRows) return -1;
  return gap(axis) + (leadsToRows ? 1 : 2) * gap(other) + 0.1f * (std::abs(between.x) + std::abs(between.y));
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

// The nearest thing in that direction. To the side, what lies at the same height comes first, and rows such as the tabs
// are neither entered nor left for another height. Else a list comes first, with all that is scrolled out of sight. A
// card is reached by its widest button, the others on it from there.
SceneObject* ChoosingFrame::FindNext(const SceneObject& from, Vec2 way) const {
  const std::vector<SceneObject*> things = Things();
  if (way.x != 0)
    if (SceneObject* const other = FindOnCard(things, from, way)) return other;
  const engine::Rect start = PlaceOf(CardOf(from));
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
  SceneObject* const framed = Framed();
  SceneObject* const from = framed ? framed : FindStart();
  if (!from) return BringFrame();
  SceneObject* next = FindNext(*from, way);
  if (way == -cameBy_ && cameFrom_ && CanBeFramed(*cameFrom_)) next = cameFrom_.Get();
  if (auto* const slider = way.x != 0 ? from->Find<Slider>() : nullptr) {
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
  if (!next && !framed) next = from;
  if (next) {
    cameFrom_ = from;
    cameBy_ = way;
    Frame(*next);
  } else if (auto* const list = Owner().FindInChildren<ScrollView>()) {
    list->Scroll(way);  // to the texts beyond the last button
  }
  return next;
}

void ChoosingFrame::Frame(SceneObject& thing) {
  isLed_ = true;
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
  if (HasGolden()) isLed_ = false;
}

bool ChoosingFrame::SteeringIsForRunner() const {
  return !since_ || ChoosingInput::Instance().SteeringBeganAt() < *since_ + LateForRunner_;
}

static bool HasPopup(const SceneObject& screen) {
  const auto entrances = screen.FindAllInChildren<engine::Entrance>();
  return std::ranges::any_of(entrances, [](const auto* e) { return e->Style() == engine::EntranceStyle::Popup; });
}

void ChoosingFrame::PressByKeys() {
  const ChoosingInput& keys = ChoosingInput::Instance();
  const bool isHasty = keys.PressesGoOnSince(*since_);
  constexpr double Unread = 0.4;  // seconds; an earlier press was meant for the screen below
  if (Time::Real() - *since_ < Unread) return;
  if (LateForRunner_ > 0 && keys.PressOrJumpTriggered() && SteeringIsForRunner()) return;
  SceneObject* const meant = Framed();
  // If Enter has closed a page, a hasty second press meant that page, and must not start a run.
  if (isHasty && latest_ && latest_ != meant && CanBeFramed(*latest_)) return;
  if (meant && !meant->Find<Slider>()) return Press(*meant);
  if (SceneObject* const golden = FindGolden()) return Press(*golden);
  if (meant || isHasty || LeavesDirections_ || ui->Selection()) return;
  const std::vector<SceneObject*> things = ThingsInSight();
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

void ChoosingFrame::Press(SceneObject& thing) {
  openedFrom_.reset();  // if the thing goes, the frame must not move to another one in its place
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
  if (isLed_ && !(latest_ && latest_->ActiveInScene())) Forget();  // as after a ware is sold out
  if (!isLed_ && Time::Real() >= looksAt_) {
    constexpr double BetweenLooks = 0.1;  // seconds
    looksAt_ = Time::Real() + BetweenLooks;
    const bool isWanted = since_ && !LeavesDirections_ && ChoosingInput::Instance().AreUsed();
    start_ = isWanted ? FindStart() : nullptr;
  }
  SceneObject* const framed = Framed();
  if (framed) ChoosingInput::Instance().LastPlace = PlaceOf(*framed).Centre();
  Show(framed);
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
