#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/ui/button.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::UI {

// Below it one button is golden: the one that Enter presses. The arrow keys, or whoever shows the popup, choose
// another. Enter also presses the only button of a popup.
class GoldenChoice final : public Component {
 public:
  static void Describe(TypeBuilder<GoldenChoice>& type);

  const Button* Chosen() const { return chosen_.Get(); }  // null while it is the usual one
  void Choose(Button& button);
  void Forget();  // the golden one is the usual one again

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { Forget(); }

 private:
  Button* FindGolden() const;
  Button* FindOnly() const;
  std::vector<Button*> Choices() const;
  Button* FindNext(const Button& from, Vec3 direction) const;
  bool CanBeChosen(const Button& button) const;

  Ref<Sprite> Golden_;
  std::vector<Ref<Sprite>> Others_;  // what the other buttons wear; the usual one wears the first when it is not golden
  Ref<Button> usual_, chosen_;
  Ref<Sprite> face_;  // of the chosen one, before
  double since_ = 0;  // real time at which the popup came up
};

}  // namespace Vantor::UI
