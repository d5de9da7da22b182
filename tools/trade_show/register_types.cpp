#include "engine/data/register.h"
#include "game/hub/black_board.h"
#include "tools/trade_show/trade_show.h"

template <>
void engine::RegisterFolder<"tools/trade_show">() {
  using namespace Vantor::Expo;
  Register<ExpoUpsellPopup>("ExpoUpsellPopup");
  Register<TradeShow>("TradeShow");
  AtStart(Moment::BeforeFirstScene, TradeShow::BeginWhenAsked);
  AtReset([] { Vantor::BlackBoard::GameMode = Vantor::GameMode::ExplorationScout; });
}
