#pragma once
#include "engine/storage/preferences.h"

namespace Vantor {

// A player who has started the game before: nobody asks his age. Call it before the first frame.
inline void AskedBefore() {
  engine::preferences->SetInt("SetAge", 1);
  engine::preferences->SetInt("ReportedAge", 18);
}

}  // namespace Vantor
