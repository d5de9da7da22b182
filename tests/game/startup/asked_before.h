#pragma once
#include "engine/storage/preferences.h"

namespace Vantor {

// Makes a player whose age is known, so that the game does not ask for it. Call it before the first frame.
inline void AskedBefore() {
  engine::preferences->SetInt("SetAge", 1);
  engine::preferences->SetInt("ReportedAge", 18);
}

}  // namespace Vantor
