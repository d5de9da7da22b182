/*
 * Shows a bubble with a title, a description and a picture beside a place on the screen, and hides
 * it at the next touch or the back key. Show fills in the texts first, then measures the bubble,
 * then picks the side to which it opens, and starts the animation last. Interface events,
 * registered once in OnCreate, record the clicked object and decide whether a touch closes the
 * bubble before it reaches a button.
 */
#include "game/ui/widgets/ui_tooltip.h"

#include <algorithm>

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::UI {

void UI_Tooltip::Describe(TypeBuilder<UI_Tooltip>& type) {
  type.Field("Content", &UI_Tooltip::Content_)
      .Field("DetailsContainer", &UI_Tooltip::DetailsContainer_)
      .Field("Title", &UI_Tooltip::Title_)
      .Field("Description", &UI_Tooltip::Description_)
      .Field("Image", &UI_Tooltip::Image_)
      .Field("CanvasGroup", &UI_Tooltip::CanvasGroup_)
      .Field("VirtualCloseButton", &UI_Tooltip::VirtualCloseButton_)
      .Field("StaysBelow", &UI_Tooltip::StaysBelow_)
      .Field("StaysAbove", &UI_Tooltip::StaysAbove_)
      .Field("OnShown", &UI_Tooltip::OnShown_)
      .Operation("Hide", &UI_Tooltip::Hide);
}

void UI_Tooltip::OnCreate() {
  VirtualCloseButton_->Clicked.Add(this, &UI_Tooltip::Hide);
  ui->Pressed.Add(this, &UI_Tooltip::MakeWay);
  ui->Clicked.Add(this, [this](SceneObject& object) { clicked_ = &object; });
  // The back key is marked as used only if it closed a tooltip; otherwise it stays free for other
  // listeners.
  menuFocus->BackComes.Add(this, [this](bool& isUsed) {
    if (!IsShown()) return;
    Hide();
    isUsed = true;
  });
  Hide();
}

static bool LiesAt(const SceneObject* object, Vec2 touch) {
  const auto* const place = object ? object->Find<engine::RectTransform>() : nullptr;
  return place && place->Contains(touch);
}
// The object itself does not count, because the opener may be a button too and a touch on it
// should only close the tooltip.
static bool HasButtonAt(const SceneObject* object, Vec2 touch) {
  return object && std::ranges::any_of(object->FindAllInChildren<Button>(), [&](const Button* button) {
           return &button->Owner() != object && LiesAt(&button->Owner(), touch);
         });
}

// A touch beside the tooltip hides it and goes on to the button below, also if that lies on the one that has opened the
// tooltip, as the price on its card. Other touches on that one, or on the bubble, are left to VirtualCloseButton, which
// only closes the tooltip.
void UI_Tooltip::MakeWay(Vec2 touch) {
  if (!IsShown() || LiesAt(DetailsContainer_.Get(), touch)) return;
  // Without a known opener both tests are false and true in effect for hiding: a touch outside the
  // details then closes the tooltip.
  if (!LiesAt(openedBy_.Get(), touch) || HasButtonAt(openedBy_.Get(), touch)) Hide();
}

// Asks the scene instead of a flag, so a tooltip whose parent has been deactivated does not count
// as shown.
bool UI_Tooltip::IsShown() const { return CanvasGroup_->Owner().ActiveInScene(); }

void UI_Tooltip::Hide() { CanvasGroup_->Owner().SetActive(false); }

static void ShowText(Label& label, const std::string& text) {
  label.SetText(text);
  label.Owner().SetActive(!text.empty());
}

engine::RectTransform& UI_Tooltip::Bubble() const {
  return PartOf<engine::RectTransform>(*DetailsContainer_->Parent());
}

// The offset is in canvas units: 20 units at a scale factor of 1.5 are 30 pixels.
float UI_Tooltip::PixelsToBubble() const {
  return Bubble().AnchoredPosition().y * Owner().FindInParents<Canvas>()->Root()->ScaleFactor();
}

// The bubble was inactive, and gets its size now: it is no wider than its words.
void UI_Tooltip::FitBubble() const {
  constexpr float Widest = 560;  // canvas units
  Canvas& canvas = *Owner().FindInParents<Canvas>();
  // The first refresh lets the preferred width follow the new texts; the one after SetSize updates
  // the height that FitsAbove reads.
  canvas.Refresh();
  Bubble().SetSize({std::min(Widest, PartOf<engine::RectTransform>(*DetailsContainer_).Input(0).Preferred), 0});
  canvas.Refresh();
}

// A position in the top fifth of the screen opens downwards in any case. Below that the whole
// bubble must end under the bar: at 600, with a distance of 30 and a height of 200 pixels, its top
// is at 830.
bool UI_Tooltip::FitsAbove(Vec2 position) const {
  if (position.y > 0.8f * ui->ScreenSize().y) return false;
  if (!StaysBelow_) return true;
  const float height = PixelsToBubble() + Bubble().Height() * Owner().FindInParents<Canvas>()->Root()->ScaleFactor();
  return position.y + height < StaysBelow_->WorldCorners()[0].y;
}

void UI_Tooltip::Show(Vec2 position, const std::string& title, const std::string& description, Ref<Sprite> sprite,
                      float clear) {
  latest_ = this;
  // Comes before the group is activated: should this run OnCreate, that ends with Hide.
  Owner().SetActive(true);
  openedBy_ = clicked_;

  ShowText(*Title_, title);
  ShowText(*Description_, description);
  Image_->SetSprite(sprite);
  Image_->Owner().SetActive(bool(sprite));

  CanvasGroup_->Owner().SetActive(true);
  FitBubble();
  // The position moves to the panel's upper right corner, lowered by the bubble's distance, so
  // that a bubble opening upwards starts exactly at the panel's top edge.
  if (StaysAbove_ && StaysAbove_->Contains(position)) {
    position = PlaceOf(StaysAbove_->Owner()).Max - Vec2(0, PixelsToBubble());
    clear = 0;
  }
  const Rect page = PlaceOf(Owner());  // in wide windows only a part of the screen
  // The bubble is no larger on wide pages.
  const float side = SidePadding * std::min(page.Size().x, ui->ScreenSize().y * 9 / 16);
  // On a page of 1080 by 1920 pixels that fills the screen, `side` is 162, so a touch at x = 50 is
  // moved to 162.
  const float x = std::clamp(position.x, page.Min.x + side, page.Max.x - side);
  // Only what the bubble's own distance does not cover is added: 50 pixels to keep clear at a
  // distance of 30 give 20, and 20 give 0.
  const float beyond = clear > 0 ? std::max(0.f, clear - PixelsToBubble()) : 0;
  const bool isAbove = FitsAbove(position + Vec2(0, beyond));
  // A position in the left 45% of the page mirrors the bubble to the right. The details get the
  // same scale as their parent, and -1 times -1 keeps the words readable.
  const Vec3 mirror(x < page.Min.x + 0.45f * page.Size().x ? -1 : 1, isAbove ? 1 : -1, 1);
  DetailsContainer_->SetLocalScale(mirror);
  // Tweens of a former Show would go on changing the scale and alpha that are reset below.
  growing_.Kill();
  fading_.Kill();
  Content_->SetLocalScale(Zero);
  Content_->SetPosition({x, position.y + mirror.y * beyond, 0});
  CanvasGroup_->SetAlpha(0);
  // Grows to `mirror` and not to 1, which would undo the flip. Unscaled time lets it open while
  // the game is paused.
  growing_ = ScaleTo(*Content_, mirror, 0.2f).SetEase(Ease::OutExpo).SetUnscaled();
  fading_ = FadeTo(*CanvasGroup_, 1, 0.2f).SetEase(Ease::OutCubic).SetUnscaled();
  StartRoutine(raising_, RaiseShown());
}

Routine UI_Tooltip::RaiseShown() {
  // Real time, like the tweens; listeners are called halfway through the opening of 0.2 s.
  co_await RealSeconds(0.1);
  OnShown_();
}

}  // namespace Vantor::UI
