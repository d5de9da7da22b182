#pragma once
#include "engine/rendering/mesh_renderer.h"
#include "game/map/drawing/script_graph_runner.h"

namespace samples {

// Lays a ground that is fine enough to be painted, and then strews the waypoints of a map above it.
class MapLineSample final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<MapLineSample>& type);
  void OnStart() override;

 private:
  float Size_ = 40;  // metres
  engine::Ref<engine::MeshRenderer> Ground_;
  engine::Ref<Vantor::ExplorationScoutMode::ScriptGraphRunner> Map_;
  engine::Owned<engine::Mesh> mesh_;
};

}  // namespace samples
