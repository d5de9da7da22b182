#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/animation/animation_clip.h"
#include "engine/animation/animator.h"
#include "engine/math/bounds.h"
#include "engine/ui/label.h"
#include "framework/effects/fx.h"
#include "tools/road/road_flight.h"

namespace tools {

// The scene of ./play --show, which shows one template, model or clip: ./play --show actors/enemies/hopper. Digits play
// the states of its animator, the arrows walk around it. Effects repeat. C shows the coins that lead past or over an
// obstacle, and logs their path for a stretch. Stretches of road lie there with their coins, as a runner sees them, and
// the up arrow flies along.
class Stage final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<Stage>& type);
  // An address, with an optional state to begin in: "actors/enemies/hopper:Jump". To be called before the scene opens.
  static void Ask(std::string what);

  void OnStart() override;
  void OnUpdate() override;

 private:
  engine::SceneObject* Put(const std::string& address);  // null if nothing can show that asset
  engine::SceneObject* PutClip(engine::AnimationClip& clip);
  engine::SceneObject* PutStretch(const std::string& address);
  void ListStates(const std::string& first);
  void PlotCoins();
  void Frame();
  void Look() const;

  engine::Ref<engine::SceneObject> Camera_, Ground_;
  engine::Ref<engine::SceneObject> Canvas_;  // parent of screens and widgets
  engine::Ref<engine::Label> Words_;

  engine::Ref<engine::SceneObject> subject_;
  engine::Ref<engine::Animator> animator_;
  engine::Ref<Ostrel::Nembra::GameCore::FX> effect_;
  engine::Ref<Ostrel::Nembra::RunnerMode::RoadFlight> flight_;  // flies along a stretch of road
  std::vector<std::pair<int, int>> states_;  // layer and hash of each state, in the order of the digits
  engine::Bounds around_;
  float turn_ = 25;  // degrees around the object; 0 is where a runner comes from
};

}  // namespace tools
