#include "game/ui/widgets/things_to_press.h"

#include <algorithm>
#include <cmath>
#include <compare>
#include <functional>
#include <optional>
#include <set>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/text/numbers.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/interface.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/cannot_be_undone.h"
#include "game/ui/widgets/fitting_grid.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/leads_to_buttons.h"
#include "game/ui/widgets/look_ready.h"
#include "game/ui/widgets/marks_open_tab.h"
#include "game/ui/widgets/only_explains.h"
#include "game/ui/widgets/page_layout.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

using engine::Rect, engine::ScrollView;
using Things = std::vector<SceneObject*>;

Rect PlaceOf(const SceneObject& thing) {
  const auto corners = PartOf<engine::RectTransform>(thing).WorldCorners();
  return {Vec2(corners[0]), Vec2(corners[2])};
}

bool Fills(const SceneObject& thing, const SceneObject& screen) {
  const Vec2 size = PlaceOf(thing).Size(), most = PlaceOf(screen).Size() * 0.9f;
  return size.x > most.x && size.y > most.y;
}

// ---- what can be pressed ----

// True also while the whole screen waits, such as for an answer.
static bool IsForPresses(const SceneObject& thing) {
  const auto* const widget = thing.Find<engine::Selectable>();
  const auto* const held = thing.Find<HoldToPressButton>();
  return (widget && widget->Enabled() && widget->Interactable()) || (held && held->CanInteract());
}

static bool IsPale(const SceneObject& thing) {  // not faded in yet, or shown as done
  constexpr float Readable = 0.5f;
  float alpha = 1;
  for (const SceneObject* at = &thing; at; at = at->Parent())
    if (const auto* const group = at->Find<engine::CanvasGroup>()) alpha *= group->Alpha();
  return alpha <= Readable;
}

static bool IsTouchedAt(const SceneObject& thing, Vec2 place) {
  const SceneObject* touched = ui->Touched(place);
  while (touched && touched != &thing) touched = touched->Parent();
  return touched;
}

bool IsInSight(const SceneObject& thing) {
  return thing.ActiveInScene() && !IsPale(thing) && IsTouchedAt(thing, PlaceOf(thing).Centre());
}

bool IsCutOff(const SceneObject& thing) {
  const Rect place = PlaceOf(thing);
  const Vec2 middle = place.Centre(), nearEdge(0, place.Size().y * 0.45f);
  return !IsTouchedAt(thing, middle - nearEdge) || !IsTouchedAt(thing, middle + nearEdge);
}

bool IsGolden(const SceneObject& thing) {
  const auto* const golden = thing.Find<PressedByEnter>();
  return golden && golden->Enabled();
}

bool CanBeUndone(const SceneObject& thing) {
  const auto* const marked = thing.Find<CannotBeUndone>();
  return !marked || !marked->Enabled();
}

bool IsFinal(const SceneObject& thing) { return !CanBeUndone(thing) && LooksReady(thing); }

bool CanBeFramed(const SceneObject& thing) { return IsForPresses(thing) && IsInSight(thing); }

// Where a card that can be pressed holds buttons, only the card is left, or only the buttons if it has OnlyExplains.
static void LeaveOneForEachCard(Things& things) {
  const std::set<const SceneObject*> all(things.begin(), things.end());
  std::set<const SceneObject*> lesser;
  for (const SceneObject* const thing : things)
    for (const SceneObject* card = thing->Parent(); card; card = card->Parent())
      if (all.contains(card)) lesser.insert(card->Find<OnlyExplains>() ? card : thing);
  std::erase_if(things, [&lesser](const SceneObject* thing) { return lesser.contains(thing); });
}

Things FindThingsToPress(const SceneObject& screen) {
  Things things;
  for (const auto* const widget : screen.FindAllInChildren<engine::Selectable>()) {
    const auto* const slider = dynamic_cast<const engine::Slider*>(widget);
    const auto* const button = dynamic_cast<const engine::Button*>(widget);
    const bool doesNothing = (slider && slider->IsForProgress()) || (button && button->Clicked.Empty());
    if (!doesNothing) things.push_back(&widget->Owner());
  }
  for (const auto* const button : screen.FindAllInChildren<HoldToPressButton>()) things.push_back(&button->Owner());
  std::erase_if(things, [&screen](const SceneObject* thing) {
    return !IsForPresses(*thing) || IsPale(*thing) || Fills(*thing, screen);
  });
  LeaveOneForEachCard(things);
  return things;
}

Things FindThingsInSight(const SceneObject& screen) {
  Things things = FindThingsToPress(screen);
  std::erase_if(things, [](const SceneObject* thing) { return !CanBeFramed(*thing); });
  return things;
}

