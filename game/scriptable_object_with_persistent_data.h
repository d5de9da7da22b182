#pragma once
#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// A data asset that holds what outlasts the game. A boot step can initialise a list of them.
class ScriptableObjectWithPersistentData : public DataAsset {
 public:
  virtual Task<> InitializeData() = 0;  // call it after the sign-in; later calls do nothing
};

class iSaveable {
 public:
  virtual ~iSaveable() = default;
  virtual Task<> InitializeData() = 0;
  virtual void ClearData() = 0;
};

}  // namespace Vantor
