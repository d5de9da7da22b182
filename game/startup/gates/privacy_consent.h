#pragma once
#include <optional>

#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Whether anybody but the player may learn how he plays: the makers of the game, and partners who choose videos. Not
// until he allows it. In the options he finds a switch for it; where the law wants that, he is also asked.
struct CCPAPopupPrompt {
  static constexpr const char *CCPASavedResponseKey = "CCPAConsent", *DoNotSellString = "DoNotSell",
                              *ConsentToSellString = "Allowed";

  static Task<std::optional<bool>> CheckIsCCPARegion();  // none: nobody could say
  static Task<bool> Ask();
  static void HandleUserConsentChoice(bool allowed);  // from now on, and for good
};

// Asks once, at the first start that can find out where the player lives. Who is too young, or of unknown age, is not
// asked: his data stay here.
class PromptCCPAConsentBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
