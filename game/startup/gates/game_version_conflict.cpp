/*
 * Offers one button that opens the store page; EnforceGameVersionBootStep must set the link before
 * loading the view, since OnCreate decides only once whether the button shows.
 */
#include "game/startup/gates/game_version_conflict.h"

#include "engine/system/browser.h"

namespace Vantor::UI {

void UI_GameVersionConflict::Describe(TypeBuilder<UI_GameVersionConflict>& type) {
  type.Base<UIView>().Field("WeblinkButton", &UI_GameVersionConflict::WeblinkButton_);
}

void UI_GameVersionConflict::OnCreate() {
  UIView::OnCreate();
  WeblinkButton_->Clicked.Add(this, &UI_GameVersionConflict::OpenLink);
  WeblinkButton_->Owner().SetActive(AndroidWebLink && !AndroidWebLink->empty());
}

// The link has a value here, because the button is hidden otherwise.
void UI_GameVersionConflict::OpenLink() { browser->Open(*AndroidWebLink); }

}  // namespace Vantor::UI
