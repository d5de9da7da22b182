/*
 * Makes the types of this folder known to the engine under the names used for them in data, and
 * sets up the store for model templates.
 */
#include "engine/data/register.h"
#include "game/track/themes/model_templates.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme_collection.h"
#include "game/track/themes/segment_theme_extensions.h"
#include "game/track/themes/style_mirror_table.h"
#include "game/track/themes/tag_boolean_expression.h"

template <>
void engine::RegisterFolder<"game/track/themes">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // The text is independent of the C++ name. Renaming a class changes nothing for data as long as
  // its text stays the same.
  Register<DoesNotHaveTagExpression>("DoesNotHaveTagExpression");
  Register<HasTagExpression>("HasTagExpression");
  Register<LogicalOperatorTagExpression>("LogicalOperatorTagExpression");
  Register<NembraDefaultAssets>("NembraDefaultAssets");
  Register<SegmentTheme>("SegmentTheme");
  Register<SegmentThemeCollection>("SegmentThemeCollection");
  Register<SegmentThemeCurveExtension>("SegmentThemeCurveExtension");
  Register<SegmentThemeHazardExtension>("SegmentThemeHazardExtension");
  Register<SegmentThemeLightingExtension>("SegmentThemeLightingExtension");
  Register<Style>("Style");
  Register<StyleMirrorTable>("StyleMirrorTable");
  Register<TagGlossary>("TagGlossary");
  Register<ThemeLightingConfigAsset>("ThemeLightingConfigAsset");
  // The pointer starts as null and TemplateOf dereferences it, so this must run before any data
  // that refers to a model is read.
  KeepWhileRunning<modelTemplates>();
}
