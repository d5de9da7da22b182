/*
 * Connects the map's controls to the graph runner and the runner's result to the drawing. A
 * changed input makes the runner run at once, and its Processed event then reaches MapEvents,
 * which colours the ground and finds the line anew.
 */
#include "game/map/drawing/map_control.h"

#include "engine/text/format.h"

namespace Vantor::ExplorationScoutMode {

void MapControl::Describe(TypeBuilder<MapControl>& type) {
  type.Field("scriptGraphRunner", &MapControl::scriptGraphRunner_)
      .Field("currentNodesAmountText", &MapControl::currentNodesAmountText_)
      .Operation("SetConnectNodes", &MapControl::SetConnectNodes)
      .Operation("SetNodesAmount", &MapControl::SetNodesAmount);
}

void MapControl::SetConnectNodes(bool value) { scriptGraphRunner_->SetInput("Connect", value); }

void MapControl::SetNodesAmount(float value) {
  // Stays a float, the type that the runner looks for under this name.
  scriptGraphRunner_->SetInput("NodesAmount", value);
  if (currentNodesAmountText_) currentNodesAmountText_->SetText(Format("{0:0}", value));
}

void MapEvents::Describe(TypeBuilder<MapEvents>& type) {
  type.Field("scriptGraphRunner", &MapEvents::scriptGraphRunner_)
      .Field("textureToVertexColor", &MapEvents::textureToVertexColor_)
      .Field("lineGenerator", &MapEvents::lineGenerator_);
}

// Runs that finish before this are not seen here.
void MapEvents::OnStart() { scriptGraphRunner_->Processed.Add(this, &MapEvents::Processed); }

void MapEvents::Processed(const GraphParameters& outputParameters) {
  if (textureToVertexColor_) {
    const auto output = outputParameters.find("Texture Output");
    // Null if the output is missing or is not a string. The ground then keeps its colours, but the
    // line is still updated.
    const auto* const picture = output == outputParameters.end() ? nullptr : std::get_if<std::string>(&output->second);
    if (picture) textureToVertexColor_->SetColorTexture(*picture);
  }
  if (lineGenerator_) lineGenerator_->FindAllWaypoints();
}

}  // namespace Vantor::ExplorationScoutMode
