/*
 * Registers the folder's components by name and has the command line checked once the first scene
 * is there.
 */
#include "engine/data/register.h"
#include "tools/trade_show/trade_show.h"

template <>
void engine::RegisterFolder<"tools/trade_show">() {
  using namespace Vantor::Expo;
  Register<ExpoUpsellPopup>("ExpoUpsellPopup");
  Register<FinishRunPopup>("FinishRunPopup");
  Register<TradeShow>("TradeShow");
  AtStart(Moment::AfterFirstScene, TradeShow::BeginWhenAsked);
}
