#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The simple result of a run that has reached its destination: the distance, and buttons for another run or the title.
class RunnerEndGameMenu final : public UIView {
 public:
  static void Describe(TypeBuilder<RunnerEndGameMenu>& type);
  void Initialize(float metersRan, bool canRunAgain, bool hasReachedGrandVorhold);  // called before the menu is visible

  Event<> TitleScreenSelected, RunAgainSelected;

 private:
  void SelectTitleScreen() { TitleScreenSelected(); }
  void SelectRunAgain() { RunAgainSelected(); }
  void OnBackPressed() override { SelectTitleScreen(); }

  Ref<Label> MetersRanText_, GrandVorholdText_;
  Ref<Button> RunAgainButton_;
};

}  // namespace Vantor::UI
