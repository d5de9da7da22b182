#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor {

// The player's consent to share data about how he plays with the makers of the game and with advertising partners. It
// is off until he agrees. The options have a switch for it; in regions whose law requires it, this popup also asks him.
class CCPAPopupPrompt final : public Menu {
 public:
  static constexpr const char *CCPASavedResponseKey = "CCPAConsent", *DoNotSellString = "DoNotSell",
                              *ConsentToSellString = "Allowed";

  enum class ResponseType { Closed, Confirmed, Cancelled };
  struct Prompt {
    std::string Message;
    std::function<void(ResponseType)> Callback;  // called once, before the popup goes
    std::string Title;
    std::optional<std::string> Confirm, Cancel;  // texts of the buttons; without a text there is no button
    std::string ConfirmExplanation, CancelExplanation;  // stand under the buttons
    bool PlayerCanClose = false;  // true: a tap beside the popup closes it
  };

  static void Describe(TypeBuilder<CCPAPopupPrompt>& type);
  void OnCreate() override;

  static CCPAPopupPrompt& Show(std::function<void(ResponseType)> callback);  // the player has to answer
  void SetCallback(Prompt prompt);

  static Task<std::optional<bool>> CheckIsCCPARegion();  // empty if the region is unknown
  static Task<bool> Ask();
  static void HandleUserConsentChoice(bool allowed);  // saves the choice, and applies it at once
  static void RefuseForChild();  // shares nothing; a child has made no choice that could be reported

 private:
  void OnBackPressed() override {}  // would else close the screen behind the popup
  void Respond(ResponseType response);
  void ClosePopup();

  Ref<Label> TitleText_, MessageNext_, ConfirmButtonText_, CancelButtonText_;
  Ref<Label> ConfirmButtonExplanationText_, CancelButtonExplanationText_;
  Ref<Button> ConfirmButton_, CancelButton_;
  Ref<Button> TapToCloseArea_;  // covers the screen beside the popup
  std::function<void(ResponseType)> Callback_;
};

// The platform of this game asks for no permission to track the player.
struct iOSATTPromptHelper {
  static void RequestTrackingAuthorization() {}
};

// Asks for the consent once, at the first start at which the region is known. Players below the age of consent, or of
// unknown age, are not asked, and share nothing.
class PromptCCPAConsentBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Asks for permission to track the player on the platform that demands it. Does nothing on this one.
class iOSAppTrackingTransparencyPromptBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override { co_return; }
};

}  // namespace Vantor
