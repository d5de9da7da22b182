/*
 * Registers types of this folder under the names given as strings, effects through RegisterEffect
 * and the others through Register.
 */
#include "engine/data/register.h"
#include "game/perks/coin_meter_perk_choice_planner.h"
#include "game/perks/perk_management_popup.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/perks/recycle_perk_cards_effects.h"
#include "game/powers/rows/power_effect_parsing.h"

// A specialization for the folder's name, so a call of RegisterFolder with the same text runs this
// list.
template <>
void engine::RegisterFolder<"game/perks">() {
  using namespace Vantor::Perks;
  using Vantor::Powers::RegisterEffect;
  Register<CoinMeterPerkChoicePlanner>("CoinMeterPerkChoicePlanner");
  Register<Vantor::UI::PerkManagementPopup>("PerkManagementPopup");
  Register<Vantor::UI::PowerIconWithTooltip>("PowerIconWithTooltip");
  RegisterEffect<RecyclePerkCardsEffect>("RecyclePerkCardsEffect");
  RegisterEffect<RecycleAllDiscardedPerksEffect>("RecycleAllDiscardedPerksEffect");
}
