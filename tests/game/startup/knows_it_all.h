#pragma once
#include "game/account/records/custom_meta_data_system.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor {

// Marks all lessons as learnt, so that none comes in between. Call it once the title is there.
inline void KnowsItAll() {
  CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("firstRunFTUE", 1);
  FTUE::FTUEManager::Find()->RemoveFTUETriggerFromPendingList(FTUE::FTUEManager::ALL_FTUE_SKIP_ID);
}

}  // namespace Vantor
