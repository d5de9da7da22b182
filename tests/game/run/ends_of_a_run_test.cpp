/*
 * Opens the two screens that end a run and checks their texts and buttons. Each test instantiates
 * a view from the assets on a new canvas, fills it through Initialize and reads the labels. It
 * then clicks the buttons directly and looks at which events reach its listeners.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "game/account/records/scout_save_data.h"
#include "game/map/screens/end_of_run_popup.h"
#include "game/run/popups/runner_end_game_menu.h"

namespace Vantor::UI {

struct EndsOfARun : testing::Test {
  template <class T>
  T& Show(const char* template_) {
    // The component has to sit on the root of the template, as Find is called on the root object
    // and its result is dereferenced unchecked.
    return *Instantiate(*assets->Find<SceneObject>(template_), &Game.Add<Canvas>().Owner()).Find<T>();
  }
  TestGame Game;
};

TEST_F(EndsOfARun, AtTheGoalOfferAnotherRunOnlyWhereThereIsOne) {
  auto& menu = Show<RunnerEndGameMenu>("ui/views/runner_end_game");
  std::string chosen;
  menu.TitleScreenSelected.Add([&] { chosen += "title "; });
  menu.RunAgainSelected.Add([&] { chosen += "again "; });
  const SceneObject& panel = *menu.Owner().Child("Popup");
  menu.Initialize(812.4f, false, true);
  EXPECT_EQ(panel.Child("MetersRanText")->Find<Label>()->Text(), "Total Distance Ran: 812m");
  EXPECT_TRUE(panel.Child("GrandVorholdText")->ActiveItself());
  EXPECT_FALSE(panel.Child("Buttons/RunAgainButton")->ActiveItself());
  // The same menu is filled a second time with both flags swapped, so a text shown before has to
  // be hidden again.
  menu.Initialize(812.4f, true, false);
  EXPECT_FALSE(panel.Child("GrandVorholdText")->ActiveItself());
  for (const char* button : {"Buttons/RunAgainButton", "Buttons/TitleScreenButton"}) {
    panel.Child(button)->Find<Button>()->Clicked();
  }
  EXPECT_EQ(chosen, "again title ");
}

TEST_F(EndsOfARun, OnTheMapRoundHalvesToTheEvenNumber) {
  auto& popup = Show<EndOfRunPopup>("ui/views/end_of_map_run");
  // The score of 12.5 becomes 12 and the distance of 13.5 becomes 14. Rounding halves up would
  // show 13 for the score.
  popup.Initialize({.ExplorationPointsGained = 13.5f, .Score = 12.5f}, {1, 0, 0, 1});
  const SceneObject& panel = *popup.Owner().Child("Popup");
  EXPECT_EQ(panel.Child("ScoreText")->Find<Label>()->Text(), "Score: <color=#dbac4c>12</color>");
  EXPECT_EQ(panel.Child("DistanceText")->Find<Label>()->Text(), "Distance: <color=#dbac4c>14\u00a0m</color>");
  int closes = 0;
  popup.CloseButtonClicked.Add([&] { ++closes; });
  panel.Child("Buttons/CloseButton")->Find<Button>()->Clicked();
  EXPECT_EQ(closes, 1);
}

}  // namespace Vantor::UI
