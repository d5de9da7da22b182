#pragma once
#include <array>

#include "tools/pages/debug_page.h"

namespace Vantor::Tools {

// For pages that act on something.
bool IsInRun();
bool IsSignedIn();
Task<> ForceDailyQuestsRotation();

extern const DebugPage DebugPawnPage, DebugActivatePowersMenu, DebugActivePowerViewerPage, DebugGuardsPage,
    DebugTimePage, DebugPreRunPage, DebugEndOfRun, DebugHudPage, DebugGraphicsPage, DebugInputPage, DebugHudBackpack,
    DebugHudCharacters, DebugHudPlayer, DebugHudWallet, DebugBattlePass, DebugDailyQuests, DebugPlayerStats, DebugAuth,
    DebugAdsPage, DebugExperimentsPage, DebugToolsPage;

// In the order in which the menu lists them.
inline constexpr std::array DebugPages{
    &DebugPawnPage,
    &DebugActivatePowersMenu,
    &DebugActivePowerViewerPage,
    &DebugGuardsPage,
    &DebugHudPage,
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
    &DebugAdsPage,
    &DebugExperimentsPage,
    &DebugToolsPage,
};

}  // namespace Vantor::Tools
