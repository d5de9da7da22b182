#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// The free chest after a number of bought ones: a progress bar, and a button when the chest is ready.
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
  std::string wareId_;
};

}  // namespace Vantor::Shop
