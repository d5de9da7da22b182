#pragma once
#include "engine/objects/component.h"
#include "engine/ui/button.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::UI {

// Below it the arrow keys lead from button to button. The one that Enter presses is golden.
class ChosenByArrows final : public Component {
 public:
  static void Describe(TypeBuilder<ChosenByArrows>& type);

  bool HasChoice() const { return chosen_ != nullptr; }
  void Forget();  // the golden one is the usual one again

  void OnUpdate() override;
  void OnDisable() override { Forget(); }

 private:
  Button* FindGolden() const;
  Button* FindNext(const Button& from, Vec3 direction) const;
  void Choose(Button* button);

  Ref<Sprite> Golden_, Plain_;
  Ref<Button> usual_, chosen_;  // null until an arrow key was pressed
};

}  // namespace Vantor::UI
