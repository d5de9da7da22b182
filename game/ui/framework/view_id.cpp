/*
 * Ties the values of the two view enums to the strings that stand for them in data. Each overload
 * of NamesOf hands out a constant table of pairs, and its unnamed argument serves only to choose
 * the overload by type. UIView reports the name of its id as the screen name whenever it is
 * entered or uncovered, so the strings of the first table matter to analytics as well.
 */
#include "game/ui/framework/view_id.h"

#include "game/ui/framework/ui_view_role.h"

namespace Vantor::UI {

// The strings cannot be derived from the enumerators: MapLocked is MAP_BLOCKED_UI_VIEW, PauseMenu
// is MENU_PAUSE_MENU, and the endings vary. A new ViewId therefore needs a row written by hand,
// and the compiler does not report one that is missing.
EnumNames<ViewId> NamesOf(ViewId) {
  // Each row carries its own value, so the pairing does not depend on the order of the rows. They
  // follow the order of the enum all the same, which makes a gap easy to spot. NONE belongs to the
  // value 0, which is what ViewId{} gives, for instance in a UIViewOpener whose id was never set.
  static constexpr std::pair<std::string_view, ViewId> names[] = {
      {"NONE", ViewId::None},
      {"LOADING_UI_VIEW", ViewId::Loading},
      {"TITLE_MENU_UI_VIEW", ViewId::TitleMenu},
      {"EXPLORATION_SCOUT_MENU_UI_VIEW", ViewId::ExplorationScoutMenu},
      {"MAIN_MENU_UI_VIEW", ViewId::MainMenu},
      {"FINISH_RUN_UI_VIEW", ViewId::FinishRun},
      {"SHOP_POPUP_UI_VIEW", ViewId::ShopPopup},
      {"UPSELL_POPUP_UI_VIEW", ViewId::UpsellPopup},
      {"DEBUG_MENU_UI_VIEW", ViewId::DebugMenu},
      {"OPTIONS_UI_VIEW", ViewId::Options},
      {"CELL_INFO_POPUP_UI_VIEW", ViewId::CellInfoPopup},
      {"MAIN_HUB_UI_VIEW", ViewId::MainHub},
      {"PLACEHOLDER_UI_VIEW", ViewId::Placeholder},
      {"MAP_UI_VIEW", ViewId::Map},
      {"END_OF_RUN_POPUP_UI_VIEW", ViewId::EndOfRunPopup},
      {"GEAR_MENU_UI_VIEW", ViewId::GearMenu},
      {"DAILY_QUESTS_UI_VIEW", ViewId::DailyQuests},
      {"ACCOUNT_LEVEL_UI_VIEW", ViewId::AccountLevel},
      {"GEAR_STATS_POPUP_UI_VIEW", ViewId::GearStatsPopup},
      {"GEAR_INFO_POPUP_UI_VIEW", ViewId::GearInfoPopup},
      {"GEAR_FUSION_UI_VIEW", ViewId::GearFusion},
      {"GEAR_FUSION_POPUP_UI_VIEW", ViewId::GearFusionPopup},
      {"GEAR_DISM_RESULT_POPUP_UI_VIEW", ViewId::GearDismantleResultPopup},
      {"RUNNER_PROGRESSION_POPUP_UI_VIEW", ViewId::RunnerProgressionPopup},
      {"CHARACTER_HUB_UI_VIEW", ViewId::CharacterHub},
      {"CHARACTER_SELECTION_UI_VIEW", ViewId::CharacterSelection},
      {"RUNNER_SKILL_ACTIVE_POPUP_UI_VIEW", ViewId::RunnerSkillActivePopup},
      {"RUNNER_SKILL_PASSIVE_POPUP_UI_VIEW", ViewId::RunnerSkillPassivePopup},
      {"TALENT_TREE_UI_VIEW", ViewId::TalentTree},
      {"TALENT_POPUP_UI_VIEW", ViewId::TalentPopup},
      {"RUNNER_HUD_UI_VIEW", ViewId::RunnerHud},
      {"RUNNER_HUD_METERS_UI_VIEW", ViewId::RunnerHudMeters},
      {"MENU_PAUSE_MENU", ViewId::PauseMenu},
      {"END_GAME_UI_VIEW", ViewId::EndGame},
      {"CONFIRMATION_POPUP_UI_VIEW", ViewId::ConfirmationPopup},
      {"FULLSCREEN_VIDEO_UI_VIEW", ViewId::FullscreenVideo},
      {"RUNNER_END_GAME_UI_VIEW", ViewId::RunnerEndGame},
      {"LEGAL_AGE_GATE_UI_VIEW", ViewId::LegalAgeGate},
      {"MAP_COMPLETED_UI_VIEW", ViewId::MapCompleted},
      {"MAP_BLOCKED_UI_VIEW", ViewId::MapLocked},
      {"SAVEME_POPUP_UI_VIEW", ViewId::SaveMePopup},
      {"PERK_PREVIEW_POPUP_UI_VIEW", ViewId::PerkPreview},
      {"MAP_CHOICE_MENU", ViewId::MapChoiceMenu},
      {"UI_DAILY_WEEKLY_VIEW", ViewId::DailyWeekly},
      {"UI_GACHA_POPUP_UI_VIEW", ViewId::GachaPopup},
      {"REWARDS_POPUP_UI_VIEW", ViewId::RewardsPopup},
      {"UI_LEVEL_UP_UI_VIEW", ViewId::LevelUp},
      {"UI_GENERIC_FTUE", ViewId::GenericFtue},
      {"PERK_CARD_MANAGEMENT_UI_VIEW", ViewId::PerkCardManagement},
      {"BATTLE_PASS_UI_VIEW", ViewId::BattlePass},
      {"BATTLE_PASS_PURCHASE_POPUP_UI_VIEW", ViewId::BattlePassPurchasePopup},
      {"BATTLE_PASS_ARCHIVED_PASSES_UI_VIEW", ViewId::BattlePassArchivedPasses},
      {"BATTLE_PASS_INTRO_POPUP_UI_VIEW", ViewId::BattlePassIntroPopup},
      {"PLAYER_STATS_UI_VIEW", ViewId::PlayerStats},
      {"PETS_UI_VIEW", ViewId::Pets},
      {"PETS_INFO_VIEW", ViewId::PetsInfo},
      {"LOOT_HUB_UI_VIEW", ViewId::LootHub},
      {"HEAD_START_BOOSTER_UI_VIEW", ViewId::HeadStartBooster},
      {"GAME_VERSION_CONFLICT_UI_VIEW", ViewId::GameVersionConflict},
      {"GEAR_ENERGY_UPSELL_VIEW", ViewId::GearEnergyUpsell},
      {"LOGIN_VIEW", ViewId::Login},
      {"FTUE_HIGHLIGHT_OVERLAY", ViewId::FtueHighlightOverlay},
      {"VIDEO_UI_VIEW", ViewId::Video},
      {"LINK_DEVICE_VIEW", ViewId::LinkDevice},
  };
  // The table is static, so it still exists after the return.
  return names;
}

// Here the strings equal the enumerators, but nothing links the two: renaming an enumerator leaves
// its string, and the data that uses it, as they were.
EnumNames<UIViewRole> NamesOf(UIViewRole) {
  // Primary has the value 0, yet a new UIViewEntry starts as Secondary, because its ViewMode field
  // sets that default itself.
  static constexpr std::pair<std::string_view, UIViewRole> names[] = {{"Primary", UIViewRole::Primary},
                                                                      {"Page", UIViewRole::Page},
                                                                      {"Secondary", UIViewRole::Secondary},
                                                                      {"Special", UIViewRole::Special}};
  return names;
}

}  // namespace Vantor::UI
