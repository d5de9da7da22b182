#pragma once
#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// A file for settings of every run. It has no fields yet.
struct RunnerGameSettings final : DataAsset {
  static void Describe(TypeBuilder<RunnerGameSettings>&) {}
};

}  // namespace Vantor
