/*
 * Turns the chosen level and the resolution share into the renderer's drawing options. Both
 * setters end in SetLevel, which starts from the level's own values each time, so repeated calls
 * do not multiply the scale again.
 */
#include "engine/rendering/quality.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"

namespace engine {

void DrawingQuality::Describe(TypeBuilder<DrawingQuality>& type) {
  type.Field("Samples", &DrawingQuality::Samples)
      .Field("ShapedShadows", &DrawingQuality::ShapedShadows)
      .Field("Scale", &DrawingQuality::Scale);
}
void QualityLevel::Describe(TypeBuilder<QualityLevel>& type) {
  type.Field("Name", &QualityLevel::Name).Field("Drawing", &QualityLevel::Drawing);
}
void QualitySettings::Describe(TypeBuilder<QualitySettings>& type) { type.Field("Levels", &QualitySettings::Levels); }

const std::vector<QualityLevel>& Quality::Levels() {
  const auto* const settings = assets->Find<QualitySettings>("settings/quality");
  // SetLevel relies on this: with no levels, its clamp would get an upper limit of -1.
  if (!settings || settings->Levels.empty()) throw NotFound("settings/quality lists no quality levels.");
  return settings->Levels;
}

void Quality::SetLevel(int level) {
  level_ = std::clamp(level, 0, Count() - 1);
  renderer->Quality = Levels()[level_].Drawing;
  // A level's scale of 0.5 and a share of 0.8 draw 0.4 pixels for each screen pixel along a side.
  renderer->Quality.Scale *= resolution_;
  renderer->Globals.SetKeyword("WORLDCURVE_ENABLED_ENVIRONMENT", level_ > 0);
  // A software renderer takes longer to stretch a small picture than to draw a full one.
  if (screen && screen->DrawnByProcessor()) renderer->Quality.Scale = std::max(renderer->Quality.Scale, 1.f);
}
void Quality::SetResolution(float share) {
  resolution_ = share;
  SetLevel(level_);
}

}  // namespace engine
