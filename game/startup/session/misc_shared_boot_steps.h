#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/analytics/attribution.h"
#include "game/names.h"

namespace Vantor {

// Requests the player's experiments, and the advertisement through which he found the game.
class MiscSharedBootSteps final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<MiscSharedBootSteps>& type);
  Routine Run() override;

  static void HandleAttributionChanged(const Analytics::Attribution& attribution);

 private:
  std::string AttributionToken_, StartToken_;  // identify the game and the event "start" at the attribution service
};

}  // namespace Vantor
