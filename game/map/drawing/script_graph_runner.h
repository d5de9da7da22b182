#pragma once
#include <map>
#include <string>
#include <variant>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

using GraphParameters = std::map<std::string, std::variant<bool, float, std::string>, std::less<>>;

// Strews waypoints over a map, anew whenever one of its inputs changes: "NodesAmount" of them, and none while "Connect"
// is off. It hands out the map's picture as "Texture Output".
class ScriptGraphRunner final : public Component {
 public:
  static void Describe(TypeBuilder<ScriptGraphRunner>& type);

  void SetInput(std::string name, GraphParameters::mapped_type value);
  void Run();

  Event<const GraphParameters&> Processed;  // the outputs

 private:
  Vec2 Area_{40, 40};  // metres around this object, across and ahead
  int Seed_ = 1;  // equal ones strew alike
  std::string Texture_;  // a picture's file below assets/

  GraphParameters inputs_ = {{"Connect", true}, {"NodesAmount", 8.f}};
};

}  // namespace Vantor::ExplorationScoutMode
