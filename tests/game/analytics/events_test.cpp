/*
 * Pins the names and fields under which analytics events are sent. A table pairs each event with
 * its name and with its fields in one string, and a single loop compares them with what
 * EventName() and GetEventParams() return. The two overloads of Of() build the rows, one from a
 * default event that a function may fill, the other from a finished event. A second test compares
 * names and values of the parameters that report the earnings of a video.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/text/text.h"
#include "game/analytics/ad_events.h"
#include "game/analytics/companion_events.h"
#include "game/analytics/economy_events.h"
#include "game/analytics/gear_events.h"
#include "game/analytics/progress_events.h"
#include "game/analytics/reserved_events.h"
#include "game/analytics/run_events.h"
#include "game/analytics/shop_events.h"
#include "game/analytics/start_events.h"

namespace Vantor::Analytics {
namespace {

using enum EconomyTransactionSource;

// One row of the table. The pointer to the base class lets events of different types share an
// array. Name and Fields do not own their text: they point to string literals, which outlive the
// row.
struct Counted {
  std::shared_ptr<AnalyticsEvent> Event;
  const char *Name, *Fields;
};
// Makes a default T and lets `fill` change it while its own type is still known, since the row
// keeps only the base class. Callers must name T, as in Of<RunEndEvent>(...), because it cannot be
// deduced from a lambda. The lambda must not capture anything, or it would not convert to the
// function pointer.
template <class T>
Counted Of(
    const char* name, const char* fields, void (*fill)(T&) = [](T&) {}) {
  const auto event = std::make_shared<T>();
  fill(*event);
  return {event, name, fields};
}
// For events that are built with arguments or changed before the call. Here T is deduced from the
// event, so callers need not name it. The event comes first in the list of arguments, which keeps
// this overload apart from the one above.
template <class T>
Counted Of(T event, const char* name, const char* fields) {
  return {std::make_shared<T>(std::move(event)), name, fields};
}

// Reports rely on these names and on the order of the fields. Fields that are sent only with a value have one here.
TEST(Events, AreSentWithTheseFieldsInThisOrder) {
  // Declared before the events and so destroyed after them.
  const TestGame game;
  StoreEvent purchase("hat", "gems", 1, "Hats", true);
  // None of the constructor's five arguments is the product, so it is set here. The row for this
  // event expects product_id as its last field.
  purchase.ProductId = "7";
  // Each string lists only what the event itself adds; the loop puts the seven common fields,
  // event_id to game_version, before it. An empty string stands for an event that adds nothing.
  // Names must match exactly, capitals included, as in Hazard_run_end or EquippedGearID. The
  // compiler joins neighbouring literals, so a line that goes on in the next one must end with a
  // space, or two names would run together. A field added to an event class needs its name here,
  // at the same position.
  const Counted all[] = {
      // runs
      Of<RunStartEvent>("start_run", "run_id pet gear character run_mode starting_perk"),
      Of<RunEndEvent>("end_run",
                      "run_id reason player_level run_mode character_name score total_distance_ran time_in_run "
                      "collected_coins collected_pet_coins save_me_count perk_count run_type threat_level "
                      "total_enemies_killed pet_name pet_rarity",
                      [](RunEndEvent& event) { event.PetName = "Mossmoth"; }),
      Of<DeathRunEndEvent>("end_run_death_summary",
                           "run_id event_type run_mode death_cause death_segment death_segment_distance "
                           "death_segment_difficulty hazard_meter_type combat_stats perks_collected heart_loss_events "
                           "character_level gear_config pet_charge_count pet_used_count pet_traits pet_perk",
                           [](DeathRunEndEvent& event) { event.PetTraits = event.PetPerk = "Magnet"; }),
      Of<SaveMeEvent>("save_me",
                      "run_id cost revive_type distance map player_level resurrect_count character_id death_reason"),
      Of<PerkSelectionEvent>("perk_selection",
                             "run_id perk_choice_in_run player_level perk_count_offered perks_offered character_name "
                             "character_level gear_config perks_chosen reroll choose_all"),
      Of<RunPickUpEvent>("run_pick_up", "run_id pickup_type pickup_value map_segment character_id is_boosted"),
      Of<EndOfRunPurchaseEvent>("endofrun_purchase", "run_id battle_pass_purchased"),
      Of<GameSuspendedEvent>("game_background", "run_id location",
                             [](GameSuspendedEvent& event) { event.RunId = event.Location = "1"; }),
      Of<GameResumedEvent>("game_foreground", "run_id location",
                           [](GameResumedEvent& event) { event.RunId = event.Location = "1"; }),
      Of<ThreeRunsFirstDayEvent>("mkt_d0_run_3_times", ""),
      Of<TutorialCompleteEvent>("mkt_tutorial_complete", ""),
      Of<CombatRunEndEvent>("combat_run_end",
                            "run_id beam_monster_encounter_count beam_monster_hit_count poison_grunt_encounter_count "
                            "grunt_encounter_count poison_grunt_killed_count grunt_killed_count attack_kick_count "
                            "attack_pet_count attack_pet_killed attack_shoulder_count"),
      Of<HazardRunEndEvent>("Hazard_run_end",
                            "run_id player_level hazard_meter_fill_up_0 hazard_meter_fill_up_1 hazard_meter_fill_up_2 "
                            "hazard_meter_fill_up_3 hazard_meter_fill_up_4 hazard_meter_fill_up_5 "
                            "hazard_meter_fill_up_6 hazard_meter_fill_up_7 hazard_meter_fill_up_8 "
                            "hazard_meter_fill_up_9 distance_meter_fill_up_0",
                            [](HazardRunEndEvent& event) {
                              // Twelve values, but the row ends at hazard_meter_fill_up_9: only
                              // the first ten are sent, and the two beyond them make the test
                              // notice if that limit goes.
                              event.HazardMeterFillUp.resize(12);
                              // A list becomes one field for each entry, numbered from 0, so a
                              // single entry gives distance_meter_fill_up_0 and nothing else.
                              event.DistanceMeterFillUp.resize(1);
                            }),
      Of<GearRunStartEvent>("gear_run_start",
                            "run_id character_name character_level companion_gear_config_gear_name "
                            "companion_gear_config_gear_level tool_gear_config_gear_name tool_gear_config_gear_level "
                            "backpack_gear_config_gear_name backpack_gear_config_gear_level "
                            "boots_gear_config_gear_name boots_gear_config_gear_level arm_gear_config_gear_name "
                            "arm_gear_config_gear_level totem_gear_config_gear_name totem_gear_config_gear_level"),
      Of<RewardsRunEndEvent>("rewards_run_end",
                             "run_id map_pool_map node_type item_collected_0 item_collected_1 "
                             "item_collected_quantity_0 item_collected_quantity_1",
                             [](RewardsRunEndEvent& event) {
                               // Two entries in each list show the order: first the items 0 and 1,
                               // then the quantities 0 and 1, not an item followed by its
                               // quantity.
                               event.ItemCollected.resize(2);
                               event.ItemCollectedQuantity.resize(2);
                             }),
      Of<StatsMapEndEvent>("stats_map_end", "map_pool map cumulative_x_p_total player_level"),

      // the start, and what the game asks and shows
      Of<ScreenViewEvent>("custom_screen_view", "screen_name"),
      Of<SessionDeviceInfoEvent>("session_device_info_event",
                                 "device_locale_code device_name device_model cpu gpu memory"),
      Of<FTUEStep>("ftue_step", "step_order sequence_id collection_version collection_id step_name"),
      Of<GiveStartingPerksFailureEvent>("give_perks_failure", "error_message"),
      Of<ConsentFlowEvent>("consent_flow_event", "consent_placement retrigger response"),
      Of<SessionConsentEvent>("consent_flow", "consent_placement response retrigger"),
      Of<SessionConsentRetriggerEvent>("session_consent_retrigger_event", "consent_retrigger"),
      Of(LocalNotificationEvent(LocalNotificationEvent::LocalNotificationOpenedEventName, "", ""),
         "localnotification_opened", "notification_id variant_id"),
      Of(LocalNotificationEvent(LocalNotificationEvent::LocalNotificationSentEventName, "", ""),
         "localnotification_sent", "notification_id variant_id"),
      Of<GameFlowCompletionEvent>("game_flow_completion", "flow_name flow_step_name completion_status player_level"),
      Of<GameUXEvent>("game_ux", "interaction_name interaction_time interaction_action"),

      // videos
      Of<CustomAdImpression>("custom_ad_impression",
                             "ad_interaction ad_platform ad_source ad_unit_name ad_dsp_name ad_format currency "
                             "location network_status error_message value_in_usd"),
      Of<RvWatchInFirstDay>("mkt_d0_rv_view", ""),

      // purses, levels and seasons
      Of(CurrencyEarnEvent("coins", 1, 1, Shop), "currency_earn",
         "currency_type amount new_balance source source_category"),
      Of(CurrencySpendEvent("coins", 1, 1, Shop, "hat"), "currency_spend",
         "item_purchased currency_type amount new_balance source source_category"),
      Of<MetaPlayerProgressionEvent>("meta_player_progression",
                                     "progression_type action xp_earned new_value reward_id achievement_id "
                                     "runner_equipped pet_equipped gear_equipped"),
      Of<QuestEvent>("quest_event", "quest_action quest_id quest_type quest_criteria rewards",
                     [](QuestEvent& event) { event.Rewards = "[]"; }),
      Of<BattlePassEvent>("battlepass_event",
                          "event_type pass_type tier reward_id currency_spent currency_type bp_version"),
      Of<LiveOpsEvent>("liveops_event", "feature action user_id position score"),
      Of<RewardsPlayerLevelUpEvent>("rewards_player_level_up",
                                    "map_pool_completed player_new_level item_collected_0 item_collected_quantity_0",
                                    [](RewardsPlayerLevelUpEvent& event) {
                                      // With one entry in each list, an order by pairs would look
                                      // the same as an order by lists. The row for
                                      // RewardsRunEndEvent, which has two, tells them apart.
                                      event.ItemCollected.resize(1);
                                      event.ItemCollectedQuantity.resize(1);
                                    }),

      // runners, gear and pets
      Of<CharacterSelectEvent>("character_select",
                               "character_id character_name previous_character_id source player_level character_level"),
      Of<CharacterEarnEvent>("character_earn", "source name"),
      Of<InventoryProgressionEvent>("inventory_progression",
                                    "item_action item_id upgrade_type level_before level_after upgrade_cost "
                                    "upgrade_currency player_level"),
      Of<GearEnergyRefillEvent>("gear_energy_refill", ""),
      Of<GearEquippedEvent>("gear_equipped", "EquippedGearID"),
      Of<GearMergedEvent>("gear_merged", "ConsumedGearID CreatedGearID"),
      Of<PetEarnEvent>("pet_earn", "pet_id source rarity perk trait"),
      Of<PetMergeEvent>("pet_merge", "pet rarity perk trait"),

      // gifts and wares
      Of<GachaEvent>("gacha_event", "gacha_type product_id rewards"),
      Of<StoreOfferProgressionEvent>("store_offer_progression",
                                     "offer_type step claimed reward_type offer_id currency_spent"),
      Of(purchase, "store_event", "event item_id currency_type price store_tab success product_id"),
      Of(IapStepEvent("hat", 1, 1, "EUR", Shop, "7", false), "custom_iap_event",
         "product_id local_price currency location success platform price_usd transaction_id status error_code"),
      Of<PurchaseInFirstDayEvent>("mkt_d0_iap", ""),
  };
  // Uses EXPECT rather than ASSERT, so one run of the test reports each row that is wrong and not
  // just the first.
  for (const Counted& counted : all) {
    // Needs a check of its own: the comparison below looks at the names of the parameters only, so
    // it would not notice a wrong value in event_name.
    EXPECT_EQ(counted.Event->EventName(), counted.Name);
    std::vector<std::string> fields;
    // Keeps the order in which the parameters are returned, as that is part of what is tested, and
    // leaves out their values.
    for (const auto& [name, value] : counted.Event->GetEventParams()) fields.push_back(name);
    // Compares one joined string, so that a failure prints both lists whole. Trim() is for events
    // without fields of their own: for mkt_d0_iap the expected text would otherwise end with the
    // space after game_version. The event's name is added to the message because the lists alone
    // may not show which row failed.
    EXPECT_EQ(Join(fields, " "),
              Trim("event_id event_name player_id event_timestamp current_scene environment game_version " +
                   std::string(counted.Fields)))
        << counted.Name;
  }
}

// Here the whole list must be equal, values included. The common fields that the table above
// expects, such as event_id and player_id, must therefore be absent from this event.
TEST(Events, ReportTheEarningsOfVideosByTheseFieldsAlone) {
  const TestGame game;
  CustomAdImpression ad;
  // Appears under two names, ad_dsp_name and dsp_name. With a text other than the empty one, the
  // test shows that both are filled from this member.
  ad.AdDspName = "none";
  const AnalyticsEvent::Parameters expected = {
      {"ad_platform", ""},    {"ad_source", ""},       {"ad_unit_name", ""},           {"ad_dsp_name", "none"},
      {"ad_format", ""},      {"value", "0.00000015"}, {"value_in_USD", "0.00000015"}, {"currency", ""},
      {"ad_interaction", ""}, {"location", ""},        {"network_status ", ""},        {"dsp_name", "none"}};
  // The amount, too, is sent twice, as value and as value_in_USD. So small a number shows how it
  // is written: 1.5e-7 must become 0.00000015, without an exponent and without being rounded away.
  // std::to_string, which keeps six decimals, would make it 0.000000.
  EXPECT_EQ(AdImpression(ad, 1.5e-7).GetEventParams(), expected);
}

}  // namespace
}  // namespace Vantor::Analytics
