#pragma once
#include "engine/animation/animator.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// The free chest after a number of bought ones, with a progress bar.
class CumulativeChestUI final : public Component {
 public:
  static void Describe(TypeBuilder<CumulativeChestUI>& type);
  void Setup(const Ware& chest);

  void OnCreate() override;

 private:
  Task<> Claim();

  Ref<Button> Button_;
  Ref<Label> ProgressLabel_;
  Ref<Image> ProgressImage_;
  Ref<SceneObject> DisabledOverlay_;  // covers the button until the chest is full
  Ref<Animator> Animator_;  // with the trigger "Claim" and the bool "Ready"
  std::string wareId_;
};

}  // namespace Vantor::Shop
