/*
 * Turns a key press into a click on one button. OnUpdate offers the press to its own button,
 * unless a GoldenChoice above it has something chosen, and PressIfEnter clicks if the button can
 * be pressed and no ChoosingFrame claims the press. The frame and time of the latest press are
 * shared by all buttons, which lets TakePress give a press away only once and HasJustPressed
 * report it afterwards.
 */
#include "game/ui/widgets/pressed_by_enter.h"

#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/golden_choice.h"

namespace Vantor::UI {

static constexpr std::uint64_t Never = ~0ull;
static constinit std::uint64_t pressedIn = Never;  // frame of the latest press, which is for one button only
static constinit double pressedAt = 0;  // its real time
void PressedByEnter::Forget() { pressedIn = Never; }

void PressedByEnter::OnUpdate() {
  const auto* const choice = Owner().FindInParents<GoldenChoice>();
  if (!choice || !choice->Chosen()) PressIfEnter(PartOf<Button>(Owner()));
}

bool PressedByEnter::CanPress(const Button& button) {
  const Menu* const screen = button.Owner().FindInParents<Menu>();  // null for notices above all screens
  return button.IsInteractable() && (!screen || menuFocus->First() == screen) && IsSeen(button.Owner());
}

void PressedByEnter::PressIfEnter(Button& button) {
  if (!ChoosingInput::Instance().PressTriggered() || !CanPress(button)) return;
  const auto* const frame = button.Owner().FindInParents<ChoosingFrame>();
  // TakePress stands last because it uses up the press; a button that fails an earlier test leaves
  // it for another.
  if ((!frame || !frame->UnderEnter()) && TakePress()) ui->Click(button.Owner());
}

bool PressedByEnter::TakePress() {
  // The first caller in a frame gets true, each later one in the same frame false.
  if (std::exchange(pressedIn, Time::Frame()) == Time::Frame()) return false;
  pressedAt = Time::Real();
  return true;
}

bool PressedByEnter::HasJustPressed() {
  constexpr double Hasty = 1;  // seconds in which another press is still meant for the same button
  // The test for Never makes Forget work at once, as pressedAt keeps its old time.
  return pressedIn != Never && Time::Real() < pressedAt + Hasty;
}
bool PressedByEnter::IsUnused() { return ChoosingInput::Instance().PressTriggered() && !HasJustPressed(); }

bool PressedByEnter::IsPale(const SceneObject& button) {
  constexpr float Readable = 0.5f;
  float alpha = 1;
  // Groups multiply up the parents: two of 0.7 give 0.49, which is pale already.
  for (const SceneObject* at = &button; at; at = at->Parent())
    if (const auto* const group = at->Find<CanvasGroup>()) alpha *= group->Alpha();
  return alpha <= Readable;
}

bool PressedByEnter::IsSeen(const SceneObject& button) {
  // A hit on a child, such as a label, counts for the button; anything else over its centre makes
  // it unseen.
  const SceneObject* touched = ui->Touched(Vec2(PartOf<engine::RectTransform>(button).WorldCentre()));
  while (touched && touched != &button) touched = touched->Parent();
  return touched && !IsPale(button);
}

}  // namespace Vantor::UI
