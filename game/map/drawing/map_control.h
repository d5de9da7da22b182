#pragma once
#include "engine/ui/label.h"
#include "game/map/drawing/line_generator.h"
#include "game/map/drawing/script_graph_runner.h"
#include "game/map/drawing/texture_to_vertex_color.h"

namespace Vantor::ExplorationScoutMode {

// Lets a switch and a slider, wired in data, say how a map is strewn.
class MapControl final : public Component {
 public:
  static void Describe(TypeBuilder<MapControl>& type);
  void SetConnectNodes(bool value);
  void SetNodesAmount(float value);

 private:
  Ref<ScriptGraphRunner> scriptGraphRunner_;
  Ref<Label> currentNodesAmountText_;
};

// Draws a map once it is strewn: the ground in the colours of its picture, and the way over it.
class MapEvents final : public Component {
 public:
  static void Describe(TypeBuilder<MapEvents>& type);
  void OnStart() override;

 private:
  void Processed(const GraphParameters& outputParameters);

  Ref<ScriptGraphRunner> scriptGraphRunner_;
  Ref<TextureToVertexColor> textureToVertexColor_;  // either may be missing
  Ref<LineGenerator> lineGenerator_;
};

}  // namespace Vantor::ExplorationScoutMode
