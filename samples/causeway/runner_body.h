#pragma once
#include "engine/animation/animator.h"
#include "engine/audio/sound_source.h"
#include "engine/rendering/mesh_renderer.h"

namespace samples {

class Runner;

// What one sees and hears of the runner above it. The body follows his moves, never the other way round.
class RunnerBody final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<RunnerBody>& type);
  void OnStart() override;

 private:
  void Follow();
  void ChangeLane();
  void TakeCoin();

  engine::Ref<engine::SoundSource> Coins_;  // its clip climbs a scale while coins follow each other
  float Turn_ = 1.2f;  // degrees that he looks aside for each metre a second sideways
  float Stiffness_ = 420;  // how fast he springs back into shape after a jump and a landing

  engine::Ref<Runner> runner_;
  engine::Ref<engine::Animator> animator_;
  engine::Ref<engine::FigureRenderer> figure_;
  bool falling_ = false;
  float sideways_ = 0;  // metres a second, softened
  float stretch_ = 0, stretchSpeed_ = 0;  // share by which he is longer than at rest
  double lastCoin_ = -9;  // game time
  int coinsInARow_ = 0;
};

}  // namespace samples
