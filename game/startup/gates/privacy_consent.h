#pragma once
#include <optional>

#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// The player's consent to share data about how he plays with the makers of the game and with advertising partners. It
// is off until he agrees. The options have a switch for it; in regions whose law requires it, the player is also asked.
struct CCPAPopupPrompt {
  static constexpr const char *CCPASavedResponseKey = "CCPAConsent", *DoNotSellString = "DoNotSell",
                              *ConsentToSellString = "Allowed";

  static Task<std::optional<bool>> CheckIsCCPARegion();  // empty if the region is unknown
  static Task<bool> Ask();
  static void HandleUserConsentChoice(bool allowed);  // saves the choice, and applies it at once
  static void RefuseForChild();  // shares nothing; a child has made no choice that could be reported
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
