#pragma once
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Game events that the framework itself knows. Their numbers are given out after the first scene has loaded.
struct CoreEvents {
  inline static int GainScore = 0;  // at every update of the distance run; the change is the score gained
  inline static int BeginHoldGesture = 0;  // a finger stays down: gliding begins
  inline static int EndHoldGesture = 0;
  inline static int JumpPadUsed = 0;
  inline static int JunctionTaken = 0;
  inline static int TapGesture = 0;  // pets shoot

  static void Register();
};

}  // namespace Ostrel::Nembra::GameCore
