#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor {

// The tag on the edge of a button, ui/kit/price_tag. SetPrice fills it on a button that buys; call Show elsewhere.
class PriceTag final : public Component {
 public:
  static void Describe(TypeBuilder<PriceTag>& type);
  void Show(const Amounts& price);  // hides the tag if the button costs nothing

 private:
  Ref<Image> Currency_;
  Ref<Label> Amount_;
  bool Shortens_ = false;  // true: writes 1.5K instead of 1,500
};

}  // namespace Vantor
