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

// Shows one template, model or clip by itself: ./play --show actors/enemies/hopper. Keys play the states of its
// animator, the arrows walk around it. An effect plays, again and again if it ends. Without an animator, C shows the
// coins that lead past or over an obstacle, and logs their path for a stretch. A stretch of road lies there with its
// coins, as a runner sees it; the up arrow flies along.
class Stage final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<Stage>& type);
  // An address, and maybe a state that it begins in: "actors/enemies/hopper:Jump". Before the scene opens.
  static void Ask(std::string what);

  void OnStart() override;
  void OnUpdate() override;

 private:
  engine::SceneObject* Put(const std::string& address);  // null when it cannot be shown
  engine::SceneObject* PutClip(engine::AnimationClip& clip);
  engine::SceneObject* PutStretch(const std::string& address);
  void ListStates(const std::string& first);
  void PlotCoins();
  void Frame();
  void Look() const;

  engine::Ref<engine::SceneObject> Camera_, Ground_;
  engine::Ref<engine::SceneObject> Canvas_;  // screens and widgets lie on it
  engine::Ref<engine::Label> Words_;

  engine::Ref<engine::SceneObject> subject_;
  engine::Ref<engine::Animator> animator_;
  engine::Ref<Ostrel::Nembra::GameCore::FX> effect_;
  engine::Ref<Ostrel::Nembra::RunnerMode::RoadFlight> flight_;  // along a stretch
  std::vector<std::pair<int, int>> states_;  // layer and hash, in the order of the keys
  engine::Bounds around_;
  float turn_ = 25;  // degrees from where a runner sees it
};

}  // namespace tools
