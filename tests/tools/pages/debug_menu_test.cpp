/*
 * Drives the developers' menu as a user would, inside a game that runs frame by frame. The fixture
 * makes the session a developer's and waits for the hub; a test then opens the menu with F1, goes
 * to a page, finds a row by its label and works the control in it. Effects arrive in later frames,
 * partly from the local service, so tests wait with Comes until a condition holds. The menu pauses
 * the game while it is open, and a closed menu is gone: references to it or its rows must not
 * outlive it.
 */
#include "tools/pages/debug_menu.h"

#include "engine/input/input.h"
#include "engine/loop/cost_of.h"
#include "engine/rendering/renderer.h"
#include "engine/system/browser.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "game/account/account_level_service.h"
#include "game/account/records/past_runs.h"
#include "game/characters/characters_system.h"
#include "game/perks/perks_deck.h"
#include "game/platform/developer.h"
#include "run/flow/whole_run.h"
#include "said.h"
#include "services/backend/economy_system.h"
#include "services/backend/stats_system.h"
#include "services/local/local_service.h"
#include "tools/console/log_handler.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_hud.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/perks_descriptions.h"
#include "tools/pages/runner_snapshots.h"

namespace Vantor::Tools {

struct DebugMenuInGame : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    // Two separate switches: one for the game, one for the service, which refuses developers'
    // requests without it. Both are set before the hub comes.
    isDeveloper = LocalService::ServesDevelopers = true;
    DebugHacksOpener::Begin();
    ASSERT_TRUE(HubComes());
  }

  DebugMenu& Open() {
    input->SendKey(Key::F1, true, Time::Real());
    input->SendKey(Key::F1, false, Time::Real());
    // Existing is not enough: the wait goes on until the menu has finished showing itself. The
    // reference returned is good until the menu closes.
    Comes([] { return View<DebugMenu>() && !View<DebugMenu>()->IsShowing(); });
    return *View<DebugMenu>();
  }
  bool Close() {
    View<DebugMenu>()->ForceClose();
    // Waits for the pause to end as well, since a test that goes on earlier would measure a game
    // that stands still.
    return Comes([] { return !View<DebugMenu>() && !Service<ITimeScaleManager>().IsPaused(); });
  }
  // The time is a parameter by value, so it lives in the coroutine itself. A lambda can return
  // this task and be destroyed before the wait is over.
  static Task<> Wait(float seconds) { co_await RealSeconds(seconds); }
  // Compares the whole label, upper and lower case included, and returns the first match or null.
  // It expects a "Text" child with a label in each row, headings too.
  static const SceneObject* Row(const DebugMenu& menu, std::string_view text) {
    const SceneObject* found = nullptr;
    menu.Owner().Child("Page/Sheet/Window/Content")->EachChild([&](const SceneObject& row) {
      if (!found && PartOf<Label>(*row.Child("Text")).Text() == text) found = &row;
    });
    return found;
  }
  static void Type(const DebugMenu& menu, const std::string& words) {
    PartOf<Entry>(*menu.Owner().Child("Search")).SetText(words);
  }
};

TEST_F(DebugMenuInGame, ShowsEveryPageInTheHubAndInARun) {
  const auto log = LogWatch::Start();
  for (const bool runs : {false, true}) {
    if (runs) ASSERT_TRUE(RunComes());
    DebugMenu& menu = Open();
    for (const DebugPage* page : DebugPages) {
      // A page that isn't there in the current place is skipped, but the frame below still runs
      // with the page shown before.
      if (page->IsThere()) menu.GoToPage(page);
      Game.Step(1 / 60.0);
      EXPECT_EQ(log->Last(), "") << page->Title;
    }
    EXPECT_TRUE(Close());
  }
  SetLogHandler(nullptr);
}

