#pragma once
#include "game/account/records/options_applier.h"

namespace Vantor {

// For a frame rate of its own during runs. So far it follows no option.
struct FrameRateReceiver final : IOptionsReceiver {
  void ApplyOptions(const OptionsSaveData&) override {}
};

}  // namespace Vantor
