/*
 * Scatters waypoints over an area from a seed and then announces the result through Processed.
 * Every new input triggers a full run, which replaces the waypoints of the one before.
 */
#include "game/map/drawing/script_graph_runner.h"

#include "engine/math/random.h"
#include "engine/objects/world.h"
#include "engine/text/numbers.h"

namespace Vantor::ExplorationScoutMode {

void ScriptGraphRunner::Describe(TypeBuilder<ScriptGraphRunner>& type) {
  type.Field("Area", &ScriptGraphRunner::Area_)
      .Field("Seed", &ScriptGraphRunner::Seed_)
      .Field("Texture", &ScriptGraphRunner::Texture_)
      .Operation("Run", &ScriptGraphRunner::Run);
}

void ScriptGraphRunner::SetInput(std::string name, GraphParameters::mapped_type value) {
  inputs_.insert_or_assign(std::move(name), std::move(value));
  Run();
}

void ScriptGraphRunner::Run() {
  Owner().DestroyChildren();
  const auto* const connects = std::get_if<bool>(&inputs_["Connect"]);
  const auto* const amount = std::get_if<float>(&inputs_["NodesAmount"]);
  // Starts from the same seed in each run, so going from 3 to 4 nodes leaves the first three in
  // place.
  Random random(Seed_);
  // Centres the range on zero: for a size of 20, a random 0.75 gives 5.
  const auto within = [&random](float size) { return (static_cast<float>(random.Unit()) - 0.5f) * size; };
  // Places nothing unless Connect is true and an amount is set.
  for (int i = 0; connects && *connects && amount && i < ToInt32(*amount); ++i) {
    SceneObject& waypoint = world->Create("Waypoint", &Owner());
    waypoint.SetTag("Waypoint");
    const float across = within(Area_.x);
    waypoint.SetLocalPosition({across, 0, within(Area_.y)});
  }
  GraphParameters outputs;
  if (!Texture_.empty()) outputs.emplace("Texture Output", Texture_);
  // Comes last, because listeners look for the waypoints made above.
  Processed(outputs);
}

}  // namespace Vantor::ExplorationScoutMode