TEST_F(DebugMenuInGame, ChangesNothingInARunUntilAValueIsTouched) {
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  auto& time = Service<ITimeScaleManager>();
  time.SetDebugTimeScale(0.5f);  // left by a command of the console
  Open();
  // Taken after opening, because the runner moves until the pause begins. The same place then
  // serves as the start for the check that he runs again.
  const Vec3 place = Runner().Position();
  Game.Run(1);
  EXPECT_EQ(Runner().Position(), place);
  ASSERT_TRUE(Close());
  // Closing must bring back the 0.5 set before, not a normal speed of 1; otherwise merely looking
  // at the menu would change the run.
  EXPECT_EQ(time.GetDebugTimeScale(), 0.5f);
  Game.Run(1);
  EXPECT_GT(Distance(Runner().Position(), place), 1);
}

TEST_F(DebugMenuInGame, OpensWithinTenMilliseconds) {
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  // Starts far above the limit, so a measured time below one second replaces it.
  double least = 1;  // the best of three: the first time may fill a cache
  for (int i = 0; i < 3; ++i) {
    const double begin = ProcessorSeconds();
    input->SendKey(Key::F1, true, Time::Real());
    // The menu is built during a frame, so at least one must run before asking for it. The key is
    // released after the time is taken.
    do {
      Game.Frames(1);
    } while (!View<DebugMenu>());
    least = std::min(least, ProcessorSeconds() - begin);
    input->SendKey(Key::F1, false, Time::Real());
    Game.Frames(1);
    EXPECT_TRUE(Close());
  }
  EXPECT_LE(least, 0.010);
}

TEST_F(DebugMenuInGame, ASwitchKeepsThisRunnerAlive) {
  ASSERT_TRUE(RunComes());
  // The comma lets GoToPage finish before the view is read, so that the row is looked up on the
  // "Runner" page.
  PartOf<Toggle>(*Row((Open().GoToPage("Runner"), *View<DebugMenu>()), "No death")->Child("Switch")).SetOn(true);
  ASSERT_TRUE(Close());
  EXPECT_TRUE(Runner().HasInvincibilityOfType(InvincibilityType::NoDeath));
  // A second holder of the same kind. Switching off must take back only what the switch gave;
  // clearing the kind as a whole would also end a power's protection.
  Runner().AddInvincibility(InvincibilityType::NoDeath);  // as a power would
  PartOf<Toggle>(*Row((Open().GoToPage("Runner"), *View<DebugMenu>()), "No death")->Child("Switch")).SetOn(false);
  EXPECT_TRUE(Runner().HasInvincibilityOfType(InvincibilityType::NoDeath)) << "the other one still holds";
}

TEST_F(DebugMenuInGame, LaysAnotherCardIntoTheHand) {
  ASSERT_TRUE(RunComes());
  IRunnerGameLifetime::ShowPerkChoicePopup();
  const Perks::PerksDeck& deck = *IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck();
  // Copies the ids, so the hand from before can still be compared once a card has been exchanged.
  const auto perksOfHand = [&deck] {
    std::vector<int> ids;
    for (const auto& card : deck.PerksInHand()) ids.push_back(card->PerkID);
    return ids;
  };
  const std::vector<int> before = perksOfHand();
  DebugMenu& menu = Open();
  menu.GoToPage("Perks");
  auto& list = PartOf<DropDown>(*Row(menu, "Card 1")->Child("List"));
  // Whichever option is chosen now, this one differs: 1 if the list stands at 0, else 0. Choosing
  // the same entry would prove nothing.
  const int other = list.Index() == 0 ? 1 : 0;
  list.SetIndex(other);
  EXPECT_NE(perksOfHand()[0], before[0]);
  // The card is exchanged, not added, so the size of the hand stays.
  EXPECT_EQ(perksOfHand().size(), before.size());
  EXPECT_EQ(list.Index(), other);
}

