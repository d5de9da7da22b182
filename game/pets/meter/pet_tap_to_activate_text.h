/*
 * Puts a text on a label and tests the given condition on each update, switching its own object
 * off once that is true.
 */
#pragma once
#include <functional>
#include <string>

#include "engine/objects/scene_object.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// A text about the pet, shown until a condition is true.
class PetTapToActivateText final : public Component {
 public:
  static void Describe(TypeBuilder<PetTapToActivateText>& type) {
    type.Field("DisplayText", &PetTapToActivateText::DisplayText_);
  }

  void ShowText(std::string text, std::function<bool()> hideCondition) {
    DisplayText_->SetText(std::move(text));
    HideCondition_ = std::move(hideCondition);
    Owner().SetActive(true);
  }
  void OnUpdate() override {
    // Without a condition the object goes off at its next update. Clearing the condition below
    // also releases what it captured.
    if (HideCondition_ && !HideCondition_()) return;
    HideCondition_ = nullptr;
    Owner().SetActive(false);
  }

 private:
  Ref<Label> DisplayText_;
  std::function<bool()> HideCondition_;
};

}  // namespace Vantor::UI