// ---- what lies where ----

template <class Order>
static SceneObject* FindLeast(const Things& things, Order order) {
  return things.empty() ? nullptr : *std::ranges::min_element(things, {}, order);
}

// Among hundreds of things it takes long to ask each one whether it is in sight, so that only the least ones are asked.
template <class Order>
static SceneObject* FindLeastInSight(Things things, Order order) {
  const auto freeFirst = [&order](const SceneObject* thing) {
    const bool onlyExplains = thing->Find<OnlyExplains>();  // such as a gift that can't be taken yet
    return std::tuple(!CanBeUndone(*thing), !LooksReady(*thing), onlyExplains, order(thing));
  };
  while (!things.empty()) {
    const auto least = std::ranges::min_element(things, {}, freeFirst);
    if (CanBeFramed(**least)) return *least;
    things.erase(least);
  }
  return nullptr;
}

// The card whose buttons are framed in its place, or the thing itself.
static const SceneObject& CardOf(const SceneObject& thing) {
  const auto* const card = thing.FindInParents<OnlyExplains>();
  return card ? card->Owner() : thing;
}

// Null if the thing stands in no row or grid. The body of a perk's card has the card between itself and the row.
static const SceneObject* RowOf(const SceneObject& thing) {
  const SceneObject* const parent = CardOf(thing).Parent();
  const SceneObject* const above = parent ? parent->Parent() : nullptr;
  for (const SceneObject* const row : {parent, above})
    if (row && (row->Find<engine::HorizontalLayout>() || row->Find<engine::GridLayout>() || row->Find<FittingGrid>()))
      return row;
  return nullptr;
}

// The open tab beside a tab; null for other things.
static SceneObject* FindOpenTab(const SceneObject& thing) {
  const SceneObject* const row = RowOf(thing);
  const auto* const open = row ? row->FindInChildren<MarksOpenTab>() : nullptr;
  return open ? open->Owner().Parent() : nullptr;
}

static bool IsIn(const ScrollView* list, const SceneObject& thing) {
  return list && thing.FindInParents<ScrollView>() == list;
}

// In the page's list, or else beside it, without tabs: a popup may lie over the list, or all in it may cost something.
template <class Order>
static SceneObject* FindLeastOnPage(const SceneObject& screen, Order order) {
  const auto* const list = screen.FindInChildren<ScrollView>();
  const auto isListed = [list](const SceneObject* thing) { return IsIn(list, *thing); };
  Things listed = FindThingsToPress(screen), others = listed;
  std::erase_if(listed, std::not_fn(isListed));
  SceneObject* const least = FindLeastInSight(std::move(listed), order);
  if (least && CanBeUndone(*least)) return least;
  std::erase_if(others, [&](const SceneObject* thing) { return isListed(thing) || FindOpenTab(*thing); });
  SceneObject* const beside = FindLeastInSight(std::move(others), order);
  return beside && (!least || CanBeUndone(*beside)) ? beside : least;
}

SceneObject* FindNearest(const SceneObject& screen, Vec2 place) {
  return FindLeastOnPage(screen, [place](const SceneObject* thing) {
    const Rect at = PlaceOf(*thing);
    return glm::distance(glm::clamp(place, at.Min, at.Max), place);
  });
}

SceneObject* CardInPlaceOf(SceneObject* thing) {
  auto* const card = thing && !IsGolden(*thing) ? thing->FindInParents<OnlyExplains>() : nullptr;
  const bool isWare = card && card->Owner().Find<engine::Button>() && IsForPresses(card->Owner());
  return isWare ? &card->Owner() : thing;
}

// The upper left thing of the page's list, or the middle one if the list is scrolled, as a list of levels shows the
// player's own there.
SceneObject* FindFirst(const SceneObject& screen) {
  const auto* const list = screen.FindInChildren<ScrollView>();
  if (!list) return FindNearest(screen, PlaceOf(screen).Centre());
  const Rect window = PlaceOf(list->Content()->Parent()->Owner());
  const bool isAtTop = PlaceOf(list->Content()->Owner()).Max.y < window.Max.y + 1;
  SceneObject* const first = FindLeastOnPage(screen, [&](const SceneObject* thing) {
    const Vec2 at = PlaceOf(*thing).Centre();
    return isAtTop ? std::pair(-RoundToInt(at.y), RoundToInt(at.x))
                   : std::pair(RoundToInt(std::abs(at.y - window.Centre().y)), 0);
  });
  SceneObject* const card = CardInPlaceOf(first);
  return card && IsInSight(*card) ? card : first;
}

