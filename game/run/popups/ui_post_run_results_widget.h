#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// One line of a run's result: a number, what multiplies it, and what that makes.
class UI_PostRun_ResultsWidget final : public Component {
 public:
  static void Describe(TypeBuilder<UI_PostRun_ResultsWidget>& type);

  void SetValue(std::string text) { ValueText_->SetText(std::move(text)); }
  void SetMultiplierValue(std::string text) { MultiplierText_->SetText(std::move(text)); }
  void SetTotalValue(int total);  // it counts up, where the total knows how
  void SetMultiplierEnabled(bool on);  // with the total

 private:
  Ref<Label> ValueText_, MultiplierText_, TotalText_;
  Ref<SceneObject> MultiplierContainer_, TotalContainer_;
};

}  // namespace Vantor::UI
