/*
 * Presses random buttons of the hub while the local service loses, garbles or delays its traffic,
 * and checks that the player can still get home and sees what he owns. Play first grants goods,
 * then runs rounds of ten presses. After each round it mends the line, returns to the hub and
 * compares the belongings shown with those fetched anew. The line has to be mended before the
 * return and the refresh, since both need answers. At the end a run must still start.
 */
#include "from_environment.h"
#include "game/map/screens/exploration_scout_map_hud.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

// Presses every button of the hub for a rich player with a bad connection.
struct AnyButton : WholeRun {
  // The same SEED repeats the same choices, so a failing course can be played again.
  engine::Random Chance{FromEnvironment("SEED", 1)};

  template <class T>
  bool Ends(const Task<T>& task) {
    // A task that does not finish in time counts as a failure, like one that finishes with an
    // error.
    return Comes([&] { return task.Done(); }, 60) && !task.Failed();
  }

  void PressAnything() {
    std::vector<Button*> buttons;
    // Just the top view is searched. Without one the list stays empty and the middle of the screen
    // is tapped instead.
    if (const auto* const view = Service<UI::UIManager>().GetView(Top())) view->Owner().FindAllInChildren(buttons);
    std::erase_if(buttons, [](const Button* button) {
      const std::string& name = button->Owner().Name();
      return !button->Owner().ActiveInScene() || name == "Run" || name == "RunButton" || name == "ExploreButton" ||
             name == "BtnClearSaveData" || name == "BtnTos" || name == "BtnSupport";  // these lead out of the hub
    });
    if (buttons.empty()) return Tap(0.5f * ui->ScreenSize());
    const Button& one = *buttons[Chance.Below(static_cast<int>(buttons.size()))];
    Tap(one.Owner());
  }
  void SpoilTheLine() {
    // Faults add up over a round, as each call changes one setting and leaves the others. Below(8)
    // gives 0 to 7, so 1 to 8 messages are hit.
    LocalService& service = *LocalService::Running();
    switch (Chance.Below(5)) {
      case 0: service.LoseAnswers = 1 + Chance.Below(8); break;
      case 1: service.LoseRequests = 1 + Chance.Below(8); break;
      case 2: service.GarbleAnswers = 1 + Chance.Below(8); break;
      case 3: service.Delay = 3 * Chance.Unit(); break;
      default: service.SetOnline(!service.Online());
    }
  }
  static void MendTheLine() {
    LocalService& service = *LocalService::Running();
    service.LoseAnswers = service.LoseRequests = service.GarbleAnswers = 0;
    service.Delay = 0;
    service.SetOnline(true);
  }

  // Returns to the hub by the buttons that lead on, or by the back key.
  bool ComesHome() {
    // At most 100 tries of 0.7 s, about 70 s of game time.
    for (int tries = 0; tries < 100; ++tries) {
      Game.Run(0.7);
      // The hub may be on top before it has finished appearing, so both are asked.
      if (Top() == UI::ViewId::MainHub && View<Hub::MainHubUIView>()->Shown()) return true;
      if (Top() == UI::ViewId::ExplorationScoutMenu) {  // the back key asks there whether to leave the game
        Click(*View<UI::ExplorationScoutMapHUD>(), "HUDElements/BackButton");
      } else {
        // Tries 2, 5, 8 and so on use the back key, which gets out of views where going on leads
        // nowhere.
        tries % 3 == 2 ? PressKey(Key::Escape) : GoOn();
      }
    }
    return false;
  }

  void Play(int rounds) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(Ends(Service<NakamaSystem>().Apply(
        {.Currencies = {{"xp", 3000}, {"coins", 60'000}, {"gems", 900}, {"csVeyla", 60}},
         .GrantItems = {{"egg_emerald", 3}, {"Gear_CoinBooster_Common", 6}, {"Gear_SpringBoots_Common", 3}}})));
    for (int round = 0; round < rounds; ++round) {
      SCOPED_TRACE(testing::Message() << "round " << round);
      for (int presses = 10; presses > 0; --presses) {
        if (Chance.Unit() < 0.1) SpoilTheLine();
        Chance.Unit() < 0.1 ? PressKey(Key::Escape) : PressAnything();
        // Up to 59 frames, or none at all, so presses also fall into transitions and open
        // requests.
        Game.Frames(Chance.Below(60));
      }
      MendTheLine();
      ASSERT_TRUE(ComesHome()) << "stuck in view " << static_cast<int>(Top());
      Game.Run(15);  // unanswered requests are sent again
      // Taken before the refresh: afterwards the wallet and inventory hold the service's answer,
      // and a difference could not be seen.
      const auto shown = Belongings();
      ASSERT_TRUE(Ends(Service<EconomySystem>().Refresh()));
      ASSERT_TRUE(Ends(Service<InventorySystem>().Refresh()));
      EXPECT_EQ(shown, Belongings()) << "the service knows better";
    }
    EXPECT_TRUE(RunComes());
  }
};

TEST_F(AnyButton, LeadsHomeAndShowsWhatIsOwned) { Play(4); }
// GoogleTest skips names that begin with DISABLED_ unless told to run them. ROUNDS sets the
// length.
TEST_F(AnyButton, DISABLED_LeadsHomeForHours) { Play(FromEnvironment("ROUNDS", 200)); }

}  // namespace
}  // namespace Vantor