// The golden button comes first, or else what the list begins with.
SceneObject* FindFirstBehindTab(const SceneObject& screen, const SceneObject& tab) {
  if (FindOpenTab(tab) != &tab) return nullptr;
  const SceneObject* const shelf = tab.FindInChildren<MarksOpenTab>()->Shelf.Get();
  const auto* const list = screen.FindInChildren<ScrollView>();
  Things things = FindThingsToPress(shelf ? *shelf : screen);
  std::erase_if(things, [list](const SceneObject* thing) {
    return FindOpenTab(*thing) || !(IsGolden(*thing) || IsIn(list, *thing));
  });
  SceneObject* const first = CardInPlaceOf(FindLeast(things, [](const SceneObject* thing) {
    const Vec2 at = PlaceOf(*thing).Centre();
    return std::tuple(!IsGolden(*thing), -RoundToInt(at.y), RoundToInt(at.x));
  }));
  return first && (IsGolden(*first) || CanBeUndone(*first)) ? first : FindFirst(screen);
}

bool LieBeside(const Rect& a, const Rect& b) {
  return std::min(a.Max.y, b.Max.y) - std::max(a.Min.y, b.Min.y) > std::min(a.Size().y, b.Size().y) / 3;
}

static bool LieBelowEachOther(const Rect& a, const Rect& b) { return a.Min.x < b.Max.x && b.Min.x < a.Max.x; }

// Distance between the edges along an axis; 0 where they overlap.
static float GapBetween(const Rect& a, const Rect& b, int axis) {
  return std::max({a.Min[axis] - b.Max[axis], b.Min[axis] - a.Max[axis], 0.f});
}

// How far `to` lies from `from` in a direction; less than 0 if it lies elsewhere. The distance to the side counts
// double, so that the thing straight ahead wins. Up and down lead to every row of a list and out of it, however far
// aside the button of a row lies, and so that distance counts less there.
static float DistanceAlong(Vec2 way, const Rect& from, const Rect& to, bool isInList) {
  const int axis = way.x != 0 ? 0 : 1;
  const Vec2 between = to.Centre() - from.Centre();
  const float ahead = between[axis] * way[axis];
  const float least = std::min(from.Size()[axis], to.Size()[axis]) * 0.3f;
  if (ahead <= std::max(least, 1.f)) return -1;
  const float aside = GapBetween(from, to, 1 - axis);
  const bool leadsToRows = isInList && axis == 1;
  if (aside > 3 * ahead && !leadsToRows) return -1;
  return GapBetween(from, to, axis) + (leadsToRows ? 1 : 2) * aside +
         0.1f * (std::abs(between.x) + std::abs(between.y));
}

// The next button on the same card, if it lies more in that direction than aside.
static SceneObject* FindOnCard(Things things, const SceneObject& from, Vec2 way) {
  const auto ahead = [&](const SceneObject* thing) {
    const Vec2 between = PlaceOf(*thing).Centre() - PlaceOf(from).Centre();
    const float along = glm::dot(between, way);
    return along > glm::length(between) * 0.7f ? along : 0;
  };
  std::erase_if(things, [&](const SceneObject* thing) { return &CardOf(*thing) != &CardOf(from) || ahead(thing) < 1; });
  return FindLeast(things, ahead);
}

// Whether it stands beside others, as the tabs do.
static bool IsInRow(const Things& things, const SceneObject& thing) {
  const SceneObject* const row = RowOf(thing);
  return row && std::ranges::any_of(things, [&](const auto* other) { return other != &thing && RowOf(*other) == row; });
}

// The line of a list that holds the thing, or outside lists the thing itself.
static Rect PlaceInColumn(const SceneObject& thing) {
  const SceneObject& card = CardOf(thing);
  const auto* const list = card.FindInParents<ScrollView>();
  for (const SceneObject* line = &card; list && line; line = line->Parent())
    if (line->Parent() == &list->Content()->Owner()) return PlaceOf(*line);
  return PlaceOf(card);
}

// Whether up or down lead to one of the others before the place.
static bool LiesBehind(const std::vector<Rect>& others, const Rect& place, Vec2 way) {
  return std::ranges::any_of(
      others, [&](const Rect& other) { return way.y < 0 ? place.Max.y < other.Min.y : place.Min.y > other.Max.y; });
}

