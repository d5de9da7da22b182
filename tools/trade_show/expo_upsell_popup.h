#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::Expo {

// A card with an offer and a countdown. Its back, which the buy button shows, says that nothing is sold here.
class ExpoUpsellPopup final : public Component {
 public:
  static void Describe(TypeBuilder<ExpoUpsellPopup>& type);

  Routine OpenPopup();  // ends when the visitor has closed it

  void OnCreate() override;

 private:
  void HandlePurchaseClicked();
  void HandleCloseClicked(Button& pressed);
  Tween Move(float alpha, float height, Ease ease);

  // Vail_ darkens the screen behind the card, Buttons_ holds everything that can be pressed.
  Ref<CanvasGroup> Vail_, Buttons_;
  Ref<engine::RectTransform> CardBody_;
  Ref<SceneObject> CardFront_, CardBack_;
  Ref<Button> CloseButton_, CloseButtonBack_, PurchaseButton_, VailButton_;
  Ref<Label> CountdownText_;
  int CountdownDuration_ = 300;  // seconds
  float FlipDuration_ = 0.15f;  // seconds for half a turn
  bool closed_ = false;
};

}  // namespace Vantor::Expo
