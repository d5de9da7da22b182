#pragma once
#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Work that takes several frames: a boot step, a set-up.
class IRunnable {
 public:
  virtual ~IRunnable() = default;
  virtual Routine Run() = 0;
};

// For a Run that has done all its work inside the call.
inline Routine NothingLeft() { co_return; }

}  // namespace Ostrel::Nembra::GameCore
