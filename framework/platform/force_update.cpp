#include "framework/platform/force_update.h"

#include "engine/data/json_text.h"
#include "engine/loop/engine.h"
#include "engine/system/browser.h"

namespace Ostrel::Nembra::Utilities {

void ForceUpdateData::Describe(TypeBuilder<ForceUpdateData>& type) {
  type.Field("Title", &ForceUpdateData::Title).Field("Message", &ForceUpdateData::Message);
  type.Field("ButtonText", &ForceUpdateData::ButtonText).Field("URL", &ForceUpdateData::URL);
  type.Field("Version", &ForceUpdateData::Version);
}

void UIForceUpdate_EngineUI::Describe(TypeBuilder<UIForceUpdate_EngineUI>& type) {
  type.Field("TitleText", &UIForceUpdate_EngineUI::TitleText_)
      .Field("MessageText", &UIForceUpdate_EngineUI::MessageText_);
  type.Field("UpdateButton", &UIForceUpdate_EngineUI::UpdateButton_);
}

void UIForceUpdate_EngineUI::Configure(const ForceUpdateData& data, std::function<void()> onQuit) {
  if (TitleText_) TitleText_->SetText(data.Title);
  if (MessageText_) MessageText_->SetText(data.Message);
  if (!UpdateButton_) return;
  if (Label* label = UpdateButton_->Owner().FindInChildren<Label>(Which::All)) label->SetText(data.ButtonText);
  UpdateButton_->Clicked.Add(this, std::move(onQuit));
}

void ForceUpdate::Describe(TypeBuilder<ForceUpdate>& type) {
  type.Field("Data", &ForceUpdate::Data_).Field("UIPrefab", &ForceUpdate::UIPrefab_);
}

void ForceUpdate::ConfigureFromJSON(const std::string& json) { OverwriteFromJson(json, *Data_); }

void ForceUpdate::CheckVersion(const SemanticVersion& version) {
  const std::optional<SemanticVersion> required = SemanticVersion::Parse(Data_->Version);
  if (!required || version >= *required) return;
  if (auto* prompt = Instantiate(*UIPrefab_).FindInChildren<IUIForceUpdate>(Which::All)) {
    prompt->Configure(*Data_, [self = Ref(this)] {
      if (self) self->GoToUrl();
    });
  }
}

void ForceUpdate::GoToUrl() {
  browser->Open(Data_->URL);
  Engine::Quit();
}

}  // namespace Ostrel::Nembra::Utilities
