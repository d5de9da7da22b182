#pragma once
#include "engine/objects/component.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::PerkChoice {

// Announces a perk that the player got without a choice.
class NoChoiceUI final : public Component {
 public:
  static void Describe(TypeBuilder<NoChoiceUI>& type) {
    type.Field("TitleLabel", &NoChoiceUI::TitleLabel)
        .Field("DescriptionLabel", &NoChoiceUI::DescriptionLabel)
        .Field("IconImage", &NoChoiceUI::IconImage);
  }

  Ref<Label> TitleLabel, DescriptionLabel;
  Ref<Image> IconImage;
};

}  // namespace Vantor::PerkChoice