// For up and down where nothing else lies ahead, such as to a button in a corner. Only a row leads across the screen:
// what lies above one of its ends lies above all of it.
static SceneObject* FindFarAside(Things things, const Rect& from, bool isInRow, Vec2 way) {
  const float reach = ui->ScreenSize().x * (isInRow ? 1 : 0.3f);
  const auto gap = [&](const SceneObject* thing) {
    const Rect place = PlaceOf(*thing);
    return way.y < 0 ? from.Min.y - place.Max.y : place.Min.y - from.Max.y;
  };
  std::erase_if(things, [&](const SceneObject* thing) {
    return gap(thing) < 0 || GapBetween(from, PlaceOf(*thing), 0) > reach || !CanBeFramed(*thing);
  });
  return FindLeast(things, gap);
}

// The thing with the least rank that the frame can go to, with all that is scrolled out of sight in the list. Things
// without a rank are left out; of two equals the first wins.
template <class RankOf>
static SceneObject* FindLeastAhead(const Things& things, const ScrollView* list, RankOf rankOf) {
  SceneObject* next = nullptr;
  std::invoke_result_t<RankOf, const SceneObject&> least;
  for (SceneObject* const thing : things) {
    const auto rank = rankOf(*thing);
    if (!rank || (next && rank >= least)) continue;
    if (!IsIn(list, *thing) && !CanBeFramed(*thing)) continue;
    next = thing;
    least = rank;
  }
  return next;
}

struct RankBeside {  // the first field that differs decides, and less is better
  bool ChangesHeight, LeavesRow, LeavesList;
  int Distance, MinusWidth;  // pixels
  auto operator<=>(const RankBeside&) const = default;
};

// Neither rows nor lists are entered or left for another height, and no column.
static SceneObject* FindBeside(const Things& things, const SceneObject& from, Vec2 way) {
  const Rect start = PlaceOf(CardOf(from));
  const auto* const list = from.FindInParents<ScrollView>();
  const SceneObject* const row = RowOf(from);
  const auto isOutOfReach = [&](const SceneObject& thing) {
    return LieBelowEachOther(PlaceInColumn(from), PlaceInColumn(thing)) || thing.FindInParents<ScrollView>() != list ||
           IsInRow(things, from) || IsInRow(things, thing);
  };
  return FindLeastAhead(things, list, [&](const SceneObject& thing) -> std::optional<RankBeside> {
    const Rect place = PlaceOf(CardOf(thing));
    const float distance = DistanceAlong(way, start, place, list || thing.FindInParents<ScrollView>());
    const bool changesHeight = !LieBeside(start, place);
    if (distance < 0 || (changesHeight && isOutOfReach(thing))) return {};
    return RankBeside{.ChangesHeight = changesHeight,
                      .LeavesRow = row && RowOf(thing) != row,
                      .LeavesList = !IsIn(list, thing),
                      .Distance = RoundToInt(distance),
                      .MinusWidth = -RoundToInt(PlaceOf(thing).Size().x)};
  });
}

struct RankAboveOrBelow {  // the first field that differs decides, and less is better
  bool LeavesList;
  bool SkipsButton;  // a button outside lists lies before it
  bool IsNotGolden;  // only for a chosen piece in a list, from which down leads to its buttons
  bool SkipsRow;  // it only explains something, and another thing of the list lies before it
  int Distance, MinusWidth;  // pixels
  auto operator<=>(const RankAboveOrBelow&) const = default;
};

// Of tabs, the open one is reached.
static SceneObject* FindAboveOrBelow(const Things& things, const SceneObject& from, Vec2 way) {
  Rect start = PlaceOf(CardOf(from));
  start.Min.x = PlaceOf(from).Min.x;  // straight on from a button at the end of a wide card
  start.Max.x = PlaceOf(from).Max.x;
  const auto* const list = from.FindInParents<ScrollView>();
  const auto* const chosen = from.Find<LeadsToButtons>();
  const bool leavesList = way.y < 0 && chosen && chosen->Enabled();
  std::vector<Rect> outsideLists, inList;
  for (const SceneObject* const thing : things) {
    const auto* const itsList = thing->FindInParents<ScrollView>();
    if ((itsList && itsList != list) || DistanceAlong(way, start, PlaceOf(*thing), list) < 0) continue;
    if (itsList) inList.push_back(PlaceOf(*thing));
    if (!itsList && CanBeFramed(*thing)) outsideLists.push_back(PlaceOf(*thing));
  }
  SceneObject* next = FindLeastAhead(things, list, [&](const SceneObject& thing) -> std::optional<RankAboveOrBelow> {
    const Rect place = PlaceOf(CardOf(thing));
    const auto* const itsList = thing.FindInParents<ScrollView>();
    const float distance = DistanceAlong(way, start, place, list || itsList);
    if (distance < 0 || (leavesList && itsList == list)) return {};
    return RankAboveOrBelow{.LeavesList = !IsIn(list, thing),
                            .SkipsButton = LiesBehind(outsideLists, place, way),
                            .IsNotGolden = leavesList && !IsGolden(thing),
                            .SkipsRow = thing.Find<OnlyExplains>() && LiesBehind(inList, place, way),
                            .Distance = RoundToInt(distance),
                            .MinusWidth = -RoundToInt(PlaceOf(thing).Size().x)};
  });
  if (!next) next = FindFarAside(things, start, IsInRow(things, from), way);
  SceneObject* const openTab = next ? FindOpenTab(*next) : nullptr;
  return openTab ? openTab : next;
}

