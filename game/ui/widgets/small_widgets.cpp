/*
 * Gathers small widgets that stand alone: a button with three looks, loading of sprites by
 * address, a drifting picture, and helpers for lines, menus and the back key. Most react to a call
 * or an event, while the drift and the back key are driven by the engine's steps. References set
 * in the scene may be empty, and the methods here test them before use. Sprite loading is the one
 * part that finishes later than its call, so it checks on arrival whether its result is still
 * wanted.
 */
#include "game/ui/widgets/small_widgets.h"

#include "engine/input/keyboard.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/line.h"
#include "engine/ui/rect_transform.h"
#include "framework/core/loading/addressable_asset_loading_helper.h"
#include "framework/core/menus/menu.h"

namespace Vantor::UI {

// ---- three-state button ----

void UI_Button::Describe(TypeBuilder<UI_Button>& type) {
  type.Field("ButtonComponent", &UI_Button::ButtonComponent_)
      .Field("UseValueTag", &UI_Button::UseValueTag_)
      .Field("ValueTag", &UI_Button::ValueTag_)
      .Field("TxtValueTag", &UI_Button::TxtValueTag_)
      .Field("ActiveState", &UI_Button::ActiveState_)
      .Field("InactiveState", &UI_Button::InactiveState_)
      .Field("BlockedState", &UI_Button::BlockedState_);
}

Button* UI_Button::ButtonComponent() const {
  // The lookup runs anew on each call and its result is not stored, so callers have to expect null
  // when there is no button.
  return ButtonComponent_ ? ButtonComponent_.Get() : Owner().Find<Button>();
}

void UI_Button::SetValueTag(const std::string& text) {
  if (TxtValueTag_) TxtValueTag_->SetText(text);
}

void UI_Button::SetCurrentState(State state) {
  CurrentState_ = state;
  // Comes before the look is chosen, so blocking works even for a button that has no object for
  // that state.
  if (Button* button = ButtonComponent()) button->SetInteractable(state != State::Blocked);
  const Ref<SceneObject>& look = state == State::Active     ? ActiveState_
                                 : state == State::Inactive ? InactiveState_
                                                            : BlockedState_;
  // Without an object for the new state, the old look and the value tag stay as they were.
  if (!look) return;
  for (const Ref<SceneObject>& other : {ActiveState_, InactiveState_, BlockedState_}) {
    // Compares objects, not states: if two states share one object, it equals the chosen look and
    // stays on.
    if (other) other->SetActive(other == look);
  }
  // Inactive hides the tag whatever UseValueTag_ says. In the other states a false UseValueTag_
  // leaves the tag untouched. SetUseValueTag only stores the flag, so it shows at the next call of
  // this method.
  if (state == State::Inactive) {
    if (ValueTag_) ValueTag_->SetActive(false);
  } else if (UseValueTag_) {
    if (ValueTag_) ValueTag_->SetActive(true);
    if (TxtValueTag_) TxtValueTag_->SetColour(state == State::Blocked ? Colour{1, 0, 0, 1} : Colour{1, 1, 1, 1});
  }
}

// ---- sprites by address ----

void SpritesLoadingExtensions::LoadAsSprite(const std::string& address, Image& targetImage,
                                            std::function<void(Sprite*)> callback) {
  targetImage.SetEnabled(false);
  // Numbers this load so that a late answer can be told from the current one. If loads 4 and 5 are
  // under way and 4 arrives last, LastRequest is 5 and sprite 4 is dropped.
  const int request = targetImage.BeginRequest();
  // Runs after this function has returned, hence the copies of the number and callback. The Ref
  // lets it notice that the image is gone.
  const auto show = [=, image = Ref(&targetImage)](Sprite& sprite) {
    if (!image || image->LastRequest() != request) return;
    image->SetSprite(&sprite);
    image->SetEnabled(true);
    // Set to zero only once the sprite is in place, so the fade starts from nothing.
    image->SetAlpha(0);
    FadeTo(*image, 1, 0.1f).SetEase(Ease::OutCubic).SetUnscaled();
    // Reached only by the load that counts: a load that was overtaken or failed never calls back.
    if (callback) callback(&sprite);
  };
  // On failure the reason is logged and the image stays disabled.
  AddressableAssetLoadingHelper::LoadAs<Sprite>(address, show, [](const std::string& why) { LogError(why); });
}

// ---- drifting picture ----

void Scroller::Describe(TypeBuilder<Scroller>& type) {
  type.Field("Image", &Scroller::Image_).Field("X", &Scroller::X_).Field("Y", &Scroller::Y_);
}

void Scroller::OnCreate() {
  if (!Image_) return;
  const Texture* texture = Image_->Texture();
  // A rectangle of 512 by 256 with a texture of 128 by 128 gives 4 by 2 tiles. Without a texture
  // the present extent is kept.
  Size_ = texture ? Image_->Rectangle().Size() / Vec2(texture->Width(), texture->Height()) : Image_->UvRect().Size();
}

void Scroller::OnPhysicsStep() {
  // Only the corner moves, the extent stays Size_. With X_ at 0.5 and a step of 0.02 seconds, it
  // shifts by 0.01 of a picture.
  if (Image_) Image_->SetUvRect(Rect::At(Image_->UvRect().Min + Vec2(X_, Y_) * Time::PhysicsStep(), Size_));
}

// ---- the others ----

void InvisibleButtonScript::Describe(TypeBuilder<InvisibleButtonScript>& type) {
  // The action is not among the fields, so code has to set it. Until then a press does nothing.
  type.Field("id", &InvisibleButtonScript::id).Operation("UI_ButtonAction", &InvisibleButtonScript::UI_ButtonAction);
}

void MenuActorSettings::Describe(TypeBuilder<MenuActorSettings>& type) {
  type.Field("CharacterScreenRunnerPositionOffset", &MenuActorSettings::CharacterScreenRunnerPositionOffset)
      .Field("CharacterScreenRunnerAnglesOffset", &MenuActorSettings::CharacterScreenRunnerAnglesOffset)
      .Field("FlyingPetHubOffset", &MenuActorSettings::FlyingPetHubOffset)
      .Field("GroundPetHubOffset", &MenuActorSettings::GroundPetHubOffset);
}

void MenuActorPositions::Describe(TypeBuilder<MenuActorPositions>& type) {
  using Self = MenuActorPositions;
  type.Field("ActorSettings", &Self::ActorSettings)
      .Field("HubStartingPoint", &Self::HubStartingPoint)
      .Field("HubPetIdlePoint", &Self::HubPetIdlePoint)
      .Field("HubVorholdDoorPoint", &Self::HubVorholdDoorPoint)
      .Field("RunStartingPoint", &Self::RunStartingPoint)
      .Field("CharacterScreenStandingPoint", &Self::CharacterScreenStandingPoint)
      .Field("CharacterScreenPetPoint", &Self::CharacterScreenPetPoint)
      .Field("OnHubScreenEnterEvent", &Self::OnHubScreenEnterEvent)
      .Field("OnCharacterInfoScreenEnterEvent", &Self::OnCharacterInfoScreenEnterEvent)
      .Field("OnPetScreenEnterEvent", &Self::OnPetScreenEnterEvent)
      .Field("OnPetScreenExitBeginEvent", &Self::OnPetScreenExitBeginEvent);
}

void UILineRendererController::Describe(TypeBuilder<UILineRendererController>& type) {
  type.Operation("SetProgress01", &UILineRendererController::SetProgress01)
      .Operation("SetProgressPercent", &UILineRendererController::SetProgressPercent);
}
// Looked up on enabling, so progress set before that has no effect and is not made up for later.
void UILineRendererController::OnEnable() { lineRenderer_ = Owner().Find<Line>(); }
void UILineRendererController::SetProgress01(float progress) {
  if (lineRenderer_) lineRenderer_->OwnMaterial().Values.SetFloat("_Progress", progress);
}

void UILineRendererSmoother::Describe(TypeBuilder<UILineRendererSmoother>& type) {
  // The component only holds these values; it has no method that works on them.
  type.Field("Line", &UILineRendererSmoother::Line)
      .Field("InitialState", &UILineRendererSmoother::InitialState)
      .Field("SmoothingLength", &UILineRendererSmoother::SmoothingLength)
      .Field("SmoothingSections", &UILineRendererSmoother::SmoothingSections)
      .Field("RectTransformPoints", &UILineRendererSmoother::RectTransformPoints);
}

void UI_BottomBackBar::Describe(TypeBuilder<UI_BottomBackBar>& type) {
  type.Field("BackButton", &UI_BottomBackBar::BackButton_);
}
void UI_BottomBackBar::OnUpdate() {
  if (!BackButton_ || !keyboard || !keyboard->BackPressed()) return;
  const auto* screen = Owner().FindInParents<Menu>();
  // A bar that is not inside a menu has no focus to ask for and takes the key whenever it is
  // pressed.
  if (!screen || screen->HasFocus()) BackButton_->Clicked();  // else the key is for the popup above
}

void UI_Common_Keys_Widget::Describe(TypeBuilder<UI_Common_Keys_Widget>& type) {
  type.Field("KeyImage", &UI_Common_Keys_Widget::KeyImage_).Field("KeyText", &UI_Common_Keys_Widget::KeyText_);
}

}  // namespace Vantor::UI
