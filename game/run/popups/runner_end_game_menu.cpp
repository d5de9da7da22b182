/*
 * Fills in the result of a run from values that the caller hands over and raises an event for each
 * choice, so that the caller decides what follows.
 */
#include "game/run/popups/runner_end_game_menu.h"

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"

namespace Vantor::UI {

void RunnerEndGameMenu::Describe(TypeBuilder<RunnerEndGameMenu>& type) {
  type.Base<UIView>()
      .Field("MetersRanText", &RunnerEndGameMenu::MetersRanText_)
      .Field("GrandVorholdText", &RunnerEndGameMenu::GrandVorholdText_)
      .Field("RunAgainButton", &RunnerEndGameMenu::RunAgainButton_)
      .Operation("SelectTitleScreen", &RunnerEndGameMenu::SelectTitleScreen)
      .Operation("SelectRunAgain", &RunnerEndGameMenu::SelectRunAgain);
}

void RunnerEndGameMenu::Initialize(float metersRan, bool canRunAgain, bool hasReachedGrandVorhold) {
  // The translated text is itself the format, so each translation needs a place for the metres.
  MetersRanText_->SetText(Format(texts->Find("RunnerEnd_Distance"), metersRan));
  GrandVorholdText_->Owner().SetActive(hasReachedGrandVorhold);
  // Without this button the title screen remains, which the back key selects, too.
  RunAgainButton_->Owner().SetActive(canRunAgain);
}

}  // namespace Vantor::UI
