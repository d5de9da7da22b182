/*
 * Starts small games in the "stage" scene, which shows one asset by its path, and checks what
 * becomes of it. The path is given with Ask before the game is made, because the scene needs it
 * from its start. A last test reads the text that describes component types.
 */
#include "tools/stage/stage.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/data/types_text.h"
#include "engine/loop/engine.h"
#include "engine/loop/test_game.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "said.h"

using namespace engine;

TEST(Stage, ShowsTemplatesModelsClipsScreensAndStretches) {
  for (const char* what :
       {"track/obstacles/hurdle", "actors/enemies/hopper:Jump", "models/enemies/hopper", "animation/grumble/coil_jump",
        "ui/kit/button", "ui/views/battle_pass", "track/stretches/needle", "track/stretches/fork_three"}) {
    Screen screen("Test", 90, 160);
    tools::Stage::Ask(what);
    TestGame game({.FirstScene = "stage"});
    renderer->SetSize(90, 160);
    const auto log = LogWatch::Start();
    game.Frames(3);
    EXPECT_EQ(log->Last(), "") << what;
    // A silent log isn't enough: an empty stage is silent too, so something must have been drawn.
    EXPECT_GT(renderer->LastDrawn().Calls, 0) << what;
    SetLogHandler(nullptr);
  }
}

TEST(Stage, PlaysEffectsAgainAndAgain) {
  tools::Stage::Ask("effects/runner/slam");
  TestGame game({.FirstScene = "stage"});
  int played = 0;
  bool wasPlaying = false;
  for (int frames = 0; frames < 120; ++frames) {
    game.Frames(1);
    const bool isPlaying = scenes->FindAny<Ostrel::Nembra::GameCore::FX>()->IsPlaying();
    // Counts the moments when playing stops. More than one within 120 frames means that the effect
    // was started again after it had ended.
    if (wasPlaying && !isPlaying) ++played;
    wasPlaying = isPlaying;
  }
  EXPECT_GT(played, 1);
}

TEST(Stage, EndsAsFailedWhenThereIsNothingToShow) {
  const auto log = LogWatch::Start();
  // One letter short of the "hopper" used above, so there is nothing to load. The game must quit
  // with result 1, which a calling script can see.
  tools::Stage::Ask("actors/enemies/hoper");
  TestGame game({.FirstScene = "stage"});
  game.Frames(1);
  EXPECT_TRUE(Engine::Quitting());
  EXPECT_EQ(Engine::Result(), 1);
}

TEST(Types, AreListedWithFieldsDefaultsAndOperations) {
  TestGame game;
  // The name is given in lower case, yet the type is found.
  const std::string text = TextOfTypes("particlesystem");
  EXPECT_NE(text.find("ParticleSystem  (component)\n"), text.npos) << text;
  EXPECT_NE(text.find("Point | Ball | Box | Ring = \"Point\""), text.npos) << text;
  EXPECT_NE(text.find("calls: Play(), Stop()"), text.npos) << text;
  EXPECT_GT(TextOfTypes("").size(), 20'000u);  // all types at once
}