TEST_F(DebugMenuInGame, LaysACardOutAgainThatIsUsedUp) {
  ASSERT_TRUE(RunComes());
  Perks::PerksDeck& deck = *IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck();
  // Draws and disposes one card at a time until a disposed card lands among the exiled ones. The
  // assertion ends the loop if the deck has no more to give.
  while (deck.ExiledPerks().empty()) {
    ASSERT_FALSE(deck.DrawXCards(1).empty());
    deck.DisposeHand();
  }
  const int used = deck.ExiledPerks().front()->PerkID;
  IRunnerGameLifetime::ShowPerkChoicePopup();
  const std::size_t cards = deck.PerksInHand().size();
  DebugMenu& menu = Open();
  menu.GoToPage("Perks");
  auto& list = PartOf<DropDown>(*Row(menu, "Card 1")->Child("List"));
  const std::string name = PerksDescriptions().GetPerkName(used);
  // The list goes by names, so the position is searched by the perk's name rather than taken from
  // its id. "Card 1" is the card at index 0 of the hand.
  list.SetIndex(static_cast<int>(std::ranges::find(list.Options(), name) - list.Options().begin()));
  ASSERT_EQ(deck.PerksInHand().size(), cards);
  EXPECT_EQ(deck.PerksInHand()[0]->PerkID, used);
}

TEST_F(DebugMenuInGame, HasThePowersOfItsOwnButtons) {
  ASSERT_TRUE(RunComes());
  DebugMenu& menu = Open();
  menu.GoToPage("Activate Powers");
  for (const char* const button :
       {"Pet is ready", "One star more", "One star less", "Faster", "Slower", "A heart", "Coins"}) {
    // A new watch for each button, so that a line written by the button before can't satisfy the
    // check.
    const auto log = LogWatch::Start(true);
    PartOf<Button>(*Row(menu, button)).Click();
    EXPECT_THAT(log->Lines, testing::Contains(testing::StartsWith("Activated powers: "))) << button;
  }
}

TEST_F(DebugMenuInGame, TellsWhereARunStandsWhenItIsPaused) {
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  Open();
  // Formatted while the menu holds the game, so the distance can't grow between the pause and the
  // comparison.
  const std::string ran = Format("Distance Ran: {0}", Runner().TotalDistanceRan());
  EXPECT_EQ(BlackBoard::EndRunnerResults->DistanceRan, ran);
  ASSERT_TRUE(Close());
  Game.Run(1);
  EXPECT_EQ(BlackBoard::EndRunnerResults->DistanceRan, ran) << "only a pause changes it";
}

TEST_F(DebugMenuInGame, LeavesTheTombstoneFreeOfTheResultInAWideWindow) {
  renderer->SetSize(1280, 720);
  ASSERT_TRUE(FallsInRun());
  ASSERT_TRUE(ResultComes(25));
  Game.Run(1);
  const auto placeOf = [](const SceneObject& part) {
    const auto corners = PartOf<RectTransform>(part).WorldCorners();
    // Two opposite corners are enough for an upright rectangle.
    return Rect{Vec2(corners[0]), Vec2(corners[2])};
  };
  const SceneObject& tombstone = *scenes->FindAny<DebugHud>()->Owner().Child("Tombstone");
  // A hidden tombstone would overlap nothing in any useful sense, so it must be visible first.
  ASSERT_TRUE(tombstone.ActiveInScene());
  for (const char* const part : {"Purses", "Level", "Panel"})
    EXPECT_FALSE(placeOf(tombstone).Overlaps(placeOf(*Screen().Child(part)))) << part;
}

TEST_F(DebugMenuInGame, RemembersWhatMovedTheRunner) {
  ASSERT_TRUE(RunComes());
  RunnerPawnDebugSnapshotsCollector::Collects = true;
  Game.Run(0.5);
  Runner().Motor().QueueJump(2);
  Game.Run(0.2);
  // The switch is static and would stay on for later tests. Turning it off also keeps the history
  // still while it is searched.
  RunnerPawnDebugSnapshotsCollector::Collects = false;
  EXPECT_THAT(scenes->FindAny<RunnerPawnDebugSnapshotsCollector>()->History(),
              testing::Contains(testing::Field(&FrameSnapshot::Moves, testing::HasSubstr("jump"))));
}

