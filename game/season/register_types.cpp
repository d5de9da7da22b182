/*
 * Registers the views, components, data asset and boot step of the seasons with the engine, each
 * under its C++ name as text. A type that is renamed in code keeps its registered name until the
 * text is changed too.
 */
#include "engine/data/register.h"
#include "game/season/battle_pass_data.h"
#include "game/season/initialize_season_boot_step.h"
#include "game/season/screens/battle_pass_archived_passes.h"
#include "game/season/screens/battle_pass_hub_view.h"
#include "game/season/screens/battle_pass_popups.h"
#include "game/season/screens/battle_pass_widget.h"

template <>
void engine::RegisterFolder<"game/season">() {
  using namespace Vantor::BattlePass;
  Register<BattlePassArchivedElement>("BattlePassArchivedElement");
  Register<BattlePassArchivedPasses>("BattlePassArchivedPasses");
  // BattlePassSeasonAssets has no entry of its own here; it is a plain struct held by value in
  // this asset.
  Register<BattlePassData>("BattlePassData");
  Register<BattlePassIntroPopup>("BattlePassIntroPopup");
  Register<BattlePassIntroPopupContent>("BattlePassIntroPopupContent");
  Register<BattlePassProgressBarElement>("BattlePassProgressBarElement");
  Register<BattlePassPurchasePopup>("BattlePassPurchasePopup");
  Register<BattlePassWidget>("BattlePassWidget");
  Register<InitializeSeasonBootStep>("InitializeSeasonBootStep");
  Register<UI_View_BattlePassHUB>("UI_View_BattlePassHUB");
}
