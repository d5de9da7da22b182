#pragma once
#include <array>

#include "tools/pages/debug_page.h"

namespace Vantor::Tools {

// Functions that several pages share.
bool IsInRun();
bool IsSignedIn();
Task<> ForceDailyQuestsRotation();
Task<> GiveAllGear();  // one of each
Task<> RefillGearEnergy();
void TakeGearEnergy();
void RecordProfile(bool on);  // what slow frames do
void CollectAnalytics();  // collects events for DebugAnalyticsPage from now on

// clang-format off
extern const DebugPage
    // the run
    DebugPawnPage, DebugActivatePowersMenu, DebugActivePowerViewerPage, DebugPerksChosen, DebugGuardsPage, DebugHudPage,
    DebugDrawingPage, DebugSnapshotsPage, DebugTimePage, DebugPreRunPage, DebugEndOfRun, DebugInputPage,
    DebugGraphicsPage,
    // the account
    DebugHudPlayer, DebugHudWallet, DebugHudBackpack, DebugHudCharacters, DebugDailyQuests, DebugBattlePass,
    DebugPlayerStats, DebugAuth, DebugAnalyticsPage, DebugAdsPage,
    // the rest
    DebugFrameRatePage, DebugOrchestratorPage, DebugCommandsPage, DebugExperimentsPage, DebugToolsPage;

// In the order in which the menu lists them.
inline constexpr std::array DebugPages{
    &DebugPawnPage,
    &DebugActivatePowersMenu,
    &DebugActivePowerViewerPage,
    &DebugPerksChosen,
    &DebugGuardsPage,
    &DebugHudPage,
    &DebugDrawingPage,
    &DebugSnapshotsPage,
    &DebugTimePage,
    &DebugPreRunPage,
    &DebugEndOfRun,
    &DebugInputPage,
    &DebugGraphicsPage,
    &DebugHudPlayer,
    &DebugHudWallet,
    &DebugHudBackpack,
    &DebugHudCharacters,
    &DebugDailyQuests,
    &DebugBattlePass,
    &DebugPlayerStats,
    &DebugAuth,
    &DebugAnalyticsPage,
    &DebugAdsPage,
    &DebugFrameRatePage,
    &DebugOrchestratorPage,
    &DebugCommandsPage,
    &DebugExperimentsPage,
    &DebugToolsPage,
};
// clang-format on

}  // namespace Vantor::Tools
