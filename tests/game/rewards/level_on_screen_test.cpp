/*
 * Shows the level widget on a screen and compares its bar and number with what a level service
 * with settable values reports. The service takes the place of the registered one before the
 * widget is created. The test then changes its fields and calls OnXpUpdated, and experience that
 * flies in holds the bar back until it lands.
 */
#include <algorithm>

#include "account/player_world.h"
#include "engine/data/assets.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/events/game_event_system.h"
#include "game/analytics/will_earn_currency_data.h"

namespace Vantor::Rewards {

struct SomeLevel final : AccountLevel::AccountLevelService {
  int PlayerAccumulatedExperience() const override { return Has; }
  int PlayerLevel() const override { return Level; }
  // Level 3 starts at 0 and level 4 at 200, so 50 gathered fill 50 / 200 = 0.25. From 30 on the
  // total stays at 5400, which leaves no distance to a next level.
  int GetTotalXpNeededForLevel(int level) const override { return 200 * (std::min(level, 30) - 3); }
  int Level = 3, Has = 50;
};

TEST_F(PlayerWorld, TheLevelOnTheScreenFillsUpAsExperienceArrives) {
  player->ExposeGlobal();
  const auto levels = std::make_shared<SomeLevel>();
  Services().Unregister<AccountLevel::AccountLevelService>();
  Services().Register<AccountLevel::AccountLevelService>(levels);
  SceneObject& widget =
      Instantiate(*assets->Find<SceneObject>("ui/widgets/level"), &Game.Add<Canvas>("Screen").Owner());
  const auto& bar = *widget.Child("Progress/Fill")->Find<Image>();
  const auto& number = *widget.Child("Number")->Find<Label>();
  EXPECT_FLOAT_EQ(bar.FillAmount(), 0.25f);

  HoldPurses("xp");
  GameEventSystem::Inst().EndFrame();
  levels->Has = 150;
  levels->OnXpUpdated(100);
  EXPECT_FLOAT_EQ(bar.FillAmount(), 0.25f) << "it has not flown there yet";
  LetEarningFly("xp", 100, widget, {});
  GameEventSystem::Inst().EndFrame();
  Game.Run(0.6);
  EXPECT_GT(bar.FillAmount(), 0.3f);
  EXPECT_LT(bar.FillAmount(), 0.74f);
  Game.Run(2);
  EXPECT_FLOAT_EQ(bar.FillAmount(), 0.75f);

  // 450 is beyond the 200 of level 4 while Level is still 3, so the fill stops at 1.
  levels->Has = 450;
  levels->OnXpUpdated(300);
  EXPECT_EQ(number.Text(), "3") << "the gifts of the next levels are not claimed yet";
  EXPECT_FLOAT_EQ(bar.FillAmount(), 1);

  levels->Level = 30;
  levels->OnXpUpdated(50);
  EXPECT_EQ(number.Text(), "30");
  EXPECT_FLOAT_EQ(bar.FillAmount(), 1) << "nothing comes after it";
}

}  // namespace Vantor::Rewards
