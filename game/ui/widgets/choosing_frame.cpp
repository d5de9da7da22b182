#include "game/ui/widgets/choosing_frame.h"

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/interface.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/menus/menu.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::UI {

using engine::ScrollView;

void ChoosingFrame::Describe(TypeBuilder<ChoosingFrame>& type) {
  type.Field("WaitsForRest", &ChoosingFrame::WaitsForRest_);
}

// Whether the screen is in front and can be answered.
bool ChoosingFrame::HasKeys() const {
  const Menu* const screen = Owner().FindInParents<Menu>();  // null for the choice of perks, which lies above all
  const auto* const group = Owner().Find<engine::CanvasGroup>();
  return (!screen || menuFocus->First() == screen) && (!group || group->Interactable());
}

SceneObject* ChoosingFrame::Framed() const { return picture_ && picture_->ActiveInScene() ? framed_.Get() : nullptr; }

void ChoosingFrame::Frame(SceneObject& thing) {
  if (auto* const list = thing.FindInParents<ScrollView>()) list->BringToMiddle(PlaceOf(thing).Centre());
  Choose(thing);
}

void ChoosingFrame::Choose(SceneObject& thing) {
  framed_ = &thing;
  place_ = PlaceOf(thing).Centre();
  isLed_ = true;
}

void ChoosingFrame::BeginAnew() {
  framed_ = nullptr;
  covered_.clear();
  place_.reset();
}

bool ChoosingFrame::IsThere() const { return framed_ && CanBeFramed(*framed_, Owner()); }

// It begins at something in sight, or returns there, so that a list stays where the player has left it.
void ChoosingFrame::LookForStart() {
  std::erase_if(covered_, [](const Ref<SceneObject>& thing) { return !thing || !TakesPresses(*thing); });
  if (!covered_.empty() && CanBeFramed(*covered_.back(), Owner())) {
    Choose(*covered_.back());
    return covered_.pop_back();
  }
  if (isLed_ && framed_ && TakesPresses(*framed_)) {  // what has come over it begins like a new page
    covered_.push_back(framed_);
    place_.reset();
  }
  isLed_ = false;
  if (SceneObject* const start = FindStart(Owner(), place_)) framed_ = start;
}

// ---- keys ----

void ChoosingFrame::OnUpdate() {
  const ChoosingInput& keys = ChoosingInput::Instance();
  if (!keys.PressHeld()) LetGo();
  constexpr double Rest = 0.6;  // seconds; longer than between two jumps
  if (Time::Real() - keys.LastPressAt() > Rest) hasRested_ = true;
  if (ui->Selection() || !HasKeys()) return;  // a text field hears the keys itself
  if (keys.BackTriggered()) return menuFocus->RaiseBackPressed();
  if (WaitsForRest_ && !hasRested_) return;  // the player still steers the runner
  if (keys.PressTriggered()) return Press();  // which may close the screen
  if (const Vec2 way = keys.Direction(); way != Vec2(0)) Walk(way);
}

// While the frame is on a slider, or not seen, the golden button is pressed.
void ChoosingFrame::Press() {
  const bool isChosen = framed_ && !framed_->Find<engine::Slider>();
  SceneObject* const pressed = isChosen ? framed_.Get() : FindStart(Owner(), place_);
  if (!pressed || !CanBeFramed(*pressed, Owner()) || !(isChosen || IsGolden(*pressed))) return;
  place_ = PlaceOf(*pressed).Centre();
  isLed_ = !Fills(*pressed, Owner());
  held_ = pressed->Find<HoldToPressButton>();
  held_ ? held_->OnPointerDown({}) : ui->Click(*pressed);
}

void ChoosingFrame::LetGo() {
  if (held_) held_->OnPointerUp({});
  held_ = nullptr;
}

// Whether the frame would pass a list in which it finds nothing to press.
static bool LeadsOver(const ScrollView& list, const SceneObject& from, const SceneObject& to, Vec2 way) {
  const Vec2 middle = PlaceOf(list.Owner()).Centre();
  const bool isBetween =
      glm::dot(middle - PlaceOf(from).Centre(), way) > 0 && glm::dot(PlaceOf(to).Centre() - middle, way) > 0;
  return isBetween && !from.FindInParents<ScrollView>() && !to.FindInParents<ScrollView>();
}

void ChoosingFrame::Walk(Vec2 way) {
  ui->Pressed(Vec2(-1));  // hides a tooltip, as a touch beside it does
  const bool isSeen{framed_};
  if (!IsThere()) LookForStart();
  if (!isSeen || !framed_) return;
  if (auto* const slider = way.x != 0 ? framed_->Find<engine::Slider>() : nullptr)
    return slider->Step(static_cast<int>(way.x));
  SceneObject* const next = FindNext(Owner(), *framed_, way);
  auto* const texts = Owner().FindInChildren<ScrollView>();
  const bool areRead = texts && IsInSight(texts->Owner()) && (!next || LeadsOver(*texts, *framed_, *next, way));
  if (areRead && texts->GoesOn(way)) return texts->Scroll(way);
  if (next) Frame(*next);
}

// ---- the picture ----

void ChoosingFrame::OnLateUpdate() {
  if (!ChoosingInput::Instance().AreUsed()) BeginAnew();
  const bool hasKeys = ChoosingInput::Instance().AreUsed() && HasKeys();
  if (hasKeys && !(isLed_ && IsThere())) LookForStart();
  if (!hasKeys || !IsThere() || Fills(*framed_, Owner())) {
    if (picture_) picture_->SetActive(false);
    return;
  }
  if (!picture_) picture_ = &Instantiate(assets->Get<SceneObject>("ui/widgets/choosing_frame"));
  if (picture_->Parent() != framed_) {
    picture_->SetParent(framed_.Get(), engine::Keep::LocalPose);
    picture_->SetSiblingIndex(1);  // above what marks an open tab, below texts and signs
  }
  picture_->SetActive(true);
}

void ChoosingFrame::OnDisable() {
  LetGo();
  hasRested_ = false;
  if (picture_) picture_->SetActive(false);
}

}  // namespace Vantor::UI
