/*
 * Puts a navigation bar on a canvas, with a level held by the test deciding what is unlocked, then
 * clicks tabs and reads the tooltip to see which reason a closed tab gives and that reaching the
 * level opens it.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "framework/core/services/service_locator.h"
#include "game/ui/widgets/navigation_bar_model.h"

using namespace Vantor::UI;

namespace {

// The key is ignored: below level 5 each feature is locked, and the 5 in the tooltip comes from
// GetUnlockLevel.
struct Level final : IFeatureUnlocks {
  int Now = 1;
  bool IsFeatureUnlocked(std::string_view) const override { return Now >= 5; }
  int GetUnlockLevel(std::string_view) const override { return 5; }
};

TEST(NavigationBar, SaysWhyATabIsLockedAndOpensItAtItsLevel) {
  engine::TestGame game;
  Level level;
  Vantor::ServiceLocator::Initialize();
  Vantor::ServiceLocator::Current().Register<IFeatureUnlocks>(&level);
  engine::assets->AddText("bar", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template",
      "extends": "ui/widgets/navigation_bar", "override": {"Tabs/Map:NavigationBarTab.UnlockKey": "Map"}})");
  engine::SceneObject& canvas = game.Create("Canvas");
  canvas.Add<engine::Canvas>();
  engine::SceneObject& bar = engine::Instantiate(*engine::assets->Find<engine::SceneObject>("bar"), &canvas);
  auto& view = *bar.Find<NavigationBarView>();
  const auto press = [&](NavigationTab tab) {
    view.TabFromEnum(tab).Button().Click();
    return bar.Child("Tabs/Tooltip/Toast/Text")->Find<engine::Label>()->Text();
  };
  game.Frames(3);

  EXPECT_EQ(press(NavigationTab::Map), "Opens at level 5");
  EXPECT_EQ(press(NavigationTab::Gear), "Coming soon!");
  level.Now = 5;
  // Now is a plain number that tells nobody of its change, so the model must be asked to look
  // again.
  bar.Find<NavigationBarModel>()->RefreshTabsInteractible();
  EXPECT_TRUE(view.IsTabInteractible(NavigationTab::Map));
  EXPECT_FALSE(view.IsTabInteractible(NavigationTab::Gear));
}

}  // namespace
