/*
 * Checks how the game picks its graphics settings: from the name of the chip, from measured frame
 * times, from processor, clock and memory, and from the battery. Two mechanisms are covered apart
 * from each other: GraphicsQualityController moves the number in quality->Level(), while
 * GraphicsTierMonitor keeps a GraphicsTierState of its own. The tests hand TestGame a count of
 * frames and the length of one, so minutes of fast or slow play are exact and don't depend on the
 * machine. The last tests cover the rendering modes and the scoring of a machine.
 */
#include "engine/rendering/quality.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/storage/files.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/file_save_data_storage.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/settings/graphics_quality_controller.h"
#include "game/settings/graphics_tier_monitor.h"
#include "game/settings/rendering_mode.h"

namespace Vantor {

TEST(DeviceQualityPresets, FindTheChip) {
  const auto flags = nlohmann::json::parse(*ReadAsset("services/flags.json"));
  // The flag's value is itself a string, so it is taken out of the JSON first and then parsed by
  // the presets' own parser.
  const auto presets = DeviceQualityPresets::Parse(flags["RavAdod-DeviceQualityPresets"].get<std::string>());
  const struct {
    const char* Chip;
    // Three of the names contain "LLVM" and belong to levels 1, 3 and 0, so a preset can't go by
    // that word alone.
    int Level;  // -1: unknown
  } cases[] = {{"llvmpipe (LLVM 15.0.6, 256 bits)", 1},
               {"Mesa Intel(R) UHD Graphics 620 (KBL GT2)", 2},
               {"AMD Radeon RX 6600 (navi23, LLVM 15.0.7)", 3},
               {"NVIDIA GeForce RTX 3060/PCIe/SSE2", 3},
               {"Apple M2", 3},
               {"AMD RENOIR (DRM 3.42.0, 5.15.0, LLVM 13.0.1)", 0},
               {"NV137", 0},
               {"Voodoo", -1},
               {"", -1}};
  for (const auto& [chip, level] : cases) {
    const auto found = DeviceQualityPresets::Find(presets, chip);
    EXPECT_EQ(found ? found->QualityLevel : -1, level) << chip;
  }
}

struct GraphicsQuality : testing::Test {
  void Frames(int count, double seconds) { Game.Frames(count, seconds); }
  TestGame Game;
  // Has to stay below Game, from which it is initialised.
  GraphicsQualityController& Controller = Game.Add<GraphicsQualityController>();
};

TEST_F(GraphicsQuality, FollowsTheTimeThatFramesTakeUntilALevelIsChosen) {
  Controller.SetQualityLevel(2);
  // Makes 15 seconds at 20 frames a second, enough to fall from 2 to 1. The 45 seconds after it
  // must not push the level to 0.
  Frames(300, 0.05);  // frames that take three times too long
  EXPECT_EQ(quality->Level(), 1);
  Frames(900, 0.05);
  EXPECT_EQ(quality->Level(), 1) << "it never goes lower by itself";
  Frames(3000, 0.01);
  EXPECT_EQ(quality->Level(), 3);
  // A forced level holds against 30 seconds of fast frames, the same stretch that has just raised
  // the level from 1 to 3. Automatic lets it climb again.
  Controller.ForceQualityLevel(0);
  Frames(3000, 0.01);
  EXPECT_EQ(quality->Level(), 0);
  Controller.ForceQualityLevel(GraphicsQualityController::Automatic);
  Frames(900, 0.01);
  EXPECT_GT(quality->Level(), 0);
}

TEST_F(GraphicsQuality, DoesNotDropBecauseThePlayerWantsMoreFrames) {
  Controller.SetQualityLevel(2);
  Time::SetTargetFrameRate(30);
  // Each stretch is just a little slower than its target: 34 ms where 30 frames a second allow
  // 33.3, then 9 ms where 120 allow 8.3. Measured against a fixed 60, the first would count as far
  // too slow and lower the level.
  Frames(300, 0.034);
  Time::SetTargetFrameRate(120);
  Frames(100, 0.009);
  EXPECT_EQ(quality->Level(), 2);
}

TEST(GraphicsQualityController, SuitsTheChipButLeavesThePlayerHisFrameRate) {
  using enum FrameRateSetting;
  // A preset reads as chip, level, frame rate. In the first case the preset would allow 45, but
  // the player's choice of 30 wins; in the second, Uncapped takes the 45. A list that doesn't name
  // the chip leads to level 1 and 30 frames.
  const struct {
    FrameRateSetting Chosen;
    const char *Presets, *Chip;
    int Level, FrameRate;
  } cases[] = {{Thirty, "Voodoo,2,45", "Voodoo 5", 2, 30},
               {Uncapped, "Voodoo,2,45", "Voodoo 5", 2, 45},
               {Uncapped, "Voodoo,2,45", "Apple M1 8-Core GPU", 1, 30},
               {Uncapped, "", "Apple M1 8-Core GPU", 3, 60}};  // known without a live flag
  for (const auto& c : cases) {
    TestGame game;
    // Comes before the preset is applied, which has to find the player's choice already made.
    GraphicsQualityController::SetFrameRate(static_cast<int>(c.Chosen));
    game.Add<GraphicsQualityController>().ApplyDeviceDefaultQuality(DeviceQualityPresets::Parse(c.Presets), c.Chip);
    EXPECT_EQ(quality->Level(), c.Level) << c.Chip;
    EXPECT_EQ(Time::TargetFrameRate(), c.FrameRate) << c.Chip;
  }
}

struct GraphicsTier : testing::Test {
  // The storage is loaded before it is registered, so whoever resolves it meets loaded data.
  GraphicsTier() {
    auto& saves = game.Add<SaveSystem::FileSaveDataStorage>();
    saves.Load();
    ServiceLocator::Initialize();
    Services().Register<ISaveDataStorage<SaveSystem::SaveData>>(&saves);
  }
  TestGame game;
};

TEST_F(GraphicsTier, BeginsWhereTheMachineIsGoodForAndSavesAnEmptyBattery) {
  const auto& config = *assets->Find<DeviceTierConfigData>("settings/tiers");
  // Plays the machine for the config, which asks for one spec at a time. A value of -1 is one that
  // could not be measured: it does not pull the score down to Low, and with nothing measured the
  // tier is Medium.
  const auto score = [&](float processors, float megahertz, float megabytes) {
    return config.Score([&](DeviceSpec spec) {
      return spec == DeviceSpec::ProcessorCount ? processors : spec == DeviceSpec::Memory ? megabytes : megahertz;
    });
  };
  EXPECT_EQ(score(2, 1500, 2000), GraphicsTierState::Low);
  EXPECT_EQ(score(4, -1, 8000), GraphicsTierState::Medium);
  EXPECT_EQ(score(16, 4000, 32000), GraphicsTierState::High);
  EXPECT_EQ(score(-1, -1, -1), GraphicsTierState::Medium);

  auto& monitor = *Instantiate(*assets->Find<SceneObject>("settings/graphics")).Find<GraphicsTierMonitor>();
  game.Step(0.01);
  const GraphicsTierState before = monitor.CurrentGraphicsTierState();
  // Three readings that must leave the tier alone: a low level with the flag set, a negative level
  // and a half-full battery. The same 0.1 without the flag then brings it to Medium or below. The
  // comparison is "at most", since the tier before it depends on the machine that runs the test.
  monitor.CheckBattery(0.1f, true);
  monitor.CheckBattery(-0.01f, false);
  monitor.CheckBattery(0.5f, false);
  EXPECT_EQ(monitor.CurrentGraphicsTierState(), before);
  monitor.CheckBattery(0.1f, false);
  EXPECT_LE(monitor.CurrentGraphicsTierState(), GraphicsTierState::Medium);
}

struct StrongDevice : GraphicsTier {
  // Puts together a config with a single stat that has no limits, so the tests begin at High on
  // whatever machine they run. Both texts must be added before Instantiate, as the template names
  // the config.
  StrongDevice() {
    assets->AddText("strong", R"({"type": "DeviceTierConfigData", "ComputeTierOnRuntime": true,
        "AndroidDeviceStats": [{"Info": "ProcessorCount"}]})");
    assets->AddText("monitor", R"({"type": "Template", "root": {"components": [
        {"type": "GraphicsTierMonitor", "DeviceTierConfigData": "strong"}]}})");
    monitor = Instantiate(*assets->Find<SceneObject>("monitor")).Find<GraphicsTierMonitor>();
  }
  GraphicsTierState TierAfter(double seconds, int framesPerSecond) {
    // The product gives the number of frames: 125 seconds at 60 are 7500 frames of 1/60 second.
    game.Frames(static_cast<int>(seconds * framesPerSecond), 1.0 / framesPerSecond);
    return monitor->CurrentGraphicsTierState();
  }
  Ref<GraphicsTierMonitor> monitor;
};

