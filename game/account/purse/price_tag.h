#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor {

// The tag on the edge of a button, ui/kit/price_tag. SetPrice fills it.
class PriceTag final : public Component {
 public:
  static void Describe(TypeBuilder<PriceTag>& type);
  void Show(const Amounts& price);  // hides the tag if the button costs nothing

 private:
  Ref<Image> Currency_;
  Ref<Label> Amount_;
};

}  // namespace Vantor
