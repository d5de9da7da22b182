#pragma once
#include "engine/ui/label.h"

namespace samples {

class Runner;

// How far the runner has come, and his coins.
class RunnerHud final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<RunnerHud>& type);
  void OnStart() override;

 private:
  void Count();
  engine::Ref<Runner> Runner_;
  engine::Ref<engine::Label> Metres_, Coins_;
  float start_ = 0;
  int metres_ = -1, coins_ = -1;  // shown
};

}  // namespace samples
