#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// One row of a run's result: a value, its multiplier and the total.
class UI_PostRun_ResultsWidget final : public Component {
 public:
  static void Describe(TypeBuilder<UI_PostRun_ResultsWidget>& type);

  void SetValue(std::string text) { ValueText_->SetText(std::move(text)); }
  void SetMultiplierValue(std::string text) { MultiplierText_->SetText(std::move(text)); }
  void SetTotalValue(int total);  // counts up if the total's label has a NumberCounterAnimation
  void EndCounting();  // shows the total at once
  void SetMultiplierEnabled(bool on);  // shows or hides multiplier and total

 private:
  Ref<Label> ValueText_, MultiplierText_, TotalText_;
  Ref<SceneObject> MultiplierContainer_, TotalContainer_;
};

}  // namespace Vantor::UI
