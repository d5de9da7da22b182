/*
 * Fills name tables from an animator controller, so that each state knows from which states it can
 * be requested; when the controller or the state is missing, an error is logged and the sources
 * stay unknown.
 */
#include "framework/actors/animator_state_table.h"

#include <algorithm>

#include "engine/animation/animator_controller.h"
#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

AnimatorStateTable::AnimatorStateTable(std::string_view controller)
    : controller_(assets->Find<AnimatorController>(controller)) {
  if (!controller_) LogError(Format("There is no animator controller \"{0}\"", controller));
}

const AnimatorControllerState& AnimatorStateTable::Add(std::string_view fullPath) {
  std::vector<std::string> sources;
  if (controller_ && !FindSources(fullPath, sources)) {
    LogError(Format("{0} has no state \"{1}\"", controller_->Name(), fullPath), controller_.Get());
  }
  return states_.emplace_back(std::string(fullPath), std::move(sources));
}

bool AnimatorStateTable::FindSources(std::string_view fullPath, std::vector<std::string>& sources) const {
  // "BaseLayer.Jump.Fall" is split into "BaseLayer" and "Jump.Fall". Without a dot, npos + 1 is 0,
  // so both parts are the whole text, and the state's constructor throws later in Add.
  const std::size_t dot = fullPath.find('.');
  const std::string_view stateName = fullPath.substr(dot + 1);
  for (const auto& layer : controller_->Structure().Layers) {
    if (layer.Name != fullPath.substr(0, dot)) continue;
    for (const auto& transition : layer.Transitions) {
      if (!transition.OnRequest || transition.To != stateName) continue;
      // The controller names sources without their layer. It is put in front, so that the hash is
      // that of a full path.
      for (const std::string& from : transition.From) sources.push_back(layer.Name + "." + from);
    }
    return std::ranges::find(layer.States, stateName, &AnimatorController::State::Name) != layer.States.end();
  }
  return false;
}

}  // namespace Ostrel::Nembra::GameCore
