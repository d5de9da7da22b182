/*
 * Plays one account on two devices against a real backend process, which the fixture starts on a
 * local port. One game runs at a time: the data of the resting device lies in a folder beside the
 * game's, and changing devices swaps the two. Linking shows a code on one device, the other enters
 * it, and the switch takes effect at the next start. Where both devices are open at once, a second
 * client with the game's own session plays the other one. Answers need real time, so the tests
 * step frames until a condition holds.
 */
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <thread>

#include "engine/data/assets.h"
#include "engine/loop/engine.h"
#include "engine/ui/entry.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/menus/menu.h"
#include "game/account/account_level_service.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/session/game_coordinator.h"
#include "game/account/session/link_account.h"
#include "game/account/session/link_device_popup.h"
#include "game/account/session/play_games_auth_provider.h"
#include "game/quests/daily_quests_service.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "services/backend/achievements_system.h"
#include "services/backend/connection.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "startup/started_game.h"
#include "web/web_server.h"

namespace Vantor {
namespace {

// The shared service, which the build links beside this program, and two devices that play in turn.
struct TwoDevices : StartedGame {
  void SetUp() override {
    if (!std::filesystem::exists(Program)) GTEST_SKIP() << "This build has no service for several devices";
    std::filesystem::create_directories(Aside);
    StartService();
    Begin();
  }
  // Returns once the service answers `/time`, so callers may connect right away. The database lies
  // in the folder aside and outlives the process, so a service started again finds the same
  // accounts.
  void StartService() {
    const std::string port = std::to_string(Port), where = Aside / "players.db";
    const char* const arguments[] = {Program.c_str(), "--port", port.c_str(), "--database", where.c_str(), nullptr};
    ASSERT_EQ(::posix_spawn(&Process, Program.c_str(), nullptr, nullptr, const_cast<char**>(arguments), environ), 0);
    while (!httplib::Client("127.0.0.1", Port).Get("/time")) std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  void StopService() {
    // `kill` with 0 would signal the test's own process group. The exchange below sets `Process`
    // back to 0, so `TearDown` does nothing after a test that stopped the service itself, and
    // waiting for the child ensures that it has ended before another one takes its port.
    if (Process <= 0) return;
    ::kill(Process, SIGKILL);
    ::waitpid(std::exchange(Process, 0), nullptr, 0);
  }
  void TearDown() override {
    StopService();
    std::filesystem::remove_all(Aside);
  }

  void Begin(const char* message = nullptr) {  // id of the text that the player has to close first
    AskedBefore();
    PlayerPrefsPlus::SetString("Backend", "http://127.0.0.1:" + std::to_string(Port));
    // The start waits at such a message, so it is closed before the wait for a ready application.
    if (message) {
      ASSERT_TRUE(Soon([&] { return IsTold(message); }));
      View<UI::PlaceholderPopup>()->ClosePopup(true);
    }
    ASSERT_TRUE(
        Soon([] { return ApplicationLifetime::Instance() && ApplicationLifetime::Instance()->IsApplicationReady(); }));
  }
  // Compares the labels of the open popup with the text that belongs to the id. Early in a start
  // there may be no UI manager or popup yet; the labels then stay empty and the answer is false,
  // so this can be polled from the first frame.
  static bool IsTold(const char* message) {
    std::vector<Label*> labels;
    if (auto* const popup = ServiceLocator::Find<UI::UIManager>() ? View<UI::PlaceholderPopup>() : nullptr)
      popup->Owner().FindAllInChildren(labels);
    return std::ranges::find(labels, texts->Find(message), &Label::Text) != labels.end();
  }
  // Answers come over the network, so real time has to pass.
  bool Soon(const std::function<bool()>& what) {
    // Gives up after 30,000 frames, which are 500 seconds for the game and at least 30 in real
    // time. The condition is asked once more at the end because the last step may have fulfilled
    // it.
    for (int tries = 0; tries < 30'000 && !what(); ++tries) {
      Game.Step(1 / 60.0);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return what();
  }
  std::int64_t Coins() {
    const Task<> refresh = Service<EconomySystem>().Refresh();
    EXPECT_TRUE(Soon([&] { return refresh.Done(); }));
    return Service<EconomySystem>().Balance("coins");
  }
  void Earn(std::int64_t coins) {
    const auto grant = Service<EconomySystem>().Grant({{"coins", coins}});
    EXPECT_TRUE(Soon([&] { return grant.Done(); }));
  }
  static std::string User() { return Service<GameCoordinator>().NakamaSystem().UserId(); }
  static Task<LinkOutcome> Link() {
    return LinkAccount(Service<GameCoordinator>().AuthProviders.at(AuthProviderType::GooglePlayGames).get());
  }
  static SceneObject& Popup() { return *View<UI::LinkDevicePopup>()->Owner().Child("Popup"); }
  std::string ShownCode() {
    // The text is empty while there is no popup. Nine characters make a whole code: four, a dash
    // and four.
    const auto code = [] { return View<UI::LinkDevicePopup>() ? Popup().Child("OwnCode")->Find<Label>()->Text() : ""; };
    EXPECT_TRUE(Soon([&] { return code().size() == 9; })) << code();
    return code();
  }
  // Enters the other device's code, up to the question whether to leave the progress here behind.
  Task<LinkOutcome> EnterCode(const std::string& code) {
    // The task is handed back with the question still open, so that `LinkBy` can answer it and a
    // test can also end the game at this very point.
    const Task<LinkOutcome> link = Link();
    ShownCode();
    Popup().Child("OtherCode")->Find<Entry>()->SetText(code);
    Popup().Child("Buttons/Connect")->Find<Button>()->Click();
    EXPECT_TRUE(Soon([] { return View<UI::PlaceholderPopup>() != nullptr; }));
    return link;
  }
  LinkOutcome LinkBy(const std::string& code, bool wantsTo) {
    const Task<LinkOutcome> link = EnterCode(code);
    if (auto* const question = View<UI::PlaceholderPopup>()) question->ClosePopup(wantsTo);
    // Waits for the question to vanish too, or the next step could take the old popup for its own.
    // An unfinished task has no result to read and counts as not linked.
    EXPECT_TRUE(Soon([&] { return link.Done() && !View<UI::PlaceholderPopup>(); }));
    return link.Done() ? link.Result() : LinkOutcome::NotLinked;
  }
  // Changes to the other device, which is a new one at first.
  void Change() {
    // On the first change `other` is created empty, which makes a new device. The files of the
    // current device go to `this`, the game begins with `other`, and `this` then takes the name
    // `other`. The next change works the same way and brings the first device back with what it
    // had.
    std::filesystem::create_directories(Aside / "other");
    Game.Restart();  // the old game has written all its files by then
    std::filesystem::copy(Game.DataFolder(), Aside / "this", std::filesystem::copy_options::recursive);
    Game.RestartWith(Aside / "other");
    std::filesystem::remove_all(Aside / "other");
    std::filesystem::rename(Aside / "this", Aside / "other");
    Begin();
  }

  std::string Program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "vantor-backend";
  std::filesystem::path Aside = Game.DataFolder().string() + "-aside";  // of the service and the unused device
  int Port = WebServer().Port();  // the port is free again once the temporary server ends
  pid_t Process = 0;
};

TEST_F(TwoDevices, HaveOneAccountOnceTheCodeOfOneIsEnteredOnTheOther) {
  const std::string user = User();
  Earn(11);
  std::string code;
  {
    const Task<LinkOutcome> link = Link();
    code = ShownCode();
    Popup().Child("Buttons/Close")->Find<Button>()->Click();
    EXPECT_TRUE(Soon([&] { return link.Done(); }));
  }
  Change();
  EXPECT_NE(User(), user);
  EXPECT_EQ(LinkBy(code, false), LinkOutcome::NotLinked);
  EXPECT_FALSE(Service<IPlatformGames>().IsShared());
  // The game ends while the question is open, which has to count as no answer.
  EnterCode(code);
  Game.Restart();
  Begin();
  {
    const Task<LinkOutcome> link = Link();  // with a slip of the finger
    ShownCode();
    Popup().Child("OtherCode")->Find<Entry>()->SetText("WRNG-CODE");
    Popup().Child("Buttons/Connect")->Find<Button>()->Click();
    Game.Run(0.5);
    Popup().Child("Buttons/Close")->Find<Button>()->Click();
    EXPECT_TRUE(Soon([&] { return link.Done(); }));
  }
  EXPECT_EQ(LinkBy(code, true), LinkOutcome::SwitchAtNextStart)
      << "after \"No\", or if the game ended at the question, the same code can be entered again";
  Game.Restart();
  Begin();
  EXPECT_EQ(User(), user);
  // The account held 100 coins besides the 11 earned on the first device. The 5 earned here make
  // 116 there.
  EXPECT_EQ(Coins(), 111);
  Earn(5);
  Change();
  EXPECT_EQ(User(), user);
  EXPECT_EQ(Coins(), 116);

  NakamaSystem& server = Service<NakamaSystem>();
  const Task<> deleted = server.Client().DeleteAccount(*server.Session());  // as the other device does
  ASSERT_TRUE(Soon([&] { return deleted.Done(); }));
  const auto isTold = [] { return IsTold("Auth_AccountGone"); };
  const Task<LinkOutcome> link = Link();
  ASSERT_TRUE(Soon(isTold));
  // Closing with false lets the game go on, so the message comes again at the next refused
  // request. Confirming it then quits.
  View<UI::PlaceholderPopup>()->ClosePopup(false);
  ASSERT_TRUE(Soon([&] { return link.Done() && !View<UI::PlaceholderPopup>(); }));
  const auto grant = UI::Try(Service<GameCoordinator>(), Service<EconomySystem>().Grant({{"coins", 1}}));
  ASSERT_TRUE(Soon(isTold));
  EXPECT_FALSE(Engine::Quitting());
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  EXPECT_TRUE(Soon([] { return Engine::Quitting(); }));
  Game.Restart();
  Begin();
  EXPECT_NE(User(), user);
}

TEST_F(TwoDevices, ForgetAnEnteredCodeIfTheConnectionBreaksThen) {
  std::string code;
  {
    const Task<LinkOutcome> link = Link();
    code = ShownCode();
  }
  Change();
  {
    const Task<LinkOutcome> own = Link();
    ShownCode();
    menuFocus->RaiseBackPressed();
    ASSERT_TRUE(Soon([&] { return own.Done(); }));
  }
  {
    const Task<LinkOutcome> link = Link();
    ShownCode();
    // The service dies at the moment the popup closes, so the connection breaks after the code was
    // entered but before the linking is complete.
    Service<UI::UIManager>().OnClosePopUp.Add(&Popup(), [this] { StopService(); });
    Popup().Child("OtherCode")->Find<Entry>()->SetText(code);
    Popup().Child("Buttons/Connect")->Find<Button>()->Click();
    ASSERT_TRUE(Soon([] { return View<UI::PlaceholderPopup>() != nullptr; }));
    View<UI::PlaceholderPopup>()->ClosePopup(false);
    ASSERT_TRUE(Soon([&] { return link.Done() && !View<UI::PlaceholderPopup>(); }));
    EXPECT_EQ(link.Result(), LinkOutcome::NotLinked);
  }
  StartService();
  // Without this wait the next linking could fail merely because the client has not reconnected.
  ASSERT_TRUE(Soon([] { return Service<NakamaSystem>().Client().Connection().Online(); }));
  const Task<LinkOutcome> link = Link();
  ShownCode();
  menuFocus->RaiseBackPressed();
  // Waits for either outcome, so that an unwanted question fails the next check at once instead of
  // using up the whole time.
  EXPECT_TRUE(Soon([&] { return link.Done() || View<UI::PlaceholderPopup>(); }));
  EXPECT_TRUE(link.Done()) << "the player is asked whether he leaves his progress behind";

  EXPECT_EQ(LinkBy(code, true), LinkOutcome::SwitchAtNextStart) << "the code is still good";
}

TEST_F(TwoDevices, NoticeThatTheAccountTheyChangedToIsGoneAlsoIfTheyHaveOneOfTheirOwn) {
  std::string code;
  {
    const Task<LinkOutcome> link = Link();
    code = ShownCode();
  }
  Change();
  const std::string own = User();
  ASSERT_EQ(LinkBy(code, true), LinkOutcome::SwitchAtNextStart);
  Game.Restart();
  Begin();
  // The switch must have taken place, or the deletion below would hit the device's own account.
  ASSERT_NE(User(), own);
  NakamaSystem& server = Service<NakamaSystem>();
  const Task<> deleted = server.Client().DeleteAccount(*server.Session());
  ASSERT_TRUE(Soon([&] { return deleted.Done(); }));
  // The deletion shows when a request is refused, and these coins cause one. Even though the
  // player has changed by then, the old account must still be reported as gone.
  server.ApplySurely({.Currencies = {{"coins", 7}}});
  ASSERT_TRUE(Soon([&] { return server.HasPlayerChanged(); }));
  EXPECT_TRUE(server.IsAccountGone());
}

TEST_F(TwoDevices, SayOnceThatTheAccountWasDeletedOnOneWhileTheOtherWasOff) {
  for (const bool startsOffline : {false, true}) {
    const std::string user = User();
    NakamaSystem& server = Service<NakamaSystem>();
    const Task<> deleted = server.Client().DeleteAccount(*server.Session());
    ASSERT_TRUE(Soon([&] { return deleted.Done(); }));
    // Stopped after the deletion is confirmed and before the restart, so that the game signs in
    // offline with its stored session. The service returns once that is done, and the message has
    // to come then.
    if (startsOffline) StopService();
    Game.Restart();
    if (startsOffline) {
      ASSERT_TRUE(Soon([] { return ServiceLocator::Find<GameCoordinator>() != nullptr; }));
      ASSERT_TRUE(Soon([] { return Service<GameCoordinator>().IsInitialized(); }));
      StartService();
    }
    Begin("Auth_AccountDeleted");
    EXPECT_NE(User(), user);
    // This start expects no message; a repeated one would stay open and hold it up.
    Game.Restart();
    Begin();
  }
}

TEST_F(TwoDevices, BeginAnewAlsoWhenTheOnlyLinkedOneHasDeletedTheAccountWithoutAnAnswer) {
  for (const bool isNoticedBefore : {false, true}) {  // but the game is closed before it says so
    const std::string user = User();
    const Task<LinkOutcome> link = Link();
    ShownCode();
    menuFocus->RaiseBackPressed();
    ASSERT_TRUE(Soon([&] { return link.Done(); }));
    NakamaSystem& server = Service<NakamaSystem>();
    const Task<> deleted = server.Client().DeleteAccount(*server.Session());
    ASSERT_TRUE(Soon([&] { return deleted.Done(); }));
    if (isNoticedBefore) {
      server.ApplySurely({.Currencies = {{"coins", 7}}});
      ASSERT_TRUE(Soon([&] { return server.HasPlayerChanged(); }));
    }
    Game.Restart();
    Begin("Auth_AccountDeleted");
    EXPECT_NE(User(), user);
  }
}

TEST_F(TwoDevices, CloseTheGameIfTheAccountIsDeletedWhileItStarts) {
  const std::string user = User(), token = Service<NakamaSystem>().Session()->AuthToken;
  Game.Restart();
  // `Begin` would wait until the application is ready, but the deletion has to fall between the
  // sign-in and that moment, so its first steps are done here by hand.
  AskedBefore();
  PlayerPrefsPlus::SetString("Backend", "http://127.0.0.1:" + std::to_string(Port));
  ASSERT_TRUE(
      Soon([] { return ServiceLocator::Find<GameCoordinator>() && Service<GameCoordinator>().IsInitialized(); }));
  // Sent past the game, which has to learn of the deletion from the answer to its own next request.
  httplib::Client("127.0.0.1", Port)
      .Post("/ask", {{"Authorization", "Bearer " + token}},
            R"({"procedure": "deleteAccount", "arguments": {}, "id": "1"})", "application/json");
  ASSERT_TRUE(Soon([] { return IsTold("Auth_AccountGone"); }));
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  EXPECT_TRUE(Soon([] { return Engine::Quitting(); }));
  Game.Restart();
  Begin();
  EXPECT_NE(User(), user);
}

TEST_F(TwoDevices, TeachEachLessonOnceAlsoWhileBothAreOpen) {
  const auto line = services::ConnectToBackend("http://127.0.0.1:" + std::to_string(Port));
  const TaskSource<services::Session> session;
  session.Set(*Service<NakamaSystem>().Session());
  // The lambda copies a source that is already set, so a sign-in of this client is answered at
  // once with the game's session and both act for the same player.
  const auto other = MakeOwned<NakamaSystem>(*line, [session](GameServerClient&) { return session.Get(); });
  const auto bag = MakeOwned<InventorySystem>(*other);
  const auto done = [this](const auto& task) { return Soon([&] { return task.Done(); }) && !task.Failed(); };
  ASSERT_TRUE(done(other->Initialize()) && done(bag->Initialize()));
  const auto records = std::ranges::find(bag->Items(), "KeyValueSave", [](const auto& item) { return item->Id(); });
  ASSERT_NE(records, bag->Items().end());
  ASSERT_TRUE(done(bag->Update({{(*records)->InstanceId(), {.Strings = {{"shopFTUE", "1"}}}}})));

  FTUE::FTUEManager& lessons = *FTUE::FTUEManager::Find();
  // The game loaded its records before the other device wrote the lesson into them. Triggering the
  // lesson has to bring that to light, so the sequence ends although nobody plays it here.
  EXPECT_FALSE(lessons.SequenceAlreadyCompleted("shopFTUE"));
  lessons.TriggerFTUE(assets->Find<FTUE::FTUESequenceData>("tutorial/shopFTUE"));
  EXPECT_TRUE(Soon([&] { return lessons.ActiveSequenceId() != "shopFTUE"; }));
  EXPECT_TRUE(lessons.SequenceAlreadyCompleted("shopFTUE"));
}

// The player has the game open on this device while another one earns progress.
struct TwoOpenDevices : TwoDevices {
  void SetUp() override {
    TwoDevices::SetUp();
    // A skip in the base method does not leave this one. Going on would connect to a service that
    // was not started.
    if (IsSkipped()) return;
    Line = services::ConnectToBackend("http://127.0.0.1:" + std::to_string(Port));
    const TaskSource<services::Session> session;
    session.Set(*Service<NakamaSystem>().Session());
    Other = MakeOwned<NakamaSystem>(*Line, [session](GameServerClient&) { return session.Get(); });
    Goals = MakeOwned<AchievementsSystem>(*Other);
    ASSERT_TRUE(Does(Other->Initialize()) && Does(Goals->Initialize()));
  }
  void TearDown() override {
    // In reverse order of creation, as `Goals` is built on `Other` and `Other` on `Line`. The
    // service ends after its clients.
    Goals.reset();
    Other.reset();
    Line.reset();
    TwoDevices::TearDown();
  }
  template <class T>
  bool Does(const Task<T>& task) {
    return Soon([&] { return task.Done(); }) && !task.Failed();
  }
  // The game turns granted experience into progress of the levels. A balance of 0 tells that this
  // has happened, so tests may look at the progress afterwards.
  bool GetsExperience(std::int64_t amount) {
    return Does(Service<EconomySystem>().Grant({{"xp", amount}})) &&
           Soon([] { return Service<EconomySystem>().Balance("xp") == 0; });
  }

  engine::Owned<services::Connection> Line;
  engine::Owned<NakamaSystem> Other;
  engine::Owned<AchievementsSystem> Goals;  // as the other device knows them
};

TEST_F(TwoOpenDevices, CountTheExperienceOfBoth) {
  // The other device adds 60 and 30, and the game adds 50 before it has fetched them. The sum must
  // be 140, so neither side may overwrite the other's part.
  ASSERT_TRUE(Does(Goals->Exchange({{"level_02", 60}, {"level_03", 30}}, {})));
  ASSERT_TRUE(GetsExperience(50));
  ASSERT_TRUE(Does(Service<AchievementsSystem>().Refresh()));
  EXPECT_EQ(Service<AccountLevel::AccountLevelService>().PlayerAccumulatedExperience(), 60 + 30 + 50);
}

TEST_F(TwoOpenDevices, CountTheQuestsOfBothTowardsTheGiftOfTheDay) {
  ASSERT_TRUE(GetsExperience(130));
  for (const char* const level : {"level_02", "level_03"})  // they open the quests
    ASSERT_TRUE(Does(Service<AchievementsSystem>().Claim({level})));
  auto& records = *CustomMetaData::CustomMetaDataSystem::Instance();
  records.DailyQuests().HasCompletedFtue = true;
  records.SaveDailyQuestsData();
  // With the flag set and saved, the game deals out the five quests of the day, which can take
  // some frames.
  ASSERT_TRUE(Soon([&] { return records.DailyQuests().CurrentDailyQuests.size() == 5; }));
  const std::vector<std::string> quests = records.DailyQuests().CurrentDailyQuests;
  const std::string gift = *records.DailyQuests().CurrentCumulativeQuest;
  for (const std::string& quest : quests) {
    const std::int64_t all = Service<AchievementsSystem>().Find(quest)->MaxCount;
    ASSERT_TRUE(Does(Service<AchievementsSystem>().Update({{quest, all}})));
  }
  // Three claims on the other device count 2 towards `_2` and 1 towards `_4`. The two claims here
  // complete the five, so the game has to reckon with the other's three to count the gift.
  ASSERT_TRUE(Does(Goals->Claim({quests[0], quests[1], quests[2]}, {{gift + "_2", 2}, {gift + "_4", 1}})));
  for (const int here : {3, 4}) ASSERT_TRUE(Does(Service<Quests::DailyQuestsService>().Claim(quests[here])));
  ASSERT_TRUE(Does(Goals->Refresh()));
  EXPECT_EQ(Goals->Find(gift)->Count, 1) << "all five quests of the day are claimed";
}

}  // namespace
}  // namespace Vantor
