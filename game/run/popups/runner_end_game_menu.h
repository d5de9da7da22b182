#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The plain end of a run that has arrived somewhere: how far it was, and where to go from here.
class RunnerEndGameMenu final : public UIView {
 public:
  static void Describe(TypeBuilder<RunnerEndGameMenu>& type);
  void Initialize(float metersRan, bool canRunAgain, bool hasReachedGrandVorhold);  // before it is seen

  Event<> TitleScreenSelected, RunAgainSelected;

 private:
  void SelectTitleScreen() { TitleScreenSelected(); }
  void SelectRunAgain() { RunAgainSelected(); }
  void OnBackPressed() override { SelectTitleScreen(); }

  Ref<Label> MetersRanText_, GrandVorholdText_;
  Ref<Button> RunAgainButton_;
};

}  // namespace Vantor::UI
