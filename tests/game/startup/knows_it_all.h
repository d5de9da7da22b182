#pragma once
#include "game/account/records/custom_meta_data_system.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor {

// A player who has learnt how to play: no lesson comes in between. Call it once the title is there.
inline void KnowsItAll() {
  CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("firstRunFTUE", 1);
  FTUE::FTUEManager::Find()->RemoveFTUETriggerFromPendingList(FTUE::FTUEManager::ALL_FTUE_SKIP_ID);
}

}  // namespace Vantor