TEST_F(DebugMenuInGame, WritesTheLogIntoAMail) {
  std::string address;
  // Keeps the address instead of opening a mail program, and reports success.
  browser->Start = [&](const std::string& opened) { return address = opened, true; };
  const auto usual = SetLogHandler(nullptr);
  const auto logs = LogHandler::Install();
  logs->Open("mailed");
  // Each question mark becomes three characters in an address, so these lines alone would take
  // 300,000, far above the 131,072 allowed below. The log has to be shortened, and the last line,
  // written after them, must be among what is kept.
  for (int i = 0; i < 1000; ++i) logs->FileLog(LogType::Log, std::string(100, '?'));
  logs->FileLog(LogType::Log, "1 + 1 = 2");
  DebugMenu& menu = Open();
  menu.GoToPage("Analytics");
  PartOf<Button>(*Row(menu, "Mail this start's log")).Click();
  logs->Remove();
  SetLogHandler(usual);
  EXPECT_THAT(address, testing::StartsWith("mailto:?subject=Log%20Report%20Generated%20on%20"));
  EXPECT_THAT(address, testing::HasSubstr("1%20%2B%201%20%3D%202%0A"));
  EXPECT_LT(address.size(), 128u << 10) << "no system opens a longer one";
}

TEST_F(DebugMenuInGame, FindsRowsOfAllPages) {
  DebugMenu& menu = Open();
  Type(menu, "SPEED");
  // The search ignores case and covers pages that were never opened.
  EXPECT_TRUE(Row(menu, "Game speed"));
  EXPECT_TRUE(Row(menu, "Time")) << "the page's title stands over it";
  EXPECT_FALSE(Row(menu, "Seed of the road"));
  Type(menu, "remote content");
  // "Address" doesn't contain the words typed; it is found because its section does.
  EXPECT_TRUE(Row(menu, "Address")) << "a section comes with all its rows";
}

TEST_F(DebugMenuInGame, WaitsForTheBackendAndShowsItsRefusal) {
  DebugMenu& menu = Open();
  auto& purse = Service<EconomySystem>();
  const std::int64_t before = purse.Balance("gems");
  // The label holds the balance, so this gives null while the page still shows an older number.
  // That is why the balance and the row are awaited one after the other.
  const auto gems = [&] { return Row(menu, "gems: " + std::to_string(purse.Balance("gems"))); };
  menu.GoToPage("Wallet HUD");
  // Holds the answer back, so that the next check falls into the time while the request is
  // running.
  LocalService::Running()->Delay = 0.5;
  PartOf<Button>(*gems()).Click();
  EXPECT_FALSE(PartOf<CanvasGroup>(menu.Owner()).Interactable()) << "nobody presses twice";
  EXPECT_TRUE(Comes([&] { return purse.Balance("gems") == before + 1000; }));
  EXPECT_TRUE(Comes([&] { return gems() != nullptr; })) << "the page shows what he owns now";

  // A task that fails must do two things: show its message in "Words" and free the menu again.
  // Without the second, one refusal would lock it.
  menu.Press([]() -> Task<> {
    co_await RealSeconds(0.1);
    throw NotFound("It is gone.");
  });
  EXPECT_TRUE(Comes([&] { return menu.Owner().Child("Words")->ActiveItself(); }));
  EXPECT_TRUE(PartOf<CanvasGroup>(menu.Owner()).Interactable());
}

TEST_F(DebugMenuInGame, MayCloseWhileARequestRuns) {
  DebugMenu& menu = Open();
  auto& purse = Service<EconomySystem>();
  const std::int64_t before = purse.Balance("gems");
  menu.GoToPage("Wallet HUD");
  LocalService::Running()->Delay = 0.5;
  PartOf<Button>(*Row(menu, "gems: " + std::to_string(before))).Click();
  EXPECT_TRUE(Close());
  // The request isn't tied to the menu: the gems arrive although the page that asked for them has
  // gone.
  EXPECT_TRUE(Comes([&] { return purse.Balance("gems") == before + 1000; }));

  // The task ends at once, shortly after closing, or long after the menu is gone. Running 2.5 s
  // afterwards outlasts the longest of them, so it ends before the next round.
  for (const float seconds : {0.f, 0.1f, 2.f}) {
    Open().Press([seconds]() -> Task<> {
      View<DebugMenu>()->ForceClose();
      return Wait(seconds);
    });
    EXPECT_TRUE(Comes([] { return !View<DebugMenu>(); }));
    Game.Run(2.5);
  }
}

