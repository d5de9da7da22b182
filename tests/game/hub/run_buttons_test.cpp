/*
 * The test builds a hub from a small JSON template with two buttons and counts how often the view
 * reports a click to explore. It presses the second button in three situations and expects a
 * report just while the first one is active and enabled.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "framework/objects/service_locator.h"
#include "game/hub/main_hub_view.h"

namespace Vantor::Hub {
namespace {

TEST(RunButtons, BothRunAndTheSecondOneOnlyTogetherWithTheFirst) {
  TestGame game;
  if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
  assets->AddText("test/hub", R"({"guid": "1", "type": "Template", "root": {
      "components": [{"type": "RectTransform"}, {"type": "CanvasGroup"},
          {"type": "MainHubUIView", "RunButton": "#Run", "SecondaryRunButton": "#Also"}],
      "children": [{"name": "Run", "components": [{"type": "RectTransform"}, {"type": "Button"}]},
                   {"name": "Also", "components": [{"type": "RectTransform"}, {"type": "Button"}]}]}})");
  SceneObject& hub = Instantiate(*assets->Find<SceneObject>("test/hub"), &game.Add<engine::Canvas>("Canvas").Owner());
  auto& view = *hub.Find<MainHubUIView>();
  int runs = 0;
  view.ExploreButtonClicked.Add([&] { ++runs; });
  engine::Button& also = *hub.Child("Also")->Find<engine::Button>();
  also.Click();
  EXPECT_EQ(runs, 1);
  view.ToggleExploreButton(false);
  also.Click();
  view.ToggleExploreButton(true);
  // The view is enabled again here, but its first button is hidden, so this third click must not
  // count either: of three clicks one is reported.
  hub.Child("Run")->SetActive(false);
  also.Click();
  EXPECT_EQ(runs, 1);
}

}  // namespace
}  // namespace Vantor::Hub
