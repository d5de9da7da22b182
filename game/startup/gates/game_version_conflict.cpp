#include "game/startup/gates/game_version_conflict.h"

#include "engine/system/browser.h"

namespace Vantor::UI {

void UI_GameVersionConflict::Describe(TypeBuilder<UI_GameVersionConflict>& type) {
  type.Base<UIView>().Field("WeblinkButton", &UI_GameVersionConflict::WeblinkButton_);
}

void UI_GameVersionConflict::OnCreate() {
  UIView::OnCreate();
  WeblinkButton_->Clicked.Add(this, &UI_GameVersionConflict::OpenLink);
  SetLink("");
}

void UI_GameVersionConflict::SetLink(const std::string& address) {
  link_ = address;
  WeblinkButton_->Owner().SetActive(!link_.empty());
}

void UI_GameVersionConflict::OpenLink() { browser->Open(link_); }

}  // namespace Vantor::UI
