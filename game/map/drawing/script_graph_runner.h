#pragma once
#include <map>
#include <string>
#include <variant>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

using GraphParameters = std::map<std::string, std::variant<bool, float, std::string>, std::less<>>;

// Places waypoints at random over a map, again whenever an input changes. Input "NodesAmount" is their number; with
// "Connect" off there are none. Output "Texture Output" is the map's picture.
class ScriptGraphRunner final : public Component {
 public:
  static void Describe(TypeBuilder<ScriptGraphRunner>& type);

  void SetInput(std::string name, GraphParameters::mapped_type value);
  void Run();

  Event<const GraphParameters&> Processed;  // called with the outputs

 private:
  Vec2 Area_{40, 40};  // metres; size of the area around this object, across and ahead
  int Seed_ = 1;  // equal seeds give equal positions
  std::string Texture_;  // path of the picture below assets/

  GraphParameters inputs_ = {{"Connect", true}, {"NodesAmount", 8.f}};
};

}  // namespace Vantor::ExplorationScoutMode
