#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/analytics/attribution.h"
#include "game/names.h"

namespace Vantor {

// Asks what is tried out with this player, and through which advertisement he has come. Nothing waits for the answers.
class MiscSharedBootSteps final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<MiscSharedBootSteps>& type);
  Routine Run() override;

  static void HandleAttributionChanged(const Analytics::Attribution& attribution);

 private:
  std::string AttributionToken_, StartToken_;  // by which the advertisers' service knows the game, and its start
};

}  // namespace Vantor
