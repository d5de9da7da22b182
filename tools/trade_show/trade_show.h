#pragma once
#include "tools/trade_show/expo_upsell_popup.h"

namespace Vantor::Expo {

// The game at a fair: ./play -TradeShow. Who starts on the title runs at once; behind the result come an offer and a
// word about the shop, and then it is the next one's turn. This is the scene after a run.
class TradeShow final : public Component {
 public:
  static void Describe(TypeBuilder<TradeShow>& type) { type.Field("Upsell", &TradeShow::Upsell_); }
  static void BeginWhenAsked();  // by that argument, as the game starts
  void OnStart() override { StartRoutine(SayGoodbye()); }

 private:
  Routine SayGoodbye();
  Ref<ExpoUpsellPopup> Upsell_;
};

}  // namespace Vantor::Expo
