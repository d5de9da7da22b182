#include "game/ui/widgets/things_to_press.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "engine/ui/button.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

using engine::Rect, engine::ScrollView;

Rect PlaceOf(const SceneObject& thing) {
  const auto corners = PartOf<engine::RectTransform>(thing).WorldCorners();
  return {Vec2(corners[0]), Vec2(corners[2])};
}

bool Fills(const SceneObject& thing, const SceneObject& screen) {
  const Vec2 size = PlaceOf(thing).Size(), most = PlaceOf(screen).Size() * 0.9f;
  return size.x > most.x && size.y > most.y;
}

static Rect WindowOf(const ScrollView& list) { return PlaceOf(list.Content()->Parent()->Owner()); }

// Looks at the window of a list first: Touched takes long, and most things of a long list are scrolled away.
bool IsInSight(const SceneObject& thing) {
  const Vec2 middle = PlaceOf(thing).Centre();
  const auto* const list = thing.FindInParents<ScrollView>();
  if (!thing.ActiveInScene() || (list && !WindowOf(*list).Contains(middle))) return false;
  const SceneObject* touched = ui->Touched(middle);
  while (touched && touched != &thing) touched = touched->Parent();
  return touched;
}

bool IsGolden(const SceneObject& thing) {
  const auto* const golden = thing.Find<PressedByEnter>();
  return golden && golden->Enabled();
}

bool TakesPresses(const SceneObject& thing) {
  const auto* const widget = thing.Find<engine::Selectable>();
  const auto* const held = thing.Find<HoldToPressButton>();
  return thing.ActiveInScene() &&
         ((widget && widget->Enabled() && widget->Interactable()) || (held && held->CanInteract()));
}

// Panels may cover the middle of what fills the screen.
bool CanBeFramed(const SceneObject& thing, const SceneObject& screen) {
  return TakesPresses(thing) && (Fills(thing, screen) || IsInSight(thing));
}

std::vector<SceneObject*> FindThingsToPress(const SceneObject& screen) {
  std::vector<SceneObject*> things;
  for (const auto* const widget : screen.FindAllInChildren<engine::Selectable>()) {
    const auto* const slider = dynamic_cast<const engine::Slider*>(widget);
    const auto* const button = dynamic_cast<const engine::Button*>(widget);
    const bool doesNothing = (slider && slider->IsForProgress()) || (button && button->Clicked.Empty());
    if (!doesNothing) things.push_back(&widget->Owner());
  }
  for (const auto* const button : screen.FindAllInChildren<HoldToPressButton>()) things.push_back(&button->Owner());
  std::erase_if(things, [](const SceneObject* thing) { return !TakesPresses(*thing); });
  return things;
}

// What fills the screen stands for a tap beside the others, and comes after them. What costs something comes last.
SceneObject* FindStart(const SceneObject& screen, std::optional<Vec2> place) {
  const auto* const list = place ? nullptr : screen.FindInChildren<ScrollView>();
  const Rect page = list ? WindowOf(*list) : PlaceOf(screen);
  const Vec2 from = place.value_or(Vec2(glm::mix(page.Min.x, page.Max.x, 0.2f), page.Max.y));
  SceneObject* start = nullptr;
  std::tuple<bool, int, float> least;
  for (SceneObject* const thing : FindThingsToPress(screen)) {
    const Rect at = PlaceOf(*thing);
    const bool isCut = at.Max.y > page.Max.y + 1;
    const bool isBesideList = list && (isCut || thing->FindInParents<ScrollView>() != list);
    const auto* const price = thing->Find<CostsSomething>();
    const int aside = price && price->Enabled() ? 3 : Fills(*thing, screen) ? 2 : isBesideList ? 1 : 0;
    const std::tuple rank(!IsGolden(*thing), aside, glm::distance(glm::clamp(from, at.Min, at.Max), from));
    if ((start && rank >= least) || !CanBeFramed(*thing, screen)) continue;
    start = thing;
    least = rank;
  }
  return start;
}

// Left and right lead along a row, and from its end to the nearest thing about that way. Up and down lead to every row,
// and from a card to the buttons on it. A list is left only at its end.
SceneObject* FindNext(const SceneObject& screen, const SceneObject& from, Vec2 way) {
  const int along = way.x != 0 ? 0 : 1;
  const auto* const list = from.FindInParents<ScrollView>();
  const Rect start = PlaceOf(from);
  SceneObject* next = nullptr;
  std::tuple<bool, bool, float> least;
  for (SceneObject* const thing : FindThingsToPress(screen)) {
    const Rect place = PlaceOf(*thing);
    const Vec2 between = place.Centre() - start.Centre();
    const Vec2 gap = glm::max(glm::max(start.Min - place.Max, place.Min - start.Max), Vec2(0));
    const bool isOnCard = along == 1 && gap.x == 0;
    if (between[along] * way[along] <= (isOnCard ? 1 : start.Size()[along] / 2)) continue;
    if ((along == 0 && gap.y > 2 * gap.x) || Fills(*thing, screen)) continue;
    const bool leavesList = list && thing->FindInParents<ScrollView>() != list;
    const float distance = gap.y + gap.x / (along == 0 ? 1 : 2) + 0.1f * (std::abs(between.x) + std::abs(between.y));
    const std::tuple rank(along == 0 && gap.y > 0, leavesList, distance);
    if ((next && rank >= least) || ((leavesList || !list) && !IsInSight(*thing))) continue;
    next = thing;
    least = rank;
  }
  return next;
}

}  // namespace Vantor::UI
