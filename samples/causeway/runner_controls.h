#pragma once
#include "engine/objects/component.h"

namespace engine {
class InputActions;
}
namespace Ostrel::Nembra::GameCore {
class GestureRecognizer;
}

namespace samples {

class Runner;

// Steers the runner beside it with keys, a gamepad and swipes. A swipe counts while the finger still moves.
class RunnerControls final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<RunnerControls>& type);
  void OnStart() override;
  void OnDisable() override;

 private:
  void TakeSwipes(Ostrel::Nembra::GameCore::GestureRecognizer& recognizer);
  engine::Ref<engine::InputActions> Actions_;  // a map "Running" with Left, Right, Jump, Slide and Touch
  engine::Ref<Runner> runner_;
};

}  // namespace samples
