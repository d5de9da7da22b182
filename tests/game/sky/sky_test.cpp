/*
 * Runs the sky, the light of the lands, a storm and the bend of the world in a test game and
 * checks what they leave in the renderer. Most tests instantiate the sky prefab or add one
 * component, start a change, let game time pass and then read shader globals or the Surroundings.
 * These are shared state: several components write to them, and the tests compare the values
 * before, during and after a blend. Durations are chosen so that a check falls about halfway
 * through a change or a little past its end.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/renderer.h"
#include "engine/storage/preferences.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/sky/curve_properties_manager.h"
#include "game/sky/lighting_properties_manager.h"
#include "game/sky/theme_lighting_system.h"
#include "game/track/themes/light/lighting_systems_manager.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"
#include "powers/run_with_powers.h"
#include "track/planning/planned_road.h"

namespace Vantor::Sky {
namespace {

// The fixture is built anew for each TEST_F, so every such test has its own game. The last test
// stands outside it and brings its own world.
class SkyTest : public testing::Test {
 protected:
  // Creates another sky from the prefab with each call, which is how a test can begin again after
  // a restart. The prefab must carry the manager, since the result of Find is dereferenced.
  LightingPropertiesManager& Begin() {
    return *Instantiate(*assets->Find<SceneObject>("sky/sky")).Find<LightingPropertiesManager>();
  }
  static float Stars() { return renderer->Globals.Float("_ShowStars"); }

  TestGame game;
};

TEST_F(SkyTest, TheHourOutlastsTheGame) {
  // The clock wraps at 2400 and here moves one unit a second: 2399 + 2 passes midnight and gives
  // 1.
  preferences->SetFloat("SavedTimeValue", 2399);
  auto& sky = Begin();
  game.Run(2);
  EXPECT_NEAR(sky.NormalizedTime(), 1.f / 2400, 1e-4f);  // one minute after midnight
  EXPECT_EQ(Stars(), 1);
  sky.SetEnabled(false);
  EXPECT_EQ(Stars(), 0);
  EXPECT_EQ(renderer->Globals.Colour("_SkyColor"), Colour(1, 1, 1, 1));
  game.Frames(1);
  game.Restart();
  // The preference was set to 2399, so reading 1 here means that the sky wrote its time back
  // before the restart.
  EXPECT_NEAR(Begin().NormalizedTime(), 1.f / 2400, 1e-4f);
}

TEST_F(SkyTest, TheTimeGlidesToWhereItIsHeld) {
  auto& sky = Begin();
  game.Frames(1);
  sky.SetManualTime(2400 * 0.9f);
  sky.SetUseCycle(false);
  // After 0.4 seconds the time must be under way but short of 0.9, which rules out a jump.
  game.Run(0.4);
  EXPECT_GT(sky.NormalizedTime(), 0.6f);
  EXPECT_LT(sky.NormalizedTime(), 0.85f);
  game.Run(1);
  EXPECT_NEAR(sky.NormalizedTime(), 0.9f, 1e-4f);
  sky.SetManualTime(2400 * 0.5f);
  sky.StartManualTimeTransition();
  game.Run(1);
  // The glide is linear between the two held times: 0.9 + (0.5 - 0.9) * 1 / 2 = 0.7.
  EXPECT_NEAR(sky.NormalizedTime(), 0.7f, 0.01f) << "half of the two seconds have passed";
  game.Run(1.1);
  EXPECT_NEAR(sky.NormalizedTime(), 0.5f, 1e-4f);
}

TEST_F(SkyTest, APlaceHasItsOwnLightAfterAWhile) {
  auto& sky = Begin();
  game.Frames(2);
  const auto cave = Make<LightingPropertiesTable>("Cave");
  // One key at hour 0 makes the colour hold for the whole day, so the moving clock does not
  // disturb the numbers below.
  OverwriteFromJson(R"({"SkyColor": [[0, "#000000"]]})", *cave);
  sky.MakeLightingTransition(cave.get(), 10);
  game.Run(5);
  // The sky starts white, so five of ten seconds towards black leave about 0.5 in the red channel.
  EXPECT_NEAR(renderer->Globals.Colour("_SkyColor").R, 0.5f, 0.05f);
  game.Run(5.1);
  EXPECT_EQ(renderer->Globals.Colour("_SkyColor").R, 0);
}

TEST_F(SkyTest, ABlendToAPlaceCanOnlyBeTurnedBack) {
  auto& sky = Begin();
  game.Frames(1);
  const auto day = assets->Find<LightingPropertiesTable>("sky/day");
  const auto red = Make<LightingPropertiesTable>("Red"), black = Make<LightingPropertiesTable>("Black");
  OverwriteFromJson(R"({"SkyColor": [[0, "#FF0000"]]})", *red);
  OverwriteFromJson(R"({"SkyColor": [[0, "#000000"]]})", *black);
  const auto skyAfter = [&](double seconds) {
    game.Run(seconds);
    return renderer->Globals.Colour("_SkyColor");
  };
  sky.MakeLightingTransition(red.get(), 2);
  skyAfter(0.5);
  // Black is neither the start nor the target of the running blend, so the request is ignored
  // despite its zero duration, and two seconds later the sky is red.
  sky.MakeLightingTransition(black.get(), 0);
  EXPECT_EQ(skyAfter(2), Colour(1, 0, 0, 1));
  sky.MakeLightingTransition(black.get(), 2);
  skyAfter(0.5);
  // Red is where the running blend came from, so this request is accepted. Had it been ignored,
  // the sky would be 1.6 seconds into a two-second blend to black and not pure red.
  sky.MakeLightingTransition(red.get(), 1);
  EXPECT_EQ(skyAfter(1.1), Colour(1, 0, 0, 1));
  EXPECT_EQ(sky.CurrentProperties().Get(), red.get());
  // With no blend running, a new place is accepted again, and a zero duration applies it at once.
  sky.MakeLightingTransition(day, 0);
  EXPECT_EQ(skyAfter(0.1), Colour(1, 1, 1, 1));
}

TEST_F(SkyTest, APlaceReplacesThePaintedSkyAndTheFogUntilItIsLeft) {
  auto& sky = Begin();
  game.Frames(1);
  const auto place = Make<LightingPropertiesTable>("Place");
  OverwriteFromJson(R"({"TopColor": [[0, "#FF0000"]], "SkyHeight": 6})", *place);
  const auto top = [] { return renderer->Globals.Vector("_TopColor"); };
  const auto height = [] { return renderer->Globals.Vector("_SkyHeight"); };
  EXPECT_EQ(top(), Vec4(0));
  EXPECT_EQ(renderer->Surroundings.FogEnd, 430);
  sky.MakeLightingTransition(place.get(), 10);
  game.Run(5);
  // The fourth component tells how far the place's value replaces the painted sky: 0 before the
  // blend, 0.5 halfway and 1 on arrival.
  EXPECT_NEAR(top().w, 0.5f, 0.05f);
  EXPECT_TRUE(renderer->Surroundings.FogOn);
  game.Run(5.1);
  EXPECT_EQ(top(), Vec4(1, 0, 0, 1));
  EXPECT_EQ(height(), Vec4(6, 0, 0, 1));
  // The table names no fog, yet arriving turns it off and moves its end from 430 to 100. Halfway
  // through the blend it is still on.
  EXPECT_FALSE(renderer->Surroundings.FogOn);
  EXPECT_EQ(renderer->Surroundings.FogEnd, 100);
  sky.MakeLightingTransition(assets->Find<LightingPropertiesTable>("sky/day"), 0);
  game.Frames(1);
  EXPECT_EQ(top(), Vec4(0));
  EXPECT_EQ(height(), Vec4(0));
  EXPECT_TRUE(renderer->Surroundings.FogOn);
}

TEST_F(SkyTest, TheLightOfOneLandPassesIntoThatOfTheNext) {
  const auto land = [](const std::string& name) { return assets->Find<SegmentTheme>("track/themes/" + name); };
  const auto& cold = land("mossvale")->Colours()->Fog;
  const auto& hot = land("cindergorge")->Colours()->Fog;
  auto& lands = *Instantiate(*assets->Find<SceneObject>("sky/sky")).Find<AbstractLightingSystemsManager>();
  const auto fogAfter = [&](double seconds) {
    game.Run(seconds);
    return renderer->Surroundings.Fog.G;
  };
  // Five seconds let the first land's light settle, so that the next blend starts from a known
  // colour.
  lands.OnThemeTransition(land("mossvale"));
  EXPECT_FLOAT_EQ(fogAfter(5), cold.G);
  lands.OnThemeTransition(land("cindergorge"));
  // Two seconds reach the middle, so the whole passage takes four.
  const float half = fogAfter(2);
  EXPECT_NEAR(half, (cold.G + hot.G) / 2, 0.02f);
  // Turning back must start from the mixed colour on screen. Starting from the full colour of
  // either land would show as a jump in the first tenth of a second.
  lands.OnThemeTransition(land("mossvale"));
  EXPECT_NEAR(fogAfter(0.1), half, 0.02f) << "jumps when somebody turns back at once";
  EXPECT_FLOAT_EQ(fogAfter(5), cold.G);
}

TEST_F(SkyTest, AnyLightCanReplaceThatOfTheLand) {
  auto& lands = *Instantiate(*assets->Find<SceneObject>("sky/sky")).Find<AbstractLightingSystemsManager>();
  auto& light = *lands.GetExtension<ThemeLightingSystem>();
  const auto sunAfter = [&](double seconds) {
    game.Run(seconds);
    return renderer->Surroundings.SunStrength;
  };
  for (const auto& [name, strength] : {std::pair("faint", 1), {"strong", 3}}) {
    assets->AddText(name,
                    Format(R"({"type": "ThemeLightingConfigAsset", "Config": {"type": "ThemeCompoundLightingConfig",
        "LightIntensity": {0}, "TransitionDuration": 2} })",
                           strength));
  }
  const auto config = [](const char* name) { return assets->Find<ThemeLightingConfigAsset>(name)->Config.get(); };
  light.ApplyConfigImmediate(config("faint"));
  EXPECT_EQ(sunAfter(1), 1);
  light.TransitionTo(config("strong"));
  // Halfway through the two-second blend the sun is at 1 + (3 - 1) / 2 = 2.
  EXPECT_NEAR(sunAfter(1), 2, 0.04f);
  // Null is ignored by both calls: the blend to strong goes on and is complete after 1 + 1.1
  // seconds.
  light.ApplyConfigImmediate(nullptr);
  light.TransitionTo(nullptr);
  EXPECT_EQ(sunAfter(1.1), 3);
  light.TransitionTo(config("faint"));
  // The immediate config covers the blend to faint, which would be at 2 after one second if it
  // showed.
  light.ApplyConfigImmediate(config("strong"));
  EXPECT_EQ(sunAfter(1), 3) << "a blend goes on below it";
}

TEST_F(SkyTest, ARunThatBeginsInALandWithoutLightHasTheFallback) {
  ServiceLocator::Initialize();
  Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
  PlannedRoad road(assets->Find<TrackSystemConfiguration>("track/roads/system"), 7);
  road.Plan();
  // This theme has a divider tag but no light, so the system must use its FallbackConfig.
  assets->AddText("unlit", R"({"type": "SegmentTheme", "DividerTag": "tags/divider"})");
  road.Layout->Root()->OverrideTheme = assets->Find<SegmentTheme>("unlit");
  assets->AddText("systems", R"({"type": "LightingSystemsCollectionAsset", "Systems": [{"type": "ThemeLightingSystem",
      "FallbackConfig": {"type": "ThemeCompoundLightingConfig", "FogMinMaxDistanceRange": [0, 70]}}]})");
  // No sky object is instantiated here, so the test calls Update itself. One call is enough to set
  // the fog end to 70, the upper bound of the fallback's range.
  assets->Find<LightingSystemsCollectionAsset>("systems")->Systems[0]->Update();
  EXPECT_EQ(renderer->Surroundings.FogEnd, 70);
}

TEST_F(SkyTest, PicturesOverTheSkyMayTurnFurtherInABendThanTheFarWorld) {
  auto& sky = game.Add<LightingPropertiesManager>();
  const auto table = Make<LightingPropertiesTable>("Clouds");
  // Speed 0 stops the layers from drifting, so what remains is the shift caused by the bend.
  OverwriteFromJson(R"({"Background": {"Texture": "icons/pets/lanternfly.png", "Speed": 0},
                        "Horizon": {"Texture": "icons/pets/lanternfly.png", "Speed": 0, "PanMultiplier": 3}})",
                    *table);
  // Tables that name pictures are loaded by hand here, because they are made in the test and not
  // found among the assets.
  table->OnLoad();
  sky.MakeLightingTransition(table.get(), 0);
  renderer->Globals.SetFloat("_HorizonPanOffset", 9);  // a tenth of a picture to the right
  game.Frames(2);
  EXPECT_NEAR(renderer->Globals.Vector("_BackgroundLayerB").x, 0, 1e-4f);
  // The shift counts relative to the far world: a tenth of a picture times (3 - 1) is 0.2, wrapped
  // into the range 0 to 1 as 0.8. The background has no multiplier of its own and stays at 0.
  EXPECT_NEAR(renderer->Globals.Vector("_HorizonLayerB").x, 1 - 0.2f, 1e-4f);
}

TEST_F(SkyTest, TheForegroundFadesWithTheFarWorldAndComesBack) {
  auto& sky = game.Add<LightingPropertiesManager>();
  const auto table = Make<LightingPropertiesTable>("Hills");
  OverwriteFromJson(R"({"Foreground": {"Texture": "icons/pets/lanternfly.png", "Opacity": 0.8},
                        "Horizon": {"Texture": "icons/pets/lanternfly.png"}})",
                    *table);
  table->OnLoad();
  sky.MakeLightingTransition(table.get(), 0);
  game.Frames(2);
  // The third component of a layer's vector holds its opacity.
  const auto visible = [](const char* layer) { return renderer->Globals.Vector(layer).z; };
  sky.FadeOutForeground();
  game.Run(0.75);
  // Half of the table's 0.8 is left after 0.75 seconds, so a fade takes 1.5 seconds.
  EXPECT_NEAR(visible("_ForegroundLayerB"), 0.4f, 0.05f);
  game.Run(1);
  EXPECT_EQ(visible("_ForegroundLayerB"), 0);
  EXPECT_EQ(visible("_HorizonLayerB"), 1);
  sky.FadeInForeground();
  game.Run(1.6);
  // Fading in ends at the opacity of the table, not at 1.
  EXPECT_EQ(visible("_ForegroundLayerB"), 0.8f);
}

TEST_F(SkyTest, AStormComesAndLeavesTheAirAsItWas) {
  // The storm idles until second 2, thickens until 3, blows until 6 and clears until 7. The checks
  // below fall at 1.9, 2.5, 3.5 and 5.4 seconds.
  assets->AddText("storm", R"({"type": "Template", "root": {"components": [
      {"type": "Sandstorm", "EndDistance": 50},
      {"type": "SandstormController", "IdleTime": 2, "StartTime": 1, "RunTime": 3, "EndTime": 1}]}})");
  SceneObject& storm = Instantiate(*assets->Find<SceneObject>("storm"));
  const float clear = renderer->Surroundings.FogEnd;
  const auto airAfter = [&](double seconds) {
    game.Run(seconds);
    return (clear - renderer->Surroundings.FogEnd) / (clear - 50);  // 0: clear; 1: storm
  };
  EXPECT_EQ(airAfter(1.9), 0);
  EXPECT_NEAR(airAfter(0.6), 0.5f, 0.05f);
  EXPECT_EQ(airAfter(1), 1);
  // A write from outside during the storm must count as the new clear air. The storm covers it
  // again with 50 but has to remember it for the end.
  renderer->Surroundings.FogEnd = clear + 100;  // the fog of another land
  EXPECT_EQ(airAfter(1.9), 1);
  EXPECT_NEAR(renderer->Surroundings.FogEnd, 50, 0.1f);
  const Surroundings map;
  renderer->SurroundingsOverride = &map;
  // While the override is set, the storm must leave the land's own fog visible in Surroundings:
  // clear - (clear + 100) gives the -100.
  EXPECT_EQ(airAfter(0.1), -100 / (clear - 50)) << "it blows over the map";
  renderer->SurroundingsOverride = nullptr;
  EXPECT_EQ(airAfter(0.1), 1);
  // Switching the storm off in the middle of its run must restore the later fog end, not the one
  // found at the start.
  storm.SetActive(false);
  EXPECT_EQ(renderer->Surroundings.FogEnd, clear + 100);
}

TEST_F(SkyTest, TheWorldSwingsOnlyWhileSomebodyRuns) {
  struct Run final : IRunnerGameLifetime {
    TimeSpan TimeSinceStartOfRun() const override { return {}; }
    Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
    void CreateNewTrackLaneFollower() override {}
    void HandleEndRun() override {}
    bool IsRunning() const override { return Runs; }
    bool Runs = false;
  } run;
  IRunnerGameLifetime::SetActiveInstance(&run);
  // Constant curves ask for a full bend at any moment, so a zero bend can come only from the
  // missing run.
  Begin().Owner().Find<CurvePropertiesManager>()->TransitionToCurves(
      {.HorizontalOffsetCurve = Curve::Constant(1), .VerticalOffsetCurve = Curve::Constant(1)});
  const auto bend = [] { return renderer->Globals.Vector("_CurveSettings"); };
  game.Run(3);
  EXPECT_EQ(bend(), Vec4(0));
  run.Runs = true;
  game.Run(3);
  EXPECT_GT(bend().x, 0);
  // The far world pans against the bend: a positive bend gives a negative offset.
  EXPECT_LT(renderer->Globals.Float("_HorizonPanOffset"), 0);
  // The run is a local variable, so the global pointer to it must be cleared before the test
  // returns.
  IRunnerGameLifetime::SetActiveInstance(nullptr);
}

TEST(Bend, SwingsAtThePaceOfEachLandAlsoIfTheirCurvesAreTheSame) {
  RunWithPowers run;
  auto& bend = run.World.game.Add<CurvePropertiesManager>("Bend");
  run.World.Frames(2);
  const auto after10Seconds = [&](float duration) {
    bend.TransitionToCurves(
        {.TransitionTime = 0, .HorizontalOffsetCurve = Curve::Line(0, 0, 1, 1), .CurveDuration = duration});
    run.World.Step(Seconds{10});
    // Dividing by 0.005 turns the shader value back into the height of the curve, which runs from
    // 0 to 1 over its duration.
    return renderer->Globals.Vector("_CurveSettings").x / 0.005f;
  };
  EXPECT_NEAR(after10Seconds(100), 0.1f, 0.01f);
  // The time in the curve carries over from the first land: 10 + 10 seconds out of 40 give 0.5,
  // where a restart would give 0.25.
  EXPECT_NEAR(after10Seconds(40), 0.5f, 0.01f);
}

}  // namespace
}  // namespace Vantor::Sky
