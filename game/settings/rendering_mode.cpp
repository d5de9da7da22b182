/*
 * The global shader keywords are the only store of the current mode: reading searches them, and
 * writing replaces the one found.
 */
#include "game/settings/rendering_mode.h"

#include "engine/rendering/renderer.h"

namespace Vantor {

// The order must match the Mode enum, whose values are the indices here: RENDER_MODE_U is 3 in
// both.
static constexpr engine::ValueId Keywords[] = {
    "RENDER_MODE_NORMAL",          "RENDER_MODE_UNLIT",          "RENDER_MODE_UV", "RENDER_MODE_U", "RENDER_MODE_V",
    "RENDER_MODE_DIRECT_LIGHTING", "RENDER_MODE_VERTEX_LIGHTING"};

RenderingMode::Mode RenderingMode::CurrentMode() {
  for (int mode = 1; mode < static_cast<int>(std::size(Keywords)); ++mode)
    if (engine::renderer->Globals.Keyword(Keywords[mode])) return static_cast<Mode>(mode);
  return Mode::RENDER_MODE_NORMAL;
}

void RenderingMode::SetCurrentMode(Mode mode) {
  engine::ShaderValues& globals = engine::renderer->Globals;
  // Off comes before on, so choosing the current mode again leaves its keyword on.
  globals.SetKeyword(Keywords[static_cast<int>(CurrentMode())], false);
  globals.SetKeyword(Keywords[static_cast<int>(mode)], true);
}

}  // namespace Vantor
