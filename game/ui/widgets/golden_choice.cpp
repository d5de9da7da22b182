/*
 * Routes Enter to one button of the foremost popup and lets the golden slab wander to another
 * button and back. Choose swaps the slabs and remembers in usual_, chosen_ and face_ what Forget
 * needs to undo it. OnUpdate acts only when nothing is selected in the interface and this popup's
 * menu comes first. It then presses the chosen button or the only one, or goes back if there is
 * none.
 */
#include "game/ui/widgets/golden_choice.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

void GoldenChoice::Describe(TypeBuilder<GoldenChoice>& type) {
  type.Field("Golden", &GoldenChoice::Golden_).Field("Others", &GoldenChoice::Others_);
}

static Image& FaceOf(const Button& button) { return PartOf<Image>(button.Owner()); }

void GoldenChoice::OnEnable() { since_ = Time::Real(); }

void GoldenChoice::OnUpdate() {
  if (ui->Selection() || menuFocus->First() != Owner().FindInParents<Menu>()) return;
  // A chosen button that has disappeared must not take the press, so the golden slab returns
  // first.
  if (chosen_ && !chosen_->Owner().ActiveInScene()) Forget();
  if (!ChoosingInput::Instance().PressTriggered()) return;
  // Recognised by its slab, so while another button is chosen this is the chosen one.
  const Button* const golden = FindGolden();
  if (golden && !golden->IsInteractable()) return;  // the popup cannot be answered yet
  if (Button* const pressed = chosen_ ? chosen_.Get() : FindOnly()) return PressedByEnter::PressIfEnter(*pressed);
  if (!golden && !IsHasty() && Choices().empty()) menuFocus->RaiseBackPressed();
}

// In the first half second a press may have been meant for the screen below.
bool GoldenChoice::IsHasty() const {
  constexpr double Haste = 0.5;
  return Time::Real() - since_ < Haste;
}

Button* GoldenChoice::FindGolden() const {
  for (Button* const button : Owner().FindAllInChildren<Button>()) {
    const Image* const face = button->Owner().Find<Image>();
    if (face && face->Sprite() == Golden_) return button;
  }
  return nullptr;
}

// Needs a slab from Others_, so a button that is golden at the moment does not count.
bool GoldenChoice::CanBeChosen(const Button& button) const {
  const Image* const face = button.Owner().Find<Image>();
  return face && std::ranges::count(Others_, face->Sprite()) && button.IsInteractable() &&
         PressedByEnter::IsSeen(button.Owner());
}

std::vector<Button*> GoldenChoice::Choices() const {
  std::vector<Button*> all = Owner().FindAllInChildren<Button>();
  std::erase_if(all, [this](const Button* button) { return !CanBeChosen(*button); });
  return all;
}

// The popup's only button. Null if there are several, if a button has PressedByEnter, and while a press is hasty: the
// button may end the game.
Button* GoldenChoice::FindOnly() const {
  if (IsHasty() || Owner().FindInChildren<PressedByEnter>()) return nullptr;
  const std::vector<Button*> all = Choices();
  return all.size() == 1 ? all.front() : nullptr;
}

void GoldenChoice::Choose(Button& button) {
  // Restores the slabs first; otherwise FindGolden would take the previously chosen button for the
  // popup's own.
  Forget();
  usual_ = FindGolden();
  if (&button == usual_.Get()) return;
  // Others_ must not be empty here. If A is golden and B is chosen, A wears the first of Others_
  // and B turns golden, while face_ keeps B's slab for Forget.
  if (usual_) FaceOf(*usual_).SetSprite(Others_.front());
  chosen_ = &button;
  face_ = FaceOf(button).Sprite();
  FaceOf(button).SetSprite(Golden_);
}

void GoldenChoice::Forget() {
  if (chosen_) FaceOf(*chosen_).SetSprite(face_);
  if (usual_) FaceOf(*usual_).SetSprite(Golden_);
  usual_ = chosen_ = nullptr;
}

}  // namespace Vantor::UI
