/*
 * Checks how the light of a land reaches the renderer. Configurations are written as JSON assets,
 * blended if need be, and applied; the tests then read the renderer's surroundings or shader
 * values. A blend has to leave its sources as they were, because these are shared assets that are
 * applied again later. The last test follows a lighting system through its manager and reads back
 * which calls reached it.
 */
#include "engine/rendering/light.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "game/track/themes/light/lighting_systems_manager.h"
#include "game/track/themes/light/nembra_fog_config.h"
#include "game/track/themes/light/theme_compound_lighting_config.h"
#include "game/track/themes/light/theme_lighting_config_group.h"
#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

class ThemeLight : public testing::Test {
 protected:
  // Wraps the configuration in an asset, since that is how a theme's light is loaded. The result
  // refers to the asset's own configuration and isn't a copy, so a change to it would show
  // wherever the asset is used.
  static const IThemeLightingConfig& Authored(const std::string& name, const std::string& config) {
    assets->AddText(name, R"({"type": "ThemeLightingConfigAsset", "Config": )" + config + "}");
    return *assets->Find<ThemeLightingConfigAsset>(name)->Config;
  }
  TestGame game;
};

TEST_F(ThemeLight, BlendsSunAndFogAndStopsAtTheSecondLand) {
  const auto& day = Authored("day", R"({"type": "ThemeCompoundLightingConfig", "LightIntensity": 1,
      "FogColor": "#FFFFFF", "FogMinMaxDistanceRange": [10, 100]})");
  const auto& night = Authored("night", R"({"type": "ThemeCompoundLightingConfig", "LightIntensity": 0.5,
      "FogColor": "#000000", "FogMinMaxDistanceRange": [0, 50], "TransitionDuration": 4})");
  // The clone gives the blend an object of its own to write into; day and night are only read.
  const auto blend = night.Clone();
  // Halfway, strength is (1 + 0.5) / 2 = 0.75 and the fog ends at (100 + 50) / 2 = 75. A t of 1.5
  // counts as 1 and gives night's own values; without that limit they would be 0.25 and 25.
  for (const auto& [t, strength, end] : {std::tuple(0.5f, 0.75f, 75.f), {1.5f, 0.5f, 50.f}}) {
    dynamic_cast<IInterpolatableLightingConfig&>(*blend).FromLerp(day, night, t);
    blend->Apply();
    EXPECT_FLOAT_EQ(renderer->Surroundings.SunStrength, strength);
    EXPECT_FLOAT_EQ(renderer->Surroundings.FogEnd, end);
  }
  day.Apply();
  EXPECT_FLOAT_EQ(renderer->Surroundings.FogEnd, 100) << "the land's own light has stayed as it was";
}

TEST_F(ThemeLight, MakesItsSunOnceAndLeavesTheLightOfOtherPlacesAlone) {
  const auto& light = Authored("red", R"({"type": "ThemeCompoundLightingConfig", "LightColor": "#FF0000"})");
  light.Apply();
  const engine::Light* const sun = renderer->Sun();
  ASSERT_TRUE(sun);
  light.Apply();
  EXPECT_EQ(renderer->Sun(), sun);
  EXPECT_EQ(scenes->FindAll<engine::Light>().size(), 1u);
  EXPECT_EQ(renderer->VisibleSurroundings().Sun, Colour(1, 0, 0, 1));
  const engine::Surroundings map;
  // While an override is set, the visible surroundings come from it, and the red sun that the
  // theme has applied no longer shows.
  renderer->SurroundingsOverride = &map;
  EXPECT_EQ(renderer->VisibleSurroundings().Sun, map.Sun);
}

TEST_F(ThemeLight, ShowsStarsAtNight) {
  assets->AddText("hours", R"({"type": "DayNightLightingPreset"})");
  for (const auto& [time, stars] : {std::pair(0.1f, 0.5f), {0.5f, 0.5f}, {0.9f, 0.5f}, {1.f, 1.f}, {0.2f, 0.f}}) {
    // The time is part of the asset's name, so each case loads its own configuration and not that
    // of the case before.
    Authored(Format("at {0}", time), Format(R"({"type": "ThemeCompoundLightingConfig", "DayNightGradients": "hours",
        "SkyboxMaterial": "themes/mossvale", "SkyDayNightTime": {0} })",
                                            time))
        .Apply();
    EXPECT_NEAR(renderer->Globals.Float("_ShowStars"), stars, 0.001) << time;
  }
}

TEST_F(ThemeLight, GroupsOfOtherKindsAreMerged) {
  const auto& misty = Authored("misty", R"({"type": "ThemeLightingConfigGroup", "Configs": [
      {"type": "NembraFogConfig", "Enabled": true, "RangeStartToEnd": [0, 20]}]})");
  const auto& both = Authored("both", R"({"type": "ThemeLightingConfigGroup", "Configs": [
      {"type": "ThemeCompoundLightingConfig"}, {"type": "NembraFogConfig", "Enabled": true, "RangeStartToEnd": [0, 40]}]})");
  ThemeLightingConfigGroup blend;
  // Fog is in both groups and is blended, (20 + 40) / 2 = 30. The compound configuration is in one
  // group alone and is still taken into the result.
  dynamic_cast<const ThemeLightingConfigGroup&>(misty).LerpTo(both, 0.5f, blend);
  ASSERT_EQ(blend.Configs.size(), 2u);
  EXPECT_FLOAT_EQ(blend.TryGet<NembraFogConfig>()->EndDistance(), 30);
  EXPECT_TRUE(blend.TryGet<ThemeCompoundLightingConfig>());
  blend.FromLerp(both, both, 1);
  // The blend was written again just now; misty still ends at 20, so the blend holds copies and
  // not the configurations of its sources.
  EXPECT_FLOAT_EQ(dynamic_cast<const ThemeLightingConfigGroup&>(misty).TryGet<NembraFogConfig>()->EndDistance(), 20);
  EXPECT_THROW(blend.FromLerp(both, NembraFogConfig(), 1), InvalidArgument);
  NembraFogConfig fog;
  EXPECT_THROW(blend.LerpTo(both, 1, fog), InvalidArgument);
}

struct Lamp final : IEnvironmentLightingSubsystem {
  bool On = false;
  void Start() override { Say("start"); }
  void Update() override { Say("update"); }
  void ReleaseMemory() override { Say("release"); }
  bool IsEnabled() const override { return On; }
  void Enable() override { On = true; }
  void Disable() override { On = false; }
  void OnThemeTransition(const Ref<SegmentTheme>&) override { Say("theme"); }
};

TEST_F(ThemeLight, ASystemRestsUntilItIsEnabled) {
  // Said hands over the words gathered so far and starts afresh, so this call throws away what was
  // said before the test.
  Said();
  Lamp lamp;
  auto& manager = game.Add<AbstractLightingSystemsManager>();
  manager.AddExtension(lamp);
  // The lamp is known to the manager but not enabled, so neither the change of theme nor the frame
  // may reach it.
  manager.OnThemeTransition(nullptr);
  game.Frames(1);
  EXPECT_EQ(Said(), "");
  manager.SetExtensionEnabled<Lamp>(true);
  manager.OnThemeTransition(nullptr);
  game.Frames(1);
  EXPECT_EQ(Said(), "theme update ");
  // The manager goes while the lamp still exists, so the release can still reach the lamp.
  DestroyNow(&manager.Owner());
  EXPECT_EQ(Said(), "release ");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
