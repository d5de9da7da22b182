#pragma once
#include <optional>

#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Where the law gives players a say in it: whether partners may use their data to choose videos.
struct CCPAPopupPrompt {
  static constexpr const char *CCPASavedResponseKey = "CCPAConsent", *DoNotSellString = "DoNotSell",
                              *ConsentToSellString = "Allowed";

  static Task<std::optional<bool>> CheckIsCCPARegion();  // none: nobody could say
  static Task<bool> Ask();
  static void HandleUserConsentChoice(bool allowed);  // from now on, and for good
};

// Asks once. Who is too young, or of unknown age, is not asked: his data stay here.
class PromptCCPAConsentBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
