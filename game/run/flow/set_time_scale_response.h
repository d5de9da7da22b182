#pragma once
#include "engine/objects/component.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/names.h"

namespace Vantor {

// Lets time run faster or slower when a scene's trigger asks for it.
class SetTimeScaleResponse final : public Component {
 public:
  static void Describe(TypeBuilder<SetTimeScaleResponse>& type) {
    type.Field("TimeScale", &SetTimeScaleResponse::TimeScale_).Operation("Execute", &SetTimeScaleResponse::Execute);
  }
  void Execute() { Services().TimeScaleManager().SetTimeScale(TimeScale_); }

 private:
  float TimeScale_ = 1;
};

}  // namespace Vantor
