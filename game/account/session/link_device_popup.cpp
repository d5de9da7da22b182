/*
 * Shows this account's code and collects one from another device. What the player types is reduced
 * to bare letters and digits, both to enable the button and to hand the code over. A caller awaits
 * NextCode, which ends with a whole code from Enter or with an empty one when the popup is
 * destroyed.
 */
#include "game/account/session/link_device_popup.h"

#include <cctype>

#include "engine/ui/text/texts.h"

namespace Vantor::UI {

static constexpr std::size_t CodeLength = 8;

void LinkDevicePopup::Describe(TypeBuilder<LinkDevicePopup>& type) {
  type.Base<UIView>()
      .Field("OwnCode", &LinkDevicePopup::OwnCode_)
      .Field("Notice", &LinkDevicePopup::Notice_)
      .Field("OtherCode", &LinkDevicePopup::OtherCode_)
      .Field("ConnectButton", &LinkDevicePopup::ConnectButton_)
      .Field("CloseButton", &LinkDevicePopup::CloseButton_);
}

void LinkDevicePopup::OnCreate() {
  UIView::OnCreate();
  OtherCode_->Changed.Add(this, [this](const std::string&) { ShowWhetherItIsWhole(); });
  OtherCode_->Submitted.Add(this, [this](const std::string&) { Enter(); });
  ConnectButton_->Clicked.Add(this, &LinkDevicePopup::Enter);
  CloseButton_->Clicked.Add(this, &LinkDevicePopup::Leave);
  // Sets the button for the text present at the start, before a change is reported.
  ShowWhetherItIsWhole();
}
void LinkDevicePopup::OnDestroy() {
  UIView::OnDestroy();
  // Releases a caller still waiting in NextCode.
  Entered_.Set("");
}

// In two groups, which are easier to read aloud.
void LinkDevicePopup::ShowCode(const std::string& code) {
  // ABCD1234 appears as "ABCD 1234". A code needs at least four characters, or the second substr
  // throws.
  OwnCode_->SetText(code.substr(0, CodeLength / 2) + " " + code.substr(CodeLength / 2));
}

// Turns "abcd-12 34" into ABCD1234, so separators and case don't matter. The casts are needed
// because isalnum and toupper are undefined for negative char values.
std::string LinkDevicePopup::SignsOf(const std::string& text) {
  std::string signs;
  for (const char c : text)
    if (std::isalnum(static_cast<unsigned char>(c)))
      signs += static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  return signs;
}

void LinkDevicePopup::ShowWhetherItIsWhole() {
  ConnectButton_->SetInteractable(SignsOf(OtherCode_->Text()).size() == CodeLength);
}

Task<std::string> LinkDevicePopup::NextCode() {
  // A new source for each call, so that a code entered earlier, such as a wrong one, does not
  // answer this wait.
  Entered_ = {};
  return Entered_.Get();
}
void LinkDevicePopup::Enter() {
  const std::string code = SignsOf(OtherCode_->Text());
  // Submitting from the entry does not go through the button, so the length is checked here again.
  if (code.size() == CodeLength) Entered_.Set(code);
}
void LinkDevicePopup::ShowWrongCode() { Notice_->SetText(texts->Find("Link_Wrong")); }

}  // namespace Vantor::UI
