/*
 * Fills a page of view modes: the colour-blindness choice and the drawing switch change the shared
 * DebugMenuStateData, the light mode goes to RenderingMode, and the fades to the
 * LightingPropertiesManager.
 */
#include "engine/text/format.h"
#include "framework/effects/colorblind_post_process.h"
#include "game/settings/rendering_mode.h"
#include "game/sky/lighting_properties_manager.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

static void ShowGraphics(DebugRows& rows) {
  DebugMenuStateData& state = DebugStateApplier::State();
  rows.Choice(
      "Seen by people with",
      {"Normal", "Protanopia", "Protanomaly", "Deuteranopia", "Deuteranomaly", "Tritanopia", "Tritanomaly",
       "Achromatopsia", "Achromatomaly"},
      [&state] { return state.ColorblindMode; }, [&state](int mode) { state.ColorblindMode = mode; });
  // The names have to keep the order of RenderingMode::Mode, since the index is cast to it and
  // back.
  rows.Choice(
      "Light", {"Normal", "Unlit", "UV", "U", "V", "The sun alone", "The baked shade alone"},
      [] { return static_cast<int>(RenderingMode::CurrentMode()); },
      [](int mode) { RenderingMode::SetCurrentMode(static_cast<RenderingMode::Mode>(mode)); });
  rows.Switch("Draw what the runner feels", state.DrawerIsOn);
  // The fades come last because they need a manager; the rows above do not.
  if (!Sky::LightingPropertiesManager::Instance()) return;
  rows.Button("Fade the far world out", [] { Sky::LightingPropertiesManager::Instance()->FadeOutForeground(); });
  rows.Button("Fade the far world in", [] { Sky::LightingPropertiesManager::Instance()->FadeInForeground(); });
}

const DebugPage DebugGraphicsPage{"Graphics", &ShowGraphics};

}  // namespace Vantor::Tools
