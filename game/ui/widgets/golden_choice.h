#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/ui/button.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::UI {

// One button of a popup is golden: the one that Enter presses. The popup's class may choose another. Enter
// also presses the only button of a popup, and closes a popup without buttons.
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
  bool CanBeChosen(const Button& button) const;

  Ref<Sprite> Golden_;
  // Slabs of the buttons that are not golden; while another button is chosen, the usual golden one wears the first.
  std::vector<Ref<Sprite>> Others_;
  Ref<Button> usual_, chosen_;
  Ref<Sprite> face_;  // the chosen button's slab before it became golden
  double since_ = 0;  // real time at which the popup came up
};

}  // namespace Vantor::UI