// The nearest thing in that direction. A ware is reached by its card, other cards by their widest button, and the other
// buttons on a card from there.
SceneObject* FindNext(const SceneObject& screen, const SceneObject& from, Vec2 way) {
  const Things things = FindThingsToPress(screen);
  if (SceneObject* const other = FindOnCard(things, from, way)) return other;
  return CardInPlaceOf(way.x != 0 ? FindBeside(things, from, way) : FindAboveOrBelow(things, from, way));
}

// What lies on the same card comes first, such as a ware's price, and then what lies in the same column.
SceneObject* FindOnWayBack(const SceneObject& from, SceneObject* next, SceneObject& previous) {
  const auto isOnCard = [&from](const SceneObject& thing) { return &CardOf(thing) == &CardOf(from); };
  if (isOnCard(previous)) return &previous;
  // A row is no column: from a tab up to "Run", down leads back to that tab.
  const auto isInColumn = [&from](const SceneObject& thing) {
    return !RowOf(thing) && LieBelowEachOther(PlaceOf(from), PlaceOf(thing));
  };
  const bool leadsOn = next && (isOnCard(*next) || (isInColumn(*next) && !isInColumn(previous)));
  return leadsOn ? next : CardInPlaceOf(&previous);
}

// The row of a column, or the card of a grid, on which the thing lies.
static const SceneObject& PartOfStack(const SceneObject& thing) {
  const SceneObject* part = &CardOf(thing);
  const auto isStack = [](const SceneObject& holder) {
    return holder.Find<engine::VerticalLayout>() || holder.Find<engine::GridLayout>() || holder.Find<FittingGrid>() ||
           holder.Find<PageLayout>();
  };
  while (part->Parent() && !isStack(*part->Parent())) part = part->Parent();
  return *part;
}

std::optional<Rect> FindRowOnUpperEdge(const ScrollView& list, const SceneObject& framed) {
  const float edge = PlaceOf(list.Content()->Parent()->Owner()).Max.y;
  const Rect column = PlaceOf(framed);
  for (const SceneObject* const thing : FindThingsToPress(list.Content()->Owner())) {
    const Rect row = PlaceOf(PartOfStack(*thing));
    const bool isAbove = row.Min.x < column.Max.x && row.Max.x > column.Min.x;
    if (isAbove && row.Min.y < edge - 1 && row.Max.y > edge + 1) return row;
  }
  return std::nullopt;
}

// Whether a touch on its middle reaches the part, or what it lies on.
static bool IsUncovered(const engine::RectTransform& part) {
  const SceneObject* const touched = ui->Touched(PlaceOf(part.Owner()).Centre());
  const auto liesIn = [](const SceneObject* inner, const SceneObject* outer) {
    while (inner && inner != outer) inner = inner->Parent();
    return inner;
  };
  return !touched || liesIn(touched, &part.Owner()) || liesIn(&part.Owner(), touched);
}

ScrollView* FindListThatGoesOn(const SceneObject& screen, Vec2 way) {
  auto* const list = screen.FindInChildren<ScrollView>();
  if (!list || way.y == 0) return nullptr;
  const engine::RectTransform& window = *list->Content()->Parent();
  const Rect all = PlaceOf(list->Content()->Owner()), seen = PlaceOf(window.Owner());
  const bool goesOn = way.y < 0 ? all.Min.y < seen.Min.y - 1 : all.Max.y > seen.Max.y + 1;
  return goesOn && IsUncovered(window) ? list : nullptr;
}

ScrollView* FindTextThatGoesOn(const SceneObject& screen, Vec2 way) {
  ScrollView* const list = FindListThatGoesOn(screen, way);
  if (!list) return nullptr;
  const auto isSeenThere = [list](const SceneObject* thing) { return IsIn(list, *thing) && CanBeFramed(*thing); };
  return std::ranges::none_of(FindThingsToPress(screen), isSeenThere) ? list : nullptr;
}

}  // namespace Vantor::UI