TEST_F(DebugMenuInGame, LoadsAndShowsAPictureByItsAddress) {
  DebugMenu& menu = Open();
  menu.GoToPage("Experiments");
  PartOf<Button>(*Row(menu, "Load Remote Content")).Click();
  ASSERT_TRUE(Comes([&] { return Row(menu, "icons/egg") != nullptr; }));
  // The row alone shows that the name is known; the sprite shows that the picture itself was
  // loaded.
  EXPECT_TRUE(PartOf<Image>(*Row(menu, "icons/egg")->Child("Picture")).Sprite());
}

TEST_F(DebugMenuInGame, ChangesTheAccountForDevelopersOnly) {
  auto& levels = Service<AccountLevel::AccountLevelService>();
  const auto& runners = Characters::CharactersSystem::Instance().OwnedRunners();
  const struct {
    const char *Page, *Button;
    std::function<bool()> IsDone;
  } presses[] = {
      {"Account Level", "Next level", [&] { return levels.ForecastedPlayerLevel() == 2; }},
      {"Account Level", "Back to level 1", [&] { return levels.PlayerAccumulatedExperience() == 0; }},
      {"Character HUD", "Give character_hadra", [&] { return runners.Contains("character_hadra"); }},
      {"Character HUD", "Take character_hadra", [&] { return !runners.Contains("character_hadra"); }},
      {"Wallet HUD", "Empty the purse", [&] { return Service<EconomySystem>().Balance("coins") == 0; }},
  };
  // A press may close the menu, so it is asked for anew each time and opened again if needed.
  const auto menu = [this]() -> DebugMenu& { return View<DebugMenu>() ? *View<DebugMenu>() : Open(); };
  for (const auto& [page, button, isDone] : presses) {
    menu().GoToPage(page);
    const SceneObject* const row = Row(menu(), button);
    ASSERT_TRUE(row) << button;
    PartOf<Button>(*row).Click();
    EXPECT_TRUE(Comes(isDone)) << button;
    // The next press has to wait until the menu is gone or accepts input again.
    EXPECT_TRUE(
        Comes([] { return !View<DebugMenu>() || PartOf<CanvasGroup>(View<DebugMenu>()->Owner()).Interactable(); }));
  }

  // The game still takes itself for a developer's and offers the button, so here the refusal comes
  // from the service.
  LocalService::ServesDevelopers = false;
  menu().GoToPage("Account Level");
  PartOf<Button>(*Row(menu(), "Back to level 1")).Click();
  EXPECT_TRUE(Comes([&] { return menu().Owner().Child("Words")->ActiveItself(); })) << "the service refuses";
}

TEST_F(DebugMenuInGame, ForgetsTheHighScoreWithTheOtherStatistics) {
  Service<StatsSystem>().Update({{"Highscore", 1000}});
  ASSERT_TRUE(Comes([] { return HighScore.Get() == 1000; }));
  DebugMenu& menu = Open();
  menu.GoToPage("Stats & Achievements");
  PartOf<Button>(*Row(menu, "All statistics to 0")).Click();
  const auto counted = [] { return *Lookup(Service<StatsSystem>().PublicStats(), "Highscore"); };
  ASSERT_TRUE(Comes([&] { return counted() == 0; }));
  // Gives the game time to send its own record. If only the service forgot, the 1000 kept locally
  // could come back.
  Game.Run(1);
  EXPECT_EQ(counted(), 0) << "the game has sent its record again";
  EXPECT_EQ(HighScore.Get(), 0);
}

}  // namespace Vantor::Tools
