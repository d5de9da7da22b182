#pragma once
#include "engine/ui/label.h"
#include "game/map/drawing/line_generator.h"
#include "game/map/drawing/script_graph_runner.h"
#include "game/map/drawing/texture_to_vertex_color.h"

namespace Vantor::ExplorationScoutMode {

// Sets the inputs of a ScriptGraphRunner. Called by a toggle and a slider that are connected in data.
class MapControl final : public Component {
 public:
  static void Describe(TypeBuilder<MapControl>& type);
  void SetConnectNodes(bool value);
  void SetNodesAmount(float value);

 private:
  Ref<ScriptGraphRunner> scriptGraphRunner_;
  Ref<Label> currentNodesAmountText_;
};

// Draws the map when a ScriptGraphRunner has placed its waypoints: colours the ground by the picture and draws the
// line.
class MapEvents final : public Component {
 public:
  static void Describe(TypeBuilder<MapEvents>& type);
  void OnStart() override;

 private:
  void Processed(const GraphParameters& outputParameters);

  Ref<ScriptGraphRunner> scriptGraphRunner_;
  Ref<TextureToVertexColor> textureToVertexColor_;  // may be null, like lineGenerator_
  Ref<LineGenerator> lineGenerator_;
};

}  // namespace Vantor::ExplorationScoutMode
