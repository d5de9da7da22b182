#include "game/ui/popups/back_leaves_game.h"

#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/text/texts.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::UI {

void BackLeavesGame::OnEnable() {
  screen_ = Owner().FindInParents<Menu>();
  if (screen_) screen_->BackLeft.Add(this, &BackLeavesGame::HandleBack);
}
void BackLeavesGame::OnDisable() {
  if (screen_) screen_->BackLeft.Remove(this, &BackLeavesGame::HandleBack);
}

void BackLeavesGame::HandleBack() {
  if (screen_->Shown() && !asking_.Running()) StartRoutine(asking_, Ask());
}

Routine BackLeavesGame::Ask() {
  if (co_await ShowMessage({.Title = texts->Find("LeaveGame_Question"),
                            .Ok = texts->Find("LeaveGame_Leave"),
                            .Cancel = texts->Find("LeaveGame_Stay"),
                            .TapToClose = true,
                            .CannotBeUndone = true})) {
    Log("Game exiting!");
    engine::Engine::Quit();
  }
}

}  // namespace Vantor::UI
