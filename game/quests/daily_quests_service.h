// Stand-in: there are no quests.
#pragma once
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor::Quests {

// The player's quests.
class DailyQuestsService {
 public:
  bool ShouldShowCallToAction() const { return false; }  // something waits to be claimed
  Event<bool> OnAttentionNeeded;  // when that changes
};

}  // namespace Vantor::Quests
