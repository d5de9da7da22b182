#pragma once
#include <cstdint>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::UI {

// Every screen and popup, also some that have no template yet. Data and analytics know them by the names in
// view_id.cpp, which never change.
enum class ViewId : std::uint8_t {
  None,  // no view
  Loading,
  TitleMenu,
  ExplorationScoutMenu,
  MainMenu,
  FinishRun,
  ShopPopup,
  UpsellPopup,
  DebugMenu,
  Options,
  CellInfoPopup,
  MainHub,
  Placeholder,
  Map,
  EndOfRunPopup,
  GearMenu,
  DailyQuests,
  AccountLevel,
  GearStatsPopup,
  GearInfoPopup,
  GearFusion,
  GearFusionPopup,
  GearDismantleResultPopup,
  RunnerProgressionPopup,
  CharacterHub,
  CharacterSelection,
  RunnerSkillActivePopup,
  RunnerSkillPassivePopup,
  TalentTree,
  TalentPopup,
  RunnerHud,
  RunnerHudMeters,
  PauseMenu,
  EndGame,
  ConfirmationPopup,
  FullscreenVideo,
  RunnerEndGame,
  LegalAgeGate,
  MapCompleted,
  MapLocked,
  SaveMePopup,
  PerkPreview,
  MapChoiceMenu,
  DailyWeekly,
  GachaPopup,
  RewardsPopup,
  LevelUp,
  GenericFtue,
  PerkCardManagement,
  BattlePass,
  BattlePassPurchasePopup,
  BattlePassArchivedPasses,
  BattlePassIntroPopup,
  PlayerStats,
  Pets,
  PetsInfo,
  LootHub,
  HeadStartBooster,
  GameVersionConflict,
  GearEnergyUpsell,
  Login,
  FtueHighlightOverlay,
  Video,
  LinkDevice
};
EnumNames<ViewId> NamesOf(ViewId);

}  // namespace Vantor::UI
