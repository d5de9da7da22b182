#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/ui/button.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "game/ui/widgets/choosing_input.h"

namespace Vantor::UI {

// One button of a popup is golden: the one that Enter presses. The direction keys or the popup's class choose another.
// Enter also presses the only button of a popup, and closes a popup without buttons.
class GoldenChoice final : public Component {
 public:
  static void Describe(TypeBuilder<GoldenChoice>& type);

  const Button* Chosen() const { return chosen_.Get(); }  // null while the popup's own golden button is chosen
  void Choose(Button& button);
  void Forget();  // chooses the popup's own golden button again

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { Forget(); }

 private:
  bool IsHasty() const;
  Button* FindGolden() const;
  Button* FindOnly() const;
  std::vector<Button*> Choices() const;
  Button* FindNext(const Button& from, Vec3 direction) const;
  bool CanBeChosen(const Button& button) const;

  Ref<Sprite> Golden_;
  // Slabs of the buttons that are not golden; while another button is chosen, the usual golden one wears the first.
  std::vector<Ref<Sprite>> Others_;
  // True if the popup appears by itself during a run: keys pressed late for the runner choose no button.
  bool ComesWhileRunning_ = false;
  Ref<Button> usual_, chosen_;
  Ref<Sprite> face_;  // the chosen button's slab before it became golden
  PopupDirections directions_;
  double since_ = 0;  // real time at which the popup came up
};

}  // namespace Vantor::UI
