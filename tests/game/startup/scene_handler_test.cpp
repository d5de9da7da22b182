/*
 * Drives the scene handler taken from the session data through additive loading, unloading and
 * replacing. Requests take effect over the following frames, so three frames pass before each
 * result is read.
 */
#include "game/startup/scene_handler.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"

namespace Vantor::SceneManagement {
namespace {

TEST(SceneHandler, ChangesScenesForEventsInData) {
  TestGame game;
  for (const char* name : {"one", "two"})
    assets->AddText(std::string("scenes/") + name, R"({"type": "Scene", "roots": [{"name": "Root"}]})");
  SceneHandler& handler = *assets->Find<SceneHandler>("session/scene_handler");
  handler.LoadSceneAdditive("One");
  // The action carries the scene's name while it loads and is empty again afterwards.
  EXPECT_EQ(handler.LoadingSceneAction, "One");
  game.Frames(3);
  EXPECT_EQ(handler.LoadingSceneAction, "");
  handler.LoadSceneAdditive("Two");
  game.Frames(3);
  EXPECT_EQ(handler.GetSceneCount(), 2);
  handler.UnloadScene("One");
  game.Frames(3);
  EXPECT_FALSE(scenes->IsLoaded("One"));
  // Unlike the additive call, this one replaces what is loaded, so "Two" goes and the count falls
  // from 2 to 1.
  handler.LoadScene("One");
  game.Frames(3);
  EXPECT_FALSE(scenes->IsLoaded("Two"));
  EXPECT_EQ(handler.GetSceneCount(), 1);
  EXPECT_EQ(handler.LastLoadedSceneName, "One");
}

}  // namespace
}  // namespace Vantor::SceneManagement