TEST_F(StrongDevice, DropsAsSoonAsTheLastMinuteAndAHalfOfMenusWasSlow) {
  EXPECT_EQ(TierAfter(125, 60), GraphicsTierState::High);
  // Counted over 90 seconds, 59 slow ones and 31 fast ones average 40.3 frames a second; two more
  // slow seconds make it 39.7, and the tier drops.
  EXPECT_EQ(TierAfter(59, 30), GraphicsTierState::High);
  EXPECT_EQ(TierAfter(2, 30), GraphicsTierState::Medium);
}

TEST_F(StrongDevice, IsNotSlowBecauseThePlayerHadChosenFewFrames) {
  Time::SetTargetFrameRate(30);
  EXPECT_EQ(TierAfter(120, 30), GraphicsTierState::High);
  // From here on the 30 frames a second played before would look slow, so they must not count in
  // the new judgement.
  Time::SetTargetFrameRate(0);
  EXPECT_EQ(TierAfter(120, 60), GraphicsTierState::High);
}

TEST_F(StrongDevice, DropsAfterSlowMinutesOrRunsUnlessThePlayerChoseFewFrames) {
  Time::SetTargetFrameRate(30);
  EXPECT_EQ(TierAfter(200, 29), GraphicsTierState::High);
  Time::SetTargetFrameRate(0);
  EXPECT_EQ(TierAfter(91, 50), GraphicsTierState::High);

  // Says that a run is going on and does nothing else. It has to outlive its registration as the
  // active instance.
  struct Run final : IRunnerGameLifetime {
    TimeSpan TimeSinceStartOfRun() const override { return {}; }
    Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
    void CreateNewTrackLaneFollower() override {}
    void HandleEndRun() override {}
    bool IsRunning() const override { return true; }
  } run;
  // A run of 20 seconds at 40 frames a second, then one second without a run, in which the monitor
  // can judge it. One slow run is forgiven, the second lowers the tier.
  const auto tierAfterRun = [&] {
    IRunnerGameLifetime::SetActiveInstance(&run);
    TierAfter(20, 40);
    IRunnerGameLifetime::SetActiveInstance(nullptr);
    return TierAfter(1, 60);
  };
  EXPECT_EQ(tierAfterRun(), GraphicsTierState::High);
  EXPECT_EQ(tierAfterRun(), GraphicsTierState::Medium);
  EXPECT_EQ(tierAfterRun(), GraphicsTierState::Medium);  // judged again, over two runs
  // Counting starts afresh after a drop: 85 slow seconds are too few for the next one, 95 are
  // enough.
  EXPECT_EQ(TierAfter(85, 30), GraphicsTierState::Medium);
  EXPECT_EQ(TierAfter(10, 30), GraphicsTierState::Low);
}

