#pragma once
#include "tools/trade_show/expo_upsell_popup.h"
#include "tools/trade_show/finish_run_popup.h"

namespace Vantor::Expo {

// The game at a fair: ./play -TradeShow. Visitors start running from the title. This component's scene follows the
// result: it shows how far the visitor has come, an offer and a word about the shop, and returns to the title for the
// next one.
class TradeShow final : public Component {
 public:
  static void Describe(TypeBuilder<TradeShow>& type) {
    type.Field("FinishRun", &TradeShow::FinishRun_).Field("Upsell", &TradeShow::Upsell_);
  }
  static void BeginWhenAsked();  // called at the start; does something only with -TradeShow
  static void Begin();
  void OnStart() override { StartRoutine(ShowGoodbye()); }

 private:
  Routine ShowGoodbye();
  Ref<FinishRunPopup> FinishRun_;
  Ref<ExpoUpsellPopup> Upsell_;
};

}  // namespace Vantor::Expo
