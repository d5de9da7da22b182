#pragma once
#include "game/track/parts/part_instance.h"

namespace Ostrel::Nembra::RunnerMode {

// A sign at a way out of a fork, which shows where it leads.
class SignPostPartTemplate final : public PartTemplate {
 public:
  std::shared_ptr<PartInstance> CreatePartInstance(const PartInitializationData& initData,
                                                   SceneObject& anchorRoot) const override {
    PartInitializationData sign = initData;
    if (!sign.GetPartSpecificInitDataAs<SignPostPartInitializationData>()) {
      sign.PartSpecificInitData = std::make_shared<SignPostPartInitializationData>();
    }
    return std::make_shared<PartInstance>(std::move(sign), anchorRoot);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
