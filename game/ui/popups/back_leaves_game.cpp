/*
 * Turns the back key on a screen into a question and quits the game if the player agrees. The
 * nearest Menu at or above this object raises BackLeft, which starts the routine that waits for
 * the answer.
 */
#include "game/ui/popups/back_leaves_game.h"

#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/text/texts.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::UI {

void BackLeavesGame::OnCreate() {
  screen_ = Owner().FindInParents<Menu>();
  screen_->BackLeft.Add(this, &BackLeavesGame::HandleBack);
}

void BackLeavesGame::HandleBack() {
  // While the question is open its routine is still running, so pressing back again does not open
  // a second one. After a refusal the routine has ended, and the next press asks anew.
  if (screen_->Shown() && !asking_.Running()) StartRoutine(asking_, Ask());
}

Routine BackLeavesGame::Ask() {
  if (co_await ShowMessage({.Title = texts->Find("LeaveGame_Question"),
                            .Ok = texts->Find("LeaveGame_Leave"),
                            .Cancel = texts->Find("LeaveGame_Stay"),
                            .CannotBeUndone = true})) {
    Log("Game exiting!");
    engine::Engine::Quit();
  }
}

}  // namespace Vantor::UI
