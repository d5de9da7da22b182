/*
 * Checks that the purses on the screen hold back coins that are still to fly in and count them up
 * on arrival. The fixture puts the widget on a canvas, gives amounts to the player and announces
 * earnings through the event system, with the widget itself as their source. The shown number is
 * then compared with the real purse before, during and after the flight.
 */
#include "account/player_world.h"
#include "engine/data/assets.h"
#include "engine/rendering/particle_system.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "game/analytics/will_earn_currency_data.h"

namespace Vantor::Rewards {

struct PurseOnScreen : PlayerWorld {
  PurseOnScreen() {
    player->ExposeGlobal();
    SceneObject& screen = Game.Add<Canvas>("Screen").Owner();
    Purses = &Instantiate(*assets->Find<SceneObject>("ui/widgets/purses"), &screen);
    Game.Run(0.1);
  }
  // Without removing the separators, stoi would stop at the first comma and read "1,250" as 1.
  int Coins() const { return std::stoi(Replace(Purses->Child("Coins/Amount")->Find<Label>()->Text(), ",", "")); }
  void Announce(int amount) {
    WillEarnCurrencyData earned;
    earned.CurrencyId = "coins";
    earned.Amount = amount;
    earned.SourceTransform = Purses;
    GameEventSystem::Report(MetaGameEvents::WillEarnCurrency, std::move(earned));
    GameEventSystem::Inst().EndFrame();
  }
  Ref<SceneObject> Purses;
};

TEST_F(PurseOnScreen, WaitsForFlyingCoinsThenCountsThemUp) {
  const int before = Purse().Coins();
  Give({{"coins", 5}});
  EXPECT_EQ(Coins(), before + 5);

  // Even an announcement of zero makes the label wait: the 2500 given next stay unseen until their
  // own announcement lets them fly.
  Announce(0);
  Give({{"coins", 2500}});
  EXPECT_EQ(Coins(), before + 5);

  const int parts = Purses->ChildCount();
  Announce(2500);
  // Ten pieces stand for all 2500 coins; they are gone again once the count is complete.
  EXPECT_EQ(Purses->ChildCount(), parts + 10);
  Game.Run(0.7);
  const SceneObject& trails = *Purses->Child("Trails");
  EXPECT_EQ(trails.FindAllInChildren<ParticleSystem>().size(), 10u);
  EXPECT_GT(Coins(), before + 5);
  EXPECT_LT(Coins(), before + 2505);
  Game.Run(1);
  EXPECT_EQ(Coins(), before + 2505);
  EXPECT_EQ(Purses->ChildCount(), parts);
  EXPECT_FALSE(trails.ActiveItself());

  Give({{"coins", -5}});
  EXPECT_EQ(Coins(), before + 2500);
}

TEST_F(PurseOnScreen, ItsCoinsComeOutOfTheMiddleOfTheirSource) {
  Announce(1);
  Game.Frames(2);
  // The piece added last is the last child.
  const SceneObject& coin = *Purses->Child(Purses->ChildCount() - 1);
  EXPECT_LT(Distance(coin.Position(), PartOf<RectTransform>(*Purses).WorldCentre()), 1);
}

}  // namespace Vantor::Rewards
