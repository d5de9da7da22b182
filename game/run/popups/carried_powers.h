#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/powers/power.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Shows an icon for each power of a kind ("Perk_", "Trait_"). The icons are copies of the first child of the row's
// "Icons". The row is hidden if there is no such power. Returns the names, separated by commas.
std::string ShowPowerIcons(SceneObject& row, std::string_view kind, const std::vector<std::shared_ptr<Power>>& powers,
                           UI_Tooltip* tooltip);

}  // namespace Vantor::UI
