#include "game/ui/widgets/golden_choice.h"

#include <algorithm>
#include <limits>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

void GoldenChoice::Describe(TypeBuilder<GoldenChoice>& type) {
  type.Field("Golden", &GoldenChoice::Golden_)
      .Field("Others", &GoldenChoice::Others_)
      .Field("ComesWhileRunning", &GoldenChoice::ComesWhileRunning_);
}

static Image& FaceOf(const Button& button) { return PartOf<Image>(button.Owner()); }

void GoldenChoice::OnEnable() {
  since_ = Time::Real();
  directions_.Begin(ComesWhileRunning_ ? PopupDirections::LateForRunner : 0);
}

void GoldenChoice::OnUpdate() {
  if (ui->Selection() || menuFocus->First() != Owner().FindInParents<Menu>()) return;
  if (chosen_ && !chosen_->Owner().ActiveInScene()) Forget();
  const Button* const golden = FindGolden();
  if (golden && !golden->IsInteractable()) return;  // the popup cannot be answered yet
  if (const Vec2 direction = directions_.Triggered(); direction != Vec2(0)) {
    const std::vector<Button*> all = Choices();
    Button* const first = all.empty() ? nullptr : all.front();
    if (Button* const next = golden ? FindNext(*golden, Vec3(direction, 0)) : first) Choose(*next);
  }
  if (!ChoosingInput::Instance().PressTriggered()) return;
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

bool GoldenChoice::CanBeChosen(const Button& button) const {
  const Image* const face = button.Owner().Find<Image>();
  return face && std::ranges::count(Others_, face->Sprite()) && button.IsInteractable() &&
         PressedByEnter::IsSeen(button);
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

// The nearest button in that direction. Distance to the side counts double, so that the button straight ahead wins.
Button* GoldenChoice::FindNext(const Button& from, Vec3 direction) const {
  const auto placeOf = [](const Button& button) { return PartOf<engine::RectTransform>(button.Owner()).WorldCentre(); };
  Button* next = nullptr;
  float nearest = std::numeric_limits<float>::max();
  for (Button* const button : Choices()) {
    const Vec3 way = placeOf(*button) - placeOf(from);
    const float ahead = Dot(way, direction), aside = Length(way - direction * ahead);
    if (ahead > 1 && ahead + 2 * aside < nearest) {
      nearest = ahead + 2 * aside;
      next = button;
    }
  }
  return next;
}

void GoldenChoice::Choose(Button& button) {
  Forget();
  usual_ = FindGolden();
  if (&button == usual_.Get()) return;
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