TEST(RenderingMode, OneAtATime) {
  using enum RenderingMode::Mode;
  TestGame game;
  // RENDER_MODE_UNLIT comes first, so the later modes also prove that its keyword is switched off
  // again.
  for (const auto mode : {RENDER_MODE_UNLIT, RENDER_MODE_DIRECT_LIGHTING, RENDER_MODE_NORMAL}) {
    RenderingMode::SetCurrentMode(mode);
    EXPECT_EQ(RenderingMode::CurrentMode(), mode);
    EXPECT_EQ(renderer->Globals.Keyword("RENDER_MODE_UNLIT"), mode == RENDER_MODE_UNLIT);
  }
}

TEST(DeviceTierConfigData, GivesAMachineBetweenTwoTiersTheMediumOne) {
  const TestGame game;
  // The last two cases differ in the clock alone: 2500 megahertz stay Medium, 3600 make it High.
  // The second shows that two cores don't hold a machine at Low when the rest is better.
  const struct {
    float Cores, Megahertz, Megabytes;
    GraphicsTierState Tier;
  } cases[] = {{2, 1500, 2000, GraphicsTierState::Low},
               {2, 2500, 8000, GraphicsTierState::Medium},
               {8, 2500, 8000, GraphicsTierState::Medium},
               {8, 3600, 8000, GraphicsTierState::High}};
  for (const auto& c : cases) {
    const auto measure = [&](DeviceSpec spec) {
      return spec == DeviceSpec::ProcessorCount ? c.Cores : spec == DeviceSpec::Memory ? c.Megabytes : c.Megahertz;
    };
    EXPECT_EQ(assets->Find<DeviceTierConfigData>("settings/tiers")->Score(measure), c.Tier) << c.Cores << " cores";
  }
}

}  // namespace Vantor
